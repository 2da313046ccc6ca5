namespace Vantorix.Game;

/// <summary>Tells the player what became of a save that could not be read or written. Each is said once a run.</summary>
static class SaveNotice
{
    const float ToastSeconds = 4;
    static bool toldOfDamage, toldOfFailure;

    static SaveNotice() => World.OnReset(static () => toldOfDamage = toldOfFailure = false);

    /// <summary>Goes on at once when all is well, else once the player has read it.</summary>
    public static void BeforeGoingOn(Action next)
    {
        if (MGEncryptedData.Found == PrefsFound.Sound || toldOfDamage)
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
        ToastManager.instance.Show(Say("txt_cannot_save"), ToastSeconds);
    }
}
