using System.Collections;

namespace Vantorix.Game;

public sealed partial class MGEncryptedData
{
    const float MinSaveInterval = 1;
    const float RetryInterval = 30;
    const int MaxWritesInARow = 3;

    static bool saveThisFrame;
    static bool isSaveQueued;
    static double lastSaveTime = double.NegativeInfinity;
    static double lastWriteTime = double.NegativeInfinity;
    static int writesInARow;
    static Routine? corSave;

    /// <summary>Whether a requested write has not reached the disk yet.</summary>
    internal static bool HasUnwritten => saveThisFrame || isSaveQueued || Prefs.IsWriting;

    /// <summary>
    /// Off when the game is about to restart with another save or without any data, because the old values in memory
    /// must not be written over it.
    /// </summary>
    public static bool canWriteToDisk = true;

    /// <summary>
    /// Requests a write at the end of this frame. With <paramref name="checkLimit"/> it waits a second if the player is
    /// steering the ship, or if the last write was less than a second ago.
    /// </summary>
    public static void Save(bool checkLimit)
    {
        if (checkLimit && IsBadMoment())
        {
            if (isSaveQueued)
                return;
            isSaveQueued = true;
            corSave = MGRoutineHost.StartCor(SaveLater(), corSave);
            return;
        }
        MGRoutineHost.StopCor(corSave);
        corSave = null;
        isSaveQueued = false;
        lastSaveTime = Time.UnscaledNow;
        saveThisFrame = true;
    }

    /// <summary>Moves a delayed write to the next frame, because a cloud save is waiting for it.</summary>
    internal static void SaveQueuedNow()
    {
        if (isSaveQueued)
            Save(checkLimit: false);
    }

    static bool IsBadMoment() =>
        (GameManager.hasInstance && GameManager.Instance.countMove == ShipPhase.InPlay)
        || Time.UnscaledNow - lastSaveTime < MinSaveInterval;

    static IEnumerator SaveLater()
    {
        yield return Wait.RealSeconds(MinSaveInterval);
        corSave = null;
        Save(false);
    }

    /// <summary>
    /// Never writes while a battle is running. What was requested meanwhile is written as soon as the battle pauses or
    /// ends.
    /// </summary>
    static void WriteIfRequested()
    {
        if (GameManager.isPlaying)
            return;
        SaveNotice.ShowFailure();
        if (Prefs.CannotSave && Time.UnscaledNow - lastSaveTime > RetryInterval)
            Save(checkLimit: false);
        if (!saveThisFrame)
            return;
        saveThisFrame = false;
        EncAndWriteToDisk(Prefs.SaveInBackground);
    }

    /// <summary>Writes at once, even during a battle, because the game is about to end.</summary>
    public static void WriteBeforeQuit()
    {
        if (_encData != null)
            EncAndWriteToDisk(Prefs.Save);
    }

    /// <summary>
    /// Each write encrypts the whole store, so this warns developers of code that requests one after the other.
    /// </summary>
    static void WarnOfFrequentWrites()
    {
        writesInARow = Time.UnscaledNow - lastWriteTime < MinSaveInterval ? writesInARow + 1 : 1;
        lastWriteTime = Time.UnscaledNow;
        if (writesInARow > MaxWritesInARow && MGDebugHotkey.WarnsOfSaves)
            MGDebugHotkey.ThrowException(
                $"Too many saves: {writesInARow} in a row, each less than a second after the one before",
                pause: false
            );
    }

    static void EncAndWriteToDisk(Action save)
    {
        if (!canWriteToDisk)
            return;
        WarnOfFrequentWrites();
        try
        {
            if (_encData != null)
                Prefs.SetString(CRYPTO_DATA_KEY, EncryptData());
            save();
        }
        catch (Exception error)
        {
            Log.Error("UNHANDLED ERROR in EncAndWriteToDisk: " + error);
        }
    }
}
