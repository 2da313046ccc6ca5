namespace Vantorix.Server;

/// <summary>
/// Leaderboards that mix simulated players with real ones. Players who are banned from leaderboards are left out, and
/// those behind them move up. The scores of simulated players are not stored, so each method needs a function that
/// calculates them. A simulated player without points is not on the leaderboard.
/// </summary>
public sealed class Standings(Store store, SimulatedPlayers simulatedPlayers, Bans bans)
{
    /// <summary>Returns the first places, best first.</summary>
    public IReadOnlyList<Place> GetTopPlaces(string board, int count, Func<SimulatedPlayer, long> simulatedScore)
    {
        HashSet<string> hiddenIds = bans.HiddenFromBoards;
        return
        [
            .. store
                .GetTopPlaces(board, count + hiddenIds.Count)
                .Where(place => !hiddenIds.Contains(place.Id))
                .Concat(GetSimulatedPlaces(simulatedScore))
                .OrderByDescending(static place => place.Score)
                .Take(count),
        ];
    }

    /// <summary>Returns how many players are on the leaderboard.</summary>
    public int Count(string board, Func<SimulatedPlayer, long> simulatedScore) =>
        CountAtLeast(board, score: 1, simulatedScore);

    /// <summary>Returns how many players have at least this score.</summary>
    public int CountAtLeast(string board, long score, Func<SimulatedPlayer, long> simulatedScore) =>
        CountRealAtLeast(board, score) + GetSimulatedPlaces(simulatedScore).Count(other => other.Score >= score);

    /// <summary>Returns how many real players have at least this score, without those who are hidden.</summary>
    int CountRealAtLeast(string board, long score) =>
        store.CountAtLeast(board, score) - bans.HiddenFromBoards.Count(id => store.FindScore(board, id) >= score);

    /// <summary>Returns the place of a real player from 1, or 0 if he is not on the leaderboard.</summary>
    public int GetPlace(string board, string id, Func<SimulatedPlayer, long> simulatedScore)
    {
        HashSet<string> hiddenIds = bans.HiddenFromBoards;
        if (hiddenIds.Contains(id) || store.FindScore(board, id) is not { } score)
            return 0;
        int placeAmongReal = store.GetPlace(board, id);
        int hiddenAhead = hiddenIds
            .Select(hiddenId => store.GetPlace(board, hiddenId))
            .Count(place => place > 0 && place < placeAmongReal);
        int simulatedAhead = GetSimulatedPlaces(simulatedScore).Count(other => other.Score > score);
        return placeAmongReal - hiddenAhead + simulatedAhead;
    }

    /// <summary>Returns the place of a simulated player, behind all real players with the same score.</summary>
    public int GetSimulatedPlace(string board, SimulatedPlayer simulated, Func<SimulatedPlayer, long> simulatedScore)
    {
        long score = simulatedScore(simulated);
        Place[] simulatedPlaces = [.. GetSimulatedPlaces(simulatedScore)];
        int simulatedAhead = simulatedPlaces.Count(other => other.Score > score);
        // Simulated players with the same score are sorted as in the list.
        int equalAhead = simulatedPlaces
            .TakeWhile(other => other.Id != simulated.Id)
            .Count(other => other.Score == score);
        return 1 + CountRealAtLeast(board, score) + simulatedAhead + equalAhead;
    }

    IEnumerable<Place> GetSimulatedPlaces(Func<SimulatedPlayer, long> score) =>
        simulatedPlayers
            .All.Select(simulated => new Place(simulated.Id, score(simulated)))
            .Where(static place => place.Score > 0);
}
