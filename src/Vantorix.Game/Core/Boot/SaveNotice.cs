namespace Vantorix.Game;

/// <summary>Tells the player what became of a save that could not be read or written. Each is said once a run.</summary>
static class SaveNotice
{
    const float ToastSeconds = 4;
    static bool toldOfDamage, toldOfFailure;

    static SaveNotice() => World.OnReset(static () => toldOfDamage = toldOfFailure = false);

    /// <summary>Nothing was left here, and yet there is a game: the server had it.</summary>
    static bool IsBack => MGEncryptedData.Found == PrefsFound.Nothing && DecodeData.Get(GAMESTATE.LEVEL) > 0;

    /// <summary>Goes on at once when all is well, else once the player has read it.</summary>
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
