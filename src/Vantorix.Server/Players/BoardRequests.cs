using System.Globalization;

namespace Vantorix.Server;

/// <summary>Requests for the world and country leaderboards, and for the player cards behind their rows.</summary>
public sealed class BoardRequests(
    Store store,
    Standings standings,
    PlayerCards cards,
    SimulatedPlayers simulatedPlayers,
    SeasonScores seasons
) : RequestGroup
{
    const string World = "world";
    const string Endless = "endless";
    const int MaxRows = 100;

    public UpdateLeaderboardResponse Update(Call call, UpdateLeaderboardRequest request)
    {
        if (request.Score == null)
            throw new Refusal(ReplyStatus.Refused);
        PlayerScore? old = cards.Find(call.PlayerId);
        string oldCountry = old?.CountryCode ?? "";
        PlayerScore card = cards.Put(call.PlayerId, request.Score, old);
        store.SetScore(World, call.PlayerId, card.WorldScore);
        if (oldCountry != "" && oldCountry != card.CountryCode)
            store.RemoveScore(World + oldCountry, call.PlayerId);
        if (card.CountryCode != "")
            store.SetScore(World + card.CountryCode, call.PlayerId, card.WorldScore);
        return new();
    }

    public QueryLeaderboardResponse Query(Call call, QueryLeaderboardRequest request)
    {
        string country = request.IsForAllCountries ? "" : request.CountryCode;
        return new()
        {
            Records = Rows(
                standings.Top(World + country, Math.Clamp(request.RowCount, 1, MaxRows), r => WorldScoreIn(r, country))
            ),
            OwnPlace = PlaceText(call.PlayerId, country),
            OwnScore = cards.Find(call.PlayerId),
        };
    }

    /// <summary>Returns the players with the given ids or, without ids, those whom the caller follows.</summary>
    public QueryLeaderboardResponse QueryFriends(Call call, QueryFriendLeaderboardRequest request) =>
        new()
        {
            Records =
            [
                .. (
                    request.FriendIds.Count > 0
                        ? request.FriendIds
                        : store.Get<FriendRecord>(call.PlayerId).Follows.ToList()
                )
                    .Distinct()
                    .Take(FriendRecord.MaxFollows)
                    .Select(cards.Find)
                    .OfType<PlayerScore>()
                    .OrderByDescending(static f => f.WorldScore)
                    .Take(MaxRows),
            ],
            OwnPlace = PlaceText(call.PlayerId, ""),
            OwnScore = cards.Find(call.PlayerId),
        };

    public GetUserScoreResponse ReadCard(Call call, GetUserScoreRequest request)
    {
        if (cards.Find(request.PlayerId) is not { } user)
            throw new Refusal(ReplyStatus.Refused);
        return new()
        {
            Player = user,
            GlobalPlace = PlaceText(user.Id, ""),
            CountryPlace = user.CountryCode == "" ? "--" : PlaceText(user.Id, user.CountryCode),
        };
    }

    /// <summary>
    /// Returns the percentage of players who have not passed this level, or who have fewer match points. It never
    /// reaches 100, because the winner himself is one of them.
    /// </summary>
    public ReadBeatenShareResponse ReadBeaten(Call call, ReadBeatenShareRequest request)
    {
        if (request.MatchPoints > 0)
            return new()
            {
                BeatenPercent = PercentBelow(
                    seasons.BoardNameOf(),
                    request.MatchPoints,
                    static rival => rival.Card.MatchPoints
                ),
            };
        int nextLevel = Math.Clamp(request.CampaignLevel, 0, PlayerCards.MaxLevel) + 1;
        return new()
        {
            BeatenPercent = PercentBelow(
                World,
                PlayerProfile.WorldScoreOf(nextLevel, 0, 0),
                static rival => rival.Card.WorldScore
            ),
        };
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
        if (request.Points > 0 && cards.Find(call.PlayerId) != null)
            store.SetScore(Endless, call.PlayerId, Math.Min(request.Points, PlayerCards.MaxEndlessPoints));
        int place = standings.PlaceOf(Endless, call.PlayerId, static rival => rival.Card.EndlessPoints);
        return new()
        {
            Records =
            [
                .. standings
                    .Top(Endless, Math.Clamp(request.RowCount, 1, MaxRows), static rival => rival.Card.EndlessPoints)
                    .Select(RowOf)
                    .OfType<TournamentTotalScore>(),
            ],
            OwnPlace = place == 0 ? "" : place.ToString(CultureInfo.InvariantCulture),
            PlayerCount = standings.Count(Endless, static rival => rival.Card.EndlessPoints),
        };
    }

    TournamentTotalScore? RowOf(Place place) =>
        cards.Find(place.Id) is { } card
            ? new()
            {
                Id = place.Id,
                UserId = place.Id,
                PlayerName = card.Name,
                CountryCode = card.CountryCode,
                Avatar = card.Avatar,
                Score = (int)place.Score,
            }
            : null;

    static long WorldScoreIn(SimulatedPlayer rival, string country) =>
        country == "" || rival.Card.CountryCode == country ? rival.Card.WorldScore : 0;

    string PlaceText(string id, string country)
    {
        int place = simulatedPlayers.Find(id) is { } rival
            ? standings.PlaceOf(World + country, rival, r => WorldScoreIn(r, country))
            : standings.PlaceOf(World + country, id, r => WorldScoreIn(r, country));
        return place == 0 ? "--" : place.ToString(CultureInfo.InvariantCulture);
    }

    List<PlayerScore> Rows(IEnumerable<Place> places) =>
        [.. places.Select(p => cards.Find(p.Id)).OfType<PlayerScore>()];
}
