namespace Vantorix.Game;

// Requests to the server before, between and after matches. Without a response, most callbacks receive null or false.

public sealed class CheckMatchPermissionBehaviour : RequestBehaviour<AskToPlayMatchesRequest, AskToPlayMatchesResponse>
{
    /// <summary>If the answer is no, the callback also receives a reason that can be shown to the player.</summary>
    public void Request(Action<bool, string> done) =>
        SendRequest(
            new() { PlayerId = ServerIdentity.GetDeviceId() },
            reply =>
            {
                if (reply is not { Status: ReplyStatus.Ok })
                {
                    done(false, Localize("txt_msg_server_error"));
                    return;
                }
                string reason = reply.RefusalTextKey == "" ? reply.RefusalText : Localize(reply.RefusalTextKey);
                done(reply.IsAllowed, reason);
            }
        );
}

/// <summary>
/// Requests which special matches are open. Without a response the callback does not run, so the known settings stay
/// valid.
/// </summary>
public sealed class ReadSpecialMatchesBehaviour : RequestBehaviour<ReadMatchSettingsRequest, ReadMatchSettingsResponse>
{
    public void Request(Action<RandomShipMatchTimes, ChampionRoomTerms> done) =>
        SendRequest(
            new(),
            reply =>
            {
                if (reply is { Status: ReplyStatus.Ok })
                    done(reply.RandomShipMatches, reply.ChampionRoom);
            },
            timeout: 5
        );
}

/// <summary>Reports the player's points, together with the data that the leaderboards show.</summary>
public sealed class ReportMatchPointsBehaviour : RequestBehaviour<ReportMatchPointsRequest, ReportMatchPointsResponse>
{
    /// <param name="done">Receives whether the server has confirmed the report.</param>
    /// <param name="matchId">The match that has changed the points; empty if there was none.</param>
    public void ReportPoints(int points, Action<bool>? done = null, string matchId = "", int change = 0) =>
        SendRequest(
            new()
            {
                MatchId = matchId,
                PointChange = change,
                Season = MatchRecords.GetJoinedSeason(),
                LocalDay = DailyMatchRewards.Day,
                Score = new()
                {
                    Points = points,
                    Name = ProgressStore.GetPlayerName(""),
                    CountryCode = PlayerSession.OwnProfile.CountryCode ?? "",
                    Avatar = Avatars.ChosenAvatar,
                    PlayerLevel = Inventory.GetProfileLevel(),
                    ClanName = OwnClan.Name,
                    ClanEmblem = OwnClan.Emblem,
                    VipLevel = ProtectedData.Get(SaveKeys.VipLevel),
                    PointsToday = DailyMatchRewards.Points,
                },
            },
            reply => done?.Invoke(reply?.Status == ReplyStatus.Ok)
        );
}

public sealed class ReadMatchLeaderboardBehaviour
    : RequestBehaviour<ReadMatchLeaderboardRequest, ReadMatchLeaderboardResponse>
{
    const int RowCount = 100;

    /// <param name="isForAllLeagues">Whether to include players of other leagues than the given one.</param>
    public void RequestSeason(bool isForAllLeagues, MatchLeague league, Action<ReadMatchLeaderboardResponse?> done) =>
        SendRequest(
            new()
            {
                IsForAllLeagues = isForAllLeagues,
                League = league,
                RowCount = RowCount,
            },
            done,
            timeout: 3,
            tries: 2
        );

    public void RequestToday(Action<ReadMatchLeaderboardResponse?> done) =>
        SendRequest(new() { DailyBoardDay = DailyMatchRewards.Day, RowCount = RowCount }, done, timeout: 3, tries: 2);
}

/// <summary>Requests the player's place on today's leaderboard.</summary>
public sealed class ReadDailyPlaceBehaviour : RequestBehaviour<ReadDailyPlaceRequest, ReadDailyPlaceResponse>
{
    public void Request(Action<ReadDailyPlaceResponse> done) =>
        SendRequest(
            new() { LocalDay = DailyMatchRewards.Day },
            reply =>
            {
                if (reply is { Status: ReplyStatus.Ok })
                    done(reply);
            }
        );
}

public sealed class ReadSeasonStateBehaviour : RequestBehaviour<ReadSeasonStateRequest, ReadSeasonStateResponse>
{
    public void Read(Action<ReadSeasonStateResponse?> done) => SendRequest(new(), done, timeout: 10);
}

public sealed class ClaimSeasonBehaviour : RequestBehaviour<ClaimSeasonRequest, ClaimSeasonResponse>
{
    /// <param name="claimId">Stays the same until there is a response, so that a retry is not paid twice.</param>
    public void Claim(long claimId, Action<ClaimSeasonResponse?> done) =>
        SendRequest(new() { ClaimId = claimId }, done, timeout: 10);
}

public sealed class ReadSeasonHistoryBehaviour : RequestBehaviour<ReadSeasonHistoryRequest, ReadSeasonHistoryResponse>
{
    public void ReadOwn(Action<ReadSeasonHistoryResponse?> done) => ReadOfPlayer("", done);

    public void ReadOfPlayer(string playerId, Action<ReadSeasonHistoryResponse?> done) =>
        SendRequest(new() { PlayerId = playerId }, done, timeout: 10);
}

public sealed class ReadMatchHistoryBehaviour : RequestBehaviour<ReadPlayedMatchesRequest, ReadPlayedMatchesResponse>
{
    const int MaxRecords = 50;

    /// <summary>The callback receives null if there is no response.</summary>
    public void Request(string playerId, Action<List<MatchHistoryEntry>?> done) =>
        SendRequest(
            new() { PlayerId = playerId, MaxCount = MaxRecords },
            reply => done(reply is { Status: ReplyStatus.Ok } ? reply.Matches : null),
            timeout: 5
        );
}

public partial class GameRequests
{
    public static CheckMatchPermissionBehaviour CheckMatchPermission =>
        GetOrAddBehaviour<CheckMatchPermissionBehaviour>();
    public static ReadSpecialMatchesBehaviour ReadSpecialMatches => GetOrAddBehaviour<ReadSpecialMatchesBehaviour>();
    public static ReportMatchPointsBehaviour ReportMatchPoints => GetOrAddBehaviour<ReportMatchPointsBehaviour>();
    public static ReadMatchLeaderboardBehaviour ReadMatchLeaderboard =>
        GetOrAddBehaviour<ReadMatchLeaderboardBehaviour>();
    public static ReadDailyPlaceBehaviour ReadDailyPlace => GetOrAddBehaviour<ReadDailyPlaceBehaviour>();
    public static ReadSeasonStateBehaviour ReadSeasonState => GetOrAddBehaviour<ReadSeasonStateBehaviour>();
    public static ClaimSeasonBehaviour ClaimSeason => GetOrAddBehaviour<ClaimSeasonBehaviour>();
    public static ReadMatchHistoryBehaviour ReadMatchHistory => GetOrAddBehaviour<ReadMatchHistoryBehaviour>();
    public static ReadSeasonHistoryBehaviour ReadSeasonHistory => GetOrAddBehaviour<ReadSeasonHistoryBehaviour>();

    /// <summary>
    /// Asks the server whether the player may start a match. If not, shows the reason, and calls back once the player
    /// has closed the dialog.
    /// </summary>
    public static void CheckMatchAllowed(Action<bool> done) =>
        CheckMatchPermission.Request(
            (isAllowed, reason) =>
            {
                if (isAllowed)
                {
                    done(true);
                    return;
                }
                LoadingOverlay.Close();
                ConfirmPopup.Instance.Show(reason, onNo: () => done(false));
            }
        );
}
