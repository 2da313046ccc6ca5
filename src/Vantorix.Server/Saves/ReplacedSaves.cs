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
/// Keeps the saves that players give up. The operator can restore them within a month. An example: a player's laptop
/// sends a save with level 30, but the server has one with level 40 from his PC.
/// <list type="number">
/// <item>The server refuses the save with level 30, and sends the other one to the laptop. The player has to choose
/// there. Until he has done so, <see cref="KeepRefusedSave"/> keeps the refused save.</item>
/// <item>The laptop's next save shows which one he has chosen. <see cref="EndConflict"/> returns the other one.</item>
/// <item><see cref="KeepGivenUpSave"/> stores that one in case he regrets his choice.</item>
/// </list>
/// </summary>
public sealed class ReplacedSaves(Store store, ServerClock clock)
{
    static readonly TimeSpan RestorePeriod = TimeSpan.FromDays(30);

    /// <summary>
    /// Returns the key under which a player's refused save is kept. The save that he has given up has his id as its
    /// key.
    /// </summary>
    public static string GetRefusedSaveKey(string playerId) => "refused/" + playerId;

    PlayerSave? Find(string key) => store.Find<ReplacedSave>(key)?.Save;

    /// <summary>Returns by how many characters the stored data grows if the save is kept under this key.</summary>
    public int CalculateGrowth(PlayerSave save, string key) =>
        save.ProgressJson.Length - (Find(key)?.ProgressJson.Length ?? 0);

    /// <summary>
    /// Keeps a refused save while the player has to choose, because his device may not have it afterwards.
    /// </summary>
    public void KeepRefusedSave(SaveOrigins origins, PlayerSave refused)
    {
        string key = GetRefusedSaveKey(refused.PlayerId);
        if (Find(key) is { } earlier)
        {
            // The save of an earlier conflict is about to be overwritten. Keep that one too if it comes from another
            // device, where the player may still have to choose, or if it has got further than this one.
            bool isFromOtherDevice = earlier.InstallationId != refused.InstallationId;
            bool isFurther = earlier.CampaignLevel > refused.CampaignLevel;
            if (isFromOtherDevice || isFurther)
                KeepGivenUpSave(origins, earlier);
        }
        store.Put(key, new ReplacedSave { Save = refused });
    }

    /// <summary>
    /// Returns the save that the player has given up by choosing another one, or null if nothing was lost. His refused
    /// save no longer waits for a choice.
    /// </summary>
    /// <param name="chosen">The first save that his game has sent after the refused one.</param>
    /// <param name="stored">The save that the server has stored until now.</param>
    public PlayerSave? EndConflict(PlayerSave chosen, PlayerSave stored)
    {
        string key = GetRefusedSaveKey(stored.PlayerId);
        PlayerSave? refused = Find(key);
        if (refused?.InstallationId != chosen.InstallationId)
            refused = null;
        if (refused != null)
            store.Delete<ReplacedSave>(key);
        bool hasChosenRefused = chosen.PossessionsDigest == refused?.PossessionsDigest;
        // Levels are never lost, so a save with a lower level than the stored one cannot continue it. This shows the
        // choice even if the player has already won or bought something since.
        bool isBehindStored =
            chosen.PossessionsDigest != stored.PossessionsDigest && chosen.CampaignLevel < stored.CampaignLevel;
        return hasChosenRefused || isBehindStored ? stored : refused;
    }

    /// <summary>Keeps a save that was given up, unless one with a higher level is being kept already.</summary>
    public void KeepGivenUpSave(SaveOrigins origins, PlayerSave save)
    {
        if (IsInRestorePeriod(origins) && Find(save.PlayerId)?.CampaignLevel > save.CampaignLevel)
            return;
        store.Put(save.PlayerId, new ReplacedSave { Save = save });
        origins.LastReplacementTime = clock.UtcNow;
    }

    /// <summary>
    /// Whether the save that the player has given up can still be restored. After the period, it is not deleted until
    /// another one replaces it, because the clock may be set back again.
    /// </summary>
    bool IsInRestorePeriod(SaveOrigins origins) => clock.UtcNow - origins.LastReplacementTime <= RestorePeriod;

    /// <summary>
    /// Swaps the current save and the one that was given up, so that a second call undoes the first. Returns null if
    /// there is no other save.
    /// </summary>
    public PlayerSave? Restore(string playerId)
    {
        SaveOrigins origins = store.Get<SaveOrigins>(playerId);
        if (Find(GetRefusedSaveKey(playerId)) is { } refused)
            KeepGivenUpSave(origins, refused);
        store.Delete<ReplacedSave>(GetRefusedSaveKey(playerId));
        if (
            !IsInRestorePeriod(origins)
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
