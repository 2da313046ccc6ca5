using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>The expert items that the player owns, and where each is equipped. Every change is stored at once.</summary>
public static partial class Inventory
{
    static List<ItemExpert>? owned;

    static Inventory() => World.OnReset(static () => owned = null);

    public static List<ItemExpert> listItem => owned ??= Read(MGEncryptedData.GetString(GAMESTATE.EXPERT_ITEM));

    /// <summary>Reads the store anew, after something else wrote it.</summary>
    public static void LoadDataInventory() => owned = null;

    /// <summary>A damaged record is passed over, and takes no other with it.</summary>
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
            Log.Error("The expert items cannot be read: " + error.Message);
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
            Log.Error("An expert item is passed over: " + error.Message);
            return null;
        }
    }

    public static void SaveData()
    {
        MGEncryptedData.SetString(GAMESTATE.EXPERT_ITEM, JsonSerializer.Serialize(listItem));
        MGEncryptedData.Save(false);
    }

    public static void ForceSaveData(IEnumerable<ItemExpert> items)
    {
        owned = [.. items];
        SaveData();
    }

    public static void RenewItem() => ForceSaveData([]);

    /// <summary>Takes the place of one of its kind.</summary>
    public static void AddItem(ItemExpert newItem, ItemSource source, bool hack)
    {
        listItem.RemoveAll(item => item.id == newItem.id);
        listItem.Add(newItem);
        SaveData();
        if (UpdateProfileBehaviour.ENABLED && !hack)
            UpdateProfileBehaviour.instance.OnObtainExpertItem(newItem, source);
    }

    /// <summary>Equips it; ship 0 takes it off.</summary>
    public static void Equip(ItemExpert item, int ship, int slot)
    {
        (item.shipUsing, item.slotUsing) = (ship, slot);
        SaveData();
    }

    public static ItemExpert? GetItemExpertById(int id) => listItem.Find(item => item.id == id);

    /// <summary>The rarity of an expert item that is owned, -1 for none.</summary>
    public static int GetTypeItemOwned(int id) => GetItemExpertById(id)?.type ?? -1;

    public static ItemExpert? InSlot(int ship, int slot) => listItem.FindLast(item => item.IsIn(ship, slot));

    /// <summary>Hands the two items of that ship, by its number, to the battle.</summary>
    public static void UpdateItemUsingByShip(int ship) =>
        MGExpertItemManager.instance.equippedExpertItems = [InSlot(ship, 1)?.Item ?? default, InSlot(ship, 2)?.Item ?? default];

    public static bool IsUsingNewExpertItem(ExpertItemId id) => Array.Exists(MGExpertItemManager.instance.equippedExpertItems, item => item.itemId == id);

    /// <summary>The number by which an item works whose rule stands in the battle itself.</summary>
    public static float GetValueNewExpertItem(ExpertItemId id) =>
        Array.Find(MGExpertItemManager.instance.equippedExpertItems, item => item.itemId == id) is { info: { } info, rarity: var rarity } ? info.newValueExpert.At((int)rarity) : 0;
}
