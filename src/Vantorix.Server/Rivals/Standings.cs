namespace Vantorix.Server;

/// <summary>
/// Boards on which made-up players stand among the real ones. Their scores are not stored but told by a rule. Whom the operator
/// keeps off the boards has no place there, and takes none from others.
/// </summary>
public sealed class Standings(Store store, RivalBook rivals, Bans bans)
{
    /// <summary>Best first. Who has no points yet is left out.</summary>
    public IReadOnlyList<Place> Top(string board, int count, Func<Rival, long> rivalScore)
    {
        HashSet<string> unseen = bans.OffBoards;
        return [.. store.Top(board, count + unseen.Count).Where(place => !unseen.Contains(place.Id)).Concat(Rivals(rivalScore)).OrderByDescending(static p => p.Score).Take(count)];
    }

    public int Count(string board, Func<Rival, long> rivalScore) =>
        store.CountFrom(board, 1) - bans.OffBoards.Count(id => store.ScoreOf(board, id) > 0) + Rivals(rivalScore).Count();

    /// <summary>From 1; 0 for who is not on the board.</summary>
    public int PlaceOf(string board, string id, Func<Rival, long> rivalScore)
    {
        HashSet<string> unseen = bans.OffBoards;
        if (unseen.Contains(id) || store.ScoreOf(board, id) is not { } score)
            return 0;
        int place = store.PlaceOf(board, id);
        return place - unseen.Count(other => store.PlaceOf(board, other) is > 0 and var before && before < place) + Rivals(rivalScore).Count(r => r.Score > score);
    }

    /// <summary>Of one who is made up: behind all real ones that have as much.</summary>
    public int PlaceOf(string board, Rival rival, Func<Rival, long> rivalScore)
    {
        long score = rivalScore(rival);
        Place[] madeUp = [.. Rivals(rivalScore)];
        return 1 + store.CountFrom(board, score) - bans.OffBoards.Count(other => store.ScoreOf(board, other) >= score)
            + madeUp.Count(r => r.Score > score) + madeUp.TakeWhile(r => r.Id != rival.Id).Count(r => r.Score == score);
    }

    /// <summary>How many have that much or more.</summary>
    public int CountFrom(string board, long score, Func<Rival, long> rivalScore) =>
        store.CountFrom(board, score) - bans.OffBoards.Count(other => store.ScoreOf(board, other) >= score) + Rivals(rivalScore).Count(r => r.Score >= score);

    IEnumerable<Place> Rivals(Func<Rival, long> score) => rivals.All.Select(r => new Place(r.Id, score(r))).Where(static p => p.Score > 0);
}
