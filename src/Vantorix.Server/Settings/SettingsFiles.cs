using System.Text.Encodings.Web;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Settings files that the operator may edit. Changes take effect at once. If a file cannot be read, its last valid
/// state stays in force, and the log names the line. To add a file, write a class for it and add a row to the table
/// below.
/// </summary>
public sealed class SettingsFiles(ServerOptions options, ServerLog log)
{
    /// <summary>
    /// Name of two folders. One comes with the server and contains the default settings. The other one is in the data
    /// folder, and contains the files that the operator edits.
    /// </summary>
    public const string FolderName = "Settings";

    /// <summary>The name of each file, without ".json".</summary>
    static readonly Dictionary<Type, string> FileNamesByType = new()
    {
        [typeof(NewsCards)] = "Cards",
        [typeof(ClanSettings)] = "Clans",
        [typeof(FeatureSwitches)] = "Control",
        [typeof(GiftCodes)] = "GiftCodes",
        [typeof(GuidePages)] = "Guides",
        [typeof(Broadcasts)] = "Mail",
        [typeof(Notice)] = "Notice",
        [typeof(OperatorOffers)] = "Offers",
        [typeof(PlayerSettings)] = "Players",
        [typeof(PlayerRules)] = "ProfileLog",
        [typeof(ChangedSettings)] = "Remote",
        [typeof(SkinVariants)] = "SkinSets",
        [typeof(Versions)] = "Versions",
    };

    public static IEnumerable<string> Names => FileNamesByType.Values.Select(static name => name + ".json");

    static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>
    /// The settings that were last read from a file. Nearly every request needs some, so a file is read again only if
    /// its date or length has changed.
    /// </summary>
    sealed record CachedFile(DateTime Changed, long Length, object Settings);

    readonly Dictionary<Type, CachedFile> cache = [];

    string OperatorFolder => Path.Combine(options.Folder, FolderName);

    /// <summary>Returns the settings that are in force now.</summary>
    public T Get<T>()
        where T : class, new()
    {
        lock (cache)
        {
            FileInfo file = new(Path.Combine(OperatorFolder, FileNamesByType[typeof(T)] + ".json"));
            (DateTime changed, long length) = file.Exists ? (file.LastWriteTimeUtc, file.Length) : default;
            CachedFile? last = cache.GetValueOrDefault(typeof(T));
            if (last != null && last.Changed == changed && last.Length == length)
                return (T)last.Settings;
            T settings;
            bool isReadable = TryRead(file.FullName, out T? edited);
            if (!isReadable && last != null)
                settings = (T)last.Settings;
            else if (edited == null)
                settings = GetDefaults<T>();
            else
                settings = SettingsReader.AddDefaults(edited, GetDefaults<T>());
            cache[typeof(T)] = new(changed, length, settings);
            return settings;
        }
    }

    /// <summary>
    /// Returns the settings that come with the server. They apply unless the operator's file overrides them.
    /// </summary>
    T GetDefaults<T>()
        where T : class, new()
    {
        string file = Path.Combine(AppContext.BaseDirectory, FolderName, FileNamesByType[typeof(T)] + ".json");
        return TryRead(file, out T? defaults) && defaults != null ? defaults : new();
    }

    /// <summary>Returns the valid settings as JSON, in the form in which games read them.</summary>
    public string ToJson<T>()
        where T : class, new() => ToJson(Get<T>());

    public string ToJson<T>(T settings) => JsonSerializer.Serialize(settings, Format);

    /// <summary>
    /// Logs a mistake. If the operator has started the server himself, the mistake is also printed to the console.
    /// </summary>
    public void Warn(string mistake)
    {
        if (options.KeepsRunning)
            log.WriteAndPrint($"{FolderName}/{mistake}");
        else
            log.Write($"{FolderName}/{mistake}");
    }

    /// <summary>Reads a settings file. Logs its mistakes, and returns false if it cannot be read at all.</summary>
    /// <param name="settings">Null if there are none, because the file is missing, empty or unreadable.</param>
    bool TryRead<T>(string file, out T? settings)
        where T : class
    {
        settings = null;
        string name = FileNamesByType[typeof(T)];
        string text = ReadText(file, out string? problem);
        if (problem != null)
        {
            Warn($"{name}.json: {problem}");
            return false;
        }
        if (text == "")
            return true;
        void Report(SettingsError mistake) => Warn($"{name}.json, line {mistake.Line}: {mistake.Message}");
        try
        {
            settings = SettingsReader.Read<T>(text, Report);
            return true;
        }
        catch (SettingsError mistake)
        {
            Report(mistake);
            return false;
        }
    }

    /// <summary>Returns an empty text if the file is missing or cannot be read.</summary>
    /// <param name="problem">Receives the reason if the file is there, but cannot be read. Otherwise null.</param>
    static string ReadText(string file, out string? problem)
    {
        problem = null;
        try
        {
            return File.Exists(file) ? File.ReadAllText(file) : "";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            problem = error.Message;
            return "";
        }
    }

    /// <summary>
    /// Checks all files when the server starts, so that the operator hears of mistakes before his players do, and puts
    /// a description of all settings next to them.
    /// </summary>
    public void CheckAll()
    {
        Directory.CreateDirectory(OperatorFolder);
        File.WriteAllText(
            Path.Combine(OperatorFolder, "README.md"),
            ReadText(Path.Combine(AppContext.BaseDirectory, FolderName, "README.md"), out _)
        );
        IEnumerable<string?> unknownFiles = Directory
            .EnumerateFiles(OperatorFolder, "*.json")
            .Select(Path.GetFileNameWithoutExtension)
            .Except(FileNamesByType.Values);
        foreach (string? file in unknownFiles)
            Warn(
                $"{file}.json is ignored, because no settings file has this name. The names are {string.Join(", ", FileNamesByType.Values)}."
            );
        // Reading a file logs its mistakes.
        foreach (Type type in FileNamesByType.Keys)
            typeof(SettingsFiles).GetMethod(nameof(Get))!.MakeGenericMethod(type).Invoke(this, null);
    }
}
