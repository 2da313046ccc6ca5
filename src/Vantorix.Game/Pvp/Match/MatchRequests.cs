namespace Vantorix.Game;

/// <summary>
/// The requests before, between and after matches. If there is no response, callbacks receive null or false, unless the
/// method says something else.
/// </summary>
static class MatchRequests
{
    const int RowCount = 100;
    const int MaxHistoryEntries = 50;

    /// <summary>
    /// Asks whether the player may start a match. If not, shows the reason, and calls back once the player has closed
    /// the dialog.
    /// </summary>
    public static void CheckPermissionAndNotify(Action<bool> done) =>
        GameRequests.Send<AskToPlayMatchesResponse>(
            new AskToPlayMatchesRequest { PlayerId = ServerIdentity.GetDeviceId() },
            reply =>
            {
                if (reply is { Status: ReplyStatus.Ok, IsAllowed: true })
                {
                    done(true);
                    return;
                }
                LoadingOverlay.Close();
                ConfirmPopup.Instance.Show(GetRefusalText(reply), onNo: () => done(false));
            }
        );

    static string GetRefusalText(AskToPlayMatchesResponse? reply)
    {
        if (reply is not { Status: ReplyStatus.Ok })
            return Localize("server_no_answer");
        return reply.RefusalTextKey == "" ? reply.RefusalText : Localize(reply.RefusalTextKey);
    }

    /// <summary>
    /// Requests which special matches are open. Without a response the callback does not run, so the known settings
    /// stay valid.
    /// </summary>
    public static void ReadSpecialMatches(Action<RandomShipMatchTimes, ChampionRoomTerms> done) =>
        GameRequests.Send<ReadMatchSettingsResponse>(
            new ReadMatchSettingsRequest(),
            reply =>
            {
                if (reply is { Status: ReplyStatus.Ok })
                    done(reply.RandomShipMatches, reply.ChampionRoom);
            }
        );

    /// <summary>Reports the player's points, together with the data that the leaderboards show.</summary>
    /// <param name="done">Receives whether the server has confirmed the report.</param>
    /// <param name="matchId">The match that has changed the points; empty if there was none.</param>
    /// <param name="pointChange">The points won or lost in that match.</param>
    public static void ReportPoints(int points, Action<bool>? done, string matchId = "", int pointChange = 0) =>
        GameRequests.Send<ReportMatchPointsResponse>(
            new ReportMatchPointsRequest
            {
                MatchId = matchId,
                PointChange = pointChange,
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
                    PointsToday = DailyMatchRewards.PointsToday,
                },
            },
            reply => done?.Invoke(reply?.Status == ReplyStatus.Ok)
        );

    /// <param name="isForAllLeagues">Whether to include players of other leagues than the given one.</param>
    public static void ReadSeasonRanking(
        bool isForAllLeagues,
        MatchLeague league,
        Action<ReadMatchLeaderboardResponse?> done
    ) =>
        ReadRanking(
            new()
            {
                IsForAllLeagues = isForAllLeagues,
                League = league,
                RowCount = RowCount,
            },
            done
        );

    public static void ReadTodaysRanking(Action<ReadMatchLeaderboardResponse?> done) =>
        ReadRanking(new() { DailyBoardDay = DailyMatchRewards.Day, RowCount = RowCount }, done);

    static void ReadRanking(ReadMatchLeaderboardRequest request, Action<ReadMatchLeaderboardResponse?> done) =>
        GameRequests.Send(request, done, timeout: 3, tries: 2);

    /// <summary>
    /// Requests the player's place on today's leaderboard. Does not call back if the server cannot be reached.
    /// </summary>
    public static void ReadTodaysPlace(Action<ReadDailyPlaceResponse> done) =>
        GameRequests.Send<ReadDailyPlaceResponse>(
            new ReadDailyPlaceRequest { LocalDay = DailyMatchRewards.Day },
            reply =>
            {
                if (reply is { Status: ReplyStatus.Ok })
                    done(reply);
            }
        );

    public static void ReadSeason(Action<ReadSeasonStateResponse?> done) =>
        GameRequests.Send(new ReadSeasonStateRequest(), done, timeout: 10);

    /// <param name="claimId">Stays the same until there is a response, so that a retry is not paid twice.</param>
    public static void ClaimSeason(long claimId, Action<ClaimSeasonResponse?> done) =>
        GameRequests.Send(new ClaimSeasonRequest { ClaimId = claimId }, done, timeout: 10);

    /// <param name="playerId">Empty for the player's own seasons.</param>
    public static void ReadPastSeasons(string playerId, Action<ReadSeasonHistoryResponse?> done) =>
        GameRequests.Send(new ReadSeasonHistoryRequest { PlayerId = playerId }, done, timeout: 10);

    /// <summary>Requests the last matches of a player. Calls back with null if there is no response.</summary>
    public static void ReadHistory(string playerId, Action<List<MatchHistoryEntry>?> done) =>
        GameRequests.Send<ReadPlayedMatchesResponse>(
            new ReadPlayedMatchesRequest { PlayerId = playerId, MaxCount = MaxHistoryEntries },
            reply => done(reply is { Status: ReplyStatus.Ok } ? reply.Matches : null)
        );
}
