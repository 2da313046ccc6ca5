namespace Vantorix.Game;

public sealed partial class SaveData
{
    const string FirstLoadingScene = "FirstScene";

    static bool hasLoadedFirstScene;

    /// <summary>
    /// Identifies the player, starts all services and loads the first scene. Runs only once, whatever has opened the
    /// store.
    /// </summary>
    public static void StartGameWithData()
    {
        if (hasLoadedFirstScene)
            return;
        hasLoadedFirstScene = true;
        Log.Info("Starting the game with the player's data");
        if (IsClosed)
            return;
        CreateMissingTables();
        SafeCall.Run(ReadIdentity);
        ProgressSync.BeginStart();
        GameServices.Start();
        // Nothing here waits for the country code; the first request does.
        Countries.Instance.RequestOwnCode(static () => { });
        Scenes.Load(FirstLoadingScene);
    }

    static void ReadIdentity()
    {
        CurrentPlayer.Open();
        if (LoadResult != SaveReadResult.Intact)
            ServerIdentity.RenewInstallationId();
    }
}
