namespace Vantorix.Game;

public sealed partial class MGEncryptedData
{
    const string FirstLoadingScene = "FirstScene";

    static bool loadedNextScene;

    /// <summary>
    /// Identifies the player, starts all services and loads the first scene. Runs only once, whatever has opened the
    /// store.
    /// </summary>
    public static void LoadSceneAfterInit()
    {
        if (loadedNextScene)
            return;
        loadedNextScene = true;
        Log.Info("LOAD SCENE AFTER INIT CRYPTO");
        if (isIniting)
            return;
        InitMissing();
        Guard.Run(ReadIdentity);
        SyncGameManager.BeginStart();
        GameServices.Start();
        // Nothing here waits for the country code; the first request does.
        FlagManager.Instance.LoadCountryCode(static () => { }, isExtra: true);
        Scenes.Load(FirstLoadingScene);
    }

    static void ReadIdentity()
    {
        CurrentPlayer.Open();
        if (LoadResult != PrefsReadResult.Sound)
            SyncUtils.RenewInstallation();
    }
}
