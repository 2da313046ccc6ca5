using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Lets support look up a player's progress by his id, or the one that he had before he made his account, and put a mended one in its place.</summary>
sealed class SupportDesk(Store store)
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
        if (!IsObject(totals))
            return (false, "It takes names and totals, such as { \"cr\": 100 }.\n");
        ProfileCorrection last = store.Get<ProfileCorrection>(player);
        store.Put(player, new ProfileCorrection { number = last.number + 1, data = totals });
        return (true, last.data == "" ? "On its way.\n" : $"On its way, in place of the one before, which may not have reached him: {last.data}\n");
    }

    static bool IsObject(string text)
    {
        try
        {
            return JsonDocument.Parse(text).RootElement.ValueKind == JsonValueKind.Object;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
