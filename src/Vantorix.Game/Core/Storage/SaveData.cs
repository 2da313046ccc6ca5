using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// All data of the player: three tables in memory, written as one encrypted text. Features read and write values by key
/// and request writes; this class decides when they happen. The data in memory is called the store here, and the
/// encrypted text the stored text.
/// </summary>
public sealed partial class SaveData
{
    public const string StoreKey = "encData3";
    const string UnreadableKey = "encData3Unreadable";

    /// <summary>Replaces the stored text when the player has deleted the data on purpose.</summary>
    const string DeletedMark = "emptied";

    /// <summary>Changes if older versions of the game cannot read the stored text any more.</summary>
    const int SaveFormat = 1;

    /// <summary>A shorter stored text contains no progress.</summary>
    const int MinStoredLength = 100;

    /// <summary>
    /// The stored text begins with so many random digits, so that the same data looks different each time.
    /// </summary>
    const int SaltLength = 6;

    static readonly JsonSerializerOptions JsonFormat = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    [JsonPropertyName("floats")]
    [JsonPropertyOrder(0)]
    public Dictionary<string, float> FloatByKey = [];

    [JsonPropertyName("ints")]
    [JsonPropertyOrder(1)]
    public Dictionary<string, int> IntByKey = [];

    [JsonPropertyName("strings")]
    [JsonPropertyOrder(2)]
    public Dictionary<string, string> TextByKey = [];

    static SaveData? openStore;

    /// <summary>
    /// Whether the store is still closed. Until it is open, every operation uses the plain preferences.
    /// </summary>
    public static bool IsClosed { get; private set; } = true;

    public static SaveData? OpenStore => openStore;

    /// <summary>Whether the newest save was found, an earlier one, or none that could be read.</summary>
    public static SaveReadResult LoadResult { get; private set; }

    public static int GetSaveFormat() => SaveFormat;

    static SaveData()
    {
        World.OnReset(Close);
        World.OnReset(UseServerRequests);
        UseServerRequests();
        World.Quitting += WriteBeforeQuit;
    }

    /// <summary>Opens the store and continues the boot.</summary>
    public static void OpenAndBoot(Action<bool>? onComplete = null)
    {
        if (openStore != null)
        {
            IsClosed = false;
            Log.Info("The player's data is already open");
        }
        else
        {
            OpenStoredData();
            onComplete?.Invoke(true);
            StartGameWithData();
        }
        RoutineHost.AddToLateUpdate(WriteIfRequested, unique: true);
    }

    /// <summary>Opens the store for a run that skips the boot and starts in the middle of the game.</summary>
    public static void OpenWithoutBoot()
    {
        if (openStore == null)
            OpenStoredData();
        hasLoadedFirstScene = true;
        CreateMissingTables();
        ReadIdentity();
        RoutineHost.AddToLateUpdate(WriteIfRequested, unique: true);
    }

    static void OpenStoredData()
    {
        IsClosed = true;
        string stored = SavedValues.GetString(StoreKey);
        LoadResult = SavedValues.ReadResult;
        if (stored.Length < MinStoredLength)
            OpenWithoutProgress(stored);
        else if (!TryOpen(stored))
            OpenInsteadOfUnreadable(stored);
        IsClosed = false;
        Log.Info("The player's data is open");
    }

    /// <summary>
    /// Opens an empty store for a new player, or for one who has deleted the progress. But if the stored text is
    /// missing or damaged, and the previous save contains progress, opens that.
    /// </summary>
    static void OpenWithoutProgress(string stored)
    {
        bool isReallyEmpty = stored == DeletedMark || Read(stored) != null;
        if (
            !isReallyEmpty
            && SavedValues.GetFromPreviousSave(StoreKey) is { Length: >= MinStoredLength } previous
            && TryOpen(previous)
        )
        {
            LoadResult = SaveReadResult.PreviousSave;
            return;
        }
        CreateEmpty("there is no progress yet");
        Save();
    }

    /// <summary>Opens the previous save, or an empty store if that cannot be read either.</summary>
    static void OpenInsteadOfUnreadable(string stored)
    {
        KeepUnreadable(stored);
        if (TryOpen(SavedValues.GetFromPreviousSave(StoreKey)))
        {
            LoadResult = SaveReadResult.PreviousSave;
            return;
        }
        LoadResult = SaveReadResult.Unreadable;
        CreateEmpty("no progress could be read");
    }

    /// <summary>
    /// Keeps unreadable data under another key, because it may be all that the player has. It is written to disk only
    /// together with the store that replaces it. An earlier write would replace the previous file, and the next start
    /// would not notice the damage.
    /// </summary>
    static void KeepUnreadable(string stored)
    {
        int number = 1;
        while (SavedValues.Has(UnreadableKey + number) && SavedValues.GetString(UnreadableKey + number) != stored)
            number++;
        SavedValues.SetString(UnreadableKey + number, stored);
        Log.Error($"Cannot read the saved progress. It is kept in the save file as \"{UnreadableKey}{number}\".");
    }

    static bool TryOpen(string stored)
    {
        if (Read(stored) is not { } data)
            return false;
        Open(data);
        return true;
    }

    /// <summary>Returns null if the stored text cannot be read.</summary>
    static SaveData? Read(string stored) =>
        SaveEncryption.Decrypt(stored) is { Length: > SaltLength } text ? Parse(text[SaltLength..]) : null;

    static SaveData? Parse(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<SaveData>(json, JsonFormat);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static void Open(SaveData data)
    {
        ReplaceStore(data);
        CreateMissingTables();
    }

    static void CreateEmpty(string reason)
    {
        ReplaceStore(new SaveData());
        Log.Info($"The player's data is empty: {reason}");
        StoreCurrentSaveFormat();
    }

    static void ReplaceStore(SaveData? data)
    {
        openStore = data;
        ProtectedData.ClearCache();
    }

    public static void CreateMissingTables()
    {
        if (IsClosed && openStore == null)
        {
            Log.Info("The player's data is not open yet");
            return;
        }
        if (openStore == null)
        {
            Log.Info("The player's data is missing");
            ReplaceStore(new SaveData());
        }
        openStore!.FloatByKey ??= CreateMissingTable<float>("floats");
        openStore.IntByKey ??= CreateMissingTable<int>("ints");
        openStore.TextByKey ??= CreateMissingTable<string>("strings");
    }

    static Dictionary<string, T> CreateMissingTable<T>(string table)
    {
        Log.Info($"The player's data has no {table}");
        return [];
    }

    /// <summary>
    /// Replaces the store with an empty one. With <paramref name="fullWipe"/>, the plain preferences are deleted too.
    /// </summary>
    public static void DeleteAll(bool fullWipe)
    {
        CreateEmpty("it was deleted");
        if (fullWipe)
            SavedValues.DeleteAll();
        SavedValues.SetString(StoreKey, DeletedMark);
    }

    public static void DeleteAndSaveAtOnce()
    {
        DeleteAll(fullWipe: false);
        SavedValues.Save();
    }

    /// <summary>Returns the whole store as text, for copy and paste in the developer tools.</summary>
    public static string ToText() => JsonSerializer.Serialize(openStore, JsonFormat);

    public static bool ReplaceFromText(string text)
    {
        if (Parse(text) is not { } data)
        {
            Log.Error("Cannot read this as the player's data:\n" + text);
            return false;
        }
        Open(data);
        Log.Info("The player's data was replaced");
        Save();
        return true;
    }

    /// <summary>
    /// Encrypts some dummy data in advance, because the first call is slow and would otherwise come at the end of a
    /// battle.
    /// </summary>
    internal static void WarmUpEncryption() =>
        SaveEncryption.Encrypt(
            JsonSerializer.Serialize(
                new SaveData
                {
                    IntByKey = { ["a"] = 1, ["b"] = 2 },
                    FloatByKey = { ["a"] = 1, ["b"] = 2 },
                    TextByKey = { ["a"] = "1", ["b"] = "2" },
                },
                JsonFormat
            )
        );

    /// <summary>Decrypts dummy data for the same reason, at the start of the game.</summary>
    internal static void WarmUpDecryption() =>
        JsonSerializer.Deserialize<SaveData>(
            SaveEncryption.Decrypt(
                SaveEncryption.Encrypt("""{"floats":{"a":1},"ints":{"a":1},"strings":{"a":"1"}}""")
            )!,
            JsonFormat
        );

    static string EncryptStore()
    {
        int salt = RandomNumberGenerator.GetInt32(100000, 999999);
        return SaveEncryption.Encrypt(salt + ToText());
    }

    static void Close()
    {
        ReplaceStore(null);
        IsClosed = true;
        hasLoadedFirstScene = false;
        isWriteRequested = false;
        isSaveDelayed = false;
        CanWriteToDisk = true;
        lastSaveRequestTime = double.NegativeInfinity;
        lastWriteTime = double.NegativeInfinity;
        delayedSaveRoutine = null;
        isProtectedByAccount.Clear();
        acceptedFormatKeys.Clear();
        IsCheckingSaveFormat = false;
    }
}
