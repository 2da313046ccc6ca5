namespace Vantorix.Game;

/// <summary>Tells the player that a save could not be read or written, each at most once per run.</summary>
static class SaveNotice
{
    const float ToastSeconds = 4;

    static bool hasShownDamage;
    static bool hasShownFailure;

    static SaveNotice() => World.OnReset(static () => hasShownDamage = hasShownFailure = false);

    /// <summary>Whether the save file was lost, but the server has restored the progress.</summary>
    static bool IsRestored =>
        SaveData.LoadResult == SaveReadResult.Unreadable && ProtectedData.Get(SaveKeys.CampaignLevel) > 0;

    /// <summary>
    /// Calls <paramref name="next"/> at once if the save was fine, otherwise after the player has closed the message.
    /// </summary>
    public static void WarnIfDamaged(Action next)
    {
        if (SaveData.LoadResult == SaveReadResult.Intact || IsRestored || hasShownDamage)
        {
            next();
            return;
        }
        hasShownDamage = true;
        string text = SaveData.LoadResult == SaveReadResult.PreviousSave ? "save_damaged" : "save_unreadable";
        ConfirmPopup.Instance.Show(Localize(text), null, next);
    }

    public static void WarnIfSavingFails()
    {
        if (!SavedValues.CannotSave || hasShownFailure)
            return;
        hasShownFailure = true;
        ToastManager.Instance.ShowInTurn(Localize("save_failed"), ToastSeconds);
    }
}
