using System.Globalization;

namespace Vantorix.Server;

/// <summary>Requests for the world and country leaderboards, and for the player cards behind their rows.</summary>
public sealed class BoardRequests(
    Store store,
    Standings standings,
    PlayerCards cards,
    SimulatedPlayers simulatedPlayers,
    SeasonScores seasons
) : Requests
{
    const string World = "world";
    const string Endless = "endless";
    const int MaxRows = 100;

    public UpdateLeaderboardResponse Update(Call call, UpdateLeaderboardRequest request)
    {
        if (request.score == null)
            throw new Refusal(ReplyStatus.Refused);
        UserScore? old = cards.Find(call.Id);
        string oldCountry = old?.idCountry ?? "";
        UserScore card = cards.Put(call.Id, request.score, old);
        store.SetScore(World, call.Id, card.a);
        if (oldCountry != "" && oldCountry != card.idCountry)
            store.RemoveScore(World + oldCountry, call.Id);
        if (card.idCountry != "")
            store.SetScore(World + card.idCountry, call.Id, card.a);
        return new();
    }

    public QueryLeaderboardResponse Query(Call call, QueryLeaderboardRequest request)
    {
        string country = request.global ? "" : request.idCountry;
        return new()
        {
            records = Rows(
                standings.Top(World + country, Math.Clamp(request.size, 1, MaxRows), r => Score(r, country))
            ),
            rank = Rank(call.Id, country),
            mine = cards.Find(call.Id),
        };
    }

    /// <summary>Returns the players with the given ids or, without ids, those whom the caller follows.</summary>
    public QueryLeaderboardResponse QueryFriends(Call call, QueryLeaderboardFriendRequest request) =>
        new()
        {
            records =
            [
                .. (request.fId.Count > 0 ? request.fId : store.Get<FriendBook>(call.Id).follows.ToList())
                    .Distinct()
                    .Take(FriendBook.MaxFollows)
                    .Select(cards.Find)
                    .OfType<UserScore>()
                    .OrderByDescending(static f => f.a)
                    .Take(MaxRows),
            ],
            rank = Rank(call.Id, ""),
            mine = cards.Find(call.Id),
        };

    public GetUserScoreResponse Card(Call call, GetUserScoreRequest request)
    {
        if (cards.Find(request.id) is not { } user)
            throw new Refusal(ReplyStatus.Refused);
        return new()
        {
            user = user,
            rankGlobal = Rank(user.k, ""),
            rankCountry = user.idCountry == "" ? "--" : Rank(user.k, user.idCountry),
        };
    }

    /// <summary>
    /// Returns the percentage of players who have not passed this level, or who have fewer match points. It never
    /// reaches 100, because the winner himself is one of them.
    /// </summary>
    public ReadBeatenResponse ReadBeaten(Call call, ReadBeatenRequest request)
    {
        if (request.points > 0)
            return new()
            {
                beaten = PercentBelow(seasons.BoardOf(), request.points, static rival => rival.Card.pvpPoint),
            };
        int nextLevel = Math.Clamp(request.level, 0, PlayerCards.MaxLevel) + 1;
        return new() { beaten = PercentBelow(World, User.ScoreOf(nextLevel, 0, 0), static rival => rival.Card.a) };
    }

    int PercentBelow(string board, long score, Func<SimulatedPlayer, long> simulatedScore)
    {
        int players = standings.CountFrom(board, 1, simulatedScore);
        int below = players - standings.CountFrom(board, score, simulatedScore);
        return Math.Min(99, 100 * below / Math.Max(1, players));
    }

    /// <summary>Only players with a card can be listed.</summary>
    public ReadTopEndlessResponse ReadEndless(Call call, ReadTopEndlessRequest request)
    {
        if (request.points > 0 && cards.Find(call.Id) != null)
            store.SetScore(Endless, call.Id, Math.Min(request.points, PlayerCards.MaxEndlessPoints));
        int place = standings.PlaceOf(Endless, call.Id, static rival => rival.Card.b);
        return new()
        {
            records =
            [
                .. standings
                    .Top(Endless, Math.Clamp(request.size, 1, MaxRows), static rival => rival.Card.b)
                    .Select(RowOf)
                    .OfType<TournamentAllScore>(),
            ],
            rank = place == 0 ? "" : place.ToString(CultureInfo.InvariantCulture),
            players = standings.Count(Endless, static rival => rival.Card.b),
        };
    }

    TournamentAllScore? RowOf(Place place) =>
        cards.Find(place.Id) is { } card
            ? new()
            {
                id = place.Id,
                userId = place.Id,
                nickname = card.n,
                countryCode = card.idCountry,
                ava = card.offlineAvatar,
                score = (int)place.Score,
            }
            : null;

    static long Score(SimulatedPlayer rival, string country) =>
        country == "" || rival.Card.idCountry == country ? rival.Card.a : 0;

    string Rank(string id, string country)
    {
        int place = simulatedPlayers.Find(id) is { } rival
            ? standings.PlaceOf(World + country, rival, r => Score(r, country))
            : standings.PlaceOf(World + country, id, r => Score(r, country));
        return place == 0 ? "--" : place.ToString(CultureInfo.InvariantCulture);
    }

    List<UserScore> Rows(IEnumerable<Place> places) => [.. places.Select(p => cards.Find(p.Id)).OfType<UserScore>()];
}
