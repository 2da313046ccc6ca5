namespace Vantorix.Engine;

/// <summary>Files in the data folder. A path may omit the file's extension, and a missing file is no error.</summary>
public static partial class Assets
{
    static readonly string[] Extensions = ["", ".json", ".xml", ".txt", ".tsv"];
    static string? root;

    /// <summary>Raised when the data folder has changed, so that cached data are dropped.</summary>
    internal static event Action? RootChanged;

    public static string Root
    {
        get => root ??= FindRoot();
        set
        {
            root = value;
            RootChanged?.Invoke();
        }
    }

    public static bool Exists(string path) => Locate(path) != null;

    public static string? Text(string path) => Locate(path) is { } file ? File.ReadAllText(file) : null;

    public static Stream? Open(string path) => Locate(path) is { } file ? File.OpenRead(file) : null;

    /// <summary>Returns a record from an XML or JSON file. All callers share the same instance.</summary>
    public static T? Data<T>(string path)
        where T : class => DataAssets.LoadShared(path, typeof(T)) as T;

    /// <summary>Returns a new copy of a record, as it is in the file.</summary>
    public static T? FreshData<T>(string path)
        where T : class => DataAssets.LoadCopy(path, typeof(T)) as T;

    /// <summary>Returns sorted paths relative to the data folder, without their extension.</summary>
    public static IEnumerable<string> List(string folder, string extension)
    {
        string full = Path.Combine(Root, folder);
        if (!Directory.Exists(full))
            return [];
        return Directory
            .EnumerateFiles(full, "*" + extension, SearchOption.AllDirectories)
            .Select(f => Path.GetRelativePath(Root, f)[..^extension.Length].Replace('\\', '/'))
            .Order(StringComparer.Ordinal);
    }

    static string? Locate(string path)
    {
        string full = Path.Combine(Root, path);
        foreach (string extension in Extensions)
        {
            if (File.Exists(full + extension))
                return full + extension;
        }
        return null;
    }

    /// <summary>The data folder is next to the executable, or above it during development.</summary>
    static string FindRoot()
    {
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string data = Path.Combine(folder.FullName, "data");
            if (Directory.Exists(data))
                return data;
        }
        return Path.Combine(AppContext.BaseDirectory, "data");
    }
}
