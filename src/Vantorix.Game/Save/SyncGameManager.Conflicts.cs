using System.Globalization;

namespace Vantorix.Game;

// When the server has progress that this device does not know: after a deleted folder, or from another device.
public sealed partial class SyncGameManager
{
    /// <summary>What plays now must not write over what was just taken.</summary>
    static bool isAdopted => !MGEncryptedData.canWriteToDisk;

    bool takesItsProgress;

    /// <summary>At the start of each run: this device may be new, or another one may have played on.</summary>
    public void CheckSync() => SaveData(null, SendSaveReason.CheckSync);

    /// <summary>The player has signed in: either the account has no progress yet and takes this one, or the two must be settled.</summary>
    /// <param name="takesItsProgress">This device's progress belongs to another account, where it is safe.</param>
    public void MeetAccount(bool takesItsProgress)
    {
        this.takesItsProgress = takesItsProgress;
        SaveBatchData(false, true, SendSaveReason.NONE);
    }

    /// <summary>Nothing newer is replaced by something older without a question.</summary>
    void Settle(string id, int version, string? data)
    {
        if (SyncData.Parse(data) is not { } remote)
        {
            KeepOwn(id, version);
            return;
        }
        SyncData local = SyncDataUtil.GetAllPlayerPrefData();
        if (MGEncryptedData.GetInt("SkipSync") > 0)
            KeepOwn(id, version);
        else if (takesItsProgress || IsNothingYet(local) || CompareData(remote, local))
            Adopt(id, version, remote);
        else
            SavedGamePopup.Instance.SetData(local, remote, restores => { if (restores) Adopt(id, version, remote); else KeepOwn(id, version); });
    }

    static bool IsNothingYet(SyncData local) => local is { level: <= 1, crystals: <= 0, vip: 0 };

    /// <summary>The server's progress is not behind in anything that counts.</summary>
    internal static bool CompareData(SyncData remote, SyncData local) =>
        remote.combatPower >= local.combatPower && remote.level >= local.level && remote.vip >= local.vip && remote.crystals >= local.crystals && remote.gold >= local.gold;

    static void KeepOwn(string id, int version)
    {
        MGEncryptedData.SetInt("SkipSync", 0);
        SyncUtils.SaveVersionByID(id, version);
        SaveBatchData(false, true, SendSaveReason.CheckSync);
    }

    /// <summary>The game has to begin anew with it, for every screen holds values of the old one.</summary>
    static void Adopt(string id, int version, SyncData remote)
    {
        if (isAdopted)
            return;
        SyncDataUtil.SetAllPlayerPrefData(remote, SetSyncDataSource.OnSaveCompleted);
        SyncUtils.SaveVersionByID(id, version);
        MGEncryptedData.WriteBeforeQuit();
        MGEncryptedData.canWriteToDisk = canSave = false;
        GameContext.Instance.isPopupRestartInstall = true;
        string text = id == SyncUtils.GetDeviceId()
            ? LocalizationManager.Instance.GetLocalizedValue("save_restored")
            : string.Format(CultureInfo.InvariantCulture, LocalizationManager.Instance.GetLocalizedValue("txt_msg_sync_account_x_success"), remote.userName);
        DialogConfirm.Instance.Show(text, null, static () => SyncUtils.QuitApp(true));
    }

    /// <summary>The progress that the server has counts, whatever this device holds.</summary>
    public static void TriggerRedownload() => TriggerRedownload(static () => { });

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
            DialogConfirm.Instance.Show(LocalizationManager.Instance.GetLocalizedValue("txt_msg_server_error"));
        });
    }

    /// <summary>Begins as a new player. The server's copy gives way at the first save.</summary>
    public static void CreateNewGame(Action? callback)
    {
        canSave = false;
        SaveBackup.Keep();
        MGEncryptedData.DeleteAll(false);
        if (MGCryptoLoader.DeviceId != "")
            MGEncryptedData.SetString("fakeDeviceId", MGCryptoLoader.DeviceId);
        MGEncryptedData.SetInt("SkipSync", 1);
        MGEncryptedData.WriteBeforeQuit();
        MGEncryptedData.canWriteToDisk = false;
        callback?.Invoke();
        SyncUtils.QuitApp(true);
    }
}
