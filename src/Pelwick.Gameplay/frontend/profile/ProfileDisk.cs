using System.Text;

namespace Pelwick.Gameplay;

/// <summary>The single steps in which the save file is read and written. Tests derive from it to stop the program, or to
/// let a step fail, anywhere.</summary>
public class ProfileDisk
{
    private static readonly UTF8Encoding PlainUtf8 = new(encoderShouldEmitUTF8Identifier: false);

    public virtual bool Exists(string path) => File.Exists(path);

    public virtual string Read(string path) => File.ReadAllText(path, PlainUtf8);

    public virtual void CreateFolder(string path) => Directory.CreateDirectory(path);

    /// <summary>Returns only when the text is on the disk, not merely with the operating system.</summary>
    public virtual void Write(string path, string text)
    {
        using var file = new FileStream(path, FileMode.Create, FileAccess.Write);
        file.Write(PlainUtf8.GetBytes(text));
        file.Flush(flushToDisk: true);
    }

    public virtual void Move(string from, string to) => File.Move(from, to);

    public virtual void Replace(string from, string to, string backup) => File.Replace(from, to, backup);

    /// <summary>Returns, as <see cref="Write"/> does, when the copy is on the disk.</summary>
    public virtual void Copy(string from, string to)
    {
        using var source = File.OpenRead(from);
        using var copy = new FileStream(to, FileMode.Create, FileAccess.Write);
        source.CopyTo(copy);
        copy.Flush(flushToDisk: true);
    }

    public virtual void Delete(string path) => File.Delete(path);
}
