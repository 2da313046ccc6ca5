namespace Vantorix.Game;

/// <summary>Who this device is, and the way out of the game.</summary>
public static partial class SyncUtils
{
    /// <summary>Another profile folder is another player.</summary>
    public static string GetDeviceId() => MGCryptoLoader.DeviceId is { Length: > 0 } chosen ? chosen : DeviceIdentity.Current.Id;

    /// <summary>What proves to the servers that the current id is this player's.</summary>
    public static string GetPassword()
    {
        string id = SyncGameManager.GetCurrentOrDeviceId();
        return MGEncryptedData.GetString("spw_" + id) is { Length: > 0 } given ? given : DeviceIdentity.Current.PasswordFor(id);
    }

    /// <summary>The servers gave the current id a new proof.</summary>
    public static void SetPassword(string value) =>
        MGEncryptedData.SetString("spw_" + SyncGameManager.GetCurrentOrDeviceId(), string.Concat(value.Where(static c => !char.IsWhiteSpace(c))));

    /// <summary>What the servers last said to this player's proof.</summary>
    public static CorrectStatus passwordCheck;

    /// <summary>The servers can be reached.</summary>
    public static bool IsNetworkAvailable => ServerLink.IsUp;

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

    /// <summary>A restart is up to the player here.</summary>
    public static void QuitApp(bool restart)
    {
        Log.Info("--------------- QUIT APPLICATION ---------------");
        World.Quit();
    }
}
