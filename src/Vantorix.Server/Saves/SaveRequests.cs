using System.Security.Cryptography;

namespace Vantorix.Server;

/// <summary>
/// Stores each player's progress. A save replaces the stored one only if it continues it. Otherwise the player has
/// saved on another device in the meantime, and the save is refused. His game then receives the stored save, and adopts
/// it or lets him choose between the two. The next save of this game shows what he has chosen, and
/// <see cref="ReplacedSaves"/> keeps the other one.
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
            CheckGrowth(sender, replaced.CalculateGrowth(received, ReplacedSaves.GetRefusedSaveKey(sender.PlayerId)));
            replaced.KeepRefusedSave(origins, received);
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
        PlayerSave? givenUp = wasInConflict && stored != null ? replaced.EndConflict(received, stored) : null;
        int growth = received.ProgressJson.Length - (stored?.ProgressJson.Length ?? 0);
        if (givenUp != null)
            growth += replaced.CalculateGrowth(givenUp, sender.PlayerId);
        CheckGrowth(sender, growth);
        if (givenUp != null)
            replaced.KeepGivenUpSave(origins, givenUp);
        StoreAsNextVersion(received, stored);
        // If another device sends the first save, the account does not continue the progress of its creator.
        if (stored == null && sender.DeviceId != origins.CreatorDeviceId)
            origins.CreatorProgressDigest = "";
        origins.RecordAccepted(received);
        store.Put(sender.PlayerId, origins);
        return new() { IsAccepted = true, StoredVersion = received.Version };
    }

    void StoreAsNextVersion(PlayerSave received, PlayerSave? stored)
    {
        // Start with a random version, so that a version number from another server never matches by chance.
        received.Version = stored == null ? RandomNumberGenerator.GetInt32(1, MaxFirstVersion) : stored.Version + 1;
        store.Put(received.PlayerId, received);
    }

    /// <param name="growth">By how many characters the player's stored data grows.</param>
    /// <exception cref="Refusal">The player has stored too much lately.</exception>
    void CheckGrowth(Sender sender, int growth)
    {
        if (!limits.AllowGrowth(sender.Origin, sender.PlayerId, growth))
            throw new Refusal(ReplyStatus.Refused);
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
        // If a response was lost, a game does not know the latest version. Its own save numbers then show that the save
        // continues the stored one.
        bool isFromSameInstallation = received.InstallationId != "" && received.InstallationId == stored.InstallationId;
        return isFromSameInstallation
            && received.SaveNumber >= stored.SaveNumber
            && GetSeries(received.SaveNumber) == GetSeries(stored.SaveNumber);
    }

    /// <summary>
    /// Returns to which series a save number belongs. When a player gives up the progress on his device for another
    /// save, the game begins a new series there, because its next saves do not continue the earlier ones.
    /// </summary>
    static int GetSeries(int saveNumber) => saveNumber >> PlayerSave.BitsPerSeries;

    public DownloadSaveResponse DownloadSave(Sender sender, DownloadSaveRequest request) =>
        new() { Save = store.Find<PlayerSave>(sender.PlayerId) };
}
