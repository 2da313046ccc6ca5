namespace Vantorix.Game;

public sealed partial class MGEncryptedData
{
    const string FirstLoadingScene = "FirstScene";

    /// <summary>Ids that older versions could store by mistake.</summary>
    static readonly string[] InvalidIds = ["", "empty", "85084c8a7cc1db24bf49087fb8459db7"];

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
        if (GetString("fakeDeviceId") is { Length: > 0 } fake)
            MGCryptoLoader.DeviceId = fake;
        if (InvalidIds.Contains(GetCurrentId()))
            SetCurrentId(SyncUtils.GetDeviceId());
        // Before any server asks for it, for only this machine can make it: the folder may be taken to another one.
        SyncUtils.GetPassword();
        if (Found != PrefsFound.Sound)
            SyncUtils.RenewInstallation();
    }
}
