using static Vantorix.Tests.TestDevice;

namespace Vantorix.Tests;

/// <summary>Base class of tests in which a player uses several devices or accounts.</summary>
public abstract class CloudSaveTest : GameTest, IDisposable
{
    private protected readonly TestServer server = new();
    protected readonly string laptop;
    protected readonly string phone;

    protected CloudSaveTest()
    {
        laptop = SavedValues.Folder;
        phone = laptop + "-phone";
    }

    public void Dispose() => server.Dispose();

    private protected void StartAndSync(string folder, TestServer? there = null) => Start(folder, there ?? server);

    protected static void SaveProgress(int level, int crystals)
    {
        // Skip the gift for the first account, which would change the crystals.
        SaveData.SetInt("ClaimFirstLoginFB", 1);
        TestDevice.SaveProgress(level, crystals);
    }

    protected static (int Level, int Crystals) State =>
        (ProtectedData.Get(SaveKeys.CampaignLevel), ProtectedData.Get(SaveKeys.Crystals));

    /// <summary>
    /// Signs a player in on the laptop, where he has already played, and then on the phone, which loads his progress.
    /// </summary>
    protected void SignInOnBothDevices(string account = "anna")
    {
        StartAndSync(laptop);
        SaveProgress(30, 50);
        SignIn(account);
        StartAndSync(phone);
        SignIn(account);
        StartAndSync(phone);
    }

    protected static (bool Sound, bool Music, int Language, bool Notifications) Settings =>
        (
            SoundManager.Instance.IsSoundEnabled(),
            SoundManager.Instance.IsMusicEnabled(),
            LocalizationManager.Instance.GetStoredLanguageNumber(),
            NotificationManager.IsEnabled
        );

    /// <summary>Simulates the player's return to a game that was left open in that folder.</summary>
    protected void ReturnToOpenGame(string folder)
    {
        Open(folder);
        server.Connect();
        ProgressSync.EnsureInstance();
    }

    /// <summary>
    /// Simulates a player who has made progress on a second device and returns to the game that he left open on the
    /// first.
    /// </summary>
    protected void PlayOnElsewhere()
    {
        SignInOnBothDevices();
        SaveProgress(31, 60);
        ReturnToOpenGame(laptop);
    }

    protected bool RestoreReplacedSave() =>
        server.SendAsOperator($"{ServerEndpoints.RestoreProgress}?id={CurrentPlayer.PlayerId}").StartsWith("200");
}
