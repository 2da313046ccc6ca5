using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// All data of the player: three tables in memory, written as one encrypted text. Features read and write values by key
/// and request writes; this class decides when they happen.
/// </summary>
public sealed partial class MGEncryptedData
{
    public const string CRYPTO_DATA_KEY = "encData3";
    const string UnreadableKey = "encData3Unreadable";

    /// <summary>Replaces the stored text when the player has deleted the data on purpose.</summary>
    const string DeletedMark = "emptied";

    const int SecurityVersion = 1;
    const int MinBlobLength = 100;
    const int SaltLength = 6;

    static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    [JsonPropertyOrder(0)]
    public Dictionary<string, float> floats = [];

    [JsonPropertyOrder(1)]
    public Dictionary<string, int> ints = [];

    [JsonPropertyOrder(2)]
    public Dictionary<string, string> strings = [];

    static MGEncryptedData? _encData;

    /// <summary>
    /// Whether the store is still closed. Until it is open, every operation uses the plain preferences.
    /// </summary>
    public static bool isIniting { get; private set; } = true;

    public static MGEncryptedData? encData => _encData;

    /// <summary>Whether the newest save was found, an earlier one, or none that could be read.</summary>
    public static PrefsReadResult LoadResult { get; private set; }

    public static int GetSecurityVersion() => SecurityVersion;

    static MGEncryptedData()
    {
        World.OnReset(Close);
        World.Quitting += WriteBeforeQuit;
    }

    /// <summary>Opens the store and continues the boot.</summary>
    public static void Init(Action<bool>? onComplete = null)
    {
        if (_encData != null)
        {
            isIniting = false;
            Log.Info("INIT CRYPTO DONE");
        }
        else
        {
            Open();
            onComplete?.Invoke(true);
            LoadSceneAfterInit();
        }
        MGRoutineHost.AddToLateUpdate(WriteIfRequested, unique: true);
    }

    /// <summary>Opens the store for a run that skips the boot and starts in the middle of the game.</summary>
    public static void OpenWithoutBoot()
    {
        if (_encData == null)
            Open();
        loadedNextScene = true;
        InitMissing();
        ReadIdentity();
        MGRoutineHost.AddToLateUpdate(WriteIfRequested, unique: true);
    }

    static void Open()
    {
        isIniting = true;
        string blob = Prefs.GetString(CRYPTO_DATA_KEY);
        LoadResult = Prefs.ReadResult;
        if (blob.Length < MinBlobLength)
        {
            if (TryOpenEarlier(blob))
            {
                LoadResult = PrefsReadResult.Earlier;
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
            LoadResult = TryOpen(Prefs.GetEarlier(CRYPTO_DATA_KEY)) ? PrefsReadResult.Earlier : PrefsReadResult.Nothing;
            if (LoadResult == PrefsReadResult.Nothing)
                CreateEmpty("Init _encData 3");
        }
        isIniting = false;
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
        return Prefs.GetEarlier(CRYPTO_DATA_KEY) is { Length: >= MinBlobLength } earlier && TryOpen(earlier);
    }

    static bool TryOpen(string blob) =>
        MGCryptography.Decrypt(blob) is { Length: > SaltLength } text && TryParse(text[SaltLength..]);

    /// <summary>
    /// Keeps unreadable data under another key, because it may be all that the player has. It is written to disk only
    /// together with the store that replaces it. An earlier write would replace the previous file, and the next start
    /// would not notice the damage.
    /// </summary>
    static void KeepUnreadable(string blob)
    {
        int number = 1;
        while (Prefs.Has(UnreadableKey + number) && Prefs.GetString(UnreadableKey + number) != blob)
            number++;
        Prefs.SetString(UnreadableKey + number, blob);
        Log.Error($"Cannot read the saved progress. It is kept in the save file as \"{UnreadableKey}{number}\".");
    }

    static void CreateEmpty(string logLine)
    {
        Replace(new MGEncryptedData());
        Log.Info(logLine);
        InitLastVersion();
    }

    static void Replace(MGEncryptedData? data)
    {
        _encData = data;
        DecodeData.ClearCache();
    }

    static bool TryParse(string json)
    {
        try
        {
            if (JsonSerializer.Deserialize<MGEncryptedData>(json, Format) is not { } data)
                return false;
            Replace(data);
            InitMissing();
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    public static void InitMissing()
    {
        if (isIniting && _encData == null)
        {
            Log.Info("Is still initing");
            return;
        }
        if (_encData == null)
        {
            Log.Info("Missing _encData, creating now");
            Replace(new MGEncryptedData());
        }
        _encData!.floats ??= CreateMissing<float>("floats");
        _encData.ints ??= CreateMissing<int>("ints");
        _encData.strings ??= CreateMissing<string>("strings");
    }

    static Dictionary<string, T> CreateMissing<T>(string table)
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
            Prefs.DeleteAll();
        Prefs.SetString(CRYPTO_DATA_KEY, DeletedMark);
    }

    public static void ResetToEncrypt()
    {
        CreateEmpty("Init _encData 8");
        Prefs.SetString(CRYPTO_DATA_KEY, DeletedMark);
        Prefs.Save();
    }

    /// <summary>Returns the whole store as text, for copy and paste in the developer tools.</summary>
    public static string GetDataString() => JsonSerializer.Serialize(_encData, Format);

    public static bool SetDataString(string str)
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
        MGCryptography.Encrypt(
            JsonSerializer.Serialize(
                new MGEncryptedData
                {
                    ints = { ["a"] = 1, ["b"] = 2 },
                    floats = { ["a"] = 1, ["b"] = 2 },
                    strings = { ["a"] = "1", ["b"] = "2" },
                },
                Format
            )
        );

    /// <summary>Decrypts dummy data for the same reason, at the start of the game.</summary>
    internal static void WarmUpDecryption() =>
        JsonSerializer.Deserialize<MGEncryptedData>(
            MGCryptography.Decrypt(
                MGCryptography.Encrypt("""{"floats":{"a":1},"ints":{"a":1},"strings":{"a":"1"}}""")
            )!,
            Format
        );

    static string EncryptData() =>
        MGCryptography.Encrypt(RandomNumberGenerator.GetInt32(100000, 999999) + GetDataString());

    static void Close()
    {
        Replace(null);
        isIniting = true;
        loadedNextScene = false;
        saveThisFrame = false;
        isSaveQueued = false;
        canWriteToDisk = true;
        lastSaveTime = double.NegativeInfinity;
        lastWriteTime = double.NegativeInfinity;
        corSave = null;
        encStatus.Clear();
        validatedLastVersions.Clear();
        isUpdatingLastVersion = false;
    }
}
