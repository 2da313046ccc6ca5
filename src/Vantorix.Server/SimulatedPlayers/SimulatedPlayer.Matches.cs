namespace Vantorix.Server;

// Results of a simulated player in matches.
public sealed partial class SimulatedPlayer
{
    const int MaxDayPoints = 420;
    const int PointStep = 5;
    const int MaxSeasonPoints = 3000;
    const int ChampionBonus = 9000;

    /// <summary>
    /// Returns the points at the end of a season. A few players fly every evening and are far ahead of all others.
    /// </summary>
    public static int MatchPointsOf(double skill) =>
        (int)(MaxSeasonPoints * skill * skill + ChampionBonus * Math.Pow(skill, 30));

    /// <summary>
    /// Returns his points so far in this season. Like every player, he begins with half of his previous points.
    /// </summary>
    public int SeasonPointsAt(DateTime now, MatchSeason season)
    {
        int half = MatchPointsOf(Skill) / 2;
        // PointsAt scales with the square of the skill, which is contained in these points already.
        long maxPoints = (long)(half / Math.Max(0.01, Skill * Skill));
        return half + (int)PointsAt(now, season.Begin, season.End, maxPoints, $"season{season.Number}");
    }

    /// <summary>Returns the final points of a past season. 0 is the last one, whose title is on his card.</summary>
    public int PastSeasonPoints(int seasonsAgo)
    {
        const double MaxDifference = 0.3;
        int points = MatchPointsOf(Skill);
        if (seasonsAgo == 0)
            return points;
        return (int)(points * (1 - MaxDifference * StableRandom("before", seasonsAgo)));
    }

    /// <summary>Returns the points that he has won on that day.</summary>
    public long DayPointsAt(DateTime now, DateTime begin)
    {
        const double ShareOfDays = 0.6;
        string day = "matches" + begin.DayOfYear;
        bool fliesToday = StableRandom(day) < ShareOfDays;
        if (!fliesToday)
            return 0;
        long points = PointsAt(now, begin, begin.AddDays(1), MaxDayPoints, day);
        return points / PointStep * PointStep;
    }

    /// <summary>
    /// Returns the wins of his best arena run so far. Twelve are rare. The count begins eight days before the season,
    /// so that the leaderboard has entries on the first evening.
    /// </summary>
    public int ArenaWinsAt(DateTime now, MatchSeason season)
    {
        const int EarlyDays = 8;
        DateTime begin = season.Begin.AddDays(-EarlyDays);
        DateTime end = season.End.AddDays(-EarlyDays);
        long points = PointsAt(now, begin, end, maxPoints: 14, $"arena{season.Number}");
        return (int)Math.Min(ArenaRules.MaxWins, points * Math.Pow(Skill, 4));
    }
}
