namespace Vantorix.Server;

/// <summary>Seasons of matches: a month each.</summary>
public readonly record struct MatchSeason(int Number)
{
    const int BeforeFirstYear = 17, FirstYear = 2026, Months = 12;

    public static MatchSeason At(DateTime now) => new(BeforeFirstYear + (now.Year - FirstYear) * Months + now.Month);

    public DateTime End => new DateTime(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(Number - BeforeFirstYear);

    public DateTime Begin => End.AddMonths(-1);
}

/// <summary>A season that a player has flown to its end.</summary>
public sealed class EndedSeason
{
    public int Season, Points;

    /// <summary>Its awards wait.</summary>
    public bool IsOwed = true;

    /// <summary>Of the wish that took them.</summary>
    public long Mark;
}

/// <summary>A player's points, for the season in which he last had any.</summary>
public sealed class MatchPlayer
{
    const int MostEnded = 12;

    public PvPUserScore Card = new();
    public int Season;

    /// <summary>Who has not flown in a season has nothing to end in it.</summary>
    public bool HasFlown;

    /// <summary>The last one first.</summary>
    public List<EndedSeason> Ended = [];

    public EndedSeason? Owed => Ended.FindLast(static ended => ended.IsOwed);

    /// <summary>A new season begins with half of the points. Who has flown in one that is still to come, by a clock that ran ahead, has flown in this one.</summary>
    public void Settle(MatchSeason now)
    {
        if (Season >= now.Number)
        {
            Season = now.Number;
            return;
        }
        if (Season != 0 && HasFlown)
        {
            Ended.Insert(0, new() { Season = Season, Points = Card.pvpPoint });
            Card.pvpPoint /= 2;
            Card.badge = MatchLevels.BadgeOf(Card.pvpPoint);
            if (Ended.Count > MostEnded)
                Ended.RemoveAt(Ended.FindLastIndex(static ended => !ended.IsOwed) is >= 0 and var old ? old : MostEnded);
        }
        (Season, HasFlown) = (now.Number, false);
    }
}
