using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// All of the player's data: three tables in memory, written as one encrypted text. Every feature reads and writes
/// here by key and asks for a save; when the text is really written is decided here.
/// </summary>
public sealed partial class MGEncryptedData
{
    public const string CRYPTO_DATA_KEY = "encData3";
    const string Aside = "encData3Unreadable";

    /// <summary>In the store's place when the player wanted it gone.</summary>
    const string Emptied = "emptied";

    const int SecurityVersion = 1;
    const int ShortestBlob = 100;
    const int SaltLength = 6;

    static readonly JsonSerializerOptions Format = new() { IncludeFields = true, NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals };

    [JsonPropertyOrder(0)] public Dictionary<string, float> floats = [];
    [JsonPropertyOrder(1)] public Dictionary<string, int> ints = [];
    [JsonPropertyOrder(2)] public Dictionary<string, string> strings = [];

    static MGEncryptedData? _encData;

    /// <summary>Until the store is open, every operation uses the plain preferences.</summary>
    public static bool isIniting { get; private set; } = true;

    public static MGEncryptedData? encData => _encData;

    /// <summary>Whether the player's newest state was found, an earlier one, or none that could be read.</summary>
    public static PrefsFound Found { get; private set; }

    public static int GetSecurityVersion() => SecurityVersion;

    static MGEncryptedData()
    {
        World.OnReset(Close);
        World.Quitting += WriteBeforeQuit;
    }

    /// <summary>Opens the store; the boot goes on from here.</summary>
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
        MGRoutineHost.AddToLateUpdate(WriteIfAsked, unique: true);
    }

    /// <summary>For a run that starts in the middle of the game, past the boot.</summary>
    public static void OpenWithoutBoot()
    {
        if (_encData == null)
            Open();
        loadedNextScene = true;
        InitMissing();
        ReadIdentity();
        MGRoutineHost.AddToLateUpdate(WriteIfAsked, unique: true);
    }

    static void Open()
    {
        isIniting = true;
        string blob = Prefs.GetString(CRYPTO_DATA_KEY);
        Found = Prefs.Found;
        if (blob.Length < ShortestBlob)
        {
            // A file may be sound and have lost the store in it: whoever has an earlier one is no new player. One that holds next to nothing was wanted so.
            if (blob != Emptied && !TryOpen(blob) && Prefs.GetEarlier(CRYPTO_DATA_KEY) is { Length: >= ShortestBlob } earlier && TryOpen(earlier))
            {
                Found = PrefsFound.Earlier;
            }
            else
            {
                Renew("Init _encData 2");
                Save(false);
            }
        }
        else if (TryOpen(blob))
        {
            Log.Info("Init _encData 4");
        }
        else
        {
            KeepAside(blob);
            Found = TryOpen(Prefs.GetEarlier(CRYPTO_DATA_KEY)) ? PrefsFound.Earlier : PrefsFound.Nothing;
            if (Found == PrefsFound.Nothing)
                Renew("Init _encData 3");
        }
        isIniting = false;
        Log.Info("INIT CRYPTO DONE");
    }

    static bool TryOpen(string blob) => MGCryptography.Decrypt(blob) is { Length: > SaltLength } text && TryParse(text[SaltLength..]);

    /// <summary>
    /// What cannot be read today may be all that the player has: it is never written over. It reaches the disk together with
    /// the store that takes its place: a write before that would cost the earlier file, and the next start would see no damage.
    /// </summary>
    static void KeepAside(string blob)
    {
        int number = 1;
        while (Prefs.Has(Aside + number) && Prefs.GetString(Aside + number) != blob)
            number++;
        Prefs.SetString(Aside + number, blob);
        Log.Error($"The saved data could not be read. It is kept as \"{Aside}{number}\".");
    }

    static void Renew(string logLine)
    {
        Replace(new MGEncryptedData());
        Log.Info(logLine);
        InitLastVersion();
    }

    static void Replace(MGEncryptedData? data)
    {
        _encData = data;
        DecodeData.ForgetAll();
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
        _encData!.floats ??= Missing<float>("floats");
        _encData.ints ??= Missing<int>("ints");
        _encData.strings ??= Missing<string>("strings");
    }

    static Dictionary<string, T> Missing<T>(string table)
    {
        Log.Info($"Missing {table}, creating now");
        return [];
    }

    /// <summary>An empty store; with <paramref name="fullWipe"/> the plain preferences go too.</summary>
    public static void DeleteAll(bool fullWipe)
    {
        Log.Info("DELETE ALL");
        Renew("Init _encData 7");
        if (fullWipe)
            Prefs.DeleteAll();
        Prefs.SetString(CRYPTO_DATA_KEY, Emptied);
    }

    public static void ResetToEncrypt()
    {
        Renew("Init _encData 8");
        Prefs.SetString(CRYPTO_DATA_KEY, Emptied);
        Prefs.Save();
    }

    /// <summary>The whole store as text, for the developer tools' copy and paste.</summary>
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

    /// <summary>Writes some data nowhere: the first time takes longest, and comes with the end of a battle.</summary>
    internal static void RehearseWriting() => MGCryptography.Encrypt(
        JsonSerializer.Serialize(new MGEncryptedData { ints = { ["a"] = 1, ["b"] = 2 }, floats = { ["a"] = 1, ["b"] = 2 }, strings = { ["a"] = "1", ["b"] = "2" } }, Format));

    /// <summary>Reads what is nobody's data, for the same reason at the start.</summary>
    internal static void RehearseReading() =>
        JsonSerializer.Deserialize<MGEncryptedData>(MGCryptography.Decrypt(MGCryptography.Encrypt("""{"floats":{"a":1},"ints":{"a":1},"strings":{"a":"1"}}"""))!, Format);

    static string Seal() => MGCryptography.Encrypt(RandomNumberGenerator.GetInt32(100000, 999999) + GetDataString());

    static void Close()
    {
        Replace(null);
        isIniting = true;
        loadedNextScene = saveThisFrame = isSaveQueued = false;
        canWriteToDisk = true;
        lastSaveTime = lastWriteTime = double.NegativeInfinity;
        corSave = null;
        encStatus.Clear();
        validatedLastVersions.Clear();
        isUpdatingLastVersion = false;
    }
}
