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
        store.CountAtLeast(board, 1)
        - bans.HiddenFromBoards.Count(id => store.FindScore(board, id) > 0)
        + GetSimulatedPlaces(simulatedScore).Count();

    /// <summary>Returns the place from 1, or 0 if the player is not on the leaderboard.</summary>
    public int GetPlace(string board, string id, Func<SimulatedPlayer, long> simulatedScore)
    {
        HashSet<string> hiddenIds = bans.HiddenFromBoards;
        if (hiddenIds.Contains(id) || store.FindScore(board, id) is not { } score)
            return 0;
        int place = store.GetPlace(board, id);
        bool IsAhead(string other)
        {
            int otherPlace = store.GetPlace(board, other);
            return otherPlace > 0 && otherPlace < place;
        }
        int simulatedAhead = GetSimulatedPlaces(simulatedScore).Count(other => other.Score > score);
        return place - hiddenIds.Count(IsAhead) + simulatedAhead;
    }

    /// <summary>Returns the place of a simulated player, behind all real players with the same score.</summary>
    public int GetPlace(string board, SimulatedPlayer simulated, Func<SimulatedPlayer, long> simulatedScore)
    {
        long score = simulatedScore(simulated);
        Place[] simulatedPlaces = [.. GetSimulatedPlaces(simulatedScore)];
        int realAhead =
            store.CountAtLeast(board, score)
            - bans.HiddenFromBoards.Count(other => store.FindScore(board, other) >= score);
        int simulatedAhead =
            simulatedPlaces.Count(other => other.Score > score)
            + simulatedPlaces.TakeWhile(other => other.Id != simulated.Id).Count(other => other.Score == score);
        return 1 + realAhead + simulatedAhead;
    }

    /// <summary>Returns how many players have at least this score.</summary>
    public int CountAtLeast(string board, long score, Func<SimulatedPlayer, long> simulatedScore) =>
        store.CountAtLeast(board, score)
        - bans.HiddenFromBoards.Count(other => store.FindScore(board, other) >= score)
        + GetSimulatedPlaces(simulatedScore).Count(other => other.Score >= score);

    IEnumerable<Place> GetSimulatedPlaces(Func<SimulatedPlayer, long> score) =>
        simulatedPlayers
            .All.Select(simulated => new Place(simulated.Id, score(simulated)))
            .Where(static place => place.Score > 0);
}
