namespace Vantorix.Server;

// Results of a simulated player in matches.
public sealed partial class SimulatedPlayer
{
    const int MaxDayPoints = 420;

    /// <summary>Points of a day are multiples of this.</summary>
    const int PointStep = 5;
    const int MaxSeasonPoints = 3000;

    /// <summary>Further points, which only the very best players get nearly in full.</summary>
    const int ChampionBonus = 9000;

    /// <summary>
    /// Returns the points at the end of a season. A few players fly every evening and are far ahead of all others.
    /// </summary>
    public static int GetFinalSeasonPoints(double skill) =>
        (int)(MaxSeasonPoints * skill * skill + ChampionBonus * Math.Pow(skill, 30));

    /// <summary>
    /// Returns his points so far in this season. Like every player, he begins with half of his previous points.
    /// </summary>
    public int GetSeasonPoints(DateTime now, MatchSeason season)
    {
        int half = GetFinalSeasonPoints(Skill) / 2;
        // CalculatePoints multiplies by the square of the skill. These points already depend on the skill, so divide by
        // the square first. For example, a player with a skill of 0.5 ended with 750 points. He begins with 375, and
        // 1,500 * 0.25 means that he can win another 375.
        long maxPoints = (long)(half / Math.Max(0.01, Skill * Skill));
        return half + (int)CalculatePoints(now, season.Start, season.End, maxPoints, $"season{season.Number}");
    }

    /// <summary>Returns the final points of a past season.</summary>
    /// <param name="seasonsAgo">0 for the last season, 1 for the one before it, and so on.</param>
    public int GetPastSeasonPoints(int seasonsAgo)
    {
        const double MaxDifference = 0.3;
        int points = GetFinalSeasonPoints(Skill);
        // His card shows the title for these points, so they cannot vary.
        if (seasonsAgo == 0)
            return points;
        return (int)(points * (1 - MaxDifference * GetStableRandom("before", seasonsAgo)));
    }

    /// <summary>Returns the points that he has won so far on the day that begins at that time.</summary>
    public long GetDayPoints(DateTime now, DateTime start)
    {
        const double ShareOfDays = 0.6;
        string day = "matches" + start.DayOfYear;
        bool fliesToday = GetStableRandom(day) < ShareOfDays;
        if (!fliesToday)
            return 0;
        long points = CalculatePoints(now, start, start.AddDays(1), MaxDayPoints, day);
        return points / PointStep * PointStep;
    }

    /// <summary>Returns the wins of his best arena run in this season so far. Twelve, the maximum, are rare.</summary>
    public int GetArenaWins(DateTime now, MatchSeason season)
    {
        // Begin before the season does, so that the leaderboard has entries on its first evening.
        const int EarlyDays = 8;
        DateTime start = season.Start.AddDays(-EarlyDays);
        DateTime end = season.End.AddDays(-EarlyDays);
        // Few players come far: CalculatePoints multiplies by the square of the skill, and the last line by its fourth
        // power. At the end of the season, the best player has 8 to 12 wins, one with a skill of 0.9 has 4 to 7, and
        // one with a skill of 0.7 has one at most.
        const int WinsBeforeSkill = 14;
        long wins = CalculatePoints(now, start, end, WinsBeforeSkill, $"arena{season.Number}");
        return (int)Math.Min(ArenaRules.MaxWins, wins * Math.Pow(Skill, 4));
    }
}
