using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A season of matches, which lasts one month.</summary>
public readonly record struct MatchSeason(int Number)
{
    // Season 18 was January 2026.
    const int FirstYear = 2026;
    const int SeasonsBeforeFirstYear = 17;
    const int MonthsPerYear = 12;

    public static MatchSeason At(DateTime now) =>
        new(SeasonsBeforeFirstYear + (now.Year - FirstYear) * MonthsPerYear + now.Month);

    public DateTime End =>
        new DateTime(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(Number - SeasonsBeforeFirstYear);

    public DateTime Start => End.AddMonths(-1);
}

/// <summary>A past season in which a player took part.</summary>
public sealed class EndedSeason
{
    [JsonPropertyName("Season")]
    public int Number;
    public int Points;

    /// <summary>Whether its rewards are still unclaimed.</summary>
    [JsonPropertyName("IsOwed")]
    public bool IsUnclaimed = true;

    /// <summary>Id of the request that claimed the rewards.</summary>
    [JsonPropertyName("Mark")]
    public long ClaimId;
}

/// <summary>A player's match points, for the last season in which he had any.</summary>
public sealed class MatchPlayer
{
    const int MaxEndedSeasons = 12;

    [JsonPropertyName("Card")]
    public MatchPointsScore Score = new();

    [JsonPropertyName("Season")]
    public int SeasonNumber;

    /// <summary>
    /// Whether he has played a match in this season. Otherwise there is nothing to reward at its end.
    /// </summary>
    [JsonPropertyName("HasFlown")]
    public bool HasPlayed;

    /// <summary>
    /// The season that the player had reached before the clock was set back. It is resumed when its time comes again.
    /// </summary>
    [JsonPropertyName("Later")]
    public int LaterSeason;

    /// <summary>Newest first.</summary>
    [JsonPropertyName("Ended")]
    public List<EndedSeason> EndedSeasons = [];

    [JsonPropertyName("Owed")]
    public EndedSeason? OldestUnclaimedSeason => EndedSeasons.FindLast(static ended => ended.IsUnclaimed);

    /// <summary>
    /// Brings the player to the current season. Usually the last one has ended, and he begins with half of his points.
    /// But the server's clock may also have been set back. An example: in season 20, the clock jumps ahead to season 21
    /// for an hour. Season 20 ends, and his 1,000 points become 500. When the clock is right again, there are two
    /// cases:
    /// <list type="bullet">
    /// <item>If he has not claimed the rewards of season 20, it goes on as if nothing had happened. He gets the other
    /// 500 points back.</item>
    /// <item>If he has claimed them, season 20 stays ended for him. He keeps his 500 points, and season 21 is his
    /// <see cref="LaterSeason"/>. When it really begins, he is not rewarded again, and loses no more points.</item>
    /// </list>
    /// </summary>
    public void MoveToSeason(MatchSeason current)
    {
        if (current.Number < SeasonNumber)
            ReturnToSeason(current.Number);
        else if (LaterSeason != 0 && current.Number >= LaterSeason)
            ResumeLaterSeason();
        if (current.Number != SeasonNumber)
            BeginSeason(current.Number);
    }

    void BeginSeason(int number)
    {
        // A season that is listed already was rewarded while the clock ran ahead, so do not reward it again.
        bool isAlreadyRewarded = EndedSeasons.Exists(ended => ended.Number == SeasonNumber);
        if (SeasonNumber != 0 && HasPlayed && !isAlreadyRewarded)
            EndSeason();
        SeasonNumber = number;
        HasPlayed = false;
        LaterSeason = 0;
    }

    void ResumeLaterSeason()
    {
        SeasonNumber = LaterSeason;
        LaterSeason = 0;
    }

    /// <summary>Lists the season as ended, and halves the player's points for the next one.</summary>
    void EndSeason()
    {
        EndedSeasons.Insert(0, new() { Number = SeasonNumber, Points = Score.Points });
        Score.Points /= 2;
        Score.League = MatchPointLevels.GetLeague(Score.Points);
        if (EndedSeasons.Count <= MaxEndedSeasons)
            return;
        // Remove the oldest season, but keep those whose rewards are unclaimed as long as possible.
        int oldest = EndedSeasons.FindLastIndex(static ended => !ended.IsUnclaimed);
        EndedSeasons.RemoveAt(oldest >= 0 ? oldest : EndedSeasons.Count - 1);
    }

    /// <summary>
    /// Returns to an earlier season, because the clock was set back. Later seasons have not really ended, so they are
    /// removed from the list, unless their rewards were claimed. Matches played in them count for the current season.
    /// </summary>
    void ReturnToSeason(int current)
    {
        List<EndedSeason> notReallyEnded = EndedSeasons.FindAll(ended => ended.IsUnclaimed && ended.Number >= current);
        // The player lost half of his points at the end of each. Give them back.
        Score.Points += notReallyEnded.Sum(static season => season.Points - season.Points / 2);
        Score.League = MatchPointLevels.GetLeague(Score.Points);
        EndedSeasons.RemoveAll(notReallyEnded.Contains);
        if (notReallyEnded.Count > 0)
        {
            HasPlayed = true;
            LaterSeason = 0;
        }
        else
        {
            LaterSeason = Math.Max(LaterSeason, SeasonNumber);
        }
        SeasonNumber = current;
    }
}
