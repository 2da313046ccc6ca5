namespace Vantorix.Game;

// When the server has progress that this device does not know: after a deleted folder, or from another device.
public sealed partial class SyncGameManager
{
    /// <summary>Set by a new game: what the server has gives way.</summary>
    internal const string NewGameKey = "SkipSync";

    /// <summary>The account whose progress takes the place of this device's, and the state of this device that another account keeps.</summary>
    const string SwitchedKey = "lastSwitch";

    /// <summary>How this machine is played on, whoever plays.</summary>
    internal static readonly string[] Settings = ["Language", "Sound", "Music", "ReciveNotifications"];

    /// <summary>They were chosen here, though nobody has got anywhere yet: somebody has signed out.</summary>
    const string ChosenKey = "SettingsChosen";

    /// <summary>What lies here does not count any more: the game has to end, and says why.</summary>
    static (string Text, bool BeginsAnew)? lastWord;

    /// <summary>What the server last took from this player in this run.</summary>
    static string safe = "";

    /// <summary>Nothing was won here that the server does not have.</summary>
    internal static bool IsSafe => safe == SyncDataUtil.GetAllPlayerPrefData().Digest();

    /// <summary>
    /// The player has signed in: either the account has no progress yet and takes this one, or the two must be settled.
    /// Whatever this device once sent there, what it has now is somebody else's until then.
    /// </summary>
    /// <param name="takesItsProgress">This device's progress belongs to another account, where it is safe.</param>
    public void MeetAccount(string id, bool takesItsProgress)
    {
        SyncUtils.SaveVersionByID(id, 0);
        SyncUtils.RenewInstallation();
        // Begun anew was the game of who played before.
        MGEncryptedData.SetInt(NewGameKey, 0);
        MGEncryptedData.SetString(SwitchedKey, takesItsProgress ? $"{id} {safe}" : "");
        (isWanted, reason) = (true, SendSaveReason.NONE);
    }

    /// <summary>Nothing may be written over that account's progress. What this device had before stays safe under the id of before; what it has won since is asked about.</summary>
    internal static void GiveWay(string id)
    {
        if (id == GetCurrentOrDeviceId() && SyncUtils.GetVersionByID(id) == 0)
            MGEncryptedData.SetString(SwitchedKey, $"{id} {safe}");
    }

    static string SafeElsewhere(string id) =>
        MGEncryptedData.GetString(SwitchedKey).Split(' ') is [var account, var have] && account == id ? have : "";

    /// <param name="sent">The state that the server has answered to.</param>
    void Take(string id, SaveGameVersionedResponse reply, string sent)
    {
        if (reply.accepted)
        {
            Agree(id, reply.version);
            safe = sent;
        }
        else if (HasBattle)
            isWanted = true;
        else if (SyncData.Parse(reply.data) is { } remote)
            Settle(id, reply.version, remote, reply.known, sent);
        else
            KeepOwn(id, reply.version);
    }

    /// <summary>From here on this device's progress is the one that the server has, or will have with the next save.</summary>
    static void Agree(string id, int version)
    {
        SyncUtils.SaveVersionByID(id, version);
        MGEncryptedData.SetInt(NewGameKey, 0);
        MGEncryptedData.SetString(SwitchedKey, "");
    }

    /// <summary>Nothing that was won on this device is replaced without a question.</summary>
    /// <param name="isKnown">What this device has is part of what the server has, played on elsewhere.</param>
    static void Settle(string id, int version, SyncData remote, bool isKnown, string sent)
    {
        SyncData local = SyncDataUtil.GetAllPlayerPrefData();
        string have = local.Digest();
        if (MGEncryptedData.GetInt(NewGameKey) > 0 || IsNothingYet(remote))
            KeepOwn(id, version);
        else if (SafeElsewhere(id) == have || IsNothingYet(local) || isKnown && have == sent && CompareData(remote, local))
            Adopt(id, version, remote);
        else if (have != sent)
            isWanted = true; // Something was won while the answer was on its way.
        else
            Ask(id, version, remote, local);
    }

    /// <summary>Should the question be closed without an answer, the next save brings it back.</summary>
    static void Ask(string id, int version, SyncData remote, SyncData local)
    {
        isWanted = true;
        SavedGamePopup.Instance.SetData(local, remote, restores =>
        {
            if (restores)
                Adopt(id, version, remote);
            else
                KeepOwn(id, version);
        });
    }

    /// <summary>The first VIP point is everybody's.</summary>
    static bool IsNothingYet(SyncData progress) => progress is { level: <= 1, crystals: <= 0, vipPoints: <= 1 };

    /// <summary>Who plays on gets further, unless somebody began anew.</summary>
    internal static bool CompareData(SyncData remote, SyncData local) => remote.level >= local.level && remote.vip >= local.vip;

    static void KeepOwn(string id, int version)
    {
        Agree(id, version);
        (isWanted, reason) = (true, SendSaveReason.CheckSync);
    }

    /// <summary>The game has to begin anew with it, for every screen holds values of the old one. What plays now must not write over it.</summary>
    static void Adopt(string id, int version, SyncData remote)
    {
        if (lastWord != null)
            return;
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnGetSaveData(remote.level, remote.combatPower, remote.crystals, null, GetSaveReason.UserAccepts);
        Dictionary<string, int>? settings = DecodeData.Get(GAMESTATE.LEVEL) > 0 || MGEncryptedData.GetInt(ChosenKey) == 1 ? ReadSettings() : null;
        SyncDataUtil.SetAllPlayerPrefData(remote, SetSyncDataSource.OnSaveCompleted);
        if (settings != null)
            WriteSettings(settings);
        Agree(id, version);
        MGEncryptedData.WriteBeforeQuit();
        MGEncryptedData.canWriteToDisk = canSave = false;
        if (isStarting)
        {
            SyncUtils.IsToBeginAgain = true;
            return;
        }
        GameContext.Instance.isPopupRestartInstall = true;
        lastWord = (id == SyncUtils.GetDeviceId()
            ? Say("save_restored")
            : Say("txt_msg_sync_account_x_success", Text.Escape(remote.userName is { Length: > 0 } name ? name : MGMonoAccount.socialName)), true);
    }

    /// <summary>The player has deleted everything. Nobody plays on with what is not kept.</summary>
    /// <param name="gone">His ids. Where the server names none, all talks go.</param>
    internal static void Forget(List<string> gone)
    {
        canSave = false;
        KeyValuePair<string, string>[] talks = gone.Count > 0 ? DataStorage.KeptWithout(gone) : [];
        MGEncryptedData.DeleteAll(true);
        foreach ((string key, string talk) in talks)
            MGEncryptedData.SetString(key, talk);
        MGMonoAccount.Awaited = MGMonoAccount.Nobody;
        MGEncryptedData.WriteBeforeQuit();
        MGEncryptedData.canWriteToDisk = false;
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
        string id = GetCurrentOrDeviceId();
        Instance.GameObject.GetOrAdd<LoadGameVersionedBehaviour>().LoadGame(id, saved =>
        {
            if (saved != null && SyncData.Parse(saved.data) is { } remote)
            {
                Adopt(id, saved.version, remote);
                return;
            }
            failed();
            DialogConfirm.Instance.Show(Say("txt_msg_server_error"));
        });
    }

    /// <summary>Begins as a new player. The server's copy gives way at the first save.</summary>
    /// <param name="isSame">His friends, his clan and his account know him still. Else this device has another id now, and what the old one has stays.</param>
    public static void CreateNewGame(Action? callback, bool isSame = true)
    {
        SaveBackup.Keep();
        bool hasUsedFirstCode = UIFirstOpenGiftCode.IsUsed;
        Clear(isSame ? [.. MGEncryptedData.encData!.strings.Where(static entry => IsIdentity(entry.Key))] : []);
        // Who has no name of his own any more has the account's.
        SyncDataUtil.SetNameUser("");
        MGEncryptedData.SetInt(NewGameKey, 1);
        // The server pays no code twice.
        if (hasUsedFirstCode)
            UIFirstOpenGiftCode.MarkUsed();
        UpdateProfileBehaviour.BeginAnew();
        End(callback);
    }

    /// <summary>The account keeps it. What this device had as a guest comes back from the server.</summary>
    /// <param name="guest">His id, if it is known.</param>
    internal static void LeaveProgress(string guest)
    {
        Clear(ProofOf(guest));
        End(null);
    }

    /// <summary>Who plays here, and what proves it to the servers.</summary>
    static bool IsIdentity(string key) => key == "currentID" || key.StartsWith("spw_", StringComparison.Ordinal) || key.StartsWith("mono", StringComparison.Ordinal);

    /// <summary>What proves another machine's id lies only in the store.</summary>
    internal static KeyValuePair<string, string>[] ProofOf(string guest) =>
        guest != DeviceIdentity.Current.Id && MGEncryptedData.GetString("spw_" + guest) is { Length: > 0 } proof ? [new("currentID", guest), new("spw_" + guest, proof)] : [];

    static Dictionary<string, int> ReadSettings() => Settings.Where(MGEncryptedData.encData!.ints.ContainsKey).ToDictionary(static key => key, static key => MGEncryptedData.GetInt(key));

    /// <summary>What was never chosen here stays so.</summary>
    static void WriteSettings(Dictionary<string, int> settings)
    {
        foreach (string key in Settings)
        {
            MGEncryptedData.encData!.ints.Remove(key);
            if (settings.TryGetValue(key, out int value))
                MGEncryptedData.SetInt(key, value);
        }
    }

    /// <summary>Private talks are nowhere but here, and friends stay friends.</summary>
    /// <param name="identity">Of who plays on here.</param>
    static void Clear(KeyValuePair<string, string>[] identity)
    {
        canSave = false;
        Dictionary<string, int> settings = ReadSettings();
        KeyValuePair<string, string>[] kept = [.. DataStorage.Kept, .. identity];
        MGEncryptedData.DeleteAll(false);
        WriteSettings(settings);
        foreach ((string key, string text) in kept)
            MGEncryptedData.SetString(key, text);
        MGEncryptedData.SetInt(ChosenKey, 1);
        if (MGCryptoLoader.DeviceId != "")
            MGEncryptedData.SetString("fakeDeviceId", MGCryptoLoader.DeviceId);
    }

    static void End(Action? callback)
    {
        MGEncryptedData.WriteBeforeQuit();
        MGEncryptedData.canWriteToDisk = false;
        callback?.Invoke();
        SyncUtils.QuitApp(true);
    }
}
