namespace Vantorix.Engine;

/// <summary>What lies under data/. A path may leave its ending out; something missing is an answer, not an error.</summary>
public static partial class Assets
{
    static readonly string[] Endings = ["", ".json", ".xml", ".txt", ".tsv"];
    static string? root;

    /// <summary>The data lie elsewhere now: what was read from there is forgotten.</summary>
    internal static event Action? Moved;

    public static string Root
    {
        get => root ??= FindRoot();
        set
        {
            root = value;
            Moved?.Invoke();
        }
    }

    public static bool Exists(string path) => Locate(path) != null;

    public static string? Text(string path) => Locate(path) is { } file ? File.ReadAllText(file) : null;

    public static Stream? Open(string path) => Locate(path) is { } file ? File.OpenRead(file) : null;

    /// <summary>A record from XML or JSON, the same one for everybody who asks.</summary>
    public static T? Data<T>(string path) where T : class => DataAssets.Shared(path, typeof(T)) as T;

    /// <summary>A copy of one's own, as the file has it.</summary>
    public static T? FreshData<T>(string path) where T : class => DataAssets.Fresh(path, typeof(T)) as T;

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
        foreach (string ending in Endings)
        {
            if (File.Exists(full + ending))
                return full + ending;
        }
        return null;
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
