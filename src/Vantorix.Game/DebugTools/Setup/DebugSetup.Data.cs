namespace Vantorix.Game;

// Copies, replaces and resets the save data, or switches to another player.
public sealed partial class DebugSetup
{
    public string TextToPaste = "";
    public string ForcedPlayerId = "";

    /// <summary>Replaces the save data with the typed text or, if there is none, with that in the clipboard.</summary>
    public void PasteData()
    {
        if (DataTools.TryReplaceData(TextToPaste != "" ? TextToPaste : Input.Clipboard))
            LoadFields();
    }

    public void ClickNewGame() =>
        ConfirmPopup.Instance.Show(
            "Start a new game? The current one can be restored once.",
            static () => ProgressSync.StartNewGame(callback: null)
        );

    public void RandomizeDeviceId() => CurrentPlayer.ConfirmAndBecomeNewPlayer();

    /// <summary>
    /// Continues as the player with that id. The server only allows it if this device can prove its claim to the id.
    /// Otherwise, or if that player has no save on the server, everything stays as it is.
    /// </summary>
    public void ContinueAsPlayer(string id)
    {
        if (id == "")
            return;
        string previousId = CurrentPlayer.LoginId;
        void KeepPreviousPlayer() => SaveData.SetLoginId(previousId);
        SaveData.SetLoginId(id);
        ProgressSync.ReplaceLocalWithServerSave(KeepPreviousPlayer);
    }

    public void OpenDataEditor() => DevWindow.Open<SaveDataEditor>();
}
