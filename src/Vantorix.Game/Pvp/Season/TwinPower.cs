namespace Vantorix.Game;

/// <summary>
/// Twin powers of ships. Each season features one ship, and players who end the season with enough points win its twin
/// power.
/// </summary>
public static class TwinPower
{
    const int Level = 7;

    public static int Points => MatchLevels.StartOf(Level);

    /// <summary>Returns the ship of a season. After the last ship the list starts again.</summary>
    static int ShipOf(int season) =>
        GameNumbers.TWIN_POWER_SEASON[Math.Max(1, season) % GameNumbers.TWIN_POWER_SEASON.Length];

    /// <summary>Returns the twin power of a ship; NONE if it has none.</summary>
    public static TypeRewardAll Of(int ship) =>
        Enum.TryParse("TWIN_POWER_" + ship, out TypeRewardAll id) ? id : TypeRewardAll.NONE;

    public static Prize PrizeOf(int season) => new(Of(ShipOf(season)), 1);

    /// <summary>Returns what the ship's twin power does and, while the player lacks it, how to win it.</summary>
    public static ItemInfo InfoOf(int ship)
    {
        ItemInfo info = ItemInfo.Of(Of(ship));
        if (ItemManager.GetTwinPower(ship) == 1)
            return info;
        int season = NextSeasonOf(ship);
        string when = season == 0 ? "" : Localize("season_twin_turn", season, Number(Points));
        string about = string.Join('\n', info.About, Localize("season_twin_how"), when);
        return info with { About = about.TrimEnd() };
    }

    /// <summary>Returns the current or next season that features a ship; 0 if unknown.</summary>
    static int NextSeasonOf(int ship)
    {
        if (MatchSeasons.Current == 0)
            return 0;
        return Enumerable
            .Range(MatchSeasons.Current, GameNumbers.TWIN_POWER_SEASON.Length)
            .FirstOrDefault(season => ShipOf(season) == ship);
    }
}
