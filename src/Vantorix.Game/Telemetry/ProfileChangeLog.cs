using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The profile log: changes to the player's progress and possessions, so that support can find out how something was
/// won or lost. The game stores them and uploads them together some seconds later, and never waits for that.
/// </summary>
/// <remarks>
/// There is a method for each kind of change. The texts in it are what the server knows, so they have to stay as they
/// are: <c>("st", ship)</c> sends the ship under the name "st". "bt" is always the binding token, which is the same for
/// all changes caused by one action.
/// </remarks>
public sealed partial class ProfileChangeLog : Component
{
    const string SettingsKey = "UPB_CacheConfig";

    static ProfileChangeLog? existingInstance;
    static PlayerRules? loadedSettings;

    /// <summary>Default settings, used until the save is open.</summary>
    static readonly PlayerRules DefaultSettings = new();

    static ProfileChangeLog() => World.OnReset(static () => loadedSettings = null);

    /// <summary>Whether the log is on. Callers check this before they log anything.</summary>
    public static bool IsEnabled { get; set; } = true;

    public static bool HasInstance => existingInstance.Exists();

    public static ProfileChangeLog Instance =>
        existingInstance.Exists()
            ? existingInstance
            : existingInstance = SingletonObjects.CreatePersistent<ProfileChangeLog>("ProfileChangeLog");

    /// <summary>
    /// Adds an entry if the log is on. If that fails, the error is only printed, so that it never prevents the change
    /// that should be logged.
    /// </summary>
    /// <param name="errorPrefix">Stands before the message of such an error.</param>
    internal static void Report(string errorPrefix, Action<ProfileChangeLog> report)
    {
        if (!IsEnabled)
            return;
        try
        {
            report(Instance);
        }
        catch (Exception error)
        {
            Log.Error($"{errorPrefix}{error}");
        }
    }

    /// <summary>Settings of the log. Until the server has answered, those of the last run apply.</summary>
    public static PlayerRules Settings
    {
        get
        {
            if (loadedSettings != null)
                return loadedSettings;
            if (SaveData.OpenStore is not { } store)
                return DefaultSettings;
            loadedSettings = ParseSettings(store.TextByKey.GetValueOrDefault(SettingsKey)) ?? new PlayerRules();
            return loadedSettings;
        }
    }

    /// <summary>Returns null if the text cannot be read.</summary>
    static PlayerRules? ParseSettings(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<PlayerRules>(text, JsonOptions);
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
            text =>
            {
                if (ParseSettings(text) is not { } received)
                    return;
                loadedSettings = received;
                SaveData.SetString(SettingsKey, text);
                ReportLongQueue();
            }
        );

    /// <summary>
    /// If many changes are waiting, shows the player their number, and tells the server that something is wrong.
    /// </summary>
    void ReportLongQueue()
    {
        if (!Settings.ShouldShowPendingChanges || PendingCount < Settings.MinPendingChangesToShow)
            return;
        GameSettings.SetPendingChangesShown(true);
        // "m" stands for messages. The server only counts such reports.
        ReportRequests.ReportProblem("m: " + PendingCount, PerformanceIssue.TooManyPendingChanges);
    }
}
