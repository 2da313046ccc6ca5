namespace Vantorix.Game;

// Handles a save on the server that this device does not know: its folder was deleted, or the player continued on another device.
public sealed partial class SyncGameManager
{
    /// <summary>The notice shown when the game must end because its local data is invalid, and whether the game restarts afterwards.</summary>
    static (string Text, bool BeginsAnew)? lastWord;

    /// <summary>Digest of the progress that the server last accepted in this run.</summary>
    internal static string Safe { get; private set; } = "";

    /// <summary>Whether the server has everything that was won on this device.</summary>
    internal static bool IsSafe => Safe == SyncDataUtil.GetAllPlayerPrefData().Digest();

    /// <param name="sent">Digest of the progress that the response refers to.</param>
    void Take(SaveGameVersionedResponse reply, string sent)
    {
        if (reply.accepted)
        {
            WhoPlays.Agree(reply.version);
            Safe = sent;
        }
        else if (HasBattle)
            isWanted = true;
        else if (SyncData.Parse(reply.data) is { } remote)
            Settle(reply.version, remote, reply.known, sent);
        else
            KeepOwn(reply.version);
    }

    /// <summary>Decides between the server's save and the local one. Never replaces anything won on this device without asking the player.</summary>
    /// <param name="isKnown">Whether the server's save continues this device's progress, played on elsewhere.</param>
    static void Settle(int version, SyncData remote, bool isKnown, string sent)
    {
        SyncData local = SyncDataUtil.GetAllPlayerPrefData();
        string have = local.Digest();
        if (WhoPlays.HasBegunAnew || IsNothingYet(remote))
            KeepOwn(version);
        else if (WhoPlays.SafeElsewhere == have || IsNothingYet(local) || isKnown && have == sent && CompareData(remote, local))
            Adopt(version, remote, GetSaveReason.NoRevert);
        else if (have != sent)
            isWanted = true; // Something was won while the request was pending, so send another save.
        else
            Ask(version, remote, local);
    }

    /// <summary>Lets the player choose. If the popup disappears without an answer, the next save brings it back.</summary>
    static void Ask(int version, SyncData remote, SyncData local)
    {
        isWanted = true;
        SavedGamePopup.Instance.SetData(local, remote, restores =>
        {
            if (!restores)
            {
                KeepOwn(version);
                return;
            }
            SyncUtils.BeginStepsAnew();
            Adopt(version, remote, GetSaveReason.UserAccepts);
        });
    }

    /// <summary>Whether the game has hardly begun. Every new player has one VIP point.</summary>
    static bool IsNothingYet(SyncData progress) => progress is { level: <= 1, crystals: <= 0, vipPoints: <= 1 };

    /// <summary>Whether the server's save is at least as far as the local one. A continued game always is, unless the player started over.</summary>
    internal static bool CompareData(SyncData remote, SyncData local) => remote.level >= local.level && remote.vip >= local.vip;

    static void KeepOwn(int version)
    {
        WhoPlays.Agree(version);
        SendAgain();
    }

    internal static void SendAgain() => (isWanted, reason) = (true, SendSaveReason.CheckSync);

    /// <summary>
    /// Replaces the local progress. The game must restart, because every screen still holds old values. Until then saving is off, so that they cannot
    /// overwrite the new ones.
    /// </summary>
    static void Adopt(int version, SyncData remote, GetSaveReason reason)
    {
        if (lastWord != null)
            return;
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnGetSaveData(remote.level, remote.combatPower, remote.crystals, null, reason);
        WhoPlays.KeepSettings(() => SyncDataUtil.SetAllPlayerPrefData(remote, SetSyncDataSource.OnSaveCompleted));
        WhoPlays.Agree(version);
        Close();
        if (isStarting)
        {
            SyncUtils.IsToBeginAgain = true;
            return;
        }
        GameContext.Instance.isPopupRestartInstall = true;
        lastWord = (!MGMonoAccount.IsSignedIn
            ? Say("save_restored")
            : Say("txt_msg_sync_account_x_success", Text.Escape(remote.userName is { Length: > 0 } name ? name : MGMonoAccount.socialName)), true);
    }

    /// <summary>Writes to disk a last time, then blocks all further saves, both on disk and to the server.</summary>
    static void Close()
    {
        MGEncryptedData.WriteBeforeQuit();
        MGEncryptedData.canWriteToDisk = canSave = false;
    }

    /// <summary>Ends the game after the player has deleted all data, because further progress would not be saved.</summary>
    internal static void Forget(List<string> gone)
    {
        WhoPlays.Forget(gone);
        Close();
        lastWord = (Say("account_deleted"), false);
    }

    /// <summary>Whether the player is choosing between two saves or the game is about to end. Other messages should wait.</summary>
    internal static bool IsSettling => lastWord != null || SavedGamePopup.hasInstance;

    /// <summary>Shows the final notice again if another screen or message has closed it.</summary>
    static void InsistOnEnd()
    {
        if (lastWord is { } word && !DialogConfirm.hasInstance && !World.IsQuitting)
            DialogConfirm.Instance.Show(word.Text, null, () => SyncUtils.QuitApp(word.BeginsAnew));
    }

    /// <summary>Replaces the local progress with the server's, even if the local one is further.</summary>
    public static void TriggerRedownload(Action failed)
    {
        Instance.GameObject.GetOrAdd<LoadGameVersionedBehaviour>().LoadGame(WhoPlays.Id, saved =>
        {
            if (saved != null && SyncData.Parse(saved.data) is { } remote)
            {
                Adopt(saved.version, remote, GetSaveReason.UserAccepts);
                return;
            }
            failed();
            DialogConfirm.Instance.Show(Say("txt_msg_server_error"));
        });
    }

    /// <summary>Starts over as a new player. The next save replaces the server's copy.</summary>
    public static void CreateNewGame(Action? callback, bool isSame = true) => BeginAs(() =>
    {
        SaveBackup.Keep();
        bool hasUsedFirstCode = UIFirstOpenGiftCode.IsUsed;
        WhoPlays.BeginAnew(isSame);
        // The player's own name was deleted, so use the account's.
        SyncDataUtil.SetNameUser("");
        // The server grants the first gift code only once, so do not offer it again.
        if (hasUsedFirstCode)
            UIFirstOpenGiftCode.MarkUsed();
        UpdateProfileBehaviour.BeginAnew();
    }, callback);

    internal static void BeginAs(Action change, Action? callback = null)
    {
        change();
        Close();
        callback?.Invoke();
        SyncUtils.QuitApp(true);
    }
}
