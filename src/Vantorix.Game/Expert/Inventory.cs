using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>The player's expert items, and where each is equipped. Every change is saved at once.</summary>
public static partial class Inventory
{
    static List<ItemExpert>? owned;

    static Inventory() => World.OnReset(static () => owned = null);

    public static List<ItemExpert> listItem => owned ??= Read(MGEncryptedData.GetString(SaveKeys.EXPERT_ITEM));

    /// <summary>Drops the cached items, after other code has changed the save data.</summary>
    public static void LoadDataInventory() => owned = null;

    /// <summary>Skips damaged records, so that they do not spoil the others.</summary>
    static List<ItemExpert> Read(string json)
    {
        List<ItemExpert> items = [];
        if (json == "")
            return items;
        try
        {
            foreach (JsonNode? record in JsonNode.Parse(json)!.AsArray())
            {
                if (Record(record) is { } item)
                    items.Add(item);
            }
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            Log.Error("Cannot read the expert items: " + error.Message);
        }
        return items;
    }

    static ItemExpert? Record(JsonNode? record)
    {
        try
        {
            return record?.Deserialize<ItemExpert>();
        }
        catch (JsonException error)
        {
            Log.Error("Skipped an expert item that cannot be read: " + error.Message);
            return null;
        }
    }

    public static void SaveData()
    {
        MGEncryptedData.SetString(SaveKeys.EXPERT_ITEM, JsonSerializer.Serialize(listItem));
        MGEncryptedData.Save(false);
    }

    public static void ForceSaveData(IEnumerable<ItemExpert> items)
    {
        owned = [.. items];
        SaveData();
    }

    public static void RenewItem() => ForceSaveData([]);

    /// <summary>Adds the item, replacing an owned one of the same kind.</summary>
    public static void AddItem(ItemExpert newItem, ItemSource source, bool hack)
    {
        listItem.RemoveAll(item => item.id == newItem.id);
        listItem.Add(newItem);
        SaveData();
        if (UpdateProfileBehaviour.ENABLED && !hack)
            UpdateProfileBehaviour.instance.OnObtainExpertItem(newItem, source);
    }

    /// <summary>Equips the item, or unequips it if the ship is 0.</summary>
    public static void Equip(ItemExpert item, int ship, int slot)
    {
        item.shipUsing = ship;
        item.slotUsing = slot;
        SaveData();
    }

    public static ItemExpert? GetItemExpertById(int id) => listItem.Find(item => item.id == id);

    /// <summary>Returns the rarity of the owned expert item, or -1 if the player does not own it.</summary>
    public static int GetTypeItemOwned(int id) => GetItemExpertById(id)?.type ?? -1;

    public static ItemExpert? InSlot(int ship, int slot) => listItem.FindLast(item => item.IsIn(ship, slot));

    /// <summary>Equips the battle with the two items of the ship, numbered from 1.</summary>
    public static void UpdateItemUsingByShip(int ship) =>
        MGExpertItemManager.instance.equippedExpertItems = [
            InSlot(ship, 1)?.Item ?? default,
            InSlot(ship, 2)?.Item ?? default,
        ];

    public static bool IsUsingNewExpertItem(ExpertItemId id) =>
        Array.Exists(MGExpertItemManager.instance.equippedExpertItems, item => item.itemId == id);

    /// <summary>
    /// Returns the value of an equipped item whose rule is implemented in the battle code, or 0 if it is not equipped.
    /// </summary>
    public static float GetValueNewExpertItem(ExpertItemId id) =>
        Array.Find(MGExpertItemManager.instance.equippedExpertItems, item => item.itemId == id)
            is { info: { } info, rarity: var rarity }
            ? info.newValueExpert.At((int)rarity)
            : 0;
}
