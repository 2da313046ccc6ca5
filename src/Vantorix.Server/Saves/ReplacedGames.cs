namespace Vantorix.Server;

/// <summary>A save that its player gave up for another one.</summary>
public sealed class ReplacedGame
{
    public SavedDataVersioned game = new();
}

/// <summary>
/// When a player has to choose between his stored save and the one on a device, this keeps the other one. The owner can
/// restore it within a month.
/// </summary>
public sealed class ReplacedGames(Store store, ServerClock clock)
{
    static readonly TimeSpan RestorePeriod = TimeSpan.FromDays(30);

    /// <summary>Key of a device's save while the player still has to choose.</summary>
    public static string PendingKeyOf(string player) => "refused/" + player;

    SavedDataVersioned? Find(string key) => store.Find<ReplacedGame>(key)?.game;

    /// <summary>Returns by how many characters the stored data grows if the save is kept under this key.</summary>
    public int GrowthBy(SavedDataVersioned game, string key) => game.data.Length - (Find(key)?.data.Length ?? 0);

    /// <summary>
    /// Keeps a device's save while the player has to choose, because the device may not have it afterwards.
    /// </summary>
    public void KeepUntilChosen(SaveOrigins origins, SavedDataVersioned refused)
    {
        // Either another device is waiting for its choice too, or this one has chosen already and then met a third
        // save.
        if (Find(PendingKeyOf(refused.id)) is { } earlier && (earlier.inst != refused.inst || earlier.lv > refused.lv))
            Keep(origins, earlier);
        store.Put(PendingKeyOf(refused.id), new ReplacedGame { game = refused });
    }

    /// <summary>
    /// Returns the save that the player gives up by continuing with the chosen one, or null if he had no choice.
    /// </summary>
    public SavedDataVersioned? FindGivenUp(SavedDataVersioned chosen, SavedDataVersioned kept)
    {
        SavedDataVersioned? refused = Find(PendingKeyOf(kept.id));
        if (refused?.inst != chosen.inst)
            refused = null;
        if (refused != null)
            store.Delete<ReplacedGame>(PendingKeyOf(kept.id));
        bool isRefusedSave = chosen.have == refused?.have;
        bool isLowerLevel = chosen.have != kept.have && chosen.lv < kept.lv;
        return isRefusedSave || isLowerLevel ? kept : refused;
    }

    /// <summary>Keeps a save that was given up, unless one with a higher level is being kept already.</summary>
    public void Keep(SaveOrigins origins, SavedDataVersioned game)
    {
        if (IsKept(origins) && Find(game.id)?.lv > game.lv)
            return;
        store.Put(game.id, new ReplacedGame { game = game });
        origins.replaced = clock.UtcNow;
    }

    /// <summary>
    /// Whether the kept save can still be restored. An expired one is not deleted until another replaces it, because
    /// the clock may run ahead only for a while.
    /// </summary>
    bool IsKept(SaveOrigins origins) => clock.UtcNow - origins.replaced <= RestorePeriod;

    /// <summary>
    /// Swaps the current save and the one that was given up, so that a second call undoes the first. Returns null if
    /// there is no other save.
    /// </summary>
    public SavedDataVersioned? Restore(string player)
    {
        SaveOrigins origins = store.Get<SaveOrigins>(player);
        if (Find(PendingKeyOf(player)) is { } waiting)
            Keep(origins, waiting);
        store.Delete<ReplacedGame>(PendingKeyOf(player));
        if (
            !IsKept(origins)
            || Find(player) is not { } restored
            || store.Find<SavedDataVersioned>(player) is not { } current
        )
            return null;
        restored.version = current.version + 1;
        restored.inst = SupportDesk.Installation;
        restored.step = 0;
        store.Put(player, restored);
        store.Put(player, new ReplacedGame { game = current });
        origins.replaced = clock.UtcNow;
        store.Put(player, origins);
        return restored;
    }
}
