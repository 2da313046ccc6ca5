using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Game;

/// <summary>Who this device is, and the way out of the game.</summary>
public static partial class SyncUtils
{
    /// <summary>Another profile folder is another player.</summary>
    public static string GetDeviceId() => MGCryptoLoader.DeviceId is { Length: > 0 } chosen ? chosen : DeviceIdentity.Current.Id;

    static string? shown;

    /// <summary>Whatever leaves now shows that proof, and nothing later does.</summary>
    internal static void Show(string proof, Action send)
    {
        shown = Trim(proof);
        send();
        shown = null;
    }

    static string Trim(string proof) => string.Concat(proof.Where(static c => !char.IsWhiteSpace(c)));

    /// <summary>What proves to the servers that the current id is this player's.</summary>
    public static string GetPassword()
    {
        if (shown != null)
            return shown;
        string id = SyncGameManager.GetCurrentOrDeviceId();
        if (MGEncryptedData.GetString("spw_" + id) is { Length: > 0 } given)
            return given;
        // Kept with the player's data: who takes the folder to another machine is still himself.
        string made = DeviceIdentity.Current.PasswordFor(id);
        if (!MGEncryptedData.isIniting)
            MGEncryptedData.SetString("spw_" + id, made, save: false);
        return made;
    }

    /// <summary>The servers gave the current id a new proof.</summary>
    public static void SetPassword(string value) =>
        MGEncryptedData.SetString("spw_" + SyncGameManager.GetCurrentOrDeviceId(), Trim(value));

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

    public static int GetPlatformType() => 1;

    /// <summary>The day of the daily gift that was last claimed.</summary>
    public static int dailyGiftClaimedDay
    {
        get => MGEncryptedData.GetInt("dailyGiftClaimedDay");
        set => MGEncryptedData.SetInt("dailyGiftClaimedDay", value);
    }

    /// <summary>The last day that the game has seen begin.</summary>
    public static int GetDayGameNew() =>
        MGEncryptedData.GetInt(GAMESTATE.DAY_GAME_NEW, TimeFromToGoogle.Instance.Now.DayOfYear - 1);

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
