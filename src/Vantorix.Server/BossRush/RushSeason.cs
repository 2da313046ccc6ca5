namespace Vantorix.Server;

/// <summary>Seasons of the boss rush: a week each, from Monday to Monday.</summary>
public readonly record struct RushSeason(int Number)
{
    const int Days = 7;
    static readonly DateTime First = new(2026, 1, 5, 0, 0, 0, DateTimeKind.Utc);

    public DateTime Begin => First.AddDays(Days * (Number - 1));
    public DateTime End => Begin.AddDays(Days);

    public static RushSeason At(DateTime now) => new((int)Math.Floor((now - First).TotalDays / Days) + 1);
}

/// <summary>How somebody stands in a season.</summary>
public class RushStanding
{
    public int Season, League = 1, Group, Level = 1, Points;

    public void Take(RushStanding other) => (Season, League, Group, Level, Points) = (other.Season, other.League, other.Group, Math.Max(Level, other.Level), other.Points);
}

/// <summary>A player in the boss rush, for the season in which he last flew.</summary>
public sealed class RushPlayer : RushStanding
{
    public string Name = "", Country = "";
    public int Avatar;

    /// <summary>How he stood when he came into another season.</summary>
    public RushStanding Left = new();

    /// <summary>The last fight that was counted.</summary>
    public int Fight;

    /// <summary>Fights of that day of the season.</summary>
    public int Day, Fights;

    /// <summary>Of finished seasons, the oldest first.</summary>
    public List<BossRushAward> Awards = [];

    /// <summary>The last claim that was granted: its season, and the mark it came with.</summary>
    public int ClaimedSeason;
    public long ClaimMark;
}
