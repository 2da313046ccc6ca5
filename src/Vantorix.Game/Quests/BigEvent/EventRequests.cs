using System.Globalization;

namespace Vantorix.Game;

/// <summary>Requests the event, its leaderboard and the player's rank.</summary>
public sealed class ReadEventInfoBehaviour : RequestBehaviour<ReadBigEventRequest, ReadBigEventResponse>
{
    const int LeaderboardRows = 50;

    /// <param name="done">Receives whether the server has answered.</param>
    public void Request(Action<bool>? done = null) =>
        SendRequest(
            new()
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
}

public sealed class ReadEventLeaderboardBehaviour
    : RequestBehaviour<ReadEventLeaderboardRequest, ReadEventLeaderboardResponse>
{
    const int LeaderboardRows = 50;

    public void Request(Action? done = null) =>
        SendRequest(
            new() { EventId = BigEvent.Info.Id, RowCount = LeaderboardRows },
            reply =>
            {
                if (reply != null)
                    EventLeaderboard.ApplyResponse(reply);
                done?.Invoke();
            }
        );
}

/// <summary>Reports the player's progress to the leaderboard while the event is running.</summary>
public sealed class ReportEventProgressBehaviour : RequestBehaviour<ReportEventScoreRequest, ReportEventScoreResponse>
{
    public void Request(Action? done = null)
    {
        if (BigEvent.Status == BigEventStatus.Running)
            SendRequest(new() { EventId = BigEvent.Info.Id, Score = EventLeaderboard.OwnEntry }, _ => done?.Invoke());
        else
            done?.Invoke();
    }
}

/// <summary>Requests whether there is an award to claim.</summary>
public sealed class ReadEventAwardBehaviour
    : RequestBehaviour<ReadEventAwardStatusRequest, ReadEventAwardStatusResponse>
{
    public void Request(Action? done = null) =>
        SendRequest(
            new() { EventId = BigEvent.Info.Id },
            reply =>
            {
                EventLeaderboard.Award = reply?.Status switch
                {
                    // If the player claims the award before this response arrives, the response still offers it.
                    EventAwards.Ok when !EventRankAward.IsPaid => AwardState.Unclaimed,
                    EventAwards.Ok or EventAwards.AlreadyClaimed => AwardState.Claimed,
                    null => EventLeaderboard.Award,
                    _ => AwardState.None,
                };
                done?.Invoke();
            }
        );
}

/// <summary>
/// Claims the award. Calls back with true only if the server has recorded the claim, be it an earlier one whose
/// response was lost.
/// </summary>
public sealed class ClaimEventAwardBehaviour : RequestBehaviour<ClaimEventAwardRequest, ClaimEventAwardResponse>
{
    public void Request(Action<bool> done) =>
        SendRequest(
            new() { EventId = BigEvent.Info.Id, WillConfirm = true },
            reply => done(reply?.Status is EventAwards.Ok or EventAwards.AlreadyClaimed)
        );
}

public sealed class ReadMiniEventsBehaviour : RequestBehaviour<ReadMiniEventsRequest, ReadMiniEventsResponse>
{
    public void Request(Action? done = null) =>
        SendRequest(
            new() { Version = EventRuns.MiniEventVersion },
            reply =>
            {
                if (reply?.Events != null)
                    MiniEvents.StoreEvents(reply.Events);
                done?.Invoke();
            }
        );
}

public partial class GameRequests
{
    public static ReadEventInfoBehaviour ReadEventInfo => GetOrAddBehaviour<ReadEventInfoBehaviour>();
    public static ReadEventLeaderboardBehaviour ReadEventLeaderboard =>
        GetOrAddBehaviour<ReadEventLeaderboardBehaviour>();
    public static ReportEventProgressBehaviour ReportEventProgress => GetOrAddBehaviour<ReportEventProgressBehaviour>();
    public static ReadEventAwardBehaviour ReadEventAward => GetOrAddBehaviour<ReadEventAwardBehaviour>();
    public static ClaimEventAwardBehaviour ClaimEventAward => GetOrAddBehaviour<ClaimEventAwardBehaviour>();
    public static ReadMiniEventsBehaviour ReadMiniEvents => GetOrAddBehaviour<ReadMiniEventsBehaviour>();
}

public enum AwardState
{
    None,
    Unclaimed,
    Claimed,
}

/// <summary>The event leaderboard as last received.</summary>
public static class EventLeaderboard
{
    /// <summary>Best first.</summary>
    public static readonly List<EventScore> Rows = [];

    /// <summary>The player's rank; 0 if there is none.</summary>
    public static int Rank { get; private set; }

    public static AwardState Award { get; set; }

    static EventLeaderboard() =>
        World.OnReset(static () =>
        {
            Rows.Clear();
            Rank = 0;
            Award = AwardState.None;
        });

    public static void ApplyResponse(ReadEventLeaderboardResponse reply)
    {
        Rows.Clear();
        Rows.AddRange(reply.Rows ?? []);
        Rank = int.TryParse(reply.OwnPlace, CultureInfo.InvariantCulture, out int rank) ? rank : 0;
    }

    /// <summary>The player's own entry, as reported to the leaderboard.</summary>
    public static EventScore OwnEntry =>
        new()
        {
            Name = ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)),
            PlayerId = PlayerSession.PlayerId,
            CompletedLevels = EventProgress.CompletedLevels,
            Coins = EventCounters.GetCoins(),
            VipLevel = VipStatus.Level,
            CountryCode = PlayerSession.OwnProfile.CountryCode ?? "",
            Avatar = Avatars.ChosenAvatar,
        };
}
