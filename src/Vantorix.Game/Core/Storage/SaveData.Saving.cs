using System.Collections;

namespace Vantorix.Game;

// When the player's data is written to the disk. "openStore" is the data in memory. Its encrypted text is one of the
// SavedValues, which make up the save file.
public sealed partial class SaveData
{
    const float MinSaveInterval = 1;
    const float RetryInterval = 30;
    const int MaxWritesInARow = 3;

    /// <summary>Whether to write at the end of this frame, or as soon as the battle pauses.</summary>
    static bool isWriteRequested;

    /// <summary>Whether a request is waiting for a better moment.</summary>
    static bool isSaveDelayed;
    static double lastSaveRequestTime = double.NegativeInfinity;
    static double lastWriteTime = double.NegativeInfinity;
    static int writesInARow;
    static Routine? delayedSaveRoutine;

    /// <summary>Whether a requested write has not reached the disk yet.</summary>
    internal static bool HasUnwrittenChanges => isWriteRequested || isSaveDelayed || SavedValues.IsWriting;

    /// <summary>
    /// Off when the game is about to restart with another save or without any data, because the old values in memory
    /// must not be written over it.
    /// </summary>
    public static bool CanWriteToDisk = true;

    /// <summary>Requests a write at the end of this frame.</summary>
    /// <param name="canWait">
    /// Whether the request can wait a second if the player is steering the ship, or if the last request was less than a
    /// second ago.
    /// </param>
    public static void Save(bool canWait = false)
    {
        if (canWait && IsBadMomentToWrite())
        {
            if (isSaveDelayed)
                return;
            isSaveDelayed = true;
            delayedSaveRoutine = RoutineHost.Run(SaveLater(), delayedSaveRoutine);
            return;
        }
        RoutineHost.Cancel(delayedSaveRoutine);
        delayedSaveRoutine = null;
        isSaveDelayed = false;
        lastSaveRequestTime = Time.UnscaledNow;
        isWriteRequested = true;
    }

    /// <summary>Moves a delayed write to the next frame, because a cloud save is waiting for it.</summary>
    internal static void HurryDelayedSave()
    {
        if (isSaveDelayed)
            Save();
    }

    static bool IsBadMomentToWrite() =>
        (BattleManager.HasInstance && BattleManager.Instance.FlightPhase == FlightPhase.InPlay)
        || Time.UnscaledNow - lastSaveRequestTime < MinSaveInterval;

    static IEnumerator SaveLater()
    {
        yield return Wait.RealSeconds(MinSaveInterval);
        delayedSaveRoutine = null;
        Save();
    }

    /// <summary>
    /// Runs at the end of each frame, but never writes while a battle is running. What was requested meanwhile is
    /// written as soon as the battle pauses or ends.
    /// </summary>
    static void WriteIfRequested()
    {
        if (BattleManager.IsPlaying)
            return;
        SaveNotice.WarnIfSavingFails();
        if (SavedValues.CannotSave && Time.UnscaledNow - lastSaveRequestTime > RetryInterval)
            Save();
        if (!isWriteRequested)
            return;
        isWriteRequested = false;
        EncryptAndWriteToDisk(SavedValues.SaveInBackground);
    }

    /// <summary>Writes at once, even during a battle, because the game is about to end.</summary>
    public static void WriteBeforeQuit()
    {
        if (openStore != null)
            EncryptAndWriteToDisk(SavedValues.Save);
    }

    /// <summary>Warns developers of code that often saves, because each write encrypts the whole store.</summary>
    static void WarnAboutFrequentWrites()
    {
        writesInARow = Time.UnscaledNow - lastWriteTime < MinSaveInterval ? writesInARow + 1 : 1;
        lastWriteTime = Time.UnscaledNow;
        if (writesInARow > MaxWritesInARow && DataTools.ShouldWarnOfFrequentSaves)
            ImpossibleState.Report(
                $"Too many saves: {writesInARow} in a row, each less than a second after the one before",
                pause: false
            );
    }

    static void EncryptAndWriteToDisk(Action save)
    {
        if (!CanWriteToDisk)
            return;
        WarnAboutFrequentWrites();
        try
        {
            if (openStore != null)
                SavedValues.SetString(StoreKey, EncryptStore());
            // The frame in which the game quits may write again at its end.
            if (openStore != null && World.IsQuitting)
                SafeCall.Run(PossessionsDigest.StoreForNextRun);
            save();
        }
        catch (Exception error)
        {
            Log.Error("Cannot write the player's data: " + error);
        }
    }
}
