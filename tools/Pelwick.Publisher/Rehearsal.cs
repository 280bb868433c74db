using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Runtime.InteropServices;
using System.Runtime.Loader;

namespace Pelwick.Publisher;

/// <summary>Tries the game's code and content on the libraries that players have. What these lack would otherwise show only on
/// the page that asks for it, when a revision already counts as good.</summary>
public sealed class Rehearsal : AssemblyLoadContext
{
    private readonly string[] installed;
    private readonly MetadataReader names;
    private readonly Assembly game;

    private Rehearsal(string code, string[] installed)
    {
        var bytes = WithoutNativeCode(File.ReadAllBytes(code));
        this.installed = installed;
        names = new PEReader([.. bytes]).GetMetadataReader();
        game = LoadFromStream(new MemoryStream(bytes));
    }

    /// <summary>What the code and the content ask for and players do not have, one line each.</summary>
    /// <param name="installed">The folder that they got, on whatever system; or several that together hold the same.</param>
    public static List<string> FindMissing(string code, string content, params string[] installed)
    {
        var rehearsal = new Rehearsal(code, installed);
        var libraries = rehearsal.MissingLibraries().ToList();
        return libraries.Count > 0 ? libraries : [.. rehearsal.ProblemsOfCode(), .. rehearsal.ProblemsOfContent(Path.GetFullPath(content))];
    }

    protected override Assembly? Load(AssemblyName name)
        => File.Exists(Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), name.Name + ".dll"))
            ? null
            : LoadFromStream(new MemoryStream(WithoutNativeCode(File.ReadAllBytes(Installed(name)))));

    private string Installed(AssemblyName name)
        => installed.Select(folder => Path.Combine(folder, name.Name + ".dll")).FirstOrDefault(File.Exists) ?? "";

    private IEnumerable<string> MissingLibraries()
        => from reference in names.AssemblyReferences
           let wanted = names.GetAssemblyReference(reference).GetAssemblyName()
           where !File.Exists(Installed(wanted)) || AssemblyName.GetAssemblyName(Installed(wanted)).Version < wanted.Version
           select $"There is no {wanted.Name} {wanted.Version} among the launcher's libraries.";

    private IEnumerable<string> ProblemsOfCode()
    {
        // The first definition is no type but stands for the whole.
        List<EntityHandle> all = [.. names.TypeReferences, .. names.MemberReferences, .. names.TypeDefinitions.Skip(1)];
        return all.Select(ProblemWith).OfType<string>();
    }

    private string? ProblemWith(EntityHandle named)
    {
        // Any type will do for the parameters of generic ones; where it does not, only the game's own have such rules.
        var parameters = Enumerable.Repeat(typeof(object), 8).ToArray();
        try
        {
            var member = game.ManifestModule.ResolveMember(MetadataTokens.GetToken(named), parameters, parameters)!;
            if (member.Module != game.ManifestModule)
                return IsPublic(member) ? null : $"{member.DeclaringType}.{member.Name} is not public.";
            return member is Type type && IdleOverride(type) is { } method ? $"{type}.{method.Name} overrides nothing." : null;
        }
        catch (TypeLoadException) when (named.Kind == HandleKind.MemberReference)
        {
            return null;
        }
        catch (Exception error) when (error is MissingMemberException or TypeLoadException)
        {
            return error.Message;
        }
        catch (ArgumentOutOfRangeException)
        {
            return $"Field not found: '{names.GetString(names.GetMemberReference((MemberReferenceHandle)named).Name)}'.";
        }
    }

    private static bool IsPublic(MemberInfo member) => member switch
    {
        Type type => type.IsVisible,
        FieldInfo field => field.IsPublic || field.IsFamily || field.IsFamilyOrAssembly,
        _ => member is MethodBase method && (method.IsPublic || method.IsFamily || method.IsFamilyOrAssembly),
    };

    /// <summary>A method that the platform would call, if it knew of it.</summary>
    private static MethodInfo? IdleOverride(Type type)
        => type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .FirstOrDefault(method => method.IsVirtual && !method.Attributes.HasFlag(MethodAttributes.NewSlot) && method.GetBaseDefinition() == method);

    /// <summary>Scenes and templates name components and their members by text.</summary>
    private List<string> ProblemsOfContent(string content)
    {
        // It has components, too.
        LoadFromAssemblyName(new("Pelwick.Launcher"));
        var platform = LoadFromAssemblyName(new("Pelwick.Platform"));
        platform.GetType("Pelwick.Platform.ContentFolder")!.GetProperty("Places")!.SetValue(null, new[] { content, Path.Combine(installed[0], "content") });
        return (List<string>)platform.GetType("Pelwick.Platform.Template")!.GetMethod("CheckAll")!.Invoke(null, [])!;
    }

    /// <summary>Lets any system read the library: what was compiled ahead for the players' own then counts as outdated.</summary>
    private static byte[] WithoutNativeCode(byte[] library)
    {
        const int VersionAt = 4;
        var headers = new PEHeaders(new MemoryStream(library));
        if (headers.TryGetDirectoryOffset(headers.CorHeader!.ManagedNativeHeaderDirectory, out var code))
        {
            using var own = File.OpenRead(typeof(object).Assembly.Location);
            BitConverter.TryWriteBytes(library.AsSpan(headers.CoffHeaderStartOffset), (ushort)new PEHeaders(own).CoffHeader.Machine);
            library[code + VersionAt] = 0;
        }
        return library;
    }
}
