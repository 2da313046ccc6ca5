namespace Vantorix.Game;

/// <summary>
/// Calculates the points for a win or a defeat. They depend on the player's own level, and on how much higher or lower
/// that of the opponent is. Repeated matches against the same opponent count less. Create and use the calculator before
/// <see cref="MatchOpponents"/> stores the opponents of this match.
/// </summary>
public sealed class MatchPointCalculator(MatchKind kind)
{
    // Three levels of the player are worth the same and form a band.
    const int LevelsPerBand = 3;
    const int LastBand = 4;
    static readonly int[] WinPointsByBand = [20, 24, 28, 32, 36];
    static readonly int[] LossPointsByBand = [15, 18, 21, 24, 27];

    // After repeated matches against the same opponent, points are divided by a number that grows up to this one. Among
    // champions it grows faster.
    const int MaxRepeatDivisor = 10;
    const int MaxChampionRepeatDivisor = 15;

    /// <summary>
    /// The largest bonus for a win, by the highest step of the daily rewards that the player's combat power unlocks.
    /// </summary>
    static readonly int[] BonusByPowerStep = [0, 0, 0, 1, 2, 3, 4, 5, 6, 7];

    /// <summary>Points from which each level began in the first seasons.</summary>
    static readonly int[] OldLevelThresholds =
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

    readonly IReadOnlyList<string> lastOpponents = MatchOpponents.RecentOpponentIds;

    /// <summary>Returns the level for a number of points, from 0 to 15.</summary>
    public static int GetLevel(int points) => MatchPointLevels.GetLevel(points);

    /// <summary>Returns the level on the scale of the first seasons.</summary>
    public static int GetOldLevel(int points) => MatchPointLevels.FindLevel(OldLevelThresholds, points);

    /// <summary>
    /// The largest bonus for a win. It depends on combat power. Half of it is granted at once, and the rest with a
    /// growing win streak.
    /// </summary>
    public static int MaxWinBonus => BonusByPowerStep[DailyMatchRewards.HighestUnlockedStep];

    bool IsSuperLeague => new MatchTerms(kind).IsSuperLeague;

    int ChampionFactor => kind == MatchKind.PvP1vs1Champion ? 2 : 1;

    /// <summary>Returns how many recent matches were against this opponent.</summary>
    public int CountRecentMatches(string opponentId) => lastOpponents.Count(id => id == opponentId);

    int GetBasePoints(int[] pointsByBand, int level)
    {
        int points = pointsByBand[Math.Min(level / LevelsPerBand, LastBand)];
        return IsSuperLeague ? points * 2 / 3 : points;
    }

    /// <summary>
    /// Returns fewer points after repeated matches against the same opponent, and still fewer if the player mostly wins
    /// them. If both win equally often, 24 points stay 24 until the fifth match. They are 12 in the sixth, and 2 from
    /// the tenth on.
    /// </summary>
    int WithRepeatPenalty(int points, string opponentId)
    {
        int matchCount = CountRecentMatches(opponentId);
        if (matchCount == 0)
            return points;
        (int wins, int losses) = MatchOpponents.GetScore(opponentId);
        int lead = Math.Max(wins - losses, 0);
        int leadFactor = lead / 2 + 1;
        int maxDivisor = kind == MatchKind.PvP1vs1Champion ? MaxChampionRepeatDivisor : MaxRepeatDivisor;
        int matchesToMaximum = Math.Max(MaxRepeatDivisor - matchCount, 1);
        return points / (maxDivisor * leadFactor / matchesToMaximum);
    }

    /// <summary>Returns the points for a win against one opponent.</summary>
    /// <param name="bonus">The part that comes from combat power and the win streak.</param>
    public int CalculateDuelWinPoints(int ownPoints, string opponentId, int opponentPoints, out int bonus)
    {
        int ownLevel = GetLevel(ownPoints);
        int basePoints = GetBasePoints(WinPointsByBand, ownLevel) + GetLevel(opponentPoints) - ownLevel;
        int points = WithRepeatPenalty(basePoints, opponentId) * ChampionFactor;
        int fullBonus = Math.Min(MaxWinBonus, (MaxWinBonus + MatchRecords.GetWinStreak()) / 2);
        bonus = fullBonus / (CountRecentMatches(opponentId) + 1);
        return (MatchBoosts.AreWinsDoubled ? 2 * points : points) + bonus;
    }

    /// <summary>
    /// Returns the points lost by a defeat. Never negative, so losing to a much stronger opponent costs nothing.
    /// </summary>
    public int CalculateDuelDefeatPoints(int ownPoints, string opponentId, int opponentPoints)
    {
        int ownLevel = GetLevel(ownPoints);
        int basePoints = GetBasePoints(LossPointsByBand, ownLevel) + ownLevel - GetLevel(opponentPoints);
        int points = WithRepeatPenalty(basePoints, opponentId) * ChampionFactor;
        return MatchBoosts.AreDefeatsFree ? 0 : Math.Max(0, points);
    }

    /// <summary>Returns the average over all pairs of a team member and an opponent.</summary>
    /// <param name="teamPoints">The season points of all members, including the player.</param>
    public int CalculateTeamWinPoints(int[] teamPoints, IReadOnlyList<MatchSeat> opponents, out int bonus)
    {
        int sum = 0;
        int bonusSum = 0;
        foreach (int memberPoints in teamPoints)
        {
            foreach (MatchSeat opponent in opponents)
            {
                sum += CalculateDuelWinPoints(memberPoints, opponent.Id, opponent.Card.MatchPoints, out int pairBonus);
                bonusSum += pairBonus;
            }
        }
        int pairs = teamPoints.Length * opponents.Count;
        bonus = bonusSum / pairs;
        return sum / pairs;
    }

    /// <inheritdoc cref="CalculateTeamWinPoints"/>
    public int CalculateTeamDefeatPoints(int[] teamPoints, IReadOnlyList<MatchSeat> opponents)
    {
        int sum = 0;
        foreach (int memberPoints in teamPoints)
        {
            foreach (MatchSeat opponent in opponents)
                sum += CalculateDuelDefeatPoints(memberPoints, opponent.Id, opponent.Card.MatchPoints);
        }
        return sum / (teamPoints.Length * opponents.Count);
    }

    /// <summary>Returns one and a half times the average over the three opponents.</summary>
    public int CalculateFourPlayerWinPoints(int ownPoints, IReadOnlyList<MatchSeat> opponents, out int bonus)
    {
        int average = CalculateTeamWinPoints([ownPoints], opponents, out int averageBonus);
        bonus = averageBonus * 3 / 2;
        return average * 3 / 2;
    }

    /// <summary>
    /// Returns two thirds of the average over the three opponents, because a match of four is easily lost.
    /// </summary>
    public int CalculateFourPlayerDefeatPoints(int ownPoints, IReadOnlyList<MatchSeat> opponents) =>
        CalculateTeamDefeatPoints([ownPoints], opponents) * 2 / 3;
}
