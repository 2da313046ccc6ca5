namespace Vantorix.Engine;

/// <summary>What lies under data/. A path may leave its ending out.</summary>
public static partial class Assets
{
    static readonly string[] Endings = ["", ".json", ".xml", ".txt", ".tsv"];
    static string? root;

    public static string Root
    {
        get => root ??= FindRoot();
        set => root = value;
    }

    public static string? Text(string path) => Locate(path) is { } file ? File.ReadAllText(file) : null;

    public static Stream? Open(string path) => Locate(path) is { } file ? File.OpenRead(file) : null;

    /// <summary>Paths below the data folder, without their ending, in order.</summary>
    public static IEnumerable<string> List(string folder, string ending)
    {
        string full = Path.Combine(Root, folder);
        if (!Directory.Exists(full))
            return [];
        return Directory.EnumerateFiles(full, "*" + ending, SearchOption.AllDirectories)
            .Select(f => Path.GetRelativePath(Root, f)[..^ending.Length].Replace('\\', '/'))
            .Order(StringComparer.Ordinal);
    }

    static string? Locate(string path)
    {
        string full = Path.Combine(Root, path);
        return Endings.Select(e => full + e).FirstOrDefault(File.Exists);
    }

    /// <summary>Beside the executable, or above it while developing.</summary>
    static string FindRoot()
    {
        for (DirectoryInfo? at = new(AppContext.BaseDirectory); at != null; at = at.Parent)
        {
            string here = Path.Combine(at.FullName, "data");
            if (Directory.Exists(here))
                return here;
        }
        return Path.Combine(AppContext.BaseDirectory, "data");
    }
}
