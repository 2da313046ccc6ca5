namespace Vantorix.Game;

// Handles conflicts: the server has a save that this device does not know, because the player's folder was deleted or
// the player continued on another device. "Remote" is the progress on the server, "local" that on this device.
public sealed partial class ProgressSync
{
    /// <summary>
    /// The last message before the game ends or restarts. It is set once the local progress has been replaced or
    /// deleted, and shown until the player confirms it.
    /// </summary>
    static (string Text, bool Restarts)? finalNotice;

    /// <summary>Digest of the progress that the server last accepted in this run.</summary>
    internal static string AcceptedDigest { get; private set; } = "";

    /// <summary>Whether the server has everything that was won on this device.</summary>
    internal static bool IsProgressOnServer => AcceptedDigest == ProgressStore.ReadProgress().CalculateDigest();

    /// <summary>Applies the response to a save. If the server has refused it, there is a conflict.</summary>
    /// <param name="sentDigest">Digest of the progress that was sent.</param>
    void ApplyResponse(UploadSaveResponse reply, string sentDigest)
    {
        if (reply.IsAccepted)
        {
            CurrentPlayer.MarkSynced(reply.StoredVersion);
            AcceptedDigest = sentDigest;
        }
        else if (HasUnfinishedBattle)
            isSaveRequested = true;
        else if (PlayerProgress.Parse(reply.ServerSaveJson) is { } remote)
            ResolveConflict(reply.StoredVersion, remote, reply.IsContinuationOfSentSave, sentDigest);
        else
            KeepLocal(reply.StoredVersion);
    }

    /// <summary>
    /// Decides between the server's save and the local one. Nothing that was won on this device is replaced without
    /// asking the player.
    /// </summary>
    /// <param name="continuesSentProgress">
    /// Whether the player had the sent progress on another device, too, and played on there.
    /// </param>
    static void ResolveConflict(int version, PlayerProgress remote, bool continuesSentProgress, string sentDigest)
    {
        PlayerProgress local = ProgressStore.ReadProgress();
        string localDigest = local.CalculateDigest();
        bool hasWonSinceSending = localDigest != sentDigest;
        // If the remote progress continues the local one but is behind it, the player has started over on the other
        // device. It must not replace the local one then.
        bool continuesLocal = continuesSentProgress && !hasWonSinceSending && IsAtLeastAsFar(remote, local);
        bool isLocalSafeElsewhere = CurrentPlayer.ReplaceableDigest == localDigest;
        if (CurrentPlayer.HasStartedOver || HasHardlyBegun(remote))
            KeepLocal(version);
        else if (isLocalSafeElsewhere || HasHardlyBegun(local) || continuesLocal)
            ReplaceLocal(version, remote, SaveReplacementReason.NoRevert);
        else if (hasWonSinceSending)
            // The server's answer refers to older progress, so ask again with another save.
            isSaveRequested = true;
        else
            AskPlayer(version, remote, local);
    }

    /// <summary>
    /// Lets the player choose. If the popup disappears without an answer, the save that is requested here brings it
    /// back.
    /// </summary>
    static void AskPlayer(int version, PlayerProgress remote, PlayerProgress local)
    {
        isSaveRequested = true;
        SavedGamePopup.Instance.ShowChoice(
            local,
            remote,
            restores =>
            {
                if (!restores)
                {
                    KeepLocal(version);
                    return;
                }
                ServerIdentity.StartNewSaveNumberRow();
                ReplaceLocal(version, remote, SaveReplacementReason.UserAccepts);
            }
        );
    }

    /// <summary>Whether the game has hardly begun. Every new player has one VIP point.</summary>
    static bool HasHardlyBegun(PlayerProgress progress) =>
        progress is { CampaignLevel: <= 1, Crystals: <= 0, VipPoints: <= 1 };

    /// <summary>Returns whether the first progress is at least as far as the second.</summary>
    internal static bool IsAtLeastAsFar(PlayerProgress progress, PlayerProgress other) =>
        progress.CampaignLevel >= other.CampaignLevel && progress.VipLevel >= other.VipLevel;

    /// <summary>Replaces the server's save, which has this version, with the local progress.</summary>
    static void KeepLocal(int version)
    {
        CurrentPlayer.MarkSynced(version);
        RequestSync();
    }

    /// <summary>
    /// Requests a save even without changes. The response tells whether the server has a newer save than this device.
    /// </summary>
    internal static void RequestSync()
    {
        isSaveRequested = true;
        saveReason = SaveUploadReason.CheckSync;
    }

    /// <summary>
    /// Replaces the local progress with the server's. The game must restart then, because every screen still holds old
    /// values. Until it does, saving is off, so that these cannot overwrite the new ones.
    /// </summary>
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
        CurrentPlayer.KeepSettings(() => ProgressStore.ReplaceProgress(remote, ReplaceProgressReason.OnSaveCompleted));
        CurrentPlayer.MarkSynced(version);
        SaveLocallyAndClose();
        if (isStarting)
        {
            ServerIdentity.IsSoftRestartPending = true;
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
        return Localize("txt_msg_sync_account_x_success", Text.Escape(name));
    }

    /// <summary>Writes to disk a last time, then blocks all further saves, both on disk and to the server.</summary>
    static void SaveLocallyAndClose()
    {
        SaveData.WriteBeforeQuit();
        SaveData.CanWriteToDisk = false;
        CanSave = false;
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

    /// <summary>
    /// Whether the player is choosing between two saves or the game is about to end. Other messages should wait.
    /// </summary>
    internal static bool IsChoosingOrEnding => finalNotice != null || SavedGamePopup.HasInstance;

    /// <summary>Shows the final notice again if another screen or message has closed it.</summary>
    static void ShowFinalNotice()
    {
        if (finalNotice is { } notice && !ConfirmPopup.HasInstance && !World.IsQuitting)
            ConfirmPopup.Instance.Show(notice.Text, onNo: () => ServerIdentity.QuitGame(notice.Restarts));
    }

    /// <summary>Replaces the local progress with the server's, even if the local one is further.</summary>
    public static void ReplaceLocalWithServerSave(Action onFailed)
    {
        SaveRequests.Download(
            CurrentPlayer.Id,
            saved =>
            {
                if (saved != null && PlayerProgress.Parse(saved.ProgressJson) is { } remote)
                {
                    ReplaceLocal(saved.Version, remote, SaveReplacementReason.UserAccepts);
                    return;
                }
                onFailed();
                ConfirmPopup.Instance.Show(Localize("txt_msg_server_error"));
            }
        );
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
        ServerIdentity.QuitGame(restart: true);
    }
}
