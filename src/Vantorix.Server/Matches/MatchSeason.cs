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

    /// <summary>The season in which he was before the date went back. It has begun already, and goes on when it comes again.</summary>
    public int Later;

    /// <summary>The last one first.</summary>
    public List<EndedSeason> Ended = [];

    public EndedSeason? Owed => Ended.FindLast(static ended => ended.IsOwed);

    /// <summary>A new season begins with half of the points.</summary>
    public void Settle(MatchSeason now)
    {
        if (now.Number < Season)
            GoBack(now.Number);
        else if (Later != 0 && now.Number >= Later)
            (Season, Later) = (Later, 0);
        if (now.Number == Season)
            return;
        // Only one that was paid while the date was wrong ends a second time.
        if (Season != 0 && HasFlown && !Ended.Exists(ended => ended.Season == Season))
        {
            Ended.Insert(0, new() { Season = Season, Points = Card.pvpPoint });
            Card.pvpPoint /= 2;
            Card.badge = MatchLevels.BadgeOf(Card.pvpPoint);
            if (Ended.Count > MostEnded)
                Ended.RemoveAt(Ended.FindLastIndex(static ended => !ended.IsOwed) is >= 0 and var old ? old : MostEnded);
        }
        (Season, HasFlown, Later) = (now.Number, false, 0);
    }

    /// <summary>
    /// The date is wrong now, or was before. Who has flown in a season that is still to come has flown in this one, and what has not ended
    /// yet never did, unless it was paid.
    /// </summary>
    void GoBack(int now)
    {
        List<EndedSeason> early = Ended.FindAll(ended => ended.IsOwed && ended.Season >= now);
        Card.pvpPoint += early.Sum(static season => season.Points - season.Points / 2);
        Ended.RemoveAll(early.Contains);
        Card.badge = MatchLevels.BadgeOf(Card.pvpPoint);
        (Season, HasFlown, Later) = (now, HasFlown || early.Count > 0, early.Count > 0 ? 0 : Math.Max(Later, Season));
    }
}
