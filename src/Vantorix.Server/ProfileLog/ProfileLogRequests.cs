namespace Vantorix.Server;

/// <summary>The last changes of what a player has, for whoever has to find out how something came about.</summary>
public sealed class ProfileLog
{
    public const int Kept = 500, KeptLetters = 200_000;

    /// <summary>The last message of each installation.</summary>
    public Dictionary<string, int> heard = [];
    public List<UpdateProfileMessage> messages = [];

    /// <summary>All of it is read and written with each message: it may be neither many nor long ones.</summary>
    public void Shorten()
    {
        int first = messages.Count, letters = 0;
        while (first > 0 && messages.Count - first < Kept && (letters += messages[first - 1].v.Length) <= KeptLetters)
            first--;
        messages.RemoveRange(0, first);
    }
}

/// <summary>Totals that support has set right. The game hears of them with its next changes, until it says that it has them; then they are gone.</summary>
public sealed class ProfileCorrection
{
    public int number;
    public string data = "";
}

public sealed class ProfileLogRequests(Store store) : Requests
{
    const int LongestMessage = 20_000, MostAtOnce = 200, MostInstallations = 50;

    /// <summary>All that the player had at one time: only the latest tells anything.</summary>
    internal const string Snapshot = "SyncProfile";

    /// <summary>What came before is told again until the game has heard that it arrived; it counts once.</summary>
    public UpdateProfileResponse Add(Call call, UpdateProfileRequest request)
    {
        if (request.messages.Count > MostAtOnce || request.messages.Exists(static m => m.v.Length > LongestMessage || m.m.Length > 100) || request.inst.Length > 64)
            throw new Refusal(ReplyStatus.Refused);
        ProfileLog log = store.Get<ProfileLog>(call.Id);
        int last = log.heard.GetValueOrDefault(request.inst);
        foreach (UpdateProfileMessage message in request.messages.Where(m => m.i > last).OrderBy(static m => m.i).ToArray())
        {
            if (message.m == Snapshot)
                log.messages.RemoveAll(static one => one.m == Snapshot);
            log.messages.Add(message);
            last = message.i;
        }
        if (log.heard.Count >= MostInstallations && !log.heard.ContainsKey(request.inst))
            log.heard.Clear();
        log.heard[request.inst] = last;
        log.Shorten();
        store.Put(call.Id, log);
        ProfileCorrection open = store.Get<ProfileCorrection>(call.Id);
        // The number never goes back: a new game begins without one, and must not hear of what was meant for the old. One that comes from
        // another player or server has counted there, and takes the next correction only if that has a higher number.
        int heard = request.corrected == int.MaxValue ? open.number : request.corrected;
        if (heard > open.number || heard == open.number && open.data != "")
        {
            (open.number, open.data) = (heard, "");
            store.Put(call.Id, open);
        }
        return open.data != "" ? new() { last = last, profile = open.data, correction = open.number } : new() { last = last };
    }
}
