using System.Globalization;

namespace Vantorix.Server;

/// <summary>Requests for the match leaderboards: of the day, of the season, and of past seasons.</summary>
sealed class SeasonRequests(
    Store store,
    Standings standings,
    SeasonScores seasons,
    SimulatedPlayers simulatedPlayers,
    MatchResults results
) : RequestGroup
{
    const int MaxRows = 100;
    const int MaxNameLength = 30;
    const int MaxPictureNumber = 99;
    const int MaxPlayerLevel = 999;
    const int MaxVipLevel = 12;

    /// <summary>Stores the points and the card of a player, as his game reports them.</summary>
    public ReportMatchPointsResponse ReportPoints(Sender sender, ReportMatchPointsRequest request)
    {
        MatchPointsScore reportedScore = request.Score ?? throw new Refusal(ReplyStatus.Refused);
        bool isNew = store.Find<MatchPlayer>(sender.PlayerId) == null;
        MatchPlayer player = seasons.Get(sender.PlayerId);
        player.Score.PlayerId = sender.PlayerId;
        player.Score.Name = PlayerCards.CleanName(reportedScore.Name, MaxNameLength);
        player.Score.CountryCode = reportedScore.CountryCode.Length == 2 ? reportedScore.CountryCode : "";
        player.Score.ClanName = PlayerCards.CleanName(reportedScore.ClanName, MaxNameLength);
        player.Score.ClanEmblem = Math.Clamp(reportedScore.ClanEmblem, -1, MaxPictureNumber);
        player.Score.Avatar = Math.Clamp(reportedScore.Avatar, 0, MaxPictureNumber);
        player.Score.PlayerLevel = Math.Clamp(reportedScore.PlayerLevel, 0, MaxPlayerLevel);
        player.Score.VipLevel = Math.Clamp(reportedScore.VipLevel, 0, MaxVipLevel);
        UpdatePoints(sender.PlayerId, player, isNew, request, reportedScore.Points);
        if (request.LocalDay > 0)
            seasons.SetDayPoints(sender.PlayerId, player, request.LocalDay, reportedScore.PointsToday);
        store.Put(sender.PlayerId, player);
        return new();
    }

    /// <summary>
    /// Takes over the points that a game reports. They may fall freely, but they rise only through matches that were
    /// refereed here, and each match counts once.
    /// </summary>
    void UpdatePoints(string id, MatchPlayer player, bool isNew, ReportMatchPointsRequest request, int reportedPoints)
    {
        bool isNewMatch =
            request.MatchId is { Length: > 0 } match
            && results.StorePointChange(id, match, request.PointChange, request.AccountSummary);
        if (isNew)
        {
            seasons.SetPoints(id, player, Math.Min(reportedPoints, seasons.MaxNewcomerPoints));
            return;
        }
        int pointsBefore = player.Score.Points;
        int pointsAfterMatch = pointsBefore + (isNewMatch ? request.PointChange : 0);
        bool isForOtherSeason = request.Season != player.SeasonNumber;
        if (isForOtherSeason)
        {
            // The reported points do not count here, but a match flown across the end of that season does.
            if (isNewMatch)
                seasons.SetPoints(id, player, pointsAfterMatch);
            return;
        }
        // Without a match, the report only states the total. It may be higher because of earlier matches.
        int highestPossible =
            request.MatchId == ""
                ? pointsBefore + results.AssignUnreportedPoints(id, reportedPoints - pointsBefore)
                : Math.Max(pointsBefore, pointsAfterMatch);
        seasons.SetPoints(id, player, Math.Min(reportedPoints, highestPossible));
    }

    /// <summary>Returns the leaderboard of a day, of the season, or of the players in one league.</summary>
    public ReadMatchLeaderboardResponse ReadLeaderboard(Sender sender, ReadMatchLeaderboardRequest request)
    {
        MatchLeague league = request.IsForAllLeagues ? MatchLeague.None : request.League;
        bool isDailyBoard = request.DailyBoardDay > 0;
        string board = isDailyBoard ? seasons.GetDayBoardName(request.DailyBoardDay) : seasons.GetBoardName(league);
        long GetPoints(SimulatedPlayer simulated)
        {
            if (isDailyBoard)
                return seasons.GetSimulatedDayPoints(simulated, request.DailyBoardDay);
            bool isListed =
                request.IsForAllLeagues || MatchPointLevels.GetLeague(simulated.Card.MatchPoints) == request.League;
            return isListed ? simulated.Card.MatchPoints : 0;
        }
        int place = standings.GetPlace(board, sender.PlayerId, GetPoints);
        return new()
        {
            Rows =
            [
                .. standings
                    .GetTopPlaces(board, Math.Clamp(request.RowCount, 1, MaxRows), GetPoints)
                    .Select(row => CreateRow(row, isDailyBoard)),
            ],
            OwnPlace = place == 0 ? "--" : place.ToString(CultureInfo.InvariantCulture),
            OwnScore = seasons.Find(sender.PlayerId)?.Score,
        };
    }

    MatchPointsScore CreateRow(Place place, bool isDailyBoard)
    {
        // This is a copy, so the stored score does not change.
        MatchPointsScore score = simulatedPlayers.Find(place.Id) is { } simulated
            ? CreateScore(simulated)
            : store.Get<MatchPlayer>(place.Id).Score;
        score.PointsToday = isDailyBoard ? (int)place.Score : 0;
        return score;
    }

    static MatchPointsScore CreateScore(SimulatedPlayer simulated) =>
        new()
        {
            PlayerId = simulated.Id,
            Name = simulated.Name,
            CountryCode = simulated.Card.CountryCode,
            Avatar = simulated.Card.Avatar,
            PlayerLevel = simulated.Card.PlayerLevel,
            Points = simulated.Card.MatchPoints,
            League = MatchPointLevels.GetLeague(simulated.Card.MatchPoints),
            ClanName = simulated.Card.ClanName,
            ClanEmblem = simulated.Card.ClanEmblem,
            VipLevel = simulated.Card.VipLevel,
        };

    /// <summary>Returns the player's place of the day, and who is just ahead of him.</summary>
    public ReadDailyPlaceResponse ReadDailyPlace(Sender sender, ReadDailyPlaceRequest request)
    {
        string board = seasons.GetDayBoardName(request.LocalDay);
        long GetPoints(SimulatedPlayer simulated) => seasons.GetSimulatedDayPoints(simulated, request.LocalDay);
        int place = standings.GetPlace(board, sender.PlayerId, GetPoints);
        Place? placeAhead = place > 1 ? standings.GetTopPlaces(board, place - 1, GetPoints)[^1] : null;
        string nameAhead = "";
        if (placeAhead != null)
            nameAhead = simulatedPlayers.Find(placeAhead.Id)?.Name ?? store.Get<MatchPlayer>(placeAhead.Id).Score.Name;
        return new()
        {
            PlaceToday = place,
            PointsToday = (int)(store.FindScore(board, sender.PlayerId) ?? 0),
            NameAhead = nameAhead,
            PointsOfPlayerAhead = (int)(placeAhead?.Score ?? 0),
        };
    }

    /// <summary>
    /// Returns the player's points in this season, and whether he can claim the rewards of a past one.
    /// </summary>
    public ReadSeasonStateResponse ReadSeason(Sender sender, ReadSeasonStateRequest request)
    {
        MatchPlayer? player = seasons.Find(sender.PlayerId);
        EndedSeason? unclaimedSeason = player?.OldestUnclaimedSeason;
        return new()
        {
            OwnScore = player?.Score,
            HasUnclaimedSeason = unclaimedSeason != null,
            EndedSeason = unclaimedSeason?.Number ?? 0,
            EndedSeasonPoints = unclaimedSeason?.Points ?? 0,
            RunningSeason = seasons.UpdateAndGetSeason().Number,
            SeasonEndTime = ServerClock.ToMilliseconds(seasons.UpdateAndGetSeason().End),
        };
    }

    /// <summary>
    /// Pays the rewards of one past season. Repeated requests with the same claim id get the same answer.
    /// </summary>
    public ClaimSeasonResponse ClaimSeason(Sender sender, ClaimSeasonRequest request)
    {
        if (seasons.Find(sender.PlayerId) is not { } player || request.ClaimId == 0)
            return new();
        EndedSeason? claimedSeason =
            player.EndedSeasons.Find(season => season.ClaimId == request.ClaimId)
            ?? ClaimOldestSeason(sender.PlayerId, player, request.ClaimId);
        if (claimedSeason == null)
            return new();
        return new()
        {
            IsClaimed = true,
            ClaimedSeason = claimedSeason.Number,
            RunningSeason = player.SeasonNumber,
            OldPoints = claimedSeason.Points,
            NewPoints = player.Score.Points,
            PointChange = player.Score.Points - claimedSeason.Points,
        };
    }

    /// <summary>Marks the oldest unclaimed season as claimed, and returns it. Returns null if there is none.</summary>
    EndedSeason? ClaimOldestSeason(string id, MatchPlayer player, long claimId)
    {
        if (player.OldestUnclaimedSeason is not { } oldestSeason)
            return null;
        oldestSeason.IsUnclaimed = false;
        oldestSeason.ClaimId = claimId;
        seasons.SetPoints(id, player, player.Score.Points);
        store.Put(id, player);
        return oldestSeason;
    }

    /// <summary>Returns the past seasons of any player, for his card.</summary>
    public ReadSeasonHistoryResponse ReadPastSeasons(Sender sender, ReadSeasonHistoryRequest request)
    {
        if (simulatedPlayers.Find(request.PlayerId) is { } simulated)
            return GetPastSeasons(simulated);
        string id = request.PlayerId == "" ? sender.PlayerId : request.PlayerId;
        List<EndedSeason> endedSeasons = seasons.Find(id)?.EndedSeasons ?? [];
        return new()
        {
            PointsBySeason = [.. endedSeasons.Select(static season => season.Points)],
            Seasons = [.. endedSeasons.Select(static season => season.Number)],
        };
    }

    ReadSeasonHistoryResponse GetPastSeasons(SimulatedPlayer simulated)
    {
        const int MaxSeasons = 3;
        int lastSeason = seasons.UpdateAndGetSeason().Number - 1;
        int[] seasonsAgo = [.. Enumerable.Range(0, Math.Min(MaxSeasons, lastSeason))];
        return new()
        {
            PointsBySeason = [.. seasonsAgo.Select(simulated.GetPastSeasonPoints)],
            Seasons = [.. seasonsAgo.Select(ago => lastSeason - ago)],
        };
    }
}
