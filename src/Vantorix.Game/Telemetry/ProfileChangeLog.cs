using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The profile log: changes to the player's progress and possessions. Each change is one message. Messages are stored
/// and uploaded together some seconds later; the game never waits for them. Most contain a binding token. It is the
/// same for all changes caused by one action.
/// </summary>
public sealed partial class ProfileChangeLog : Component
{
    const string SettingsKey = "UPB_CacheConfig";

    static ProfileChangeLog? existingInstance;
    static ProfileLogSettings? loadedSettings;

    /// <summary>Default settings, used until the save is open.</summary>
    static readonly ProfileLogSettings DefaultSettings = new();

    static ProfileChangeLog() => World.OnReset(static () => loadedSettings = null);

    /// <summary>Whether the log is on. Callers check this before they log anything.</summary>
    public static bool IsEnabled { get; set; } = true;

    public static bool HasInstance => existingInstance.Exists();

    public static ProfileChangeLog Instance =>
        existingInstance.Exists()
            ? existingInstance
            : existingInstance = SingletonObjects.CreatePersistent<ProfileChangeLog>("[UpdateProfileBehaviour]");

    /// <summary>Settings of the log. Until the server has answered, those of the last run apply.</summary>
    public static ProfileLogSettings Settings
    {
        get
        {
            if (loadedSettings != null)
                return loadedSettings;
            if (SaveData.OpenStore is not { } store)
                return DefaultSettings;
            loadedSettings = ParseSettings(store.TextByKey.GetValueOrDefault(SettingsKey)) ?? new ProfileLogSettings();
            return loadedSettings;
        }
    }

    /// <summary>Returns null if the text cannot be read.</summary>
    static ProfileLogSettings? ParseSettings(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text)
                ? null
                : JsonSerializer.Deserialize<ProfileLogSettings>(text, JsonOptions);
        }
        catch (JsonException error)
        {
            Log.Error("Cannot read the settings of the profile log: " + error.Message);
            return null;
        }
    }

    public void DownloadSettings() =>
        ServerLink.RequestText(
            $"{ServerEndpoints.Settings}ProfileLog?id={CurrentPlayer.Id}",
            this,
            static text =>
            {
                if (ParseSettings(text) is not { } received)
                    return;
                loadedSettings = received;
                SaveData.SetString(SettingsKey, text);
                if (!received.ShouldShowWaitingChanges || Instance.UnsentCount < received.ShownWaitingChangesFrom)
                    return;
                GameSettings.SetPendingChangesShown(true);
                ReportRequests.ReportProblem("m: " + Instance.UnsentCount, PerformanceIssue.TooManyWaitingChanges);
            }
        );
}
