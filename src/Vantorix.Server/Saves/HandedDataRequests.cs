namespace Vantorix.Server;

/// <summary>What a player has handed over for support, the latest only. The owner reads it at <see cref="Doors.Handed"/>.</summary>
public sealed class HandedData
{
    public string data = "";
}

public sealed class HandedDataRequests(Store store, Limits limits) : Requests
{
    public HandDataResponse Take(Call call, HandDataRequest request)
    {
        // The owner reads it in a terminal, to which some signs are commands.
        if (request.data.Length is 0 or > HandDataRequest.Longest || request.data.Any(char.IsControl)
            || !limits.AllowGrowth(call.From, call.Id, request.data.Length - (store.Find<HandedData>(call.Id)?.data.Length ?? 0)))
            throw new Refusal(ReplyStatus.Refused);
        store.Put(call.Id, new HandedData { data = request.data });
        return new();
    }
}
