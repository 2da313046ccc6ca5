namespace Vantorix.Game;

// Handles a save on the server that this device does not know: its folder was deleted, or the player continued on
// another device.
public sealed partial class SyncGameManager
{
    /// <summary>
    /// The notice shown when the game must end because its local data is invalid, and whether the game restarts
    /// afterwards.
    /// </summary>
    static (string Text, bool Restarts)? finalNotice;

    /// <summary>Digest of the progress that the server last accepted in this run.</summary>
    internal static string AcceptedDigest { get; private set; } = "";

    /// <summary>Whether the server has everything that was won on this device.</summary>
    internal static bool IsProgressOnServer => AcceptedDigest == SyncDataUtil.GetAllPlayerPrefData().Digest();

    /// <param name="sentDigest">Digest of the progress that the response refers to.</param>
    void ApplyResponse(SaveGameVersionedResponse reply, string sentDigest)
    {
        if (reply.accepted)
        {
            CurrentPlayer.MarkSynced(reply.version);
            AcceptedDigest = sentDigest;
        }
        else if (HasBattle)
            isSaveRequested = true;
        else if (SyncData.Parse(reply.data) is { } remote)
            ResolveConflict(reply.version, remote, reply.known, sentDigest);
        else
            KeepLocal(reply.version);
    }

    /// <summary>
    /// Decides between the server's save and the local one. Never replaces anything won on this device without asking
    /// the player.
    /// </summary>
    /// <param name="isKnown">Whether the server's save continues this device's progress, played on elsewhere.</param>
    static void ResolveConflict(int version, SyncData remote, bool isKnown, string sentDigest)
    {
        SyncData local = SyncDataUtil.GetAllPlayerPrefData();
        string localDigest = local.Digest();
        bool isContinuation = isKnown && localDigest == sentDigest && CompareData(remote, local);
        bool isLocalReplaceable = CurrentPlayer.ReplaceableDigest == localDigest || IsNewGame(local) || isContinuation;
        if (CurrentPlayer.HasStartedOver || IsNewGame(remote))
            KeepLocal(version);
        else if (isLocalReplaceable)
            ReplaceLocal(version, remote, GetSaveReason.NoRevert);
        else if (localDigest != sentDigest)
            isSaveRequested = true; // Something was won while the request was pending, so send another save.
        else
            AskPlayer(version, remote, local);
    }

    /// <summary>
    /// Lets the player choose. If the popup disappears without an answer, the next save brings it back.
    /// </summary>
    static void AskPlayer(int version, SyncData remote, SyncData local)
    {
        isSaveRequested = true;
        SavedGamePopup.Instance.SetData(
            local,
            remote,
            restores =>
            {
                if (!restores)
                {
                    KeepLocal(version);
                    return;
                }
                SyncUtils.StartNewStepRow();
                ReplaceLocal(version, remote, GetSaveReason.UserAccepts);
            }
        );
    }

    /// <summary>Whether the game has hardly begun. Every new player has one VIP point.</summary>
    static bool IsNewGame(SyncData progress) => progress is { level: <= 1, crystals: <= 0, vipPoints: <= 1 };

    /// <summary>
    /// Whether the server's save is at least as far as the local one. A continued game always is, unless the player
    /// started over.
    /// </summary>
    internal static bool CompareData(SyncData remote, SyncData local) =>
        remote.level >= local.level && remote.vip >= local.vip;

    static void KeepLocal(int version)
    {
        CurrentPlayer.MarkSynced(version);
        RequestSave();
    }

    internal static void RequestSave()
    {
        isSaveRequested = true;
        reason = SendSaveReason.CheckSync;
    }

    /// <summary>
    /// Replaces the local progress. The game must restart, because every screen still holds old values. Until then
    /// saving is off, so that they cannot overwrite the new ones.
    /// </summary>
    static void ReplaceLocal(int version, SyncData remote, GetSaveReason reason)
    {
        if (finalNotice != null)
            return;
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnGetSaveData(
                remote.level,
                remote.combatPower,
                remote.crystals,
                null,
                reason
            );
        CurrentPlayer.KeepSettings(() => SyncDataUtil.SetAllPlayerPrefData(remote, SetSyncDataSource.OnSaveCompleted));
        CurrentPlayer.MarkSynced(version);
        Close();
        if (isStarting)
        {
            SyncUtils.IsSoftRestartPending = true;
            return;
        }
        GameContext.Instance.isPopupRestartInstall = true;
        finalNotice = (RestoredText(remote), true);
    }

    static string RestoredText(SyncData remote)
    {
        if (!MGMonoAccount.IsSignedIn)
            return Localize("save_restored");
        string name = remote.userName is { Length: > 0 } userName ? userName : MGMonoAccount.socialName;
        return Localize("txt_msg_sync_account_x_success", Text.Escape(name));
    }

    /// <summary>Writes to disk a last time, then blocks all further saves, both on disk and to the server.</summary>
    static void Close()
    {
        MGEncryptedData.WriteBeforeQuit();
        MGEncryptedData.canWriteToDisk = false;
        canSave = false;
    }

    /// <summary>
    /// Ends the game after the player has deleted all data, because further progress would not be saved.
    /// </summary>
    internal static void EndAfterDeletion(List<string> deletedIds)
    {
        CurrentPlayer.DeleteAndReturnToGuest(deletedIds);
        Close();
        finalNotice = (Localize("account_deleted"), false);
    }

    /// <summary>
    /// Whether the player is choosing between two saves or the game is about to end. Other messages should wait.
    /// </summary>
    internal static bool IsChoosingOrEnding => finalNotice != null || SavedGamePopup.hasInstance;

    /// <summary>Shows the final notice again if another screen or message has closed it.</summary>
    static void ShowFinalNotice()
    {
        if (finalNotice is { } notice && !DialogConfirm.hasInstance && !World.IsQuitting)
            DialogConfirm.Instance.Show(notice.Text, null, () => SyncUtils.QuitApp(notice.Restarts));
    }

    /// <summary>Replaces the local progress with the server's, even if the local one is further.</summary>
    public static void TriggerRedownload(Action failed)
    {
        Instance
            .GameObject.GetOrAdd<LoadGameVersionedBehaviour>()
            .LoadGame(
                CurrentPlayer.Id,
                saved =>
                {
                    if (saved != null && SyncData.Parse(saved.data) is { } remote)
                    {
                        ReplaceLocal(saved.version, remote, GetSaveReason.UserAccepts);
                        return;
                    }
                    failed();
                    DialogConfirm.Instance.Show(Localize("txt_msg_server_error"));
                }
            );
    }

    /// <summary>Starts over as a new player. The next save replaces the server's copy.</summary>
    public static void CreateNewGame(Action? callback, bool isSame = true) =>
        ChangeAndRestart(
            () =>
            {
                SaveBackup.Keep();
                bool hasUsedFirstCode = UIFirstOpenGiftCode.IsUsed;
                CurrentPlayer.StartOver(isSame);
                // The player's own name was deleted, so use the account's.
                SyncDataUtil.SetNameUser("");
                // The server grants the first gift code only once, so do not offer it again.
                if (hasUsedFirstCode)
                    UIFirstOpenGiftCode.MarkUsed();
                UpdateProfileBehaviour.DiscardCorrections();
            },
            callback
        );

    internal static void ChangeAndRestart(Action change, Action? callback = null)
    {
        change();
        Close();
        callback?.Invoke();
        SyncUtils.QuitApp(true);
    }
}
