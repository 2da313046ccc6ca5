namespace Vantorix.Server;

/// <summary>
/// The latest changes to a player's possessions, so that support can find out how something came about.
/// </summary>
public sealed class ProfileLog
{
    public const int MaxMessages = 500;
    public const int MaxTotalLength = 200_000;

    /// <summary>Number of the last message received from each installation.</summary>
    public Dictionary<string, int> heard = [];
    public List<UpdateProfileMessage> messages = [];

    /// <summary>
    /// Limits the number and the total length of messages, because the whole log is read and written with each new one.
    /// </summary>
    public void Shorten()
    {
        int first = messages.Count;
        int length = 0;
        while (first > 0 && messages.Count - first < MaxMessages)
        {
            length += messages[first - 1].v.Length;
            if (length > MaxTotalLength)
                break;
            first--;
        }
        messages.RemoveRange(0, first);
    }
}

/// <summary>
/// Totals that support has corrected. They are sent to the game with each reply to its changes until it confirms them,
/// and are then deleted.
/// </summary>
public sealed class ProfileCorrection
{
    public int number;
    public string data = "";
}

public sealed class ProfileLogRequests(Store store) : Requests
{
    const int MaxMessageLength = 20_000;
    const int MaxMessagesPerRequest = 200;
    const int MaxInstallations = 50;
    const int MaxNameLength = 100;
    const int MaxInstallationLength = 64;

    /// <summary>Name of the message that lists everything the player has. Only the latest one is kept.</summary>
    internal const string Snapshot = "SyncProfile";

    /// <summary>The game repeats messages until the server has confirmed them, and each counts once.</summary>
    public UpdateProfileResponse Add(Call call, UpdateProfileRequest request)
    {
        if (
            request.messages.Count > MaxMessagesPerRequest
            || request.messages.Exists(static m => m.v.Length > MaxMessageLength || m.m.Length > MaxNameLength)
            || request.inst.Length > MaxInstallationLength
        )
            throw new Refusal(ReplyStatus.Refused);
        ProfileLog log = store.Get<ProfileLog>(call.Id);
        int last = log.heard.GetValueOrDefault(request.inst);
        UpdateProfileMessage[] newMessages = [.. request.messages.Where(m => m.i > last).OrderBy(static m => m.i)];
        foreach (UpdateProfileMessage message in newMessages)
        {
            if (message.m == Snapshot)
                log.messages.RemoveAll(static old => old.m == Snapshot);
            log.messages.Add(message);
            last = message.i;
        }
        if (log.heard.Count >= MaxInstallations && !log.heard.ContainsKey(request.inst))
            log.heard.Clear();
        log.heard[request.inst] = last;
        log.Shorten();
        store.Put(call.Id, log);
        ProfileCorrection correction = store.Get<ProfileCorrection>(call.Id);
        // The number never decreases. A game that starts from scratch sends int.MaxValue to discard a correction meant
        // for the old save. A game that comes from another player or server may send a higher number. Adopt it, because
        // the game accepts only corrections with an even higher one.
        int confirmed = request.corrected == int.MaxValue ? correction.number : request.corrected;
        if (confirmed > correction.number || (confirmed == correction.number && correction.data != ""))
        {
            correction.number = confirmed;
            correction.data = "";
            store.Put(call.Id, correction);
        }
        return correction.data != ""
            ? new()
            {
                last = last,
                profile = correction.data,
                correction = correction.number,
            }
            : new() { last = last };
    }
}
