namespace Vantorix.Server;

/// <summary>The last changes of what a player has, for whoever has to find out how something came about.</summary>
public sealed class ProfileLog
{
    public const int Kept = 500;

    public int last;
    public List<UpdateProfileMessage> messages = [];
}

public sealed class ProfileLogRequests(Store store) : Requests
{
    const int LongestMessage = 2000, MostAtOnce = 200;

    /// <summary>What came before is told again until the game has heard that it arrived; it counts once.</summary>
    public UpdateProfileResponse Add(Call call, UpdateProfileRequest request)
    {
        if (request.messages.Count > MostAtOnce || request.messages.Exists(static m => m.v.Length > LongestMessage || m.m.Length > 100))
            throw new Refusal(ReplyStatus.Refused);
        ProfileLog log = store.Get<ProfileLog>(call.Id);
        foreach (UpdateProfileMessage message in request.messages.Where(m => m.i > log.last).OrderBy(static m => m.i))
        {
            log.messages.Add(message);
            log.last = message.i;
        }
        log.messages.RemoveRange(0, Math.Max(0, log.messages.Count - ProfileLog.Kept));
        store.Put(call.Id, log);
        return new() { last = log.last };
    }
}
