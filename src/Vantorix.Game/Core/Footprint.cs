/*
 * Collects the state of the account from the save and from several managers into one
 * UserFootprint. Current gives the one that belongs to the run, while CreateNewInstance reads all
 * values anew at each call. The small Get methods build its arrays, in which the position alone
 * tells which ship, drone or card a value belongs to.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Creates the summary of the player's account that is sent with requests.</summary>
static class Footprint
{
    /// <summary>
    /// The ship arrays cover the numbers 1 to 10, and a change here changes their length in what is
    /// sent.
    /// </summary>
    const int Ships = 10;
    const int Stones = 10;

    /// <summary>
    /// GetCards keeps this order, and its result has no keys, so moving an entry changes the
    /// meaning of the values after it.
    /// </summary>
    static readonly string[] Cards =
    [
        SaveKeys.CARD_SHIELD_TIME,
        SaveKeys.CARD_SUPER_TIME,
        SaveKeys.CARD_DAMAGE,
        SaveKeys.CARD_POWER,
        SaveKeys.CARD_SLOW_BULLET,
        SaveKeys.CARD_SLOW_ENEMY,
        SaveKeys.CARD_BOMB_DAME,
        SaveKeys.CARD_DRONE_TIME,
        SaveKeys.CARD_QUEST_DROP,
        SaveKeys.CARD_LUCKY_SHIP,
        SaveKeys.CARD_DRONE_DAMAGE,
        SaveKeys.CARD_EVOLVE_TIME,
    ];

    /// <summary>The summary of this run. Null before the run has begun, because a request must not begin it.</summary>
    public static UserFootprint? Current => GameContext.hasInstance ? GameContext.Instance.UserFootprint : null;

    /// <summary>
    /// The version text must be one that GetIntVersion accepts, as its exception would end the
    /// creation here.
    /// </summary>
    public static UserFootprint CreateNewInstance()
    {
        CombatPowerManager power = new();
        // 0 if the time of the installation is unknown.
        _ = long.TryParse(
            MGEncryptedData.GetString(KorvoRemoteConfig.InstallTimeKey),
            CultureInfo.InvariantCulture,
            out long installTime
        );
        return new UserFootprint
        {
            platform = DeviceType.ANDROID,
            appVer = AppVersion.Text,
            secVer = MGEncryptedData.GetSecurityVersion(),
            ver = GetIntVersion(AppVersion.Text),
            lPow = GetShipLimit(),
            sPow = GetShipPowers(),
            skin = GetSkins(),
            evolve = GetEvolves(),
            dPow = GetDronesPowers(),
            card = GetCards(),
            sp = power.CalculateStartCP(),
            vip = DecodeData.Get(SaveKeys.VIP),
            userId = CurrentPlayer.Id,
            cp = power.CalculateTotalCP(),
            deviceId = SyncUtils.GetDeviceId(),
            dayPlay = ItemManager.GetDayTotalPlay(),
            iTime = installTime,
            cc = FlagManager.GetMyCountryCode(),
            afcc = MGEncryptedData.GetString(KorvoRemoteConfig.CountryKey),
            afid = MGEncryptedData.GetString(KorvoRemoteConfig.InstallIdKey),
            gld = DecodeData.Get(SaveKeys.GOLD),
            cry = DecodeData.Get(SaveKeys.CRYSTAl),
            st = Numbers(Stones).Sum(ItemManager.GetEvolveStone),
            tkt = DecodeData.Get(SaveKeys.TICKET),
            pc = DecodeData.Get(SaveKeys.PIECE),
            vipP = DecodeData.Get(SaveKeys.VIP_POINT),
            pvpP = DecodeData.Get(SaveKeys.PVP_POINT),
            lv = DecodeData.Get(SaveKeys.LEVEL),
            star = ItemManager.GetAllCurrentStar(),
            sessCnt = DecodeData.Get(SaveKeys.SESSION_PLAY),
        };
    }

    /// <summary>
    /// Numbers count from 1, as in the storage keys.
    /// </summary>
    static IEnumerable<int> Numbers(int count) => Enumerable.Range(1, count);

    /// <summary>
    /// Appends the number to the key: a count of 3 reads key1, key2 and key3 into the indexes 0 to
    /// 2.
    /// </summary>
    static int[] ReadValues(string key, int count) =>
        [.. Numbers(count).Select(number => DecodeData.Get(key + number))];

    public static int[] GetShipLimit() => ReadValues(SaveKeys.LIMIT_POWER2, Ships);

    public static int[] GetShipPowers() => ReadValues(SaveKeys.POWER_UP_SHIP2, Ships);

    public static int[] GetSkins() => [.. Numbers(Ships).Select(ItemManager.GetSkinActive)];

    public static int[] GetEvolves() => ReadValues(SaveKeys.SHIP_UNLOCK_EVOLVE, Ships);

    public static int[] GetDronesPowers() => ReadValues(SaveKeys.POWER_MINI_SHIP, GameNumbers.MAX_DRONE);

    public static int[] GetCards() => [.. Cards.Select(card => DecodeData.Get(card))];

    /// <summary>Converts a version to a number: "3.5" becomes 350.</summary>
    public static int GetIntVersion(string strVersion)
    {
        string[] parts = strVersion.Split('.');
        // Read as a decimal, "3.10" would be the same as "3.1", and both would give 310. A version
        // without a point passes: "4" becomes 400.
        if (parts.Length > 1 && int.Parse(parts[1], CultureInfo.InvariantCulture) > 9)
            throw new FormatException("Sub version must be less than 10.");
        // The cast cuts off decimals, so rounding comes first in case the product lies just under
        // a whole number. A text with two points, such as "3.5.1", fails in float.Parse.
        return (int)MathF.Round(float.Parse(strVersion, CultureInfo.InvariantCulture) * 100);
    }
}
