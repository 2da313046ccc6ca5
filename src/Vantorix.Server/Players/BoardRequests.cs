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
    const string EndlessBoard = "endless";
    const int MaxRows = 100;
    const int MaxBeatenPercent = 99;

    /// <summary>Stands for the place of a player who is not on the leaderboard of the world or a country.</summary>
    const string NoPlace = "--";

    /// <summary>Returns the name of a country's leaderboard or, without a country, of the world leaderboard.</summary>
    static string GetBoardName(string country = "") => "world" + country;

    /// <summary>
    /// Stores a player's card, and updates his places on the leaderboards of the world and his country.
    /// </summary>
    public UpdatePlayerCardResponse UpdateCard(Sender sender, UpdatePlayerCardRequest request)
    {
        if (request.Card == null)
            throw new Refusal(ReplyStatus.Refused);
        PlayerCard? old = cards.Find(sender.PlayerId);
        string oldCountry = old?.CountryCode ?? "";
        PlayerCard card = cards.StoreCard(sender.PlayerId, request.Card, old);
        store.SetScore(GetBoardName(), sender.PlayerId, card.WorldScore);
        if (oldCountry != "" && oldCountry != card.CountryCode)
            store.RemoveScore(GetBoardName(oldCountry), sender.PlayerId);
        if (card.CountryCode != "")
            store.SetScore(GetBoardName(card.CountryCode), sender.PlayerId, card.WorldScore);
        return new();
    }

    public ReadLeaderboardResponse ReadLeaderboard(Sender sender, ReadLeaderboardRequest request)
    {
        string country = request.IsForAllCountries ? "" : request.CountryCode;
        int rowCount = Math.Clamp(request.RowCount, 1, MaxRows);
        return new()
        {
            Rows = GetCards(
                standings.GetTopPlaces(GetBoardName(country), rowCount, simulated => GetWorldScore(simulated, country))
            ),
            OwnPlace = GetPlaceText(sender.PlayerId, country),
            OwnCard = cards.Find(sender.PlayerId),
        };
    }

    /// <summary>Returns the players with the given ids or, without ids, those whom the caller follows.</summary>
    public ReadLeaderboardResponse ReadFriends(Sender sender, ReadFriendLeaderboardRequest request)
    {
        IEnumerable<string> ids =
            request.FriendIds.Count > 0 ? request.FriendIds : store.Get<FriendRecord>(sender.PlayerId).Follows;
        return new()
        {
            Rows =
            [
                .. ids.Distinct()
                    .Take(FriendRecord.MaxFollows)
                    .Select(cards.Find)
                    .OfType<PlayerCard>()
                    .OrderByDescending(static card => card.WorldScore)
                    .Take(MaxRows),
            ],
            OwnPlace = GetPlaceText(sender.PlayerId, ""),
            OwnCard = cards.Find(sender.PlayerId),
        };
    }

    public ReadPlayerCardResponse ReadCard(Sender sender, ReadPlayerCardRequest request)
    {
        if (cards.Find(request.PlayerId) is not { } card)
            throw new Refusal(ReplyStatus.Refused);
        return new()
        {
            Card = card,
            WorldPlace = GetPlaceText(card.Id, ""),
            CountryPlace = card.CountryCode == "" ? NoPlace : GetPlaceText(card.Id, card.CountryCode),
        };
    }

    /// <summary>
    /// Returns the percentage of players who have not passed this level, or who have fewer match points. It never
    /// reaches 100, because the winner himself is one of them.
    /// </summary>
    public ReadBeatenPercentResponse ReadBeatenPercent(Sender sender, ReadBeatenPercentRequest request)
    {
        if (request.MatchPoints > 0)
            return new()
            {
                BeatenPercent = CalculatePercentBelow(
                    seasons.GetBoardName(),
                    request.MatchPoints,
                    static simulated => simulated.Card.MatchPoints
                ),
            };
        // All players who have passed a level have at least the score of the next one, because levels count more than
        // all the rest.
        int nextLevel = Math.Clamp(request.CampaignLevel, 0, PlayerCards.MaxLevel) + 1;
        return new()
        {
            BeatenPercent = CalculatePercentBelow(
                GetBoardName(),
                PlayerProfile.CalculateWorldScore(nextLevel, stars: 0, endlessPoints: 0),
                static simulated => simulated.Card.WorldScore
            ),
        };
    }

    /// <summary>Returns the percentage of players with a lower score, among those who have any.</summary>
    int CalculatePercentBelow(string board, long score, Func<SimulatedPlayer, long> simulatedScore)
    {
        const int LowestScore = 1;
        int playerCount = standings.CountAtLeast(board, LowestScore, simulatedScore);
        int countBelow = playerCount - standings.CountAtLeast(board, score, simulatedScore);
        return Math.Min(MaxBeatenPercent, 100 * countBelow / Math.Max(1, playerCount));
    }

    /// <summary>
    /// Stores the player's own points, and returns the leaderboard. Only players with a card are listed.
    /// </summary>
    public ReadEndlessLeaderboardResponse ReadEndless(Sender sender, ReadEndlessLeaderboardRequest request)
    {
        if (request.Points > 0 && cards.Find(sender.PlayerId) != null)
            store.SetScore(EndlessBoard, sender.PlayerId, Math.Min(request.Points, PlayerCards.MaxEndlessPoints));
        int place = standings.GetPlace(EndlessBoard, sender.PlayerId, static simulated => simulated.Card.EndlessPoints);
        return new()
        {
            Rows =
            [
                .. standings
                    .GetTopPlaces(
                        EndlessBoard,
                        Math.Clamp(request.RowCount, 1, MaxRows),
                        static simulated => simulated.Card.EndlessPoints
                    )
                    .Select(CreateRow)
                    .OfType<PointTotal>(),
            ],
            // The game shows this place only if it is a number.
            OwnPlace = place == 0 ? "" : place.ToString(CultureInfo.InvariantCulture),
            PlayerCount = standings.Count(EndlessBoard, static simulated => simulated.Card.EndlessPoints),
        };
    }

    PointTotal? CreateRow(Place place) =>
        cards.Find(place.Id) is { } card
            ? new()
            {
                Id = place.Id,
                PlayerId = place.Id,
                Name = card.Name,
                CountryCode = card.CountryCode,
                Avatar = card.Avatar,
                Score = (int)place.Score,
            }
            : null;

    static long GetWorldScore(SimulatedPlayer simulated, string country) =>
        country == "" || simulated.Card.CountryCode == country ? simulated.Card.WorldScore : 0;

    /// <summary>Returns a player's place, or <see cref="NoPlace"/> if he is not on the leaderboard.</summary>
    /// <param name="country">Country code, or an empty text for the whole world.</param>
    string GetPlaceText(string id, string country)
    {
        long GetScore(SimulatedPlayer simulated) => GetWorldScore(simulated, country);
        int place = simulatedPlayers.Find(id) is { } simulatedPlayer
            ? standings.GetSimulatedPlace(GetBoardName(country), simulatedPlayer, GetScore)
            : standings.GetPlace(GetBoardName(country), id, GetScore);
        return place == 0 ? NoPlace : place.ToString(CultureInfo.InvariantCulture);
    }

    List<PlayerCard> GetCards(IEnumerable<Place> places) =>
        [.. places.Select(place => cards.Find(place.Id)).OfType<PlayerCard>()];
}
