namespace Vantorix.Server;

/// <summary>Keeps each player's whole progress. A save replaces the stored one only when its sender knew that one.</summary>
public sealed class SaveRequests(Store store) : Requests
{
    public SaveGameVersionedResponse Save(Call call, SaveGameVersionedRequest request) => Keep(call, request.data);

    public SaveGameVersionedResponse SaveBatch(Call call, SaveGameVersionedBatchRequest request) => Keep(call, request.data);

    SaveGameVersionedResponse Keep(Call call, SavedDataVersioned? pushed)
    {
        if (pushed == null || !LooksLikeProgress(pushed.data))
            throw new Refusal(ReplyStatus.Refused);
        SavedDataVersioned? kept = store.Find<SavedDataVersioned>(call.Id);
        if (kept != null && !Follows(pushed, kept))
            return new() { accepted = false, version = kept.version, data = kept.data };
        pushed.id = call.Id;
        pushed.version = (kept?.version ?? 0) + 1;
        store.Put(call.Id, pushed);
        return new() { accepted = true, version = pushed.version };
    }

    /// <summary>An answer may have been lost: then the same installation comes with an older number, but never with less.</summary>
    static bool Follows(SavedDataVersioned pushed, SavedDataVersioned kept) =>
        pushed.version == kept.version || pushed.inst != "" && pushed.inst == kept.inst && pushed.lv >= kept.lv;

    static bool LooksLikeProgress(string data) => data.Length > 2 && data[0] == '{' && data[^1] == '}';

    public LoadGameVersionedResponse Load(Call call, LoadGameVersionedRequest request) => new() { data = store.Find<SavedDataVersioned>(call.Id) };

    /// <summary>Everything that is kept of the player goes, his name on the boards and his ways to sign in included.</summary>
    public DeleteAccountResponse Delete(Call call, DeleteAccountRequest request)
    {
        foreach ((MGMonoAccount_AccountType kind, string name) in store.Get<Account>(call.Id).logins)
            store.Delete<Login>(Login.Key(kind, name));
        store.Forget(call.Id);
        return new();
    }
}
