using System.Globalization;

namespace Vantorix.Game;

/// <summary>Creates the summary of the player's account that is sent with requests.</summary>
static class Footprint
{
    const int Ships = 10;
    const int Stones = 10;

    static readonly string[] Cards =
    [
        GAMESTATE.CARD_SHIELD_TIME,
        GAMESTATE.CARD_SUPER_TIME,
        GAMESTATE.CARD_DAMAGE,
        GAMESTATE.CARD_POWER,
        GAMESTATE.CARD_SLOW_BULLET,
        GAMESTATE.CARD_SLOW_ENEMY,
        GAMESTATE.CARD_BOMB_DAME,
        GAMESTATE.CARD_DRONE_TIME,
        GAMESTATE.CARD_QUEST_DROP,
        GAMESTATE.CARD_LUCKY_SHIP,
        GAMESTATE.CARD_DRONE_DAMAGE,
        GAMESTATE.CARD_EVOLVE_TIME,
    ];

    /// <summary>The summary of this run. Null before the run has begun, because a request must not begin it.</summary>
    public static UserFootprint? Current => GameContext.hasInstance ? GameContext.Instance.UserFootprint : null;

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
            vip = DecodeData.Get(GAMESTATE.VIP),
            userId = CurrentPlayer.Id,
            cp = power.CalculateTotalCP(),
            deviceId = SyncUtils.GetDeviceId(),
            dayPlay = ItemManager.GetDayTotalPlay(),
            iTime = installTime,
            cc = FlagManager.GetMyCountryCode(),
            afcc = MGEncryptedData.GetString(KorvoRemoteConfig.CountryKey),
            afid = MGEncryptedData.GetString(KorvoRemoteConfig.InstallIdKey),
            gld = DecodeData.Get(GAMESTATE.GOLD),
            cry = DecodeData.Get(GAMESTATE.CRYSTAl),
            st = Numbers(Stones).Sum(ItemManager.GetEvolveStone),
            tkt = DecodeData.Get(GAMESTATE.TICKET),
            pc = DecodeData.Get(GAMESTATE.PIECE),
            vipP = DecodeData.Get(GAMESTATE.VIP_POINT),
            pvpP = DecodeData.Get(GAMESTATE.PVP_POINT),
            lv = DecodeData.Get(GAMESTATE.LEVEL),
            star = ItemManager.GetAllCurrentStar(),
            sessCnt = DecodeData.Get(GAMESTATE.SESSION_PLAY),
        };
    }

    static IEnumerable<int> Numbers(int count) => Enumerable.Range(1, count);

    static int[] ReadValues(string key, int count) =>
        [.. Numbers(count).Select(number => DecodeData.Get(key + number))];

    public static int[] GetShipLimit() => ReadValues(GAMESTATE.LIMIT_POWER2, Ships);

    public static int[] GetShipPowers() => ReadValues(GAMESTATE.POWER_UP_SHIP2, Ships);

    public static int[] GetSkins() => [.. Numbers(Ships).Select(ItemManager.GetSkinActive)];

    public static int[] GetEvolves() => ReadValues(GAMESTATE.SHIP_UNLOCK_EVOLVE, Ships);

    public static int[] GetDronesPowers() => ReadValues(GAMESTATE.POWER_MINI_SHIP, GameNumbers.MAX_DRONE);

    public static int[] GetCards() => [.. Cards.Select(card => DecodeData.Get(card))];

    /// <summary>Converts a version to a number: "3.5" becomes 350.</summary>
    public static int GetIntVersion(string strVersion)
    {
        string[] parts = strVersion.Split('.');
        if (parts.Length > 1 && int.Parse(parts[1], CultureInfo.InvariantCulture) > 9)
            throw new FormatException("Sub version must be less than 10.");
        return (int)MathF.Round(float.Parse(strVersion, CultureInfo.InvariantCulture) * 100);
    }
}
