using System.Collections;

namespace Vantorix.Game;

public sealed partial class MGEncryptedData
{
    const string FirstLoadingScene = "FirstScene";
    const float LongestWaitForCountry = 4;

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
        GameServices.Start();
        if (FlagManager.gotCountryCode)
            Scenes.Load(FirstLoadingScene);
        else
            MGRoutineHost.StartCor(WaitForCountry());
    }

    /// <summary>The country is good to know but holds nobody up.</summary>
    static IEnumerator WaitForCountry()
    {
        bool known = false;
        double last = Time.UnscaledNow + LongestWaitForCountry;
        FlagManager.Instance.LoadCountryCode(() => known = true, isExtra: true);
        yield return Wait.Until(() => known || Time.UnscaledNow >= last);
        Scenes.Load(FirstLoadingScene);
    }

    static void ReadIdentity()
    {
        if (GetString("fakeDeviceId") is { Length: > 0 } fake)
            MGCryptoLoader.DeviceId = fake;
        if (InvalidIds.Contains(GetCurrentId()))
            SetCurrentId(SyncUtils.GetDeviceId());
    }
}
