using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A save that its player gave up for another one.</summary>
[StoredAs("ReplacedGame")]
public sealed class ReplacedSave
{
    [JsonPropertyName("game")]
    public PlayerSave Save = new();
}

/// <summary>
/// A player sometimes has to choose between the save on the server and the one on his device. This keeps the save that
/// he gives up. The operator can restore it within a month.
/// </summary>
public sealed class ReplacedSaves(Store store, ServerClock clock)
{
    static readonly TimeSpan RestorePeriod = TimeSpan.FromDays(30);

    /// <summary>
    /// Returns the key under which a device's save is kept as long as the player still has to choose. Given up saves
    /// have his id as their key.
    /// </summary>
    public static string GetPendingKey(string playerId) => "refused/" + playerId;

    PlayerSave? Find(string key) => store.Find<ReplacedSave>(key)?.Save;

    /// <summary>Returns by how many characters the stored data grows if the save is kept under this key.</summary>
    public int CalculateGrowth(PlayerSave save, string key) =>
        save.ProgressJson.Length - (Find(key)?.ProgressJson.Length ?? 0);

    /// <summary>
    /// Keeps a device's save while the player has to choose, because the device may not have it afterwards.
    /// </summary>
    public void KeepUntilChosen(SaveOrigins origins, PlayerSave refused)
    {
        string key = GetPendingKey(refused.PlayerId);
        if (Find(key) is { } earlier)
        {
            // The save of an earlier conflict is about to be overwritten. Keep that one too if it comes from another
            // device, where the player may still have to choose, or if it has got further than this one.
            bool isFromOtherDevice = earlier.InstallationId != refused.InstallationId;
            bool isFurther = earlier.CampaignLevel > refused.CampaignLevel;
            if (isFromOtherDevice || isFurther)
                Keep(origins, earlier);
        }
        store.Put(key, new ReplacedSave { Save = refused });
    }

    /// <summary>
    /// Ends a player's choice. Returns the save that he gives up by continuing with the chosen one, or null if there
    /// was nothing to choose.
    /// </summary>
    /// <param name="stored">The save that the server has stored until now.</param>
    public PlayerSave? TakeGivenUp(PlayerSave chosen, PlayerSave stored)
    {
        string key = GetPendingKey(stored.PlayerId);
        PlayerSave? refused = Find(key);
        if (refused?.InstallationId != chosen.InstallationId)
            refused = null;
        if (refused != null)
            store.Delete<ReplacedSave>(key);
        // The game continues with its own save, so the player gives up the one on the server.
        bool hasKeptOwnSave = chosen.PossessionsDigest == refused?.PossessionsDigest;
        bool isLowerLevel =
            chosen.PossessionsDigest != stored.PossessionsDigest && chosen.CampaignLevel < stored.CampaignLevel;
        return hasKeptOwnSave || isLowerLevel ? stored : refused;
    }

    /// <summary>Keeps a save that was given up, unless one with a higher level is being kept already.</summary>
    public void Keep(SaveOrigins origins, PlayerSave save)
    {
        if (IsKept(origins) && Find(save.PlayerId)?.CampaignLevel > save.CampaignLevel)
            return;
        store.Put(save.PlayerId, new ReplacedSave { Save = save });
        origins.LastReplacementTime = clock.UtcNow;
    }

    /// <summary>
    /// Whether the kept save can still be restored. It is not deleted when it expires, but only when another one
    /// replaces it, because the clock may be set back again.
    /// </summary>
    bool IsKept(SaveOrigins origins) => clock.UtcNow - origins.LastReplacementTime <= RestorePeriod;

    /// <summary>
    /// Swaps the current save and the one that was given up, so that a second call undoes the first. Returns null if
    /// there is no other save.
    /// </summary>
    public PlayerSave? Restore(string playerId)
    {
        SaveOrigins origins = store.Get<SaveOrigins>(playerId);
        if (Find(GetPendingKey(playerId)) is { } waiting)
            Keep(origins, waiting);
        store.Delete<ReplacedSave>(GetPendingKey(playerId));
        if (
            !IsKept(origins)
            || Find(playerId) is not { } restored
            || store.Find<PlayerSave>(playerId) is not { } current
        )
            return null;
        // This makes it look like a save of another device, so that the game has to adopt it.
        restored.Version = current.Version + 1;
        restored.InstallationId = SupportDesk.Installation;
        restored.SaveNumber = 0;
        store.Put(playerId, restored);
        store.Put(playerId, new ReplacedSave { Save = current });
        origins.LastReplacementTime = clock.UtcNow;
        store.Put(playerId, origins);
        return restored;
    }
}
