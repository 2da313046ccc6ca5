namespace Vantorix.Server;

// How he does in matches.
public sealed partial class Rival
{
    const int BestDay = 420, BestMonth = 3000, Champions = 9000;

    /// <summary>At the end of a season. A few fly every evening and stand far above all others.</summary>
    public static int MatchPointsOf(double skill) => (int)(BestMonth * skill * skill + Champions * Math.Pow(skill, 30));

    /// <summary>He begins with half of it, too.</summary>
    public int SeasonOfMatches(DateTime now, MatchSeason season)
    {
        int half = MatchPointsOf(Skill) / 2;
        return half + (int)PointsAt(now, season.Begin, season.End, (long)(half / Math.Max(0.01, Skill * Skill)), $"season{season.Number}");
    }

    /// <summary>With how many points a season ended; 0 is the last one, whose title his card bears.</summary>
    public int SeasonBefore(int back) => (int)(MatchPointsOf(Skill) * (1 - 0.3 * Math.Min(back, 1) * Chance("before", back)));

    /// <summary>Not everybody flies every day.</summary>
    public long DayOfMatches(DateTime now, DateTime begin)
    {
        string day = "matches" + begin.DayOfYear;
        return Chance(day) < 0.6 ? 5 * (PointsAt(now, begin, begin.AddDays(1), BestDay, day) / 5) : 0;
    }

    /// <summary>Wins of his best run of the arena so far: twelve are rare, but some come on the first evening.</summary>
    public int ArenaRun(DateTime now, MatchSeason season) =>
        (int)Math.Min(ArenaRules.MostWins, PointsAt(now, season.Begin.AddDays(-8), season.End.AddDays(-8), 14, $"arena{season.Number}") * Math.Pow(Skill, 4));
}
