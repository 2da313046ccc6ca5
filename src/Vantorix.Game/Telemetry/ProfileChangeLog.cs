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
    static ProfileChangeLog? existingInstance;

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

    static PlayerRules Settings => OperatorRules.Current;

    public void DownloadSettings() => OperatorRules.Download(this, ReportLongQueue);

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
