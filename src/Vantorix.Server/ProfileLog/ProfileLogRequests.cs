using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// The latest changes to a player's possessions, so that support can find out how something came about.
/// </summary>
public sealed class ProfileLog
{
    public const int MaxChanges = 500;
    public const int MaxTotalLength = 200_000;

    /// <summary>Number of the last message received from each installation.</summary>
    [JsonPropertyName("heard")]
    public Dictionary<string, int> LastNumberByInstallation = [];

    [JsonPropertyName("messages")]
    public List<ProfileChange> Changes = [];

    /// <summary>
    /// Limits the number and the total length of messages, because the whole log is read and written with each new one.
    /// </summary>
    public void Shorten()
    {
        int first = Changes.Count;
        int length = 0;
        while (first > 0 && Changes.Count - first < MaxChanges)
        {
            length += Changes[first - 1].DetailsJson.Length;
            if (length > MaxTotalLength)
                break;
            first--;
        }
        Changes.RemoveRange(0, first);
    }
}

/// <summary>
/// Totals that support has corrected. They are sent to the game with each reply to its changes until it confirms them,
/// and are then deleted.
/// </summary>
public sealed class ProfileCorrection
{
    [JsonPropertyName("number")]
    public int Number;

    [JsonPropertyName("data")]
    public string TotalsJson = "";
}

public sealed class ProfileLogRequests(Store store) : RequestGroup
{
    const int MaxMessageLength = 20_000;
    const int MaxMessagesPerRequest = 200;
    const int MaxInstallations = 50;
    const int MaxNameLength = 100;
    const int MaxInstallationLength = 64;

    /// <summary>Name of the message that lists everything the player has. Only the latest one is kept.</summary>
    internal const string SnapshotKind = "SyncProfile";

    /// <summary>The game repeats messages until the server has confirmed them, and each counts once.</summary>
    public UpdateProfileResponse Add(Call call, UpdateProfileRequest request)
    {
        if (
            request.Changes.Count > MaxMessagesPerRequest
            || request.Changes.Exists(static m =>
                m.DetailsJson.Length > MaxMessageLength || m.Kind.Length > MaxNameLength
            )
            || request.InstallationId.Length > MaxInstallationLength
        )
            throw new Refusal(ReplyStatus.Refused);
        ProfileLog log = store.Get<ProfileLog>(call.PlayerId);
        int last = log.LastNumberByInstallation.GetValueOrDefault(request.InstallationId);
        ProfileChange[] newMessages =
        [
            .. request.Changes.Where(m => m.SequenceNumber > last).OrderBy(static m => m.SequenceNumber),
        ];
        foreach (ProfileChange message in newMessages)
        {
            if (message.Kind == SnapshotKind)
                log.Changes.RemoveAll(static old => old.Kind == SnapshotKind);
            log.Changes.Add(message);
            last = message.SequenceNumber;
        }
        if (
            log.LastNumberByInstallation.Count >= MaxInstallations
            && !log.LastNumberByInstallation.ContainsKey(request.InstallationId)
        )
            log.LastNumberByInstallation.Clear();
        log.LastNumberByInstallation[request.InstallationId] = last;
        log.Shorten();
        store.Put(call.PlayerId, log);
        ProfileCorrection correction = store.Get<ProfileCorrection>(call.PlayerId);
        // The number never decreases. A game that starts from scratch sends int.MaxValue to discard a correction meant
        // for the old save. A game that comes from another player or server may send a higher number. Adopt it, because
        // the game accepts only corrections with an even higher one.
        int confirmed =
            request.LastAppliedCorrection == int.MaxValue ? correction.Number : request.LastAppliedCorrection;
        if (confirmed > correction.Number || (confirmed == correction.Number && correction.TotalsJson != ""))
        {
            correction.Number = confirmed;
            correction.TotalsJson = "";
            store.Put(call.PlayerId, correction);
        }
        return correction.TotalsJson != ""
            ? new()
            {
                LastReceivedNumber = last,
                CorrectionJson = correction.TotalsJson,
                CorrectionNumber = correction.Number,
            }
            : new() { LastReceivedNumber = last };
    }
}
