using System.Security.Cryptography;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// Origins of a player's stored save: what each installation had when its save was last accepted, newest last.
/// </summary>
public sealed class SaveOrigins
{
    const int MaxEntries = 30;

    [JsonPropertyName("all")]
    public List<(string inst, string have)> AcceptedSaves = [];

    /// <summary>
    /// Id of the guest who created the account, and a digest of his progress at that time. As long as a guest's
    /// progress still matches it, he has not played on separately.
    /// </summary>
    [JsonPropertyName("maker")]
    public string CreatorGuestId = "";

    [JsonPropertyName("brought")]
    public string CreatorProgressDigest = "";

    /// <summary>
    /// Whether the device's guest still has the progress with which the account began. If he has got further, he is a
    /// different player.
    /// </summary>
    public bool StartedFrom(string device, PlayerSave? guest) =>
        CreatorGuestId == device && CreatorProgressDigest == (guest?.PossessionsDigest ?? "");

    /// <summary>
    /// Installations whose last save was refused because another one is stored here. Their next save shows which of the
    /// two the player has chosen.
    /// </summary>
    [JsonPropertyName("asked")]
    public List<string> InstallationsInConflict = [];

    /// <summary>
    /// Digests of the saves that each of them was sent instead of its own. It may have adopted any of these, and been
    /// closed before it could report that.
    /// </summary>
    [JsonPropertyName("sent")]
    public List<(string inst, string have)> SentSaves = [];

    /// <summary>When the player last gave up a save that was kept.</summary>
    [JsonPropertyName("replaced")]
    public DateTime? LastReplacementTime;

    public void RecordConflict(PlayerSave pushed, PlayerSave kept)
    {
        InstallationsInConflict.Remove(pushed.InstallationId);
        InstallationsInConflict.Add(pushed.InstallationId);
        if (InstallationsInConflict.Count > MaxEntries)
            InstallationsInConflict.RemoveAt(0);
        if (
            pushed.PossessionsDigest != kept.PossessionsDigest
            && !SentSaves.Contains((pushed.InstallationId, kept.PossessionsDigest))
        )
            SentSaves.Add((pushed.InstallationId, kept.PossessionsDigest));
        if (SentSaves.Count > MaxEntries)
            SentSaves.RemoveAt(0);
    }

    public bool IsKnown(PlayerSave pushed) =>
        AcceptedSaves.Contains((pushed.InstallationId, pushed.PossessionsDigest))
        || SentSaves.Contains((pushed.InstallationId, pushed.PossessionsDigest))
        || (CreatorProgressDigest != "" && pushed.PossessionsDigest == CreatorProgressDigest);

    public void Add(PlayerSave accepted)
    {
        SentSaves.RemoveAll(entry => entry.inst == accepted.InstallationId);
        AcceptedSaves.RemoveAll(entry => entry.inst == accepted.InstallationId);
        AcceptedSaves.Add((accepted.InstallationId, accepted.PossessionsDigest));
        if (AcceptedSaves.Count > MaxEntries)
            AcceptedSaves.RemoveAt(0);
    }
}

/// <summary>Stores each player's progress. A save replaces the stored one only if its sender knew that one.</summary>
public sealed class SaveRequests(Store store, Limits limits, ReplacedSaves replaced) : RequestGroup
{
    const int MaxIdLength = 64;

    public SaveGameVersionedResponse Save(Call call, SaveGameVersionedRequest request) => StoreSave(call, request.Save);

    public SaveGameVersionedResponse SaveBatch(Call call, SaveGameVersionedBatchRequest request) =>
        StoreSave(call, request.Save);

    SaveGameVersionedResponse StoreSave(Call call, PlayerSave? pushed)
    {
        if (
            pushed
            is not {
                ProgressJson: ['{', .., '}'],
                InstallationId.Length: <= MaxIdLength,
                PossessionsDigest.Length: <= MaxIdLength,
                SafeProgressDigest.Length: <= MaxIdLength
            }
        )
            throw new Refusal(ReplyStatus.Refused);
        PlayerSave? kept = store.Find<PlayerSave>(call.PlayerId);
        SaveOrigins origins = store.Get<SaveOrigins>(call.PlayerId);
        pushed.PlayerId = call.PlayerId;
        if (kept != null && !IsContinuation(pushed, kept))
        {
            bool isKnown = origins.IsKnown(pushed);
            if (MayBeGivenUp(pushed, kept, isKnown))
            {
                int pendingGrowth = replaced.GrowthBy(pushed, ReplacedSaves.PendingKeyOf(call.PlayerId));
                if (!limits.AllowGrowth(call.Origin, call.PlayerId, pendingGrowth))
                    throw new Refusal(ReplyStatus.Refused);
                replaced.KeepUntilChosen(origins, pushed);
            }
            origins.RecordConflict(pushed, kept);
            store.Put(call.PlayerId, origins);
            return new()
            {
                IsAccepted = false,
                StoredVersion = kept.Version,
                ServerSaveJson = kept.ProgressJson,
                IsContinuationOfSent = isKnown,
            };
        }
        PlayerSave? givenUp =
            origins.InstallationsInConflict.Remove(pushed.InstallationId) && kept != null
                ? replaced.FindGivenUp(pushed, kept)
                : null;
        int growth = pushed.ProgressJson.Length - (kept?.ProgressJson.Length ?? 0);
        if (givenUp != null)
            growth += replaced.GrowthBy(givenUp, call.PlayerId);
        if (!limits.AllowGrowth(call.Origin, call.PlayerId, growth))
            throw new Refusal(ReplyStatus.Refused);
        if (givenUp != null)
            replaced.Keep(origins, givenUp);
        // Start with a random version, so that a version number from another server never matches by chance.
        pushed.Version = kept == null ? RandomNumberGenerator.GetInt32(1, 1 << 30) : kept.Version + 1;
        store.Put(call.PlayerId, pushed);
        if (kept == null && call.DeviceId != origins.CreatorGuestId)
            origins.CreatorProgressDigest = "";
        origins.Add(pushed);
        store.Put(call.PlayerId, origins);
        return new() { IsAccepted = true, StoredVersion = pushed.Version };
    }

    /// <summary>
    /// Whether the player is about to choose between the two saves, and this one is stored nowhere else.
    /// </summary>
    static bool MayBeGivenUp(PlayerSave pushed, PlayerSave kept, bool isKnown) =>
        pushed.CampaignLevel > 1
        && pushed.PossessionsDigest != kept.PossessionsDigest
        && pushed.PossessionsDigest != pushed.SafeProgressDigest
        && !(isKnown && kept.CampaignLevel >= pushed.CampaignLevel);

    /// <summary>
    /// Whether the save continues the stored one. If a response was lost, the same installation may send an old version
    /// number, but never an older step or a save that was given up.
    /// </summary>
    static bool IsContinuation(PlayerSave pushed, PlayerSave kept) =>
        pushed.Version == kept.Version
        || (
            pushed.InstallationId != ""
            && pushed.InstallationId == kept.InstallationId
            && pushed.SaveNumber >= kept.SaveNumber
            && AreInSameRow(pushed.SaveNumber, kept.SaveNumber)
        );

    static bool AreInSameRow(int step, int other) => step >> PlayerSave.BitsPerRow == other >> PlayerSave.BitsPerRow;

    public LoadGameVersionedResponse Load(Call call, LoadGameVersionedRequest request) =>
        new() { Save = store.Find<PlayerSave>(call.PlayerId) };
}
