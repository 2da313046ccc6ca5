using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>What saves need of this device, and the way out of the game.</summary>
public static partial class SyncUtils
{
    public static string GetDeviceId() => WhoPlays.Device;

    public static string GetPassword() => WhoPlays.Proof;

    /// <summary>The servers gave the current id a new proof.</summary>
    public static void SetPassword(string value) => WhoPlays.Proof = value;

    /// <summary>The servers can be reached.</summary>
    public static bool IsNetworkAvailable => ServerLink.IsUp;

    /// <summary>The last version of that player's progress that the server told.</summary>
    public static int GetVersionByID(string id) => MGEncryptedData.encData?.ints.GetValueOrDefault("version" + id) ?? 0;

    public static void SaveVersionByID(string id, int version) => MGEncryptedData.SetInt("version" + id, version);

    const string InstallationKey = "installation", SaveStepKey = "saveStep";

    /// <summary>
    /// Made with the player's folder: after a deleted folder the device is the same, but this is not. A folder that was
    /// copied to another machine is another one too, for from there on the two go their own ways.
    /// </summary>
    public static string Installation
    {
        get
        {
            if (MGEncryptedData.GetString(InstallationKey) == "")
                RenewInstallation();
            byte[] place = Encoding.UTF8.GetBytes(MGEncryptedData.GetString(InstallationKey) + DeviceIdentity.Current.Id);
            return Convert.ToHexString(SHA256.HashData(place))[..32];
        }
    }

    /// <summary>Also after a damage: what could be read is older than what this installation last sent.</summary>
    internal static void RenewInstallation() => MGEncryptedData.SetString(InstallationKey, Guid.NewGuid().ToString("N"));

    /// <summary>Of two saves of an installation the one with the higher number is the newer one.</summary>
    internal static int NextSaveStep()
    {
        MGEncryptedData.SetInt(SaveStepKey, MGEncryptedData.GetInt(SaveStepKey) + 1, save: false);
        return MGEncryptedData.GetInt(SaveStepKey);
    }

    /// <summary>
    /// The player has given up what this installation had come to: no other server may take what follows for the newer one.
    /// It counts on from below all that it has ever sent, for he may do so more than once.
    /// </summary>
    internal static void BeginStepsAnew() => MGEncryptedData.SetInt(SaveStepKey, ((MGEncryptedData.GetInt(SaveStepKey) >> SavedDataVersioned.RowInBits) - 1) << SavedDataVersioned.RowInBits);

    public static int GetPlatformType() => 1;

    /// <summary>The day of the daily gift that was last claimed.</summary>
    public static int dailyGiftClaimedDay
    {
        get => MGEncryptedData.GetInt("dailyGiftClaimedDay");
        set => MGEncryptedData.SetInt("dailyGiftClaimedDay", value);
    }

    /// <summary>The last day that the game has seen begin.</summary>
    public static int GetDayGameNew() =>
        MGEncryptedData.GetInt(GAMESTATE.DAY_GAME_NEW, TrustedTime.Instance.Now.DayOfYear - 1);

    /// <summary>The game was ended in order to begin anew.</summary>
    public static bool WantsRestart { get; private set; }

    /// <summary>The progress was replaced before anybody saw it: everything begins anew, in the same window.</summary>
    public static bool IsToBeginAgain { get; internal set; }

    static SyncUtils() => World.OnReset(static () => IsToBeginAgain = false);

    public static void QuitApp(bool restart)
    {
        WantsRestart = restart;
        Log.Info("--------------- QUIT APPLICATION ---------------");
        World.Quit();
    }
}
