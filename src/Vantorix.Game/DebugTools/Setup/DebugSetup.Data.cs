namespace Vantorix.Game;

// Copies, replaces and resets the save data, or switches to another player.
public sealed partial class DebugSetup
{
    public string TextToPaste = "";
    public string ForcedPlayerId = "";

    public void CopyData()
    {
        CopySaveData();
        view.ShowStatus();
    }

    internal static string CopySaveData()
    {
        string data = SaveData.ToText();
        Input.Clipboard = data;
        Log.Error("COPIED DEC DATA TO CLIPBOARD, length: " + data.Length);
        ToastManager.Instance.Show("Dec data is copied to clipboard");
        return data;
    }

    /// <summary>Replaces the save data with the pasted text. Invalid text changes nothing.</summary>
    public void PasteData()
    {
        if (!SaveBackup.Replace(TextToPaste != "" ? TextToPaste : Input.Clipboard))
        {
            Log.Error("FAILED TO SAVE DATA FROM CLIPBOARD");
            return;
        }
        SaveData.SetBool(PastedKey, true);
        Log.Error("SAVED DATA FROM CLIPBOARD");
        LoadFields();
    }

    public void ClickNewGame() =>
        ConfirmPopup.Instance.Show(
            "Start a new game? The current one can be restored once.",
            static () => ProgressSync.StartNewGame(null),
            static () => { }
        );

    public void RandomizeDeviceId() => SaveDataLoader.ConfirmAndBecomeNewPlayer();

    /// <summary>
    /// Continues as the player with that id. The server only allows it if this device can prove its claim to the id.
    /// </summary>
    public void ContinueAsPlayer(string id)
    {
        if (id == "")
            return;
        string previousId = CurrentPlayer.Id;
        SaveData.SetPlayerId(id);
        ProgressSync.ReplaceLocalWithServerSave(() => SaveData.SetPlayerId(previousId));
    }

    public void OpenDataEditor() => DevWindow.Open<SaveDataEditor>();
}
