namespace Vantorix.Server;

/// <summary>Seasons of matches: a month each.</summary>
public readonly record struct MatchSeason(int Number)
{
    const int BeforeFirstYear = 17, FirstYear = 2026, Months = 12;

    public static MatchSeason At(DateTime now) => new(BeforeFirstYear + (now.Year - FirstYear) * Months + now.Month);

    public DateTime End => new DateTime(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(Number - BeforeFirstYear);
}

/// <summary>A player's points, for the season in which he last had any.</summary>
public sealed class MatchPlayer
{
    const int MostPast = 12;

    public PvPUserScore Card = new();
    public int Season;

    /// <summary>At the end of past seasons, the last one first. The first one waits to be claimed while <see cref="IsOwed"/>.</summary>
    public List<int> Past = [];
    public bool IsOwed;

    /// <summary>What was last taken off for leaving a match; it is reported until the game hears that it was.</summary>
    public int Penalty;

    public long ClaimMark;
    public int ClaimedPoints;

    public void Settle(MatchSeason now)
    {
        if (Season == now.Number)
            return;
        if (Season != 0)
        {
            Past.Insert(0, Card.pvpPoint);
            IsOwed = true;
        }
        if (Past.Count > MostPast)
            Past.RemoveAt(MostPast);
        Season = now.Number;
    }
}
