namespace Vantorix.Server;

/// <summary>A season of the boss rush: one week, from Monday to Monday.</summary>
public readonly record struct RushSeason(int Number)
{
    const int Days = 7;
    static readonly DateTime First = new(2026, 1, 5, 0, 0, 0, DateTimeKind.Utc);

    public DateTime Begin => First.AddDays(Days * (Number - 1));
    public DateTime End => Begin.AddDays(Days);

    public static RushSeason At(DateTime now) => new((int)Math.Floor((now - First).TotalDays / Days) + 1);
}

/// <summary>A player's standing in a season.</summary>
public class RushStanding
{
    public int Season;
    public int League = 1;
    public int Group;
    public int Level = 1;
    public int Points;

    /// <summary>Copies the standing, but keeps a level that is higher.</summary>
    public void CopyFrom(RushStanding other)
    {
        Season = other.Season;
        League = other.League;
        Group = other.Group;
        Level = Math.Max(Level, other.Level);
        Points = other.Points;
    }
}

/// <summary>A player's boss rush record, for the last season in which he took part.</summary>
public sealed class RushPlayer : RushStanding
{
    public string Name = "";
    public string Country = "";
    public int Avatar;

    /// <summary>Standing in the season that he was in before this one.</summary>
    public RushStanding Left = new();

    /// <summary>Number of the last fight that was counted.</summary>
    public int Fight;

    /// <summary>Day of the season, and number of fights on that day.</summary>
    public int Day;
    public int Fights;

    /// <summary>Unclaimed awards of finished seasons, oldest first.</summary>
    public List<BossRushAward> Awards = [];

    /// <summary>Season of the last granted claim, and the mark that came with it.</summary>
    public int ClaimedSeason;
    public long ClaimMark;
}
