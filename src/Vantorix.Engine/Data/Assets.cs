namespace Vantorix.Engine;

/// <summary>Files in the data folder. A path may omit the file's extension, and a missing file is no error.</summary>
public static partial class Assets
{
    /// <summary>The extensions that a path may omit.</summary>
    static readonly string[] Extensions = ["", ".json", ".xml", ".txt", ".tsv"];
    static string? root;

    /// <summary>Raised when the data folder has changed, so that cached data are dropped.</summary>
    internal static event Action? DataFolderChanged;

    public static string DataFolder
    {
        get => root ??= FindDataFolder();
        set
        {
            root = value;
            DataFolderChanged?.Invoke();
        }
    }

    public static bool Exists(string path) => Locate(path) != null;

    public static string? ReadText(string path) => Locate(path) is { } file ? File.ReadAllText(file) : null;

    public static Stream? Open(string path) => Locate(path) is { } file ? File.OpenRead(file) : null;

    /// <summary>Reads a record, such as a table of prices, from an XML or JSON file. All callers share it.</summary>
    public static T? LoadShared<T>(string path)
        where T : class => DataRecords.LoadShared(path, typeof(T)) as T;

    /// <summary>Reads a record like <see cref="LoadShared"/>, but returns a new copy each time.</summary>
    public static T? LoadCopy<T>(string path)
        where T : class => DataRecords.LoadCopy(path, typeof(T)) as T;

    /// <summary>
    /// Returns the sorted paths of all files in a folder, without their extension, such as "Sounds/Coins" for the
    /// folder "Sounds".
    /// </summary>
    public static IEnumerable<string> ListFiles(string folder, string extension) =>
        ListRelativeTo(DataFolder, folder, extension);

    /// <summary>Like <see cref="ListFiles"/>, but without the folder itself, such as "Coins".</summary>
    public static IEnumerable<string> ListNames(string folder, string extension) =>
        ListRelativeTo(Path.Combine(DataFolder, folder), folder, extension);

    static IEnumerable<string> ListRelativeTo(string start, string folder, string extension)
    {
        string fullPath = Path.Combine(DataFolder, folder);
        if (!Directory.Exists(fullPath))
            return [];
        return Directory
            .EnumerateFiles(fullPath, "*" + extension, SearchOption.AllDirectories)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(start, file), null).Replace('\\', '/'))
            .Order(StringComparer.Ordinal);
    }

    static string? Locate(string path)
    {
        string full = Path.Combine(DataFolder, path);
        foreach (string extension in Extensions)
        {
            if (File.Exists(full + extension))
                return full + extension;
        }
        return null;
    }

    /// <summary>The data folder is next to the executable, or above it during development.</summary>
    static string FindDataFolder()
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
