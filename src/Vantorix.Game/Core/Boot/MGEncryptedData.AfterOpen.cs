namespace Vantorix.Game;

public sealed partial class MGEncryptedData
{
    const string FirstLoadingScene = "FirstScene";

    static bool loadedNextScene;

    /// <summary>Once in a run, whatever opened the store: who is playing, and then the first loading screen.</summary>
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
        // The country is good to know, but nobody waits for it here: the first request does.
        FlagManager.Instance.LoadCountryCode(static () => { }, isExtra: true);
        Scenes.Load(FirstLoadingScene);
    }

    static void ReadIdentity()
    {
        WhoPlays.Open();
        if (Found != PrefsFound.Sound)
            SyncUtils.RenewInstallation();
    }
}
