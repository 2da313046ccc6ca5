namespace Vantorix.Game;

/// <summary>Who this device is, and the way out of the game.</summary>
public static partial class SyncUtils
{
    const string DeviceKey = "DeviceId";

    /// <summary>Random, made once for each profile folder: another folder is another player.</summary>
    public static string GetDeviceId()
    {
        if (MGCryptoLoader.DeviceId is { Length: > 0 } chosen)
            return chosen;
        string id = Prefs.GetString(DeviceKey);
        if (id == "")
        {
            id = Guid.NewGuid().ToString("N");
            Prefs.SetString(DeviceKey, id);
            Prefs.Save();
        }
        return id;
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

    /// <summary>A restart is up to the player here.</summary>
    public static void QuitApp(bool restart)
    {
        Log.Info("--------------- QUIT APPLICATION ---------------");
        World.Quit();
    }
}
