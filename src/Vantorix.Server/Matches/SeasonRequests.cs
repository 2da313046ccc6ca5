using System.Globalization;

namespace Vantorix.Server;

/// <summary>Requests for the match leaderboards: of the day, of the season, and of past seasons.</summary>
sealed class SeasonRequests(
    Store store,
    Standings standings,
    SeasonScores seasons,
    SimulatedPlayers simulatedPlayers,
    MatchResults results
) : Requests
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
        PvPUserScore reported = request.score ?? throw new Refusal(ReplyStatus.Refused);
        bool isNew = store.Find<MatchPlayer>(call.Id) == null;
        MatchPlayer player = seasons.Get(call.Id);
        player.Card.id = call.Id;
        player.Card.nickname = PlayerCards.CleanName(reported.nickname, MaxNameLength);
        player.Card.idCountry = reported.idCountry.Length == 2 ? reported.idCountry : "";
        player.Card.clanName = PlayerCards.CleanName(reported.clanName, MaxNameLength);
        player.Card.clanAvatar = Math.Clamp(reported.clanAvatar, -1, 99);
        player.Card.avaOff = Math.Clamp(reported.avaOff, 0, 99);
        player.Card.userLv = Math.Clamp(reported.userLv, 0, 999);
        player.Card.vip = Math.Clamp(reported.vip, 0, 12);
        bool isNewMatch =
            request.match is { Length: > 0 } match && results.WriteChange(call.Id, match, request.change, request.uf);
        int before = player.Card.pvpPoint;
        int after = before + (isNewMatch ? request.change : 0);
        if (isNew)
            seasons.SetPoints(call.Id, player, Math.Min(reported.pvpPoint, seasons.MaxNewcomerPoints));
        else if (request.season == player.Season)
        {
            int highest =
                request.match == ""
                    ? before + results.AttributeRise(call.Id, reported.pvpPoint - before)
                    : Math.Max(before, after);
            seasons.SetPoints(call.Id, player, Math.Min(reported.pvpPoint, highest));
        }
        else if (isNewMatch)
            seasons.SetPoints(call.Id, player, after);
        if (request.day > 0)
            seasons.SetDayPoints(call.Id, player, request.day, reported.pvpD);
        store.Put(call.Id, player);
        return new();
    }

    public QueryPvPLeaderboardResponse Query(Call call, QueryPvPLeaderboardRequest request)
    {
        PvPBadge badge = request.global ? PvPBadge.None : request.badge;
        string board = request.day > 0 ? seasons.DayBoard(request.day) : seasons.BoardOf(badge);
        long PointsOf(SimulatedPlayer rival)
        {
            if (request.day > 0)
                return seasons.SimulatedDayPoints(rival, request.day);
            bool isListed = request.global || MatchLevels.BadgeOf(rival.Card.pvpPoint) == request.badge;
            return isListed ? rival.Card.pvpPoint : 0;
        }
        int place = standings.PlaceOf(board, call.Id, PointsOf);
        return new()
        {
            records =
            [
                .. standings
                    .Top(board, Math.Clamp(request.size, 1, MaxRows), PointsOf)
                    .Select(row => RowOf(row, request.day > 0)),
            ],
            rank = place == 0 ? "--" : place.ToString(CultureInfo.InvariantCulture),
            mine = seasons.Find(call.Id)?.Card,
        };
    }

    PvPUserScore RowOf(Place row, bool isToday)
    {
        PvPUserScore card = simulatedPlayers.Find(row.Id) is { } rival
            ? CardOf(rival)
            : store.Get<MatchPlayer>(row.Id).Card;
        card.pvpD = isToday ? (int)row.Score : 0;
        return card;
    }

    static PvPUserScore CardOf(SimulatedPlayer rival) =>
        new()
        {
            id = rival.Id,
            nickname = rival.Name,
            idCountry = rival.Card.idCountry,
            avaOff = rival.Card.offlineAvatar,
            userLv = rival.Card.userLv,
            pvpPoint = rival.Card.pvpPoint,
            badge = MatchLevels.BadgeOf(rival.Card.pvpPoint),
            clanName = rival.Card.clanName,
            clanAvatar = rival.Card.clanAvatar,
            vip = rival.Card.vip,
        };

    public ReadPvPDailyRankingResponse Today(Call call, ReadPvPDailyRankingRequest request)
    {
        string board = seasons.DayBoard(request.day);
        long PointsOf(SimulatedPlayer rival) => seasons.SimulatedDayPoints(rival, request.day);
        int place = standings.PlaceOf(board, call.Id, PointsOf);
        Place? ahead = place > 1 ? standings.Top(board, place - 1, PointsOf)[^1] : null;
        string aheadName = "";
        if (ahead != null)
            aheadName = simulatedPlayers.Find(ahead.Id)?.Name ?? store.Get<MatchPlayer>(ahead.Id).Card.nickname;
        return new()
        {
            rankD = place,
            pvpD = (int)(store.ScoreOf(board, call.Id) ?? 0),
            ahead = aheadName,
            aheadD = (int)(ahead?.Score ?? 0),
        };
    }

    public ReadPvPUserScoreResponse Read(Call call, ReadPvPUserScoreRequest request)
    {
        MatchPlayer? player = seasons.Find(call.Id);
        return new()
        {
            mine = player?.Card,
            claimable = player?.Owed != null,
            endedSeason = player?.Owed?.Season ?? 0,
            endedPoint = player?.Owed?.Points ?? 0,
            seasonId = seasons.Season.Number,
            tillEndSeasonMs = ServerClock.ToMilliseconds(seasons.Season.End),
        };
    }

    /// <summary>
    /// Pays the rewards of one past season. Repeated requests with the same mark get the same answer.
    /// </summary>
    public ClaimPVPSeasonResponse Claim(Call call, ClaimPVPSeasonRequest request)
    {
        if (seasons.Find(call.Id) is not { } player || request.mark == 0)
            return new();
        EndedSeason? ended = player.Ended.Find(ended => ended.Mark == request.mark);
        if (ended == null && player.Owed is { } owed)
        {
            ended = owed;
            owed.IsOwed = false;
            owed.Mark = request.mark;
            seasons.SetPoints(call.Id, player, player.Card.pvpPoint);
            store.Put(call.Id, player);
        }
        if (ended == null)
            return new();
        return new()
        {
            success = true,
            season = ended.Season,
            current = player.Season,
            oldPoint = ended.Points,
            newPoint = player.Card.pvpPoint,
            change = player.Card.pvpPoint - ended.Points,
        };
    }

    const int SimulatedPastSeasons = 3;

    public ReadPvPSeasonHistoryResponse History(Call call, ReadPvPSeasonHistoryRequest request)
    {
        if (simulatedPlayers.Find(request.player) is { } rival)
        {
            int last = seasons.Season.Number - 1;
            return new()
            {
                point = [.. Enumerable.Range(0, Math.Min(SimulatedPastSeasons, last)).Select(rival.PastSeasonPoints)],
                season = [.. Enumerable.Range(0, Math.Min(SimulatedPastSeasons, last)).Select(back => last - back)],
            };
        }
        List<EndedSeason> ended = seasons.Find(request.player == "" ? call.Id : request.player)?.Ended ?? [];
        return new()
        {
            point = [.. ended.Select(static season => season.Points)],
            season = [.. ended.Select(static season => season.Season)],
        };
    }
}
