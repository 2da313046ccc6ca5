namespace Vantorix.Game;

/// <summary>Each season of matches has a ship, and whoever ends it as a good player wins that ship's twin power.</summary>
public static class TwinPower
{
    const int Level = 7;

    public static int Points => MatchLevels.StartOf(Level);

    /// <summary>The list of ships begins anew when it ends.</summary>
    static int ShipOf(int season) => GameNumbers.TWIN_POWER_SEASON[Math.Max(1, season) % GameNumbers.TWIN_POWER_SEASON.Length];

    /// <summary>None for ships without one.</summary>
    public static TypeRewardAll Of(int ship) => Enum.TryParse("TWIN_POWER_" + ship, out TypeRewardAll id) ? id : TypeRewardAll.NONE;

    public static Prize PrizeOf(int season) => new(Of(ShipOf(season)), 1);

    /// <summary>What it is good for, and while it is missing, how to win it.</summary>
    public static ItemInfo InfoOf(int ship)
    {
        ItemInfo info = ItemInfo.Of(Of(ship));
        if (ItemManager.GetTwinPower(ship) == 1)
            return info;
        int turn = MatchSeasons.Current == 0 ? 0 : Enumerable.Range(MatchSeasons.Current, GameNumbers.TWIN_POWER_SEASON.Length).FirstOrDefault(season => ShipOf(season) == ship);
        return info with { About = string.Join('\n', info.About, Say("season_twin_how"), turn == 0 ? "" : Say("season_twin_turn", turn, Number(Points))).TrimEnd() };
    }
}
