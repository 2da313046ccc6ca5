using System.Globalization;

namespace Vantorix.Game;

/// <summary>Requests the event, its leaderboard and the player's rank.</summary>
public sealed class GetEventInfo : RequestBehaviour<GetEventInfoRequest, GetEventInfoResponse>
{
    const int Rows = 50;

    public void Request(Action<bool>? done = null) =>
        SendRequest(
            new()
            {
                size = Rows,
                version = GAMESTATE.version,
                paid = EventAward.LastPaid,
            },
            reply =>
            {
                if (reply?.info != null)
                {
                    TimeEvent.StoreInfo(reply.info);
                    EventBoard.ApplyResponse(reply);
                }
                done?.Invoke(reply?.info != null);
            }
        );
}

public sealed class GetTopEvent : RequestBehaviour<GetTopEventRequest, GetTopEventResponse>
{
    const int Rows = 50;

    public void Request(Action? done = null) =>
        SendRequest(
            new() { eventId = TimeEvent.Info.id, size = Rows },
            reply =>
            {
                if (reply != null)
                    EventBoard.ApplyResponse(reply);
                done?.Invoke();
            }
        );
}

/// <summary>Reports the player's progress to the leaderboard while the event is running.</summary>
public sealed class PushEvent : RequestBehaviour<PushEventRequest, PushEventResponse>
{
    public void Request(Action? done = null)
    {
        if (TimeEvent.status == TimeEvent.Running)
            SendRequest(new() { eventId = TimeEvent.Info.id, evt = EventBoard.Own }, _ => done?.Invoke());
        else
            done?.Invoke();
    }
}

/// <summary>Requests whether there is an award to claim.</summary>
public sealed class GetAwardEvent : RequestBehaviour<GetAwardEventRequest, GetAwardEventResponse>
{
    public void Request(Action? done = null) =>
        SendRequest(
            new() { eventId = TimeEvent.Info.id },
            reply =>
            {
                EventBoard.Award = reply?.status switch
                {
                    // If the player claims the award before this response arrives, the response still offers it.
                    EventStt.OK when !EventAward.IsPaid => AwardState.Waits,
                    EventStt.OK or EventStt.HAD_REWARDED => AwardState.Taken,
                    null => EventBoard.Award,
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
public sealed class ClaimAwardEvent : RequestBehaviour<ClaimAwardEventRequest, ClaimAwardEventResponse>
{
    public void Request(Action<bool> done) =>
        SendRequest(
            new() { eventId = TimeEvent.Info.id, tells = true },
            reply => done(reply?.status is EventStt.OK or EventStt.HAD_REWARDED)
        );
}

public sealed class GetMiniEventInfo : RequestBehaviour<GetEventMiniInfoRequest, GetEventMiniInfoResponse>
{
    public void Request(Action? done = null) =>
        SendRequest(
            new() { version = GAMESTATE.versionMiniEvent },
            reply =>
            {
                if (reply?.infos != null)
                    MiniEvents.StoreEvents(reply.infos);
                done?.Invoke();
            }
        );
}

public partial class GameRequests
{
    public static GetEventInfo mGetEventInfo => Sender<GetEventInfo>();
    public static GetTopEvent mGetTopEvent => Sender<GetTopEvent>();
    public static PushEvent mPushEvent => Sender<PushEvent>();
    public static GetAwardEvent mGetAwardEvent => Sender<GetAwardEvent>();
    public static ClaimAwardEvent mClaimAwardEvent => Sender<ClaimAwardEvent>();
    public static GetMiniEventInfo mGetMiniEventInfo => Sender<GetMiniEventInfo>();
}

public enum AwardState
{
    None,
    Waits,
    Taken,
}

/// <summary>The event leaderboard as last received.</summary>
public static class EventBoard
{
    /// <summary>Best first.</summary>
    public static readonly List<EventGame> Rows = [];

    /// <summary>The player's rank; 0 if there is none.</summary>
    public static int Rank { get; private set; }

    public static AwardState Award { get; set; }

    static EventBoard() =>
        World.OnReset(static () =>
        {
            Rows.Clear();
            Rank = 0;
            Award = AwardState.None;
        });

    public static void ApplyResponse(GetTopEventResponse reply)
    {
        Rows.Clear();
        Rows.AddRange(reply.records ?? []);
        Rank = int.TryParse(reply.rank, CultureInfo.InvariantCulture, out int rank) ? rank : 0;
    }

    /// <summary>The player's own entry, as reported to the leaderboard.</summary>
    public static EventGame Own =>
        new()
        {
            b = SyncDataUtil.GetNameUser(Localize(LocalizationKey.title_player)),
            c = GAMESTATE.user_id,
            d = EventProgress.CompletedLevels,
            e = ItemManager.GetEventCoin(),
            vip = ItemManager.vip,
            country = GAMESTATE.Us.idCountry ?? "",
            avaOff = Avatars.Own,
        };
}
