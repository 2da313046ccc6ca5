using System.Security.Cryptography;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// What the server knows about a player's installations of the game, to tell whether a save continues the stored one.
/// </summary>
public sealed class SaveOrigins
{
    /// <summary>Limit for each of the lists below.</summary>
    const int MaxEntries = 30;

    /// <summary>Digest of the last save that was accepted from each installation, newest last.</summary>
    [JsonPropertyName("all")]
    public List<(string Installation, string Digest)> AcceptedSaves = [];

    /// <summary>Id of the guest who created the account, if the player has one.</summary>
    [JsonPropertyName("maker")]
    public string CreatorGuestId = "";

    /// <summary>Digest of that guest's progress when he created the account.</summary>
    [JsonPropertyName("brought")]
    public string CreatorProgressDigest = "";

    /// <summary>
    /// Installations whose last save was refused because another one is stored here. Their next save shows which of the
    /// two the player has chosen.
    /// </summary>
    [JsonPropertyName("asked")]
    public List<string> InstallationsInConflict = [];

    /// <summary>
    /// Digests of the saves that installations have received after a refusal. A game may have adopted any of these, and
    /// may have been closed before it could say so.
    /// </summary>
    [JsonPropertyName("sent")]
    public List<(string Installation, string Digest)> SentSaves = [];

    /// <summary>When the player last gave up a save that was kept.</summary>
    [JsonPropertyName("replaced")]
    public DateTime? LastReplacementTime;

    /// <summary>
    /// Whether the device's guest created this account, and has not played on without it. If he has, he counts as a
    /// different player.
    /// </summary>
    public bool WasCreatedBy(string device, PlayerSave? guest) =>
        CreatorGuestId == device && CreatorProgressDigest == (guest?.PossessionsDigest ?? "");

    /// <summary>Records that a save was refused, and that the stored one was sent instead.</summary>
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

    public void RecordAccepted(PlayerSave accepted)
    {
        SentSaves.RemoveAll(entry => entry.Installation == accepted.InstallationId);
        AcceptedSaves.RemoveAll(entry => entry.Installation == accepted.InstallationId);
        AcceptedSaves.Add((accepted.InstallationId, accepted.PossessionsDigest));
        if (AcceptedSaves.Count > MaxEntries)
            AcceptedSaves.RemoveAt(0);
    }
}

/// <summary>
/// Stores each player's progress. A save replaces the stored one only if it continues it. Otherwise the player has
/// saved on another device in the meantime. His game then receives the stored save, and adopts it or lets him choose
/// between the two. The next save of this game shows what he has chosen, and <see cref="ReplacedSaves"/> keeps the
/// other one.
/// </summary>
public sealed class SaveRequests(Store store, Limits limits, ReplacedSaves replaced) : RequestGroup
{
    /// <summary>Limit for the length of ids and digests.</summary>
    const int MaxIdLength = 64;
    const int MaxFirstVersion = 1 << 30;

    public UploadSaveResponse UploadSave(Sender sender, UploadSaveRequest request) => StoreSave(sender, request.Save);

    public UploadSaveResponse UploadFrequentSave(Sender sender, UploadFrequentSaveRequest request) =>
        StoreSave(sender, request.Save);

    UploadSaveResponse StoreSave(Sender sender, PlayerSave? received)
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
        PlayerSave? stored = store.Find<PlayerSave>(sender.PlayerId);
        SaveOrigins origins = store.Get<SaveOrigins>(sender.PlayerId);
        received.PlayerId = sender.PlayerId;
        return stored == null || IsContinuation(received, stored)
            ? Accept(sender, origins, received, stored)
            : AnswerWithStored(sender, origins, received, stored);
    }

    /// <summary>Refuses a save, and sends the stored one. The game adopts it, or lets the player choose.</summary>
    UploadSaveResponse AnswerWithStored(Sender sender, SaveOrigins origins, PlayerSave received, PlayerSave stored)
    {
        bool isKnown = origins.IsKnown(received);
        if (MustBeKept(received, stored, isKnown))
        {
            int growth = replaced.CalculateGrowth(received, ReplacedSaves.GetPendingKey(sender.PlayerId));
            if (!limits.AllowGrowth(sender.Origin, sender.PlayerId, growth))
                throw new Refusal(ReplyStatus.Refused);
            replaced.KeepUntilChosen(origins, received);
        }
        origins.RecordConflict(received, stored);
        store.Put(sender.PlayerId, origins);
        return new()
        {
            IsAccepted = false,
            StoredVersion = stored.Version,
            ServerSaveJson = stored.ProgressJson,
            IsContinuationOfSentSave = isKnown,
        };
    }

    /// <summary>Replaces the stored save. If the player has just chosen between two, the other one is kept.</summary>
    UploadSaveResponse Accept(Sender sender, SaveOrigins origins, PlayerSave received, PlayerSave? stored)
    {
        bool wasInConflict = origins.InstallationsInConflict.Remove(received.InstallationId);
        PlayerSave? givenUp = wasInConflict && stored != null ? replaced.TakeGivenUp(received, stored) : null;
        int growth = received.ProgressJson.Length - (stored?.ProgressJson.Length ?? 0);
        if (givenUp != null)
            growth += replaced.CalculateGrowth(givenUp, sender.PlayerId);
        if (!limits.AllowGrowth(sender.Origin, sender.PlayerId, growth))
            throw new Refusal(ReplyStatus.Refused);
        if (givenUp != null)
            replaced.Keep(origins, givenUp);
        // Start with a random version, so that a version number from another server never matches by chance.
        received.Version = stored == null ? RandomNumberGenerator.GetInt32(1, MaxFirstVersion) : stored.Version + 1;
        store.Put(sender.PlayerId, received);
        // If another device sends the first save, the account does not continue the progress of its creator.
        if (stored == null && sender.DeviceId != origins.CreatorGuestId)
            origins.CreatorProgressDigest = "";
        origins.RecordAccepted(received);
        store.Put(sender.PlayerId, origins);
        return new() { IsAccepted = true, StoredVersion = received.Version };
    }

    /// <summary>
    /// Whether a refused save must be kept, because it is stored nowhere else, and the player may give it up in a
    /// moment.
    /// </summary>
    /// <param name="isKnown">See <see cref="SaveOrigins.IsKnown"/>.</param>
    static bool MustBeKept(PlayerSave received, PlayerSave stored, bool isKnown)
    {
        bool isStoredElsewhere =
            received.PossessionsDigest == stored.PossessionsDigest
            || received.PossessionsDigest == received.SafeProgressDigest;
        bool isContinuedByStored = isKnown && stored.CampaignLevel >= received.CampaignLevel;
        return received.CampaignLevel > 1 && !isStoredElsewhere && !isContinuedByStored;
    }

    /// <summary>Whether the save continues the stored one.</summary>
    static bool IsContinuation(PlayerSave received, PlayerSave stored)
    {
        if (received.Version == stored.Version)
            return true;
        // If a response was lost, a game does not know the latest version. Then the numbers of its own saves tell.
        bool isFromSameInstallation = received.InstallationId != "" && received.InstallationId == stored.InstallationId;
        return isFromSameInstallation
            && received.SaveNumber >= stored.SaveNumber
            && GetRow(received.SaveNumber) == GetRow(stored.SaveNumber);
    }

    /// <summary>Returns the row of a save number, which changes when the player gives up his progress.</summary>
    static int GetRow(int saveNumber) => saveNumber >> PlayerSave.BitsPerRow;

    public DownloadSaveResponse DownloadSave(Sender sender, DownloadSaveRequest request) =>
        new() { Save = store.Find<PlayerSave>(sender.PlayerId) };
}
