namespace Vantorix.Game;

/// <summary>
/// Calculates the points for a win or a defeat. Beating higher-ranked players pays more, and beating the same opponent
/// often pays less. Create and use it before <see cref="MatchScores"/> stores the opponents of this match.
/// </summary>
public sealed class PVPPointCalculator(PVPType kind)
{
    const int LastBand = 4;
    const int LevelsPerBand = 3;
    const int Tenths = 10;
    const int ChampionTenths = 15;

    static readonly int[] PointDatasOld =
    [
        0,
        50,
        100,
        200,
        500,
        1000,
        2000,
        4000,
        7000,
        10000,
        15000,
        20000,
        30000,
        50000,
        70000,
        100000,
    ];
    static readonly int[] WinPointsByBand = [20, 24, 28, 32, 36];
    static readonly int[] LossPointsByBand = [15, 18, 21, 24, 27];
    static readonly int[] BonusByPowerStep = [0, 0, 0, 1, 2, 3, 4, 5, 6, 7];

    readonly IReadOnlyList<string> lastOpponents = MatchScores.LastOpponents;

    /// <summary>Returns the level for a number of points, from 0 to 15.</summary>
    public static int GetLevelPvP(int point) => MatchLevels.Of(point);

    /// <summary>Returns the level on the scale of past seasons.</summary>
    public static int GetLevelPvPOld(int point) => MatchLevels.LevelOn(PointDatasOld, point);

    /// <summary>
    /// Maximum bonus for a win. It depends on combat power; the win streak only brings the bonus closer to it.
    /// </summary>
    public static int MaxBonus => BonusByPowerStep[DailyTrack.HighestUnlockedStep];

    bool IsSuper => new MatchTerms(kind).IsSuper;

    int Factor => kind == PVPType.PvP1vs1Champion ? 2 : 1;

    /// <summary>Returns how many recent matches were against this opponent.</summary>
    public int GetPlayCountThisOpponent(string opponentId) => lastOpponents.Count(id => id == opponentId);

    int BasePoints(int[] bands, int level)
    {
        int points = bands[Math.Min(level / LevelsPerBand, LastBand)];
        return IsSuper ? points * 2 / 3 : points;
    }

    /// <summary>
    /// Returns fewer points after repeated matches against the same opponent, and still fewer if the player mostly wins
    /// them.
    /// </summary>
    int WithRepeatPenalty(int points, string opponentId)
    {
        int matchCount = GetPlayCountThisOpponent(opponentId);
        if (matchCount == 0)
            return points;
        (int wins, int losses) = MatchScores.ScoreAgainst(opponentId);
        int lead = Math.Max(wins - losses, 0);
        int weight = (kind == PVPType.PvP1vs1Champion ? ChampionTenths : Tenths) * (lead / 2 + 1);
        return points / (weight / Math.Max(Tenths - matchCount, 1));
    }

    public int GetPVP2WinPoint(int myPoint, string opponentId, int opponentPoint, out int bonus)
    {
        int ownLevel = GetLevelPvP(myPoint);
        int basePoints = BasePoints(WinPointsByBand, ownLevel) + GetLevelPvP(opponentPoint) - ownLevel;
        int points = WithRepeatPenalty(basePoints, opponentId) * Factor;
        ItemManager.boosterX2 = ItemManager.PVPSaleActive(true) == 1;
        int fullBonus = Math.Min(MaxBonus, (MaxBonus + ItemManager.GetWinStreak()) / 2);
        bonus = fullBonus / (GetPlayCountThisOpponent(opponentId) + 1);
        return (ItemManager.boosterX2 ? 2 * points : points) + bonus;
    }

    /// <summary>
    /// Returns the points lost by a defeat. Never negative, so losing to a much stronger opponent costs nothing.
    /// </summary>
    public int GetPVP2LosePoint(int myPoint, string opponentId, int opponentPoint)
    {
        int ownLevel = GetLevelPvP(myPoint);
        int basePoints = BasePoints(LossPointsByBand, ownLevel) + ownLevel - GetLevelPvP(opponentPoint);
        int points = WithRepeatPenalty(basePoints, opponentId) * Factor;
        ItemManager.boosterZero = ItemManager.PVPSaleActive(false) == 2;
        return ItemManager.boosterZero ? 0 : Math.Max(0, points);
    }

    /// <summary>Returns the average over all pairs of a team member and an opponent.</summary>
    public int GetPVP2Vs2WinPoint(int[] ourPoints, string[] ids, int[] points, out int bonus)
    {
        int sum = 0;
        int bonusSum = 0;
        foreach (int own in ourPoints)
        {
            for (int i = 0; i < ids.Length; i++)
            {
                sum += GetPVP2WinPoint(own, ids[i], points[i], out int pairBonus);
                bonusSum += pairBonus;
            }
        }
        int pairs = ourPoints.Length * ids.Length;
        bonus = bonusSum / pairs;
        return sum / pairs;
    }

    public int GetPVP2Vs2LosePoint(int[] ourPoints, string[] ids, int[] points) =>
        ourPoints.Sum(own => ids.Select((id, i) => GetPVP2LosePoint(own, id, points[i])).Sum())
        / (ourPoints.Length * ids.Length);

    /// <summary>Returns one and a half times the average over the three opponents.</summary>
    public int GetPVP4WinPoint(int myPoint, int[] points, string[] ids, out int bonus)
    {
        int sum = 0;
        int bonusSum = 0;
        for (int i = 0; i < ids.Length; i++)
        {
            sum += GetPVP2WinPoint(myPoint, ids[i], points[i], out int pairBonus);
            bonusSum += pairBonus;
        }
        bonus = bonusSum / ids.Length * 3 / 2;
        return sum / ids.Length * 3 / 2;
    }

    /// <summary>
    /// Returns two thirds of the average over the three opponents, because a match of four is easily lost.
    /// </summary>
    public int GetPVP4LosePoint(int myPoint, int[] points, string[] ids) =>
        ids.Select((id, i) => GetPVP2LosePoint(myPoint, id, points[i])).Sum() / ids.Length * 2 / 3;
}
