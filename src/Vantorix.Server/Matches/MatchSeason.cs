namespace Vantorix.Server;

/// <summary>A season of matches, which lasts one month.</summary>
public readonly record struct MatchSeason(int Number)
{
    const int SeasonsBeforeFirstYear = 17;
    const int FirstYear = 2026;
    const int MonthsPerYear = 12;

    public static MatchSeason At(DateTime now) =>
        new(SeasonsBeforeFirstYear + (now.Year - FirstYear) * MonthsPerYear + now.Month);

    public DateTime End =>
        new DateTime(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(Number - SeasonsBeforeFirstYear);

    public DateTime Begin => End.AddMonths(-1);
}

/// <summary>A past season in which a player took part.</summary>
public sealed class EndedSeason
{
    public int Season;
    public int Points;

    /// <summary>Whether its rewards are still unclaimed.</summary>
    public bool IsOwed = true;

    /// <summary>Id of the request that claimed the rewards.</summary>
    public long Mark;
}

/// <summary>A player's match points, for the last season in which he had any.</summary>
public sealed class MatchPlayer
{
    const int MaxEndedSeasons = 12;

    public PvPUserScore Card = new();
    public int Season;

    /// <summary>
    /// Whether he has played a match in this season. Otherwise there is nothing to reward at its end.
    /// </summary>
    public bool HasFlown;

    /// <summary>
    /// The season that the player had reached before the clock was set back. It is resumed when its time comes again.
    /// </summary>
    public int Later;

    /// <summary>Newest first.</summary>
    public List<EndedSeason> Ended = [];

    public EndedSeason? Owed => Ended.FindLast(static ended => ended.IsOwed);

    /// <summary>Ends a past season for this player and begins the current one with half of his points.</summary>
    public void MoveToSeason(MatchSeason current)
    {
        if (current.Number < Season)
            ReturnToSeason(current.Number);
        else if (Later != 0 && current.Number >= Later)
        {
            Season = Later;
            Later = 0;
        }
        if (current.Number == Season)
            return;
        // A season that is listed already was rewarded while the clock ran ahead, so do not reward it again.
        if (Season != 0 && HasFlown && !Ended.Exists(ended => ended.Season == Season))
        {
            Ended.Insert(0, new() { Season = Season, Points = Card.pvpPoint });
            Card.pvpPoint /= 2;
            Card.badge = MatchLevels.BadgeOf(Card.pvpPoint);
            if (Ended.Count > MaxEndedSeasons)
            {
                // Remove the oldest season, but keep those whose rewards are unclaimed as long as possible.
                int oldest = Ended.FindLastIndex(static ended => !ended.IsOwed);
                Ended.RemoveAt(oldest >= 0 ? oldest : Ended.Count - 1);
            }
        }
        Season = current.Number;
        HasFlown = false;
        Later = 0;
    }

    /// <summary>
    /// Handles a clock that was set back, or had run ahead. Seasons that have not really ended are removed and their
    /// points restored, unless the rewards were claimed. Matches played in them count for the current season.
    /// </summary>
    void ReturnToSeason(int current)
    {
        List<EndedSeason> early = Ended.FindAll(ended => ended.IsOwed && ended.Season >= current);
        Card.pvpPoint += early.Sum(static season => season.Points - season.Points / 2);
        Ended.RemoveAll(early.Contains);
        Card.badge = MatchLevels.BadgeOf(Card.pvpPoint);
        if (early.Count > 0)
        {
            HasFlown = true;
            Later = 0;
        }
        else
            Later = Math.Max(Later, Season);
        Season = current;
    }
}
