namespace Vantorix.Server;

/// <summary>A game that its player gave up for another one.</summary>
public sealed class ReplacedGame
{
    public SavedDataVersioned game = new();
}

/// <summary>
/// Of two games one goes on, and a press ends the other: the one that was stored, or the one that a device came with. Whoever
/// regrets it within a month gets it back from the owner.
/// </summary>
public sealed class ReplacedGames(Store store, ServerClock clock)
{
    static readonly TimeSpan Kept = TimeSpan.FromDays(30);

    /// <summary>The place of what a device came with that has still to choose.</summary>
    public static string Refused(string player) => "refused/" + player;

    SavedDataVersioned? Find(string place) => store.Find<ReplacedGame>(place)?.game;

    /// <summary>How much longer the state becomes by keeping it there.</summary>
    public int GrowthBy(SavedDataVersioned game, string place) => game.data.Length - (Find(place)?.data.Length ?? 0);

    /// <summary>After the choice its device may not have it any more.</summary>
    public void Hold(SaveOrigins origins, SavedDataVersioned refused)
    {
        // Either another device waits for its choice too, or this one has chosen and met a third game.
        if (Find(Refused(refused.id)) is { } before && (before.inst != refused.inst || before.lv > refused.lv))
            Keep(origins, before);
        store.Put(Refused(refused.id), new ReplacedGame { game = refused });
    }

    /// <summary>What the player has given up if he goes on with that one. None if he had no choice.</summary>
    public SavedDataVersioned? OtherThan(SavedDataVersioned chosen, SavedDataVersioned kept)
    {
        SavedDataVersioned? refused = Find(Refused(kept.id)) is { } held && held.inst == chosen.inst ? held : null;
        if (refused != null)
            store.Delete<ReplacedGame>(Refused(kept.id));
        return chosen.have == refused?.have || chosen.have != kept.have && chosen.lv < kept.lv ? kept : refused;
    }

    /// <summary>A game that was further stays, whatever little one is given up after it.</summary>
    public void Keep(SaveOrigins origins, SavedDataVersioned game)
    {
        if (IsKept(origins) && Find(game.id)?.lv > game.lv)
            return;
        store.Put(game.id, new ReplacedGame { game = game });
        origins.replaced = clock.UtcNow;
    }

    /// <summary>What is older lies there until the next one comes: the clock may only run ahead for a while.</summary>
    bool IsKept(SaveOrigins origins) => clock.UtcNow - origins.replaced <= Kept;

    /// <summary>The two change places, so that the same again takes it back. None if there is no other.</summary>
    public SavedDataVersioned? GiveBack(string player)
    {
        SaveOrigins origins = store.Get<SaveOrigins>(player);
        if (Find(Refused(player)) is { } waiting)
            Keep(origins, waiting);
        store.Delete<ReplacedGame>(Refused(player));
        if (!IsKept(origins) || Find(player) is not { } back || store.Find<SavedDataVersioned>(player) is not { } now)
            return null;
        (back.version, back.inst, back.step) = (now.version + 1, SupportDesk.Installation, 0);
        store.Put(player, back);
        store.Put(player, new ReplacedGame { game = now });
        origins.replaced = clock.UtcNow;
        store.Put(player, origins);
        return back;
    }
}
