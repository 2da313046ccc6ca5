using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Lets support look up a player's progress by his id, or the one that he had before he made his account, and put a mended one in its place.</summary>
sealed class SupportDesk(Store store, OwnSettings settings)
{
    /// <summary>Not the game's own installation: its next save must first take over what was changed here.</summary>
    internal const string Installation = "support";

    /// <summary>With empty data for a player who has none yet.</summary>
    public SavedDataVersioned Read(string id)
    {
        string player = PlayerIds.Find(store, id);
        return store.Find<SavedDataVersioned>(player) ?? new() { id = player };
    }

    /// <summary>False when the player has saved in the meantime.</summary>
    public bool Write(SavedDataVersioned changed)
    {
        if (changed.id == "" || changed.version != (store.Find<SavedDataVersioned>(changed.id)?.version ?? 0) || changed.data is not ['{', .., '}'])
            return false;
        changed.version++;
        changed.inst = Installation;
        store.Put(changed.id, changed);
        return true;
    }

    /// <summary>Sets single totals of somebody who is playing, {"cr": 100}; his progress goes on. Tells whether it will, and what the owner has to know.</summary>
    public (bool IsOnItsWay, string Words) Correct(string id, string totals)
    {
        string player = PlayerIds.Find(store, id);
        if (store.Find<ProfileLog>(player) == null)
            return (false, $"No game of {id} has told what he has.\n");
        if (NamesIn(totals) is not { } names)
            return (false, "It takes names and totals, such as { \"cr\": 100 }.\n");
        ProfileCorrection last = store.Get<ProfileCorrection>(player);
        store.Put(player, new ProfileCorrection { number = last.number + 1, data = totals });
        string words = last.data == "" ? "On its way.\n" : $"On its way, in place of the one before, which may not have reached him: {last.data}\n";
        ProfileCacheConfig own = settings.Of(player);
        string closed = string.Join(", ", names.Where(name => !own.Takes(name)));
        if (!own.sOW)
            words += "It waits until ProfileLog.json says { \"sOW\": true }.\n";
        if (closed != "")
            words += $"Switched off in ProfileLog.json, and left out: {closed}.\n";
        return (true, words);
    }

    /// <summary>None for what is no table.</summary>
    static string[]? NamesIn(string text)
    {
        try
        {
            return JsonDocument.Parse(text).RootElement is { ValueKind: JsonValueKind.Object } table ? [.. table.EnumerateObject().Select(static one => one.Name)] : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
