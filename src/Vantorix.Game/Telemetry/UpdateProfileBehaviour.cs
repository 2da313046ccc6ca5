using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The profile log: changes to the player's progress and possessions. Each change is one message. Messages are stored
/// and uploaded together some seconds later; the game never waits for them.
/// </summary>
public sealed partial class UpdateProfileBehaviour : Component
{
    const string ConfigKey = "UPB_CacheConfig";

    static UpdateProfileBehaviour? _instance;
    static ProfileCacheConfig? _config;

    /// <summary>Default settings, used until the save is open.</summary>
    static readonly ProfileCacheConfig DefaultConfig = new();

    static UpdateProfileBehaviour() => World.OnReset(static () => _config = null);

    /// <summary>Whether the log is on. Callers check this before they log anything.</summary>
    public static bool ENABLED { get; set; } = true;

    public static bool instanceExists => _instance.IsAlive();

    public static UpdateProfileBehaviour instance =>
        _instance.IsAlive()
            ? _instance
            : _instance = SingletonObjects.MakePersistent<UpdateProfileBehaviour>("[UpdateProfileBehaviour]");

    /// <summary>Settings of the log. Until the server has answered, those of the last run apply.</summary>
    public static ProfileCacheConfig config
    {
        get
        {
            if (_config != null)
                return _config;
            if (MGEncryptedData.encData is not { } store)
                return DefaultConfig;
            _config = Parse(store.strings.GetValueOrDefault(ConfigKey)) ?? new ProfileCacheConfig();
            return _config;
        }
    }

    /// <summary>Returns null if the text cannot be read.</summary>
    static ProfileCacheConfig? Parse(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text)
                ? null
                : JsonSerializer.Deserialize<ProfileCacheConfig>(text, JsonOptions);
        }
        catch (JsonException error)
        {
            Log.Error("Cannot read the settings of the profile log: " + error.Message);
            return null;
        }
    }

    public static ProfileCacheConfig GetConfig(UpdateProfileBehaviour? _ = null) => config;

    public void DownloadConfig() =>
        ServerLink.Read(
            $"{Doors.Settings}ProfileLog?id={CurrentPlayer.Id}",
            this,
            static text =>
            {
                if (Parse(text) is not { } received)
                    return;
                _config = received;
                MGEncryptedData.SetString(ConfigKey, text);
                if (!received.rpCache || instance.Waiting < received.lsMsgTh)
                    return;
                ItemManager.SetMoreInfo(1);
                instance
                    .GameObject.GetOrAdd<PerfReportBehaviour>()
                    .Request("m: " + instance.Waiting, PerfIssue.Cache_TooManyMsgs);
            }
        );
}
