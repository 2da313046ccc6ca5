using System.Security.Cryptography;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// What the server knows about a player's installations of the game, to tell whether a save continues the stored one.
/// </summary>
public sealed class SaveOrigins
{
    const int MaxEntries = 30;

    /// <summary>Digest of the last save that was accepted from each installation, newest last.</summary>
    [JsonPropertyName("all")]
    public List<(string Installation, string Digest)> AcceptedSaves = [];

    /// <summary>Id of the guest who created the account.</summary>
    [JsonPropertyName("maker")]
    public string CreatorGuestId = "";

    /// <summary>
    /// Digest of his progress at that time. As long as the guest's progress still matches it, he has not played on
    /// separately.
    /// </summary>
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
    /// Digests of the saves that the server has sent to each of them. The game may have adopted any of these, and may
    /// have been closed before it could say so.
    /// </summary>
    [JsonPropertyName("sent")]
    public List<(string Installation, string Digest)> SentSaves = [];

    /// <summary>When the player last gave up a save that was kept.</summary>
    [JsonPropertyName("replaced")]
    public DateTime? LastReplacementTime;

    public void RecordConflict(PlayerSave received, PlayerSave stored)
    {
        InstallationsInConflict.Remove(received.InstallationId);
        InstallationsInConflict.Add(received.InstallationId);
        if (InstallationsInConflict.Count > MaxEntries)
            InstallationsInConflict.RemoveAt(0);
        (string, string) sentSave = (received.InstallationId, stored.PossessionsDigest);
        if (received.PossessionsDigest != stored.PossessionsDigest && !SentSaves.Contains(sentSave))
            SentSaves.Add(sentSave);
        if (SentSaves.Count > MaxEntries)
            SentSaves.RemoveAt(0);
    }

    /// <summary>Whether this installation has had this progress before.</summary>
    public bool IsKnown(PlayerSave received)
    {
        (string, string) save = (received.InstallationId, received.PossessionsDigest);
        bool isCreatorsProgress = CreatorProgressDigest != "" && received.PossessionsDigest == CreatorProgressDigest;
        return AcceptedSaves.Contains(save) || SentSaves.Contains(save) || isCreatorsProgress;
    }

    public void Add(PlayerSave accepted)
    {
        SentSaves.RemoveAll(entry => entry.Installation == accepted.InstallationId);
        AcceptedSaves.RemoveAll(entry => entry.Installation == accepted.InstallationId);
        AcceptedSaves.Add((accepted.InstallationId, accepted.PossessionsDigest));
        if (AcceptedSaves.Count > MaxEntries)
            AcceptedSaves.RemoveAt(0);
    }
}

/// <summary>Stores each player's progress. A save replaces the stored one only if its sender knew that one.</summary>
public sealed class SaveRequests(Store store, Limits limits, ReplacedSaves replaced) : RequestGroup
{
    const int MaxIdLength = 64;
    const int MaxFirstVersion = 1 << 30;

    public SaveGameVersionedResponse Save(Call call, SaveGameVersionedRequest request) => StoreSave(call, request.Save);

    public SaveGameVersionedResponse SaveBatch(Call call, SaveGameVersionedBatchRequest request) =>
        StoreSave(call, request.Save);

    SaveGameVersionedResponse StoreSave(Call call, PlayerSave? received)
    {
        if (
            received
            is not {
                ProgressJson: ['{', .., '}'],
                InstallationId.Length: <= MaxIdLength,
                PossessionsDigest.Length: <= MaxIdLength,
                SafeProgressDigest.Length: <= MaxIdLength
            }
        )
            throw new Refusal(ReplyStatus.Refused);
        PlayerSave? stored = store.Find<PlayerSave>(call.PlayerId);
        SaveOrigins origins = store.Get<SaveOrigins>(call.PlayerId);
        received.PlayerId = call.PlayerId;
        return stored == null || IsContinuation(received, stored)
            ? Accept(call, origins, received, stored)
            : AnswerWithStored(call, origins, received, stored);
    }

    /// <summary>Sends the stored save instead. The game adopts it, or lets the player choose.</summary>
    SaveGameVersionedResponse AnswerWithStored(Call call, SaveOrigins origins, PlayerSave received, PlayerSave stored)
    {
        bool isKnown = origins.IsKnown(received);
        if (MayBeGivenUp(received, stored, isKnown))
        {
            int growth = replaced.GrowthBy(received, ReplacedSaves.PendingKeyOf(call.PlayerId));
            if (!limits.AllowGrowth(call.Origin, call.PlayerId, growth))
                throw new Refusal(ReplyStatus.Refused);
            replaced.KeepUntilChosen(origins, received);
        }
        origins.RecordConflict(received, stored);
        store.Put(call.PlayerId, origins);
        return new()
        {
            IsAccepted = false,
            StoredVersion = stored.Version,
            ServerSaveJson = stored.ProgressJson,
            IsContinuationOfSent = isKnown,
        };
    }

    SaveGameVersionedResponse Accept(Call call, SaveOrigins origins, PlayerSave received, PlayerSave? stored)
    {
        // After a conflict, this save shows which of the two the player has chosen.
        bool wasInConflict = origins.InstallationsInConflict.Remove(received.InstallationId);
        PlayerSave? givenUp = wasInConflict && stored != null ? replaced.FindGivenUp(received, stored) : null;
        int growth = received.ProgressJson.Length - (stored?.ProgressJson.Length ?? 0);
        if (givenUp != null)
            growth += replaced.GrowthBy(givenUp, call.PlayerId);
        if (!limits.AllowGrowth(call.Origin, call.PlayerId, growth))
            throw new Refusal(ReplyStatus.Refused);
        if (givenUp != null)
            replaced.Keep(origins, givenUp);
        // Start with a random version, so that a version number from another server never matches by chance.
        received.Version = stored == null ? RandomNumberGenerator.GetInt32(1, MaxFirstVersion) : stored.Version + 1;
        store.Put(call.PlayerId, received);
        if (stored == null && call.DeviceId != origins.CreatorGuestId)
            origins.CreatorProgressDigest = "";
        origins.Add(received);
        store.Put(call.PlayerId, origins);
        return new() { IsAccepted = true, StoredVersion = received.Version };
    }

    /// <summary>
    /// Whether the player is about to choose between the two saves, and this one is stored nowhere else.
    /// </summary>
    static bool MayBeGivenUp(PlayerSave received, PlayerSave stored, bool isKnown) =>
        received.CampaignLevel > 1
        && received.PossessionsDigest != stored.PossessionsDigest
        && received.PossessionsDigest != received.SafeProgressDigest
        && !(isKnown && stored.CampaignLevel >= received.CampaignLevel);

    /// <summary>
    /// Whether the save continues the stored one. If a response was lost, the same installation may send an old version
    /// number, but never an older step or a save that was given up.
    /// </summary>
    static bool IsContinuation(PlayerSave received, PlayerSave stored) =>
        received.Version == stored.Version
        || (
            received.InstallationId != ""
            && received.InstallationId == stored.InstallationId
            && received.SaveNumber >= stored.SaveNumber
            && AreInSameRow(received.SaveNumber, stored.SaveNumber)
        );

    static bool AreInSameRow(int step, int other) => step >> PlayerSave.BitsPerRow == other >> PlayerSave.BitsPerRow;

    public LoadGameVersionedResponse Load(Call call, LoadGameVersionedRequest request) =>
        new() { Save = store.Find<PlayerSave>(call.PlayerId) };
}
