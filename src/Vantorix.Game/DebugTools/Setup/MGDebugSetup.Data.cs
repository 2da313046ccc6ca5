namespace Vantorix.Game;

// The whole store, and whose it is.
public sealed partial class MGDebugSetup
{
    public string ifPasteData = "", ifForceId = "";

    public void CopyData()
    {
        CopyStore();
        screen.ShowStatus();
    }

    internal static string CopyStore()
    {
        string text = MGEncryptedData.GetDataString();
        Input.Clipboard = text;
        Log.Error("COPIED DEC DATA TO CLIPBOARD, length: " + text.Length);
        ToastManager.instance.Show("Dec data is copied to clipboard");
        return text;
    }

    /// <summary>What cannot be read leaves the store as it was.</summary>
    public void PasteData()
    {
        if (!SaveBackup.Replace(ifPasteData != "" ? ifPasteData : Input.Clipboard))
        {
            Log.Error("FAILED TO SAVE DATA FROM CLIPBOARD");
            return;
        }
        MGEncryptedData.SetBool("pastedData", true);
        Log.Error("SAVED DATA FROM CLIPBOARD");
        LoadFields();
    }

    public void OnClickNewGame() =>
        DialogConfirm.Instance.Show("Begin a new game? The present one can be brought back once.", static () => SyncGameManager.CreateNewGame(null), static () => { });

    public void OnClickGenDeviceId() => MGCryptoLoader.RandomizeDeviceId();

    /// <summary>Goes on as that player. The server agrees only if this device can prove the id.</summary>
    public void ForceLoadId(string id)
    {
        if (id == "")
            return;
        string before = WhoPlays.Id;
        MGEncryptedData.SetCurrentId(id);
        SyncGameManager.TriggerRedownload(() => MGEncryptedData.SetCurrentId(before));
    }

    public void OnClickEditor() => DevWindow.Open<MGDataEditor>();
}
