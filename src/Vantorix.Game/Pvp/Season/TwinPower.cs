namespace Vantorix.Game;

/// <summary>
/// Twin powers of ships. Each season features one ship, and players who end the season with enough points win its twin
/// power.
/// </summary>
public static class TwinPower
{
    const int MinMatchLevel = 7;

    /// <summary>The order in which it is the turn of the first ten ships.</summary>
    static readonly int[] FirstTenShips = [2, 4, 7, 9, 1, 3, 5, 8, 10, 6];

    /// <summary>
    /// The ship of each season. After each round of the first ten, one to three of the others follow. There is no rule
    /// for which ones.
    /// </summary>
    static readonly int[] ShipBySeason =
    [
        .. FirstTenShips,
        11,
        .. FirstTenShips,
        12,
        13,
        .. FirstTenShips,
        11,
        .. FirstTenShips,
        12,
        13,
        14,
        .. FirstTenShips,
        12,
        13,
    ];

    public static int MinMatchPoints => MatchPointLevels.GetRequiredPoints(MinMatchLevel);

    /// <summary>Returns the ship of a season. After the last ship the list starts again.</summary>
    static int GetShip(int season) => ShipBySeason[Math.Max(1, season) % ShipBySeason.Length];

    public static Prize GetPrize(int season) => new(NumberedRewards.FindTwinPower(GetShip(season)), 1);

    /// <summary>Returns what the ship's twin power does and, while the player lacks it, how to win it.</summary>
    public static ItemInfo GetInfo(int ship)
    {
        ItemInfo info = ItemInfo.Of(NumberedRewards.FindTwinPower(ship));
        if (PlayerHangar.HasTwinPower(ship))
            return info;
        int season = FindNextSeason(ship);
        string when = season == 0 ? "" : Localize("match_season_twin_power_turn", season, FormatNumber(MinMatchPoints));
        string description = string.Join('\n', info.Description, Localize("match_season_twin_power_about"), when);
        return info with { Description = description.TrimEnd() };
    }

    /// <summary>Returns the current or next season that features a ship; 0 if unknown.</summary>
    static int FindNextSeason(int ship)
    {
        if (MatchSeasons.CurrentSeason == 0)
            return 0;
        return Enumerable
            .Range(MatchSeasons.CurrentSeason, ShipBySeason.Length)
            .FirstOrDefault(season => GetShip(season) == ship);
    }
}
