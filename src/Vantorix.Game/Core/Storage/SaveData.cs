using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// All data of the player: three tables in memory, written as one encrypted text. Features read and write values by key
/// and request writes; this class decides when they happen.
/// </summary>
public sealed partial class SaveData
{
    public const string StoreKey = "encData3";
    const string UnreadableKey = "encData3Unreadable";

    /// <summary>Replaces the stored text when the player has deleted the data on purpose.</summary>
    const string DeletedMark = "emptied";

    const int SecurityVersion = 1;
    const int MinStoredLength = 100;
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

    public static int GetSecurityVersion() => SecurityVersion;

    static SaveData()
    {
        World.OnReset(Close);
        World.Quitting += WriteBeforeQuit;
    }

    /// <summary>Opens the store and continues the boot.</summary>
    public static void OpenAndBoot(Action<bool>? onComplete = null)
    {
        if (openStore != null)
        {
            IsClosed = false;
            Log.Info("INIT CRYPTO DONE");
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
        string blob = SavedValues.GetString(StoreKey);
        LoadResult = SavedValues.ReadResult;
        if (blob.Length < MinStoredLength)
        {
            if (TryOpenEarlier(blob))
            {
                LoadResult = SaveReadResult.PreviousSave;
            }
            else
            {
                CreateEmpty("Init _encData 2");
                Save(false);
            }
        }
        else if (TryOpen(blob))
        {
            Log.Info("Init _encData 4");
        }
        else
        {
            KeepUnreadable(blob);
            LoadResult = TryOpen(SavedValues.GetFromPreviousSave(StoreKey))
                ? SaveReadResult.PreviousSave
                : SaveReadResult.Unreadable;
            if (LoadResult == SaveReadResult.Unreadable)
                CreateEmpty("Init _encData 3");
        }
        IsClosed = false;
        Log.Info("INIT CRYPTO DONE");
    }

    /// <summary>
    /// Opens the store from an earlier file, if the newest one has lost it. If there is one, this is no new player,
    /// unless the data was deleted on purpose.
    /// </summary>
    static bool TryOpenEarlier(string blob)
    {
        // A store that is so short, but can be read, has no progress that could be lost.
        if (blob == DeletedMark || TryOpen(blob))
            return false;
        return SavedValues.GetFromPreviousSave(StoreKey) is { Length: >= MinStoredLength } earlier && TryOpen(earlier);
    }

    static bool TryOpen(string blob) =>
        SaveEncryption.Decrypt(blob) is { Length: > SaltLength } text && TryParse(text[SaltLength..]);

    /// <summary>
    /// Keeps unreadable data under another key, because it may be all that the player has. It is written to disk only
    /// together with the store that replaces it. An earlier write would replace the previous file, and the next start
    /// would not notice the damage.
    /// </summary>
    static void KeepUnreadable(string blob)
    {
        int number = 1;
        while (SavedValues.Has(UnreadableKey + number) && SavedValues.GetString(UnreadableKey + number) != blob)
            number++;
        SavedValues.SetString(UnreadableKey + number, blob);
        Log.Error($"Cannot read the saved progress. It is kept in the save file as \"{UnreadableKey}{number}\".");
    }

    static void CreateEmpty(string logLine)
    {
        ReplaceStore(new SaveData());
        Log.Info(logLine);
        ResetLastVersion();
    }

    static void ReplaceStore(SaveData? data)
    {
        openStore = data;
        ProtectedData.ClearCache();
    }

    static bool TryParse(string json)
    {
        try
        {
            if (JsonSerializer.Deserialize<SaveData>(json, JsonFormat) is not { } data)
                return false;
            ReplaceStore(data);
            CreateMissingTables();
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    public static void CreateMissingTables()
    {
        if (IsClosed && openStore == null)
        {
            Log.Info("Is still initing");
            return;
        }
        if (openStore == null)
        {
            Log.Info("Missing _encData, creating now");
            ReplaceStore(new SaveData());
        }
        openStore!.FloatByKey ??= CreateMissingTable<float>("floats");
        openStore.IntByKey ??= CreateMissingTable<int>("ints");
        openStore.TextByKey ??= CreateMissingTable<string>("strings");
    }

    static Dictionary<string, T> CreateMissingTable<T>(string table)
    {
        Log.Info($"Missing {table}, creating now");
        return [];
    }

    /// <summary>
    /// Replaces the store with an empty one. With <paramref name="fullWipe"/>, the plain preferences are deleted too.
    /// </summary>
    public static void DeleteAll(bool fullWipe)
    {
        Log.Info("DELETE ALL");
        CreateEmpty("Init _encData 7");
        if (fullWipe)
            SavedValues.DeleteAll();
        SavedValues.SetString(StoreKey, DeletedMark);
    }

    public static void DeleteAndSaveAtOnce()
    {
        CreateEmpty("Init _encData 8");
        SavedValues.SetString(StoreKey, DeletedMark);
        SavedValues.Save();
    }

    /// <summary>Returns the whole store as text, for copy and paste in the developer tools.</summary>
    public static string ToText() => JsonSerializer.Serialize(openStore, JsonFormat);

    public static bool ReplaceFromText(string str)
    {
        if (!TryParse(str))
        {
            Log.Error("Cannot parse data string:\n" + str);
            return false;
        }
        Log.Info("Init _encData 1");
        Save(false);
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

    static string EncryptStore() => SaveEncryption.Encrypt(RandomNumberGenerator.GetInt32(100000, 999999) + ToText());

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
        encryptionStatusByAccount.Clear();
        acceptedVersionKeys.Clear();
        IsSendingLastVersion = false;
    }
}
