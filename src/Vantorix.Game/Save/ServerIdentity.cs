using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>Identifies this device and its saves to the servers, and quits the game.</summary>
public static partial class ServerIdentity
{
    const string SaveVersionKeyPrefix = "version";
    const string InstallationKey = "installation";
    const string SaveStepKey = "saveStep";
    const string DailyGiftKey = "dailyGiftClaimedDay";
    const int InstallationIdLength = 32;

    public static string GetDeviceId() => CurrentPlayer.DeviceId;

    public static string GetProof() => CurrentPlayer.Proof;

    /// <summary>Stores a new proof that the servers have issued for the current id.</summary>
    public static void StoreProof(string value) => CurrentPlayer.Proof = value;

    /// <summary>Whether the server is connected.</summary>
    public static bool IsNetworkAvailable => ServerLink.IsUp;

    /// <summary>Returns the version of the player's save that the server last reported, or 0.</summary>
    public static int GetSaveVersion(string id) =>
        SaveData.OpenStore?.IntByKey.GetValueOrDefault(SaveVersionKeyPrefix + id) ?? 0;

    public static void StoreSaveVersion(string id, int version) => SaveData.SetInt(SaveVersionKeyPrefix + id, version);

    /// <summary>
    /// Id of this installation. A device gets a new one if the player's folder is deleted. A copy of the folder on
    /// another machine also has its own, because the two copies develop separately.
    /// </summary>
    public static string InstallationId
    {
        get
        {
            if (SaveData.GetString(InstallationKey) == "")
                RenewInstallationId();
            string installationOnDevice = SaveData.GetString(InstallationKey) + DeviceIdentity.Current.Id;
            byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(installationOnDevice));
            return Convert.ToHexString(hash)[..InstallationIdLength];
        }
    }

    /// <summary>
    /// Creates a new installation id. Also needed after a damaged save file, because the recovered state is older than
    /// the last one sent.
    /// </summary>
    internal static void RenewInstallationId() => SaveData.SetString(InstallationKey, Guid.NewGuid().ToString("N"));

    /// <summary>
    /// Returns the number of the next save. Of two saves from the same installation, the higher number is the newer
    /// one.
    /// </summary>
    internal static int NextSaveStep()
    {
        SaveData.SetInt(SaveStepKey, SaveData.GetInt(SaveStepKey) + 1, save: false);
        return SaveData.GetInt(SaveStepKey);
    }

    /// <summary>
    /// Continues with lower step numbers than all used so far. Needed when the player gives up this installation's
    /// progress for another save: otherwise another server would take the next saves for its continuation.
    /// </summary>
    internal static void StartNewSaveStepSequence()
    {
        int row = SaveData.GetInt(SaveStepKey) >> PlayerSave.BitsPerRow;
        SaveData.SetInt(SaveStepKey, (row - 1) << PlayerSave.BitsPerRow);
    }

    public static int GetPlatformNumber() => 1;

    /// <summary>Day number of the daily gift that was claimed last.</summary>
    public static int DailyGiftClaimedDay
    {
        get => SaveData.GetInt(DailyGiftKey);
        set => SaveData.SetInt(DailyGiftKey, value);
    }

    /// <summary>Returns the day of the year on which the last daily reset happened.</summary>
    public static int GetLastResetDay() =>
        SaveData.GetInt(SaveKeys.LastResetDayOfYear, TrustedTime.Instance.Now.DayOfYear - 1);

    /// <summary>Whether the game has quit in order to restart.</summary>
    public static bool ShouldRestart { get; private set; }

    /// <summary>
    /// Whether the progress was replaced before the first screen, so that the game must start again in the same window.
    /// </summary>
    public static bool IsSoftRestartPending { get; internal set; }

    static ServerIdentity() => World.OnReset(static () => IsSoftRestartPending = false);

    public static void QuitGame(bool restart)
    {
        ShouldRestart = restart;
        Log.Info("--------------- QUIT APPLICATION ---------------");
        World.Quit();
    }
}
