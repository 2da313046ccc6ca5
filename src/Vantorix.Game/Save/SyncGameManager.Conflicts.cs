namespace Vantorix.Game;

// When the server has progress that this device does not know: after a deleted folder, or from another device.
public sealed partial class SyncGameManager
{
    /// <summary>What lies here does not count any more: the game has to end, and says why.</summary>
    static (string Text, bool BeginsAnew)? lastWord;

    /// <summary>What the server last took from this player in this run.</summary>
    internal static string Safe { get; private set; } = "";

    /// <summary>Nothing was won here that the server does not have.</summary>
    internal static bool IsSafe => Safe == SyncDataUtil.GetAllPlayerPrefData().Digest();

    /// <param name="sent">The state that the server has answered to.</param>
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

    /// <summary>Nothing that was won on this device is replaced without a question.</summary>
    /// <param name="isKnown">What this device has is part of what the server has, played on elsewhere.</param>
    static void Settle(int version, SyncData remote, bool isKnown, string sent)
    {
        SyncData local = SyncDataUtil.GetAllPlayerPrefData();
        string have = local.Digest();
        if (WhoPlays.HasBegunAnew || IsNothingYet(remote))
            KeepOwn(version);
        else if (WhoPlays.SafeElsewhere == have || IsNothingYet(local) || isKnown && have == sent && CompareData(remote, local))
            Adopt(version, remote, GetSaveReason.NoRevert);
        else if (have != sent)
            isWanted = true; // Something was won while the answer was on its way.
        else
            Ask(version, remote, local);
    }

    /// <summary>Should the question be closed without an answer, the next save brings it back.</summary>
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

    /// <summary>The first VIP point is everybody's.</summary>
    static bool IsNothingYet(SyncData progress) => progress is { level: <= 1, crystals: <= 0, vipPoints: <= 1 };

    /// <summary>Who plays on gets further, unless somebody began anew.</summary>
    internal static bool CompareData(SyncData remote, SyncData local) => remote.level >= local.level && remote.vip >= local.vip;

    static void KeepOwn(int version)
    {
        WhoPlays.Agree(version);
        SendAgain();
    }

    internal static void SendAgain() => (isWanted, reason) = (true, SendSaveReason.CheckSync);

    /// <summary>The game has to begin anew with it, for every screen holds values of the old one. What plays now must not write over it.</summary>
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

    /// <summary>What comes now must write over nothing, here or there.</summary>
    static void Close()
    {
        MGEncryptedData.WriteBeforeQuit();
        MGEncryptedData.canWriteToDisk = canSave = false;
    }

    /// <summary>The player has deleted everything. Nobody plays on with what is not kept.</summary>
    internal static void Forget(List<string> gone)
    {
        WhoPlays.Forget(gone);
        Close();
        lastWord = (Say("account_deleted"), false);
    }

    /// <summary>The two games are being settled: nothing else should be said now.</summary>
    internal static bool IsSettling => lastWord != null || SavedGamePopup.hasInstance;

    /// <summary>Whatever closes the notice, be it another screen or another message, it comes again.</summary>
    static void InsistOnEnd()
    {
        if (lastWord is { } word && !DialogConfirm.hasInstance && !World.IsQuitting)
            DialogConfirm.Instance.Show(word.Text, null, () => SyncUtils.QuitApp(word.BeginsAnew));
    }

    /// <summary>The progress that the server has counts, whatever this device holds.</summary>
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

    /// <summary>Begins as a new player. The server's copy gives way at the first save.</summary>
    public static void CreateNewGame(Action? callback, bool isSame = true) => BeginAs(() =>
    {
        SaveBackup.Keep();
        bool hasUsedFirstCode = UIFirstOpenGiftCode.IsUsed;
        WhoPlays.BeginAnew(isSame);
        // Who has no name of his own any more has the account's.
        SyncDataUtil.SetNameUser("");
        // The server pays no code twice.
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
