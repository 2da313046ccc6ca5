/*
 * Answers the clan tour screens from the tour whose two-hour period contains the current time, so
 * a finished tour stays current until the next one begins.
 */
namespace Vantorix.Server;

/// <summary>Requests from the screens of the clan tour.</summary>
sealed class ClanTourRequests(ClanRegistry clans, ClanTours tours) : RequestGroup
{
    /// <summary>
    /// Tour 10 runs from hour 20 to 21. At 21:30 it is still current, so EndTime is already past
    /// and NextStartTime is hour 22.
    /// </summary>
    public ReadClanTourTimesResponse ReadTimes(Sender sender, ReadClanTourTimesRequest request) =>
        new()
        {
            IsEnabled = true,
            IsRunning = tours.CurrentTimes.IsRunningAt(clans.Now),
            EndTime = tours.CurrentTimes.End,
            NextStartTime = tours.CurrentTimes.NextTourStart,
            StakeGold = ClanTourRules.StakeGold,
        };

    public ReadClanTourLeaderboardsResponse ReadLeaderboards(Sender sender, ReadClanTourLeaderboardsRequest request)
    {
        clans.RequireClan(sender);
        return tours.GetLeaderboards(tours.GetRecord(tours.CurrentTimes), sender.PlayerId);
    }

    /// <summary>
    /// The list stays empty until the tour is paid, at least six minutes after its end.
    /// </summary>
    public ReadClanTourPrizesResponse ReadPrizes(Sender sender, ReadClanTourPrizesRequest request) =>
        new()
        {
            IsResultPending = tours.IsResultPending(tours.CurrentTimes),
            Prizes = tours.GetRecord(tours.CurrentTimes).Prizes.FindAll(prize => prize.PlayerId == sender.PlayerId),
        };
}
