using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>What the servers must know to recognise this device, its player and the order of its saves.</summary>
public static class ServerIdentity
{
    const string SaveVersionKeyPrefix = "version";
    const string InstallationKey = "installation";
    const string SaveNumberKey = "saveStep";
    const int InstallationIdLength = 32;

    public static string GetDeviceId() => CurrentPlayer.DeviceId;

    /// <summary>Returns the secret text that shows the servers that the current id belongs to this player.</summary>
    public static string GetDevicePassword() => CurrentPlayer.DevicePassword;

    /// <summary>Stores a new device password for the current id, which the server now accepts.</summary>
    public static void StoreDevicePassword(string value) => CurrentPlayer.DevicePassword = value;

    /// <summary>Returns the number that stands for the player's platform in messages. It is the same for all.</summary>
    public static int GetPlatformNumber() => 1;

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
    /// Begins a new series of save numbers, all of them lower than those before. This is needed when the player gives
    /// up this installation's progress for another save. Otherwise a server that still has that progress would take the
    /// next saves for its continuation.
    /// </summary>
    internal static void BeginSaveNumberSeries()
    {
        // The higher bits of a save number are the series, and the lower ones count the saves in it.
        int series = SaveData.GetInt(SaveNumberKey) >> PlayerSave.BitsPerSeries;
        SaveData.SetInt(SaveNumberKey, (series - 1) << PlayerSave.BitsPerSeries);
    }
}
