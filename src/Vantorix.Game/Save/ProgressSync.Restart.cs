namespace Vantorix.Game;

// Replaces or deletes the local progress. The game must end or restart then, because every screen still holds old
// values. Until it does, saving is off, so that these cannot overwrite the new ones.
public sealed partial class ProgressSync
{
    /// <summary>
    /// The last message before the game ends or restarts. It is set once the local progress has been replaced or
    /// deleted, and shown until the player confirms it.
    /// </summary>
    static (string Text, bool Restarts)? finalNotice;

    /// <summary>
    /// Whether the player is choosing between two saves or the game is about to end. Other messages should wait.
    /// </summary>
    internal static bool IsChoosingOrEnding => finalNotice != null || SavedGamePopup.HasInstance;

    /// <summary>Shows the final notice again if another screen or message has closed it.</summary>
    static void ShowFinalNotice()
    {
        if (finalNotice is { } notice && !ConfirmPopup.HasInstance && !World.IsQuitting)
            ConfirmPopup.Instance.Show(notice.Text, onNo: () => GameExit.Quit(notice.Restarts));
    }

    /// <summary>Writes to disk a last time, then blocks all further saves, both on disk and to the server.</summary>
    static void SaveLocallyAndClose()
    {
        SaveData.WriteBeforeQuit();
        SaveData.CanWriteToDisk = false;
        CanSave = false;
    }

    /// <summary>Replaces the local progress with the server's.</summary>
    static void ReplaceLocal(int version, PlayerProgress remote, SaveReplacementReason reason)
    {
        if (finalNotice != null)
            return;
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogSaveReceived(
                remote.CampaignLevel,
                remote.CombatPower,
                remote.Crystals,
                reason
            );
        CurrentPlayer.KeepSettings(() => ProgressStore.ReplaceProgress(remote));
        CurrentPlayer.MarkSynced(version);
        SaveLocallyAndClose();
        if (isStarting)
        {
            GameExit.MustRestartInWindow = true;
            return;
        }
        OpenScreens.IsRestartPopupOpen = true;
        finalNotice = (GetRestoredText(remote), Restarts: true);
    }

    static string GetRestoredText(PlayerProgress remote)
    {
        if (!PlayerAccount.IsSignedIn)
            return Localize("save_restored");
        string name = remote.PlayerName is { Length: > 0 } userName ? userName : PlayerAccount.AccountName;
        return Localize("save_restored_of_account", Text.Escape(name));
    }

    /// <summary>Replaces the local progress with the server's, even if the local one is further.</summary>
    public static void ReplaceLocalWithServerSave(Action onFailed)
    {
        SaveRequests.Download(
            CurrentPlayer.LoginId,
            saved =>
            {
                if (saved != null && PlayerProgress.Parse(saved.ProgressJson) is { } remote)
                {
                    ReplaceLocal(saved.Version, remote, SaveReplacementReason.ChosenByPlayer);
                    return;
                }
                onFailed();
                ConfirmPopup.Instance.Show(Localize("server_no_answer"));
            }
        );
    }

    /// <summary>
    /// Ends the game after the server has deleted the player's data, because further progress would not be saved.
    /// </summary>
    internal static void EndAfterDeletion(List<string> deletedIds)
    {
        CurrentPlayer.DeleteAndReturnToGuest(deletedIds);
        SaveLocallyAndClose();
        finalNotice = (Localize("account_deleted"), Restarts: false);
    }

    /// <summary>Starts over with a new game. The next save replaces the one on the server.</summary>
    /// <param name="isSamePlayer">See <see cref="CurrentPlayer.StartNewGame"/>.</param>
    public static void StartNewGame(Action? callback, bool isSamePlayer = true) =>
        ChangeAndRestart(
            () =>
            {
                SaveBackup.StoreBackup();
                bool hasUsedFirstCode = FirstGiftCodePopup.IsFirstCodeUsed;
                CurrentPlayer.StartNewGame(isSamePlayer);
                // The player's own name was deleted, so use the account's.
                ProgressStore.SetPlayerName("");
                // The server grants the first gift code only once, so do not offer it again.
                if (hasUsedFirstCode)
                    FirstGiftCodePopup.MarkFirstCodeUsed();
                ProfileCorrections.DiscardAll();
            },
            callback
        );

    /// <summary>Changes the stored data and restarts the game with it.</summary>
    internal static void ChangeAndRestart(Action change, Action? callback = null)
    {
        change();
        SaveLocallyAndClose();
        callback?.Invoke();
        GameExit.Quit(restart: true);
    }
}
