using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// The latest changes to a player's possessions, so that support can find out how something came about.
/// </summary>
public sealed class ProfileLog
{
    public const int MaxChanges = 500;
    public const int MaxTotalLength = 200_000;

    /// <summary>
    /// Number of the last change received from each installation of the game. A player may have it on several devices.
    /// </summary>
    [JsonPropertyName("heard")]
    public Dictionary<string, int> LastNumberByInstallation = [];

    [JsonPropertyName("messages")]
    public List<ProfileChange> Changes = [];

    /// <summary>
    /// Removes the oldest changes if there are too many, or if their texts are too long in total. Each new change reads
    /// and writes the whole log, so it must stay short.
    /// </summary>
    public void Shorten()
    {
        int firstKept = Changes.Count;
        int totalLength = 0;
        while (firstKept > 0 && Changes.Count - firstKept < MaxChanges)
        {
            totalLength += Changes[firstKept - 1].DetailsJson.Length;
            if (totalLength > MaxTotalLength)
                break;
            firstKept--;
        }
        Changes.RemoveRange(0, firstKept);
    }
}

/// <summary>
/// Totals that support has corrected. Whenever the game reports changes, it receives them with the reply, until it
/// confirms them. Then they are deleted.
/// </summary>
public sealed class ProfileCorrection
{
    /// <summary>Counts up with each correction. A game ignores a number that it has already applied.</summary>
    [JsonPropertyName("number")]
    public int Number;

    /// <summary>The new totals by name, or an empty text if none are waiting.</summary>
    [JsonPropertyName("data")]
    public string TotalsJson = "";
}

/// <summary>Requests with which games log changes to their players' possessions.</summary>
public sealed class ProfileLogRequests(Store store) : RequestGroup
{
    const int MaxDetailsLength = 20_000;
    const int MaxChangesPerRequest = 200;
    const int MaxInstallations = 50;
    const int MaxKindLength = 100;
    const int MaxInstallationLength = 64;

    /// <summary>Kind of the log entry that lists everything that the player has. Only the latest one is kept.</summary>
    internal const string SnapshotKind = "SyncProfile";

    /// <summary>
    /// Adds changes to the log, and returns a correction if one is waiting. The game repeats its changes until they are
    /// confirmed, but each is logged only once.
    /// </summary>
    public UploadProfileChangesResponse AddChanges(Sender sender, UploadProfileChangesRequest request)
    {
        bool isTooLong =
            request.Changes.Count > MaxChangesPerRequest
            || request.Changes.Exists(static change =>
                change.DetailsJson.Length > MaxDetailsLength || change.Kind.Length > MaxKindLength
            )
            || request.InstallationId.Length > MaxInstallationLength;
        if (isTooLong)
            throw new Refusal(ReplyStatus.Refused);
        int lastNumber = AddToLog(sender.PlayerId, request);
        ProfileCorrection correction = ConfirmCorrection(sender.PlayerId, request.LastAppliedCorrection);
        if (correction.TotalsJson == "")
            return new() { LastReceivedChange = lastNumber };
        return new()
        {
            LastReceivedChange = lastNumber,
            CorrectionJson = correction.TotalsJson,
            CorrectionNumber = correction.Number,
        };
    }

    /// <summary>Adds the changes that are new. Returns the number of the last one received.</summary>
    int AddToLog(string playerId, UploadProfileChangesRequest request)
    {
        ProfileLog log = store.Get<ProfileLog>(playerId);
        int lastNumber = log.LastNumberByInstallation.GetValueOrDefault(request.InstallationId);
        ProfileChange[] newChanges =
        [
            .. request
                .Changes.Where(change => change.SequenceNumber > lastNumber)
                .OrderBy(static change => change.SequenceNumber),
        ];
        foreach (ProfileChange change in newChanges)
        {
            if (change.Kind == SnapshotKind)
                log.Changes.RemoveAll(static old => old.Kind == SnapshotKind);
            log.Changes.Add(change);
            lastNumber = change.SequenceNumber;
        }
        bool isNewInstallation = !log.LastNumberByInstallation.ContainsKey(request.InstallationId);
        // Without these numbers, a change may be logged twice, but only if its game has missed the response.
        if (isNewInstallation && log.LastNumberByInstallation.Count >= MaxInstallations)
            log.LastNumberByInstallation.Clear();
        log.LastNumberByInstallation[request.InstallationId] = lastNumber;
        log.Shorten();
        store.Put(playerId, log);
        return lastNumber;
    }

    /// <summary>Deletes the player's correction if his game has applied it. Returns what is left to send.</summary>
    /// <param name="lastApplied">
    /// Number of the last correction that the game has applied. A game that starts from scratch sends
    /// <see cref="int.MaxValue"/>, because a correction for the old save is of no use to it.
    /// </param>
    ProfileCorrection ConfirmCorrection(string playerId, int lastApplied)
    {
        ProfileCorrection correction = store.Get<ProfileCorrection>(playerId);
        int confirmedNumber = lastApplied == int.MaxValue ? correction.Number : lastApplied;
        bool isStillWaiting = confirmedNumber < correction.Number;
        bool isAlreadyDeleted = confirmedNumber == correction.Number && correction.TotalsJson == "";
        if (isStillWaiting || isAlreadyDeleted)
            return correction;
        // A game that comes from another player or server may send a higher number. Continue from there, because the
        // game only accepts corrections with a higher number than its last one.
        correction.Number = confirmedNumber;
        correction.TotalsJson = "";
        store.Put(playerId, correction);
        return correction;
    }
}
