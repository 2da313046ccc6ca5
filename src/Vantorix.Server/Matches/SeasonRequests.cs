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

    /// <summary>
    /// Each match counts once. The total that a game reports is accepted only if the game knows the current season.
    /// Otherwise only the change is applied, so that a match flown across the end of a season counts for the new one.
    /// Reported points may fall freely, but they rise only through matches that were refereed here.
    /// </summary>
    public UpdatePvPLeaderboardResponse Update(Call call, UpdatePvPLeaderboardRequest request)
    {
        MatchPointsScore reported = request.Score ?? throw new Refusal(ReplyStatus.Refused);
        bool isNew = store.Find<MatchPlayer>(call.PlayerId) == null;
        MatchPlayer player = seasons.Get(call.PlayerId);
        player.Score.PlayerId = call.PlayerId;
        player.Score.PlayerName = PlayerCards.CleanName(reported.PlayerName, MaxNameLength);
        player.Score.CountryCode = reported.CountryCode.Length == 2 ? reported.CountryCode : "";
        player.Score.ClanName = PlayerCards.CleanName(reported.ClanName, MaxNameLength);
        player.Score.ClanEmblem = Math.Clamp(reported.ClanEmblem, -1, 99);
        player.Score.Avatar = Math.Clamp(reported.Avatar, 0, 99);
        player.Score.PlayerLevel = Math.Clamp(reported.PlayerLevel, 0, 999);
        player.Score.VipLevel = Math.Clamp(reported.VipLevel, 0, 12);
        bool isNewMatch =
            request.MatchId is { Length: > 0 } match
            && results.StorePointChange(call.PlayerId, match, request.PointChange, request.AccountSummary);
        int before = player.Score.Points;
        int after = before + (isNewMatch ? request.PointChange : 0);
        if (isNew)
            seasons.SetPoints(call.PlayerId, player, Math.Min(reported.Points, seasons.MaxNewcomerPoints));
        else if (request.Season == player.Season)
        {
            int highest =
                request.MatchId == ""
                    ? before + results.AttributeRise(call.PlayerId, reported.Points - before)
                    : Math.Max(before, after);
            seasons.SetPoints(call.PlayerId, player, Math.Min(reported.Points, highest));
        }
        else if (isNewMatch)
            seasons.SetPoints(call.PlayerId, player, after);
        if (request.LocalDay > 0)
            seasons.SetDayPoints(call.PlayerId, player, request.LocalDay, reported.PointsToday);
        store.Put(call.PlayerId, player);
        return new();
    }

    public QueryPvPLeaderboardResponse Query(Call call, QueryPvPLeaderboardRequest request)
    {
        PvPBadge badge = request.IsForAllBadges ? PvPBadge.None : request.Badge;
        string board =
            request.DailyBoardDay > 0
                ? seasons.PlausibleDayBoardName(request.DailyBoardDay)
                : seasons.BoardNameOf(badge);
        long PointsOf(SimulatedPlayer rival)
        {
            if (request.DailyBoardDay > 0)
                return seasons.SimulatedDayPoints(rival, request.DailyBoardDay);
            bool isListed = request.IsForAllBadges || MatchPointLevels.BadgeOf(rival.Card.MatchPoints) == request.Badge;
            return isListed ? rival.Card.MatchPoints : 0;
        }
        int place = standings.PlaceOf(board, call.PlayerId, PointsOf);
        return new()
        {
            Records =
            [
                .. standings
                    .Top(board, Math.Clamp(request.RowCount, 1, MaxRows), PointsOf)
                    .Select(row => RowOf(row, request.DailyBoardDay > 0)),
            ],
            OwnPlace = place == 0 ? "--" : place.ToString(CultureInfo.InvariantCulture),
            OwnScore = seasons.Find(call.PlayerId)?.Score,
        };
    }

    MatchPointsScore RowOf(Place row, bool isToday)
    {
        MatchPointsScore card = simulatedPlayers.Find(row.Id) is { } rival
            ? CardOf(rival)
            : store.Get<MatchPlayer>(row.Id).Score;
        card.PointsToday = isToday ? (int)row.Score : 0;
        return card;
    }

    static MatchPointsScore CardOf(SimulatedPlayer rival) =>
        new()
        {
            PlayerId = rival.Id,
            PlayerName = rival.Name,
            CountryCode = rival.Card.CountryCode,
            Avatar = rival.Card.Avatar,
            PlayerLevel = rival.Card.PlayerLevel,
            Points = rival.Card.MatchPoints,
            Badge = MatchPointLevels.BadgeOf(rival.Card.MatchPoints),
            ClanName = rival.Card.ClanName,
            ClanEmblem = rival.Card.ClanEmblem,
            VipLevel = rival.Card.VipLevel,
        };

    public ReadPvPDailyRankingResponse ReadToday(Call call, ReadPvPDailyRankingRequest request)
    {
        string board = seasons.PlausibleDayBoardName(request.LocalDay);
        long PointsOf(SimulatedPlayer rival) => seasons.SimulatedDayPoints(rival, request.LocalDay);
        int place = standings.PlaceOf(board, call.PlayerId, PointsOf);
        Place? ahead = place > 1 ? standings.Top(board, place - 1, PointsOf)[^1] : null;
        string aheadName = "";
        if (ahead != null)
            aheadName = simulatedPlayers.Find(ahead.Id)?.Name ?? store.Get<MatchPlayer>(ahead.Id).Score.PlayerName;
        return new()
        {
            PlaceToday = place,
            PointsToday = (int)(store.ScoreOf(board, call.PlayerId) ?? 0),
            NameAhead = aheadName,
            PointsAhead = (int)(ahead?.Score ?? 0),
        };
    }

    public ReadSeasonStateResponse Read(Call call, ReadSeasonStateRequest request)
    {
        MatchPlayer? player = seasons.Find(call.PlayerId);
        return new()
        {
            OwnScore = player?.Score,
            HasUnclaimedSeason = player?.OldestUnclaimedSeason != null,
            EndedSeason = player?.OldestUnclaimedSeason?.Season ?? 0,
            EndedSeasonPoints = player?.OldestUnclaimedSeason?.Points ?? 0,
            RunningSeason = seasons.Season.Number,
            SeasonEndTime = ServerClock.ToMilliseconds(seasons.Season.End),
        };
    }

    /// <summary>
    /// Pays the rewards of one past season. Repeated requests with the same mark get the same answer.
    /// </summary>
    public ClaimPVPSeasonResponse Claim(Call call, ClaimPVPSeasonRequest request)
    {
        if (seasons.Find(call.PlayerId) is not { } player || request.ClaimId == 0)
            return new();
        EndedSeason? ended = player.EndedSeasons.Find(ended => ended.ClaimId == request.ClaimId);
        if (ended == null && player.OldestUnclaimedSeason is { } owed)
        {
            ended = owed;
            owed.IsUnclaimed = false;
            owed.ClaimId = request.ClaimId;
            seasons.SetPoints(call.PlayerId, player, player.Score.Points);
            store.Put(call.PlayerId, player);
        }
        if (ended == null)
            return new();
        return new()
        {
            IsClaimed = true,
            ClaimedSeason = ended.Season,
            RunningSeason = player.Season,
            OldPoints = ended.Points,
            NewPoints = player.Score.Points,
            PointChange = player.Score.Points - ended.Points,
        };
    }

    const int SimulatedPastSeasons = 3;

    public ReadPvPSeasonHistoryResponse ReadPastSeasons(Call call, ReadPvPSeasonHistoryRequest request)
    {
        if (simulatedPlayers.Find(request.PlayerId) is { } rival)
        {
            int last = seasons.Season.Number - 1;
            return new()
            {
                PointsBySeason =
                [
                    .. Enumerable.Range(0, Math.Min(SimulatedPastSeasons, last)).Select(rival.PastSeasonPoints),
                ],
                Seasons = [.. Enumerable.Range(0, Math.Min(SimulatedPastSeasons, last)).Select(back => last - back)],
            };
        }
        List<EndedSeason> ended =
            seasons.Find(request.PlayerId == "" ? call.PlayerId : request.PlayerId)?.EndedSeasons ?? [];
        return new()
        {
            PointsBySeason = [.. ended.Select(static season => season.Points)],
            Seasons = [.. ended.Select(static season => season.Season)],
        };
    }
}
