namespace Vantorix.Game;

/// <summary>Keeps the player's progress on the game server.</summary>
[Unbuilt("the cloud save: nothing is sent or fetched yet")]
public partial class SyncGameManager : Singleton<SyncGameManager>
{
    /// <summary>Asks for one save of everything at the end of this frame, while the cloud save is on.</summary>
    public static void SaveBatchData(bool checkSyncOnDataChanged, bool forceSync, SendSaveReason reason) { }

    /// <summary>The id by which the servers know the player.</summary>
    public static string GetCurrentId(bool noAutoGen = false) => GetCurrentOrDeviceId(noAutoGen);

    public static string GetCurrentOrDeviceId(bool noAutoGen = false) =>
        MGEncryptedData.encData?.strings.GetValueOrDefault("currentID") ?? "";

    /// <summary>The stored id when the game made it itself, else none.</summary>
    public static string? GetAutoGenId() => null;

    public static void CreateNewGame(Action? callback)
    {
        MGEncryptedData.DeleteAll(false);
        MGEncryptedData.SetString("fakeDeviceId", MGCryptoLoader.DeviceId);
        MGEncryptedData.SetInt("SkipSync", 1);
        callback?.Invoke();
        SyncUtils.QuitApp(true);
    }

    /// <summary>Takes the server's progress in place of the local one.</summary>
    public static void TriggerRedownload() { }
}
