using System.Text.Encodings.Web;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// The files that the operator may change. A change holds at once; of what cannot be read the last sound state stays, and the log
/// names the line. Ask for the class of a file: a new one is a class and a row here.
/// </summary>
public sealed class SettingsFiles(ServerOptions options, ServerLog log)
{
    public const string Folder = "Settings";

    static readonly Dictionary<Type, string> All = new()
    {
        [typeof(NewsCards)] = "Cards",
        [typeof(ClanSettings)] = "Clans",
        [typeof(ControlFirebaseDatabase)] = "Control",
        [typeof(GiftCodes)] = "GiftCodes",
        [typeof(GuidePages)] = "Guides",
        [typeof(Circulars)] = "Mail",
        [typeof(Notice)] = "Notice",
        [typeof(OperatorOffers)] = "Offers",
        [typeof(PlayerSettings)] = "Players",
        [typeof(ProfileCacheConfig)] = "ProfileLog",
        [typeof(TunedValues)] = "Remote",
        [typeof(SkinSets)] = "SkinSets",
        [typeof(Versions)] = "Versions",
    };

    public static IEnumerable<string> Names => All.Values.Select(static name => name + ".json");

    static readonly JsonSerializerOptions Format = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Looked at with nearly every request, but read only when it has changed.</summary>
    sealed record Known(DateTime Changed, long Length, object Settings);

    readonly Dictionary<Type, Known> known = [];

    string Own => Path.Combine(options.Folder, Folder);

    public T Get<T>() where T : class, new()
    {
        lock (known)
        {
            FileInfo own = new(Path.Combine(Own, All[typeof(T)] + ".json"));
            (DateTime changed, long length) = own.Exists ? (own.LastWriteTimeUtc, own.Length) : default;
            Known? last = known.GetValueOrDefault(typeof(T));
            if (last != null && (last.Changed, last.Length) == (changed, length))
                return (T)last.Settings;
            T settings = Read<T>(own.FullName, out bool isUnreadable) is { } his ? SettingsReader.Join(his, Shipped<T>()) : isUnreadable && last != null ? (T)last.Settings : Shipped<T>();
            known[typeof(T)] = new(changed, length, settings);
            return settings;
        }
    }

    /// <summary>What the game itself says: it goes on wherever the operator says nothing else.</summary>
    T Shipped<T>() where T : class, new() => Read<T>(Path.Combine(AppContext.BaseDirectory, Folder, All[typeof(T)] + ".json"), out _) ?? new();

    /// <summary>What of it is sound, as games read it.</summary>
    public string Tell<T>() where T : class, new() => Tell(Get<T>());

    public string Tell<T>(T settings) => JsonSerializer.Serialize(settings, Format);

    /// <summary>Whoever has started the server by hand sees it at once, too.</summary>
    public void Warn(string slip)
    {
        if (options.Stays)
            log.Tell($"{Folder}/{slip}");
        else
            log.Write($"{Folder}/{slip}");
    }

    /// <summary>None where nobody has said anything, and for what cannot be read.</summary>
    T? Read<T>(string file, out bool isUnreadable) where T : class
    {
        string text = TextOf(file, out string? trouble);
        isUnreadable = text != "" || trouble != null;
        if (trouble != null)
            Warn($"{All[typeof(T)]}.json: {trouble}");
        if (text == "")
            return null;
        void Tell(Slip slip) => Warn($"{All[typeof(T)]}.json, line {slip.Line}: {slip.Message}");
        try
        {
            T settings = SettingsReader.Read<T>(text, Tell);
            isUnreadable = false;
            return settings;
        }
        catch (Slip slip)
        {
            Tell(slip);
            return null;
        }
    }

    /// <summary>Empty where nobody has said anything, and where it cannot be read: it may be another user's.</summary>
    static string TextOf(string file, out string? trouble)
    {
        trouble = null;
        try
        {
            return File.Exists(file) ? File.ReadAllText(file) : "";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            trouble = error.Message;
            return "";
        }
    }

    /// <summary>At the start: whoever has mistyped something hears of it before his players do, and what he can say lies beside his files.</summary>
    public void Prepare()
    {
        Directory.CreateDirectory(Own);
        File.WriteAllText(Path.Combine(Own, "README.md"), TextOf(Path.Combine(AppContext.BaseDirectory, Folder, "README.md"), out _));
        foreach (string file in Directory.EnumerateFiles(Own, "*.json").Select(Path.GetFileNameWithoutExtension).Except(All.Values).Select(static name => name!))
            Warn($"{file}.json is read by nobody. The names are {string.Join(", ", All.Values)}.");
        foreach (Type kind in All.Keys)
            typeof(SettingsFiles).GetMethod(nameof(Get))!.MakeGenericMethod(kind).Invoke(this, null);
    }
}
