namespace Vantorix.Server;

/// <summary>A game that its player gave up for another one.</summary>
public sealed class ReplacedGame
{
    public SavedDataVersioned game = new();
}

/// <summary>One press on another device ends a game for all of them. Whoever regrets it within a month gets it back from the owner.</summary>
public sealed class ReplacedGames(Store store, ServerClock clock)
{
    static readonly TimeSpan Kept = TimeSpan.FromDays(30);

    /// <summary>How much longer the state becomes by keeping it.</summary>
    public int GrowthBy(SavedDataVersioned before) => before.data.Length - (store.Find<ReplacedGame>(before.id)?.game.data.Length ?? 0);

    /// <summary>A game that was further stays, whatever little one is given up after it.</summary>
    public void Keep(SaveOrigins origins, SavedDataVersioned before, SavedDataVersioned next)
    {
        if (origins.replaced != null && (next.lv >= before.lv || store.Find<ReplacedGame>(before.id)?.game.lv > before.lv))
            return;
        store.Put(before.id, new ReplacedGame { game = before });
        origins.replaced = clock.UtcNow;
    }

    public void ForgetOld(SaveOrigins origins, string player)
    {
        if (!(clock.UtcNow - origins.replaced > Kept))
            return;
        store.Delete<ReplacedGame>(player);
        origins.replaced = null;
    }

    /// <summary>The two change places, so that the same again takes it back. None if there is no other.</summary>
    public SavedDataVersioned? GiveBack(string player)
    {
        if (store.Find<ReplacedGame>(player)?.game is not { } back || store.Find<SavedDataVersioned>(player) is not { } now)
            return null;
        (back.version, back.inst, back.step) = (now.version + 1, SupportDesk.Installation, 0);
        store.Put(player, back);
        store.Put(player, new ReplacedGame { game = now });
        return back;
    }
}
