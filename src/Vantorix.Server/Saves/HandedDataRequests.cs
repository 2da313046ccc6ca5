namespace Vantorix.Server;

/// <summary>What a player has handed over for support, the latest only. The owner reads it at <see cref="Doors.Handed"/>.</summary>
public sealed class HandedData
{
    public string data = "";
}

public sealed class HandedDataRequests(Store store) : Requests
{
    public HandDataResponse Take(Call call, HandDataRequest request)
    {
        if (request.data.Length is 0 or > HandDataRequest.Longest)
            throw new Refusal(ReplyStatus.Refused);
        store.Put(call.Id, new HandedData { data = request.data });
        return new();
    }
}
