namespace Vantorix.Server;

/// <summary>
/// Data that a player has sent to support, of which only the latest is kept. The owner reads it at <see
/// cref="Doors.Handed"/>.
/// </summary>
public sealed class HandedData
{
    public string data = "";
}

public sealed class HandedDataRequests(Store store, Limits limits) : Requests
{
    public HandDataResponse Take(Call call, HandDataRequest request)
    {
        // Refuse control characters, because the owner reads the data in a terminal, which could take them for
        // commands.
        if (request.data.Length is 0 or > HandDataRequest.Longest || request.data.Any(char.IsControl))
            throw new Refusal(ReplyStatus.Refused);
        int oldLength = store.Find<HandedData>(call.Id)?.data.Length ?? 0;
        if (!limits.AllowGrowth(call.From, call.Id, request.data.Length - oldLength))
            throw new Refusal(ReplyStatus.Refused);
        store.Put(call.Id, new HandedData { data = request.data });
        return new();
    }
}
