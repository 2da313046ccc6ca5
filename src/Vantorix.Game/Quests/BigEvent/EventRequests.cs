namespace Vantorix.Game;

/// <summary>The requests about the big event, and one about the mini events.</summary>
static class EventRequests
{
    const int LeaderboardRows = 50;

    /// <summary>Requests the event, its leaderboard and the player's rank.</summary>
    /// <param name="done">Receives whether the server has answered.</param>
    public static void ReadInfo(Action<bool>? done = null) =>
        GameRequests.Send<ReadBigEventResponse>(
            new ReadBigEventRequest
            {
                RowCount = LeaderboardRows,
                Version = EventRuns.BigEventVersion,
                LastPaidEvent = EventRankAward.LastPaidEventId,
            },
            reply =>
            {
                if (reply?.Info == null)
                {
                    done?.Invoke(false);
                    return;
                }
                BigEvent.StoreInfo(reply.Info);
                EventLeaderboard.ApplyResponse(reply);
                done?.Invoke(true);
            }
        );

    public static void ReadLeaderboard() =>
        GameRequests.Send<ReadEventLeaderboardResponse>(
            new ReadEventLeaderboardRequest { EventId = BigEvent.Info.Id, RowCount = LeaderboardRows },
            static reply =>
            {
                if (reply != null)
                    EventLeaderboard.ApplyResponse(reply);
            }
        );

    /// <summary>Reports the player's progress to the leaderboard while the event is running.</summary>
    public static void ReportProgress(Action done)
    {
        if (BigEvent.Status == BigEventStatus.Running)
            GameRequests.Send<ReportEventScoreResponse>(
                new ReportEventScoreRequest { EventId = BigEvent.Info.Id, Score = EventLeaderboard.OwnEntry },
                _ => done()
            );
        else
            done();
    }

    /// <summary>Requests whether there is an award to claim.</summary>
    public static void ReadAward(Action? done = null) =>
        GameRequests.Send<ReadEventAwardStatusResponse>(
            new ReadEventAwardStatusRequest { EventId = BigEvent.Info.Id },
            reply =>
            {
                EventLeaderboard.Award = reply?.Status switch
                {
                    // If the player claims the award before this response arrives, the response still offers it.
                    EventAwardStatus.Ok when !EventRankAward.IsPaid => AwardState.Unclaimed,
                    EventAwardStatus.Ok or EventAwardStatus.AlreadyClaimed => AwardState.Claimed,
                    null => EventLeaderboard.Award,
                    _ => AwardState.None,
                };
                done?.Invoke();
            }
        );

    /// <summary>
    /// Claims the award. Calls back with true only if the server has recorded the claim, be it an earlier one whose
    /// response was lost.
    /// </summary>
    public static void ClaimAward(Action<bool> done) =>
        GameRequests.Send<ClaimEventAwardResponse>(
            new ClaimEventAwardRequest { EventId = BigEvent.Info.Id, WillConfirm = true },
            reply => done(reply?.Status is EventAwardStatus.Ok or EventAwardStatus.AlreadyClaimed)
        );

    public static void ReadMiniEvents() =>
        GameRequests.Send<ReadMiniEventsResponse>(
            new ReadMiniEventsRequest { Version = EventRuns.MiniEventVersion },
            static reply =>
            {
                if (reply?.Events != null)
                    MiniEvents.StoreEvents(reply.Events);
            }
        );
}
