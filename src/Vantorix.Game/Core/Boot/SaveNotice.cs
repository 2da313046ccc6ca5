namespace Vantorix.Game;

/// <summary>Tells the player that a save could not be read or written, each at most once per run.</summary>
static class SaveNotice
{
    const float ToastSeconds = 4;
    static bool toldOfDamage, toldOfFailure;

    static SaveNotice() => World.OnReset(static () => toldOfDamage = toldOfFailure = false);

    /// <summary>Whether the save file was missing, but the server has restored the progress.</summary>
    static bool IsBack => MGEncryptedData.Found == PrefsFound.Nothing && DecodeData.Get(GAMESTATE.LEVEL) > 0;

    /// <summary>Calls <paramref name="next"/> at once if the save was fine, otherwise after the player has closed the message.</summary>
    public static void BeforeGoingOn(Action next)
    {
        if (MGEncryptedData.Found == PrefsFound.Sound || IsBack || toldOfDamage)
        {
            next();
            return;
        }
        toldOfDamage = true;
        string text = MGEncryptedData.Found == PrefsFound.Earlier ? "txt_save_restored" : "txt_save_unreadable";
        DialogConfirm.Instance.Show(Say(text), null, next);
    }

    public static void TellOfFailure()
    {
        if (!Prefs.CannotSave || toldOfFailure)
            return;
        toldOfFailure = true;
        ToastManager.instance.ShowInTurn(Say("txt_cannot_save"), ToastSeconds);
    }
}
