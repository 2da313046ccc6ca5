using System.Collections;

namespace Vantorix.Game;

public sealed partial class MGEncryptedData
{
    const float SaveGap = 1, NextTry = 30;
    const int ShipInPlay = 2, ManyWrites = 3;

    static bool saveThisFrame;
    static bool isSaveQueued;
    static double lastSaveTime = double.NegativeInfinity, lastWriteTime = double.NegativeInfinity;
    static int writesInARow;
    static Routine? corSave;

    /// <summary>A write was asked for and has not happened yet.</summary>
    internal static bool HasUnwritten => saveThisFrame || isSaveQueued || Prefs.IsWriting;

    /// <summary>Tests of the profile log stop the writing for a while.</summary>
    public static bool canWriteToDisk = true;

    /// <summary>
    /// Asks for a write at the end of this frame. With <paramref name="checkLimit"/> it waits a second while
    /// the player steers the ship or when the last one is less than a second old.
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

    /// <summary>Somebody waits for the disk: a write that would have come within a second comes with the next frame.</summary>
    internal static void Hurry()
    {
        if (isSaveQueued)
            Save(checkLimit: false);
    }

    static bool IsBadMoment() =>
        (GameManager.hasInstance && GameManager.Instance.countMove == ShipInPlay) || Time.UnscaledNow - lastSaveTime < SaveGap;

    static IEnumerator SaveLater()
    {
        yield return Wait.RealSeconds(SaveGap);
        corSave = null;
        Save(false);
    }

    /// <summary>Never while a battle moves; what it asked for is written as soon as it rests.</summary>
    static void WriteIfAsked()
    {
        if (GameManager.isPlaying)
            return;
        SaveNotice.TellOfFailure();
        if (Prefs.CannotSave && Time.UnscaledNow - lastSaveTime > NextTry)
            Save(checkLimit: false);
        if (!saveThisFrame)
            return;
        saveThisFrame = false;
        EncAndWriteToDisk(Prefs.SaveBeside);
    }

    /// <summary>Writes now, whatever the battle does: the game is about to end.</summary>
    public static void WriteBeforeQuit()
    {
        if (_encData != null)
            EncAndWriteToDisk(Prefs.Save);
    }

    /// <summary>Each write seals the whole store: developers hear of whatever asks for them one after the other.</summary>
    static void WarnOfMany()
    {
        writesInARow = Time.UnscaledNow - lastWriteTime < SaveGap ? writesInARow + 1 : 1;
        lastWriteTime = Time.UnscaledNow;
        if (writesInARow > ManyWrites && MGDebugHotkey.WarnsOfSaves)
            MGDebugHotkey.ThrowException($"{writesInARow} saves within a second of each other", pause: false);
    }

    static void EncAndWriteToDisk(Action save)
    {
        if (!canWriteToDisk)
            return;
        WarnOfMany();
        try
        {
            if (_encData != null)
                Prefs.SetString(CRYPTO_DATA_KEY, Seal());
            save();
        }
        catch (Exception error)
        {
            Log.Error("UNHANDLED ERROR in EncAndWriteToDisk: " + error);
        }
    }
}
