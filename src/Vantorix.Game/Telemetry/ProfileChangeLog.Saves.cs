namespace Vantorix.Game;

// Saves that are exchanged with the server, and everything that the player owns at the start of the game.
public partial class ProfileChangeLog
{
    const string SnapshotKind = "SyncProfile";

    public void LogSaveSent(int level, int combatPower, int crystals, SaveUploadReason reason)
    {
        if (Settings.ShouldLogSentSaves)
            LogSaveTransfer("SendSaveData", level, combatPower, crystals, reason);
    }

    public void LogSaveReceived(int level, int combatPower, int crystals, SaveReplacementReason reason)
    {
        if (Settings.ShouldLogReceivedSaves)
            LogSaveTransfer("GetSaveData", level, combatPower, crystals, reason);
        // The save is replaced next, and the game restarts. LateUpdate would be too late.
        SaveQueue();
    }

    void LogSaveTransfer(string kind, int level, int combatPower, int crystals, Enum reason) =>
        LogChange(kind, ("lv", level), ("cp", combatPower), ("cr", crystals), ("sr", reason));

    /// <summary>
    /// Logs a snapshot of everything the player owns, for support. It contains no password or other credentials.
    /// </summary>
    public void LogProfileSnapshot(PlayerProfile profile, bool tryUpload)
    {
        PendingChanges.RemoveAll(static change => change.Kind == SnapshotKind);
        (string, object?)[] details =
        [
            ("ud", TrustedTime.UtcOffsetSeconds),
            ("co", profile.CountryCode),
            ("av", AppVersion.Text),
            ("si", PlayerAccount.AccountId),
            ("b", profile.EndlessPoints),
            ("en", EventRuns.BigEventName),
            ("rs", ProfileTable.GetResourceTotals()),
            ("ct", new Dictionary<string, int[]> { ["c"] = LevelTries.LoadAllTries() }),
        ];
        IEnumerable<(string, object?)> progress = ProfileTable
            .CreateLoggedSnapshot()
            .Select(static entry => (entry.Name, (object?)entry.Value));
        LogChange(SnapshotKind, [.. details, .. progress]);
        if (tryUpload)
            TryUpload();
    }

    /// <summary>Logs a correction that the server has made to the progress.</summary>
    public void LogCorrection(string json)
    {
        const int MaxLoggedLength = 200;
        LogChange("Dif", ("dt", json[..Math.Min(MaxLoggedLength, json.Length)]));
    }
}
