using System.Net;
using Pelwick.Launcher;
using Pelwick.Publisher;

namespace Pelwick.Tests;

/// <summary>A release host on this computer. It offers revisions made by the project's own tools.</summary>
public sealed class ReleaseServer : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("pelwick-releases-");
    private readonly DirectoryInfo revisions;
    private HttpListener listener = new();

    public ReleaseServer()
    {
        revisions = folder.CreateSubdirectory($"download/content-{HotUpdateLauncher.BaseVersion}");
        for (var attempt = 0; !listener.IsListening; attempt++)
        {
            Address = $"http://127.0.0.1:{Random.Shared.Next(20000, 60000)}/";
            listener.Prefixes.Add(Address);
            try
            {
                listener.Start();
            }
            catch (HttpListenerException) when (attempt < 20)
            {
                // Another program uses that port, and a listener that could not start is closed for good.
                listener = new();
            }
        }
        Task.Run(Serve);
    }

    public string Address { get; private set; } = "";

    /// <summary>Everything that was asked for, in order.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>How long each 64 KB take on their way.</summary>
    public TimeSpan Delay { get; set; }

    /// <summary>Where a file of a published revision lies.</summary>
    public string File(string name) => Path.Combine(revisions.FullName, name);

    /// <summary>The place for a file that is to be published under that path.</summary>
    public string Offer(string path)
    {
        var file = Path.Combine(folder.FullName, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return file;
    }

    /// <summary>Offers a revision in which these files of the content are new.</summary>
    public void Publish(int revision, string notes, string code, params (string Name, string Text)[] changed)
    {
        var content = folder.CreateSubdirectory($"source-{revision}").FullName;
        foreach (var (name, text) in changed)
        {
            var file = Path.Combine(content, name);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            System.IO.File.WriteAllText(file, text);
        }
        RevisionMaker.Make(revisions.FullName, revision, notes, code, content, ContentFolder.Root);
    }

    public void Dispose()
    {
        listener.Close();
        folder.Delete(recursive: true);
    }

    private async Task Serve()
    {
        while (listener.IsListening)
        {
            try
            {
                var exchange = await listener.GetContextAsync();
                _ = Task.Run(() => Answer(exchange));
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
        }
    }

    private async Task Answer(HttpListenerContext exchange)
    {
        const string Releases = "/pelwick-game-download/releases/";
        using var answer = exchange.Response;
        try
        {
            var path = exchange.Request.Url!.AbsolutePath;
            lock (Requests)
                Requests.Add(Path.GetFileName(path));
            var file = Path.Combine(folder.FullName, path.Replace(Releases, ""));
            if (!path.StartsWith(Releases) || !System.IO.File.Exists(file))
            {
                answer.StatusCode = 404;
                return;
            }
            var bytes = await System.IO.File.ReadAllBytesAsync(file);
            answer.ContentLength64 = bytes.Length;
            foreach (var part in bytes.Chunk(65536))
            {
                await Task.Delay(Delay);
                await answer.OutputStream.WriteAsync(part);
            }
        }
        catch (Exception error) when (error is HttpListenerException or IOException or ObjectDisposedException)
        {
            // Whoever asked is gone.
        }
    }
}
