using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The profile-change log: each change of what the player has becomes one message. They wait in the store and go to the
/// server together, some seconds later; nothing in the game ever waits for them.
/// </summary>
public sealed partial class UpdateProfileBehaviour : Component
{
    const string ConfigKey = "UPB_CacheConfig";

    static UpdateProfileBehaviour? _instance;
    static ProfileCacheConfig? _config;

    /// <summary>Before the store is open.</summary>
    static readonly ProfileCacheConfig Plain = new();

    static UpdateProfileBehaviour() => World.OnReset(static () => _config = null);

    /// <summary>Features call the log only while it is on.</summary>
    public static bool ENABLED { get; set; } = true;

    public static bool instanceExists => _instance.IsAlive();

    public static UpdateProfileBehaviour instance =>
        _instance.IsAlive() ? _instance : _instance = SingletonObjects.MakePersistent<UpdateProfileBehaviour>("[UpdateProfileBehaviour]");

    /// <summary>That of the last run until the server has answered.</summary>
    public static ProfileCacheConfig config =>
        _config ?? (MGEncryptedData.encData is { } store ? _config = Parse(store.strings.GetValueOrDefault(ConfigKey)) ?? new() : Plain);

    /// <summary>None for what cannot be read.</summary>
    static ProfileCacheConfig? Parse(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<ProfileCacheConfig>(text, Format);
        }
        catch (JsonException error)
        {
            Log.Error("The settings of the profile log cannot be read: " + error.Message);
            return null;
        }
    }

    public static ProfileCacheConfig GetConfig(UpdateProfileBehaviour? _ = null) => config;

    public void DownloadConfig() => ServerLink.Read($"{Doors.Settings}ProfileLog?id={WhoPlays.Id}", this, static text =>
    {
        if (Parse(text) is not { } read)
            return;
        _config = read;
        MGEncryptedData.SetString(ConfigKey, text);
        if (!read.rpCache || instance.Waiting < read.lsMsgTh)
            return;
        ItemManager.SetMoreInfo(1);
        instance.GameObject.GetOrAdd<PerfReportBehaviour>().Request("m: " + instance.Waiting, PerfIssue.Cache_TooManyMsgs);
    });
}
