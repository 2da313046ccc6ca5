namespace Vantorix.Game;

// Requests to the server before, between and after matches. Without a response, most callbacks receive null or false.

public sealed class ValidatePvPPrivilegeBehaviour
    : RequestBehaviour<ValidatePvPPrivilegeRequest, ValidatePvPPrivilegeResponse>
{
    /// <summary>If the answer is no, the callback also receives a reason that can be shown to the player.</summary>
    public void Request(Action<bool, string> done) =>
        SendRequest(
            new() { id = SyncUtils.GetDeviceId() },
            reply =>
            {
                if (reply is not { status: ReplyStatus.Ok })
                    done(false, Localize("txt_msg_server_error"));
                else
                    done(reply.ok, reply.msgCode == "" ? reply.msg : Localize(reply.msgCode));
            }
        );
}

/// <summary>
/// Requests which special matches are open. Without a response the callback does not run, so the known settings stay
/// valid.
/// </summary>
public sealed class PvPSetting : RequestBehaviour<ReadSettingRequest, ReadSettingResponse>
{
    public void Request(Action<PvPRandomSetting, PvPChampionRoomSetting> done) =>
        SendRequest(
            new(),
            reply =>
            {
                if (reply is { status: ReplyStatus.Ok })
                    done(reply.pvpR, reply.champ);
            },
            timeout: 5
        );
}

public sealed class UpdatePvPLeaderboardBehaviour
    : RequestBehaviour<UpdatePvPLeaderboardRequest, UpdatePvPLeaderboardResponse>
{
    public void UpdateUserData(int points, Action<bool>? done = null, string match = "", int change = 0) =>
        SendRequest(
            new()
            {
                match = match,
                change = change,
                season = ItemManager.GetSeasonJoinPVP(),
                day = DailyTrack.Day,
                score = new()
                {
                    pvpPoint = points,
                    nickname = SyncDataUtil.GetNameUser(""),
                    idCountry = GAMESTATE.Us.idCountry ?? "",
                    avaOff = Avatars.Own,
                    userLv = Inventory.GetUserProfileLevel(),
                    clanName = OwnClan.Name,
                    clanAvatar = OwnClan.Emblem,
                    vip = DecodeData.Get(SaveKeys.VIP),
                    pvpD = DailyTrack.Points,
                },
            },
            reply => done?.Invoke(reply?.status == ReplyStatus.Ok)
        );
}

public sealed class QueryPvPLeaderboardBehaviour
    : RequestBehaviour<QueryPvPLeaderboardRequest, QueryPvPLeaderboardResponse>
{
    const int Rows = 100;

    public void RequestLeaderboard(bool global, PvPBadge badge, Action<QueryPvPLeaderboardResponse?> done) =>
        SendRequest(
            new()
            {
                global = global,
                badge = badge,
                size = Rows,
            },
            done,
            timeout: 3,
            tries: 2
        );

    public void RequestToday(Action<QueryPvPLeaderboardResponse?> done) =>
        SendRequest(new() { day = DailyTrack.Day, size = Rows }, done, timeout: 3, tries: 2);
}

public sealed class PvPDailyRanking : RequestBehaviour<ReadPvPDailyRankingRequest, ReadPvPDailyRankingResponse>
{
    public void Request(Action<ReadPvPDailyRankingResponse> result) =>
        SendRequest(
            new() { day = DailyTrack.Day },
            reply =>
            {
                if (reply is { status: ReplyStatus.Ok })
                    result(reply);
            }
        );
}

public sealed class ReadPvPUserScoreBehaviour : RequestBehaviour<ReadPvPUserScoreRequest, ReadPvPUserScoreResponse>
{
    public void ReadPvP(Action<ReadPvPUserScoreResponse?> done) => SendRequest(new(), done, timeout: 10);
}

public sealed class ClaimPVPSeasonBehaviour : RequestBehaviour<ClaimPVPSeasonRequest, ClaimPVPSeasonResponse>
{
    /// <param name="mark">
    /// Identifies the claim. It stays the same until there is a response, so that a retry is not paid twice.
    /// </param>
    public void ClaimPVP(long mark, Action<ClaimPVPSeasonResponse?> done) =>
        SendRequest(new() { mark = mark }, done, timeout: 10);
}

public sealed class ReadSeasonHistoryBehaviour
    : RequestBehaviour<ReadPvPSeasonHistoryRequest, ReadPvPSeasonHistoryResponse>
{
    public void ReadSeasonHistory(Action<ReadPvPSeasonHistoryResponse?> done) => ReadOf("", done);

    public void ReadOf(string player, Action<ReadPvPSeasonHistoryResponse?> done) =>
        SendRequest(new() { player = player }, done, timeout: 10);
}

public sealed class ReadUserPvPHistory : RequestBehaviour<ReadPvPUserHistoryRequest, ReadPvPUserHistoryResponse>
{
    const int MaxRecords = 50;

    /// <summary>The callback receives null if there is no response.</summary>
    public void Request(string id, Action<List<PvPUserHistory>?> done) =>
        SendRequest(
            new() { id = id, limit = MaxRecords },
            reply => done(reply is { status: ReplyStatus.Ok } ? reply.records : null),
            timeout: 5
        );
}

public partial class GameRequests
{
    public static ValidatePvPPrivilegeBehaviour ValidatePvPPrivilege => Sender<ValidatePvPPrivilegeBehaviour>();
    public static PvPSetting mPvPSetting => Sender<PvPSetting>();
    public static UpdatePvPLeaderboardBehaviour UpdatePvPLeaderboard => Sender<UpdatePvPLeaderboardBehaviour>();
    public static QueryPvPLeaderboardBehaviour QueryPvPLeaderboard => Sender<QueryPvPLeaderboardBehaviour>();
    public static PvPDailyRanking mDailyRanking => Sender<PvPDailyRanking>();
    public static ReadPvPUserScoreBehaviour ReadPvPUserScore => Sender<ReadPvPUserScoreBehaviour>();
    public static ClaimPVPSeasonBehaviour ClaimPvPSeason => Sender<ClaimPVPSeasonBehaviour>();
    public static ReadUserPvPHistory mReadUserPvPHistory => Sender<ReadUserPvPHistory>();
    public static ReadSeasonHistoryBehaviour ReadSeasonHistory => Sender<ReadSeasonHistoryBehaviour>();

    /// <summary>
    /// Asks the server whether the player may start a match. If not, shows the reason, and calls back once the player
    /// has closed the dialog.
    /// </summary>
    public static void ValidateBeforePlay(Action<bool> resultCallback) =>
        ValidatePvPPrivilege.Request(
            (isAllowed, reason) =>
            {
                if (isAllowed)
                {
                    resultCallback(true);
                    return;
                }
                WaitScene.HideLoading();
                DialogConfirm.Instance.Show(reason, OnNoAction: () => resultCallback(false));
            }
        );
}
