namespace Vantorix.Game;

// Copies, replaces and resets the save data, or switches to another player.
public sealed partial class MGDebugSetup
{
    public string ifPasteData = "";
    public string ifForceId = "";

    public void CopyData()
    {
        CopyStore();
        screen.ShowStatus();
    }

    internal static string CopyStore()
    {
        string data = MGEncryptedData.GetDataString();
        Input.Clipboard = data;
        Log.Error("COPIED DEC DATA TO CLIPBOARD, length: " + data.Length);
        ToastManager.instance.Show("Dec data is copied to clipboard");
        return data;
    }

    /// <summary>Replaces the save data with the pasted text. Invalid text changes nothing.</summary>
    public void PasteData()
    {
        if (!SaveBackup.Replace(ifPasteData != "" ? ifPasteData : Input.Clipboard))
        {
            Log.Error("FAILED TO SAVE DATA FROM CLIPBOARD");
            return;
        }
        MGEncryptedData.SetBool(PastedKey, true);
        Log.Error("SAVED DATA FROM CLIPBOARD");
        LoadFields();
    }

    public void OnClickNewGame() =>
        DialogConfirm.Instance.Show(
            "Start a new game? The current one can be restored once.",
            static () => SyncGameManager.CreateNewGame(null),
            static () => { }
        );

    public void OnClickGenDeviceId() => MGCryptoLoader.RandomizeDeviceId();

    /// <summary>
    /// Continues as the player with that id. The server only allows it if this device can prove its claim to the id.
    /// </summary>
    public void ForceLoadId(string id)
    {
        if (id == "")
            return;
        string previousId = CurrentPlayer.Id;
        MGEncryptedData.SetCurrentId(id);
        SyncGameManager.TriggerRedownload(() => MGEncryptedData.SetCurrentId(previousId));
    }

    public void OnClickEditor() => DevWindow.Open<MGDataEditor>();
}
