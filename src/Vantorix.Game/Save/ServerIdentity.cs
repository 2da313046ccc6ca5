using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>
/// What the servers must know to recognise this device, its player and the order of its saves. Also restarts the game
/// when another save was loaded.
/// </summary>
public static partial class ServerIdentity
{
    const string SaveVersionKeyPrefix = "version";
    const string InstallationKey = "installation";
    const string SaveNumberKey = "saveStep";
    const int InstallationIdLength = 32;

    public static string GetDeviceId() => CurrentPlayer.DeviceId;

    public static string GetProof() => CurrentPlayer.Proof;

    /// <summary>Stores a new proof that the servers have issued for the current id.</summary>
    public static void StoreProof(string value) => CurrentPlayer.Proof = value;

    /// <summary>Whether the server is connected.</summary>
    public static bool IsNetworkAvailable => ServerLink.IsUp;

    /// <summary>
    /// Returns the version of the player's save that the server last reported; 0 if this device has never had a save of
    /// this player.
    /// </summary>
    public static int GetSaveVersion(string id) =>
        SaveData.OpenStore?.IntByKey.GetValueOrDefault(SaveVersionKeyPrefix + id) ?? 0;

    public static void StoreSaveVersion(string id, int version) => SaveData.SetInt(SaveVersionKeyPrefix + id, version);

    /// <summary>
    /// Id of this installation: of the player's folder on this device. If the folder is deleted, the new one gets
    /// another id. So does a copy of the folder on another machine, because the two copies develop separately.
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
    /// Creates a new installation id, so that the server does not take the next saves for a continuation of the
    /// previous ones. This is also needed after a damaged save file, because the recovered state is older than the last
    /// one sent.
    /// </summary>
    internal static void RenewInstallationId() => SaveData.SetString(InstallationKey, Guid.NewGuid().ToString("N"));

    /// <summary>
    /// Returns the number of the next save. Of two saves from the same installation, the higher number is the newer
    /// one.
    /// </summary>
    internal static int IncrementSaveNumber()
    {
        SaveData.SetInt(SaveNumberKey, SaveData.GetInt(SaveNumberKey) + 1, save: false);
        return SaveData.GetInt(SaveNumberKey);
    }

    /// <summary>
    /// Begins a new row of save numbers, below all earlier ones. This is needed when the player gives up this
    /// installation's progress for another save. Otherwise a server that still has that progress would take the next
    /// saves for its continuation.
    /// </summary>
    internal static void StartNewSaveNumberRow()
    {
        // The higher bits of a save number are the row, and the lower ones count the saves in it.
        int row = SaveData.GetInt(SaveNumberKey) >> PlayerSave.BitsPerRow;
        SaveData.SetInt(SaveNumberKey, (row - 1) << PlayerSave.BitsPerRow);
    }

    /// <summary>Returns the number that stands for the player's platform in messages. It is the same for all.</summary>
    public static int GetPlatformNumber() => 1;

    /// <summary>Whether the game quits only in order to restart.</summary>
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
