namespace Vantorix.Server;

/// <summary>
/// Leaderboards that mix simulated players with real ones. Scores of simulated players are calculated, not stored.
/// Players banned from leaderboards are left out, and the others move up.
/// </summary>
public sealed class Standings(Store store, SimulatedPlayers rivals, Bans bans)
{
    /// <summary>Best first, without players who have no points.</summary>
    public IReadOnlyList<Place> Top(string board, int count, Func<SimulatedPlayer, long> rivalScore)
    {
        HashSet<string> unseen = bans.HiddenFromBoards;
        return
        [
            .. store
                .Top(board, count + unseen.Count)
                .Where(place => !unseen.Contains(place.Id))
                .Concat(Rivals(rivalScore))
                .OrderByDescending(static p => p.Score)
                .Take(count),
        ];
    }

    public int Count(string board, Func<SimulatedPlayer, long> rivalScore) =>
        store.CountFrom(board, 1)
        - bans.HiddenFromBoards.Count(id => store.ScoreOf(board, id) > 0)
        + Rivals(rivalScore).Count();

    /// <summary>Returns the place from 1, or 0 if the player is not on the leaderboard.</summary>
    public int PlaceOf(string board, string id, Func<SimulatedPlayer, long> rivalScore)
    {
        HashSet<string> unseen = bans.HiddenFromBoards;
        if (unseen.Contains(id) || store.ScoreOf(board, id) is not { } score)
            return 0;
        int place = store.PlaceOf(board, id);
        return place
            - unseen.Count(other => store.PlaceOf(board, other) is > 0 and var before && before < place)
            + Rivals(rivalScore).Count(r => r.Score > score);
    }

    /// <summary>Returns the place of a simulated player, behind all real players with the same score.</summary>
    public int PlaceOf(string board, SimulatedPlayer rival, Func<SimulatedPlayer, long> rivalScore)
    {
        long score = rivalScore(rival);
        Place[] madeUp = [.. Rivals(rivalScore)];
        return 1
            + store.CountFrom(board, score)
            - bans.HiddenFromBoards.Count(other => store.ScoreOf(board, other) >= score)
            + madeUp.Count(r => r.Score > score)
            + madeUp.TakeWhile(r => r.Id != rival.Id).Count(r => r.Score == score);
    }

    /// <summary>Returns how many players have at least this score.</summary>
    public int CountFrom(string board, long score, Func<SimulatedPlayer, long> rivalScore) =>
        store.CountFrom(board, score)
        - bans.HiddenFromBoards.Count(other => store.ScoreOf(board, other) >= score)
        + Rivals(rivalScore).Count(r => r.Score >= score);

    IEnumerable<Place> Rivals(Func<SimulatedPlayer, long> score) =>
        rivals.All.Select(r => new Place(r.Id, score(r))).Where(static p => p.Score > 0);
}
