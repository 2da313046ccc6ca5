using System.Security.Cryptography;

namespace Vantorix.Server;

/// <summary>
/// Origins of a player's stored save: what each installation had when its save was last accepted, newest last.
/// </summary>
public sealed class SaveOrigins
{
    const int MaxEntries = 30;

    public List<(string inst, string have)> all = [];

    /// <summary>
    /// Id of the guest who created the account, and a digest of his progress at that time. As long as a guest's
    /// progress still matches it, he has not played on separately.
    /// </summary>
    public string maker = "";
    public string brought = "";

    /// <summary>
    /// Whether the device's guest still has the progress with which the account began. If he has got further, he is a
    /// different player.
    /// </summary>
    public bool StartedFrom(string device, SavedDataVersioned? guest) =>
        maker == device && brought == (guest?.have ?? "");

    /// <summary>
    /// Installations whose last save was refused because another one is stored here. Their next save shows which of the
    /// two the player has chosen.
    /// </summary>
    public List<string> asked = [];

    /// <summary>
    /// Digests of the saves that each of them was sent instead of its own. It may have adopted any of these, and been
    /// closed before it could report that.
    /// </summary>
    public List<(string inst, string have)> sent = [];

    /// <summary>When the player last gave up a save that was kept.</summary>
    public DateTime? replaced;

    public void RecordConflict(SavedDataVersioned pushed, SavedDataVersioned kept)
    {
        asked.Remove(pushed.inst);
        asked.Add(pushed.inst);
        if (asked.Count > MaxEntries)
            asked.RemoveAt(0);
        if (pushed.have != kept.have && !sent.Contains((pushed.inst, kept.have)))
            sent.Add((pushed.inst, kept.have));
        if (sent.Count > MaxEntries)
            sent.RemoveAt(0);
    }

    public bool IsKnown(SavedDataVersioned pushed) =>
        all.Contains((pushed.inst, pushed.have))
        || sent.Contains((pushed.inst, pushed.have))
        || (brought != "" && pushed.have == brought);

    public void Add(SavedDataVersioned accepted)
    {
        sent.RemoveAll(entry => entry.inst == accepted.inst);
        all.RemoveAll(entry => entry.inst == accepted.inst);
        all.Add((accepted.inst, accepted.have));
        if (all.Count > MaxEntries)
            all.RemoveAt(0);
    }
}

/// <summary>Stores each player's progress. A save replaces the stored one only if its sender knew that one.</summary>
public sealed class SaveRequests(Store store, Limits limits, ReplacedGames replaced) : Requests
{
    const int MaxIdLength = 64;

    public SaveGameVersionedResponse Save(Call call, SaveGameVersionedRequest request) => Keep(call, request.data);

    public SaveGameVersionedResponse SaveBatch(Call call, SaveGameVersionedBatchRequest request) =>
        Keep(call, request.data);

    SaveGameVersionedResponse Keep(Call call, SavedDataVersioned? pushed)
    {
        if (
            pushed
            is not {
                data: ['{', .., '}'],
                inst.Length: <= MaxIdLength,
                have.Length: <= MaxIdLength,
                safe.Length: <= MaxIdLength
            }
        )
            throw new Refusal(ReplyStatus.Refused);
        SavedDataVersioned? kept = store.Find<SavedDataVersioned>(call.Id);
        SaveOrigins origins = store.Get<SaveOrigins>(call.Id);
        pushed.id = call.Id;
        if (kept != null && !Follows(pushed, kept))
        {
            bool isKnown = origins.IsKnown(pushed);
            if (MayBeGivenUp(pushed, kept, isKnown))
            {
                int pendingGrowth = replaced.GrowthBy(pushed, ReplacedGames.PendingKeyOf(call.Id));
                if (!limits.AllowGrowth(call.From, call.Id, pendingGrowth))
                    throw new Refusal(ReplyStatus.Refused);
                replaced.KeepUntilChosen(origins, pushed);
            }
            origins.RecordConflict(pushed, kept);
            store.Put(call.Id, origins);
            return new()
            {
                accepted = false,
                version = kept.version,
                data = kept.data,
                known = isKnown,
            };
        }
        SavedDataVersioned? givenUp =
            origins.asked.Remove(pushed.inst) && kept != null ? replaced.FindGivenUp(pushed, kept) : null;
        int growth = pushed.data.Length - (kept?.data.Length ?? 0);
        if (givenUp != null)
            growth += replaced.GrowthBy(givenUp, call.Id);
        if (!limits.AllowGrowth(call.From, call.Id, growth))
            throw new Refusal(ReplyStatus.Refused);
        if (givenUp != null)
            replaced.Keep(origins, givenUp);
        // Start with a random version, so that a version number from another server never matches by chance.
        pushed.version = kept == null ? RandomNumberGenerator.GetInt32(1, 1 << 30) : kept.version + 1;
        store.Put(call.Id, pushed);
        if (kept == null && call.Device != origins.maker)
            origins.brought = "";
        origins.Add(pushed);
        store.Put(call.Id, origins);
        return new() { accepted = true, version = pushed.version };
    }

    /// <summary>
    /// Whether the player is about to choose between the two saves, and this one is stored nowhere else.
    /// </summary>
    static bool MayBeGivenUp(SavedDataVersioned pushed, SavedDataVersioned kept, bool isKnown) =>
        pushed.lv > 1 && pushed.have != kept.have && pushed.have != pushed.safe && !(isKnown && kept.lv >= pushed.lv);

    /// <summary>
    /// Whether the save continues the stored one. If a response was lost, the same installation may send an old version
    /// number, but never an older step or a save that was given up.
    /// </summary>
    static bool Follows(SavedDataVersioned pushed, SavedDataVersioned kept) =>
        pushed.version == kept.version
        || (
            pushed.inst != ""
            && pushed.inst == kept.inst
            && pushed.step >= kept.step
            && AreInSameRow(pushed.step, kept.step)
        );

    static bool AreInSameRow(int step, int other) =>
        step >> SavedDataVersioned.RowInBits == other >> SavedDataVersioned.RowInBits;

    public LoadGameVersionedResponse Load(Call call, LoadGameVersionedRequest request) =>
        new() { data = store.Find<SavedDataVersioned>(call.Id) };
}
