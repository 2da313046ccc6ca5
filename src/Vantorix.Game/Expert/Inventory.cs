using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>The player's expert items, and where each is equipped. Every change is saved at once.</summary>
public static partial class Inventory
{
    static List<OwnedExpertItem>? cachedItems;

    static Inventory() => World.OnReset(static () => cachedItems = null);

    public static IReadOnlyList<OwnedExpertItem> Items => ItemList;

    static List<OwnedExpertItem> ItemList => cachedItems ??= ParseItems(SaveData.GetString(SaveKeys.ExpertItems));

    /// <summary>Drops the cached items, after other code has changed the save data.</summary>
    public static void DropCachedItems() => cachedItems = null;

    /// <summary>Skips damaged records, so that they do not spoil the others.</summary>
    static List<OwnedExpertItem> ParseItems(string json)
    {
        List<OwnedExpertItem> items = [];
        if (json == "")
            return items;
        try
        {
            foreach (JsonNode? record in JsonNode.Parse(json)!.AsArray())
            {
                if (ParseItem(record) is { } item)
                    items.Add(item);
            }
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            Log.Error("Cannot read the expert items: " + error.Message);
        }
        return items;
    }

    static OwnedExpertItem? ParseItem(JsonNode? record)
    {
        try
        {
            return record?.Deserialize<OwnedExpertItem>();
        }
        catch (JsonException error)
        {
            Log.Error("Skipped an expert item that cannot be read: " + error.Message);
            return null;
        }
    }

    static void SaveItems()
    {
        SaveData.SetString(SaveKeys.ExpertItems, JsonSerializer.Serialize(ItemList));
        SaveData.Save();
    }

    public static void ReplaceItems(IEnumerable<OwnedExpertItem> items)
    {
        cachedItems = [.. items];
        SaveItems();
    }

    public static void RemoveAllItems() => ReplaceItems([]);

    /// <summary>Adds the item, replacing an owned one of the same kind.</summary>
    /// <param name="isCheat">Whether the item was not earned, so that the profile log leaves it out.</param>
    public static void AddItem(OwnedExpertItem newItem, ItemSource source, bool isCheat)
    {
        ItemList.RemoveAll(item => item.Id == newItem.Id);
        ItemList.Add(newItem);
        SaveItems();
        if (ProfileChangeLog.IsEnabled && !isCheat)
            ProfileChangeLog.Instance.LogExpertItemEarned(newItem, source);
    }

    /// <summary>Equips the item, or unequips it if the ship is 0.</summary>
    public static void Equip(OwnedExpertItem item, int ship, int slot)
    {
        item.EquippedShip = ship;
        item.EquippedSlot = slot;
        SaveItems();
    }

    public static OwnedExpertItem? FindItem(ExpertItemId id) => ItemList.Find(item => item.Id == (int)id);

    /// <summary>Returns the rarity of the owned expert item, or -1 if the player does not own it.</summary>
    public static int GetOwnedRarity(ExpertItemId id) => FindItem(id)?.Rarity ?? -1;

    public static OwnedExpertItem? FindItemInSlot(int ship, int slot) =>
        ItemList.FindLast(item => item.IsEquippedIn(ship, slot));

    /// <summary>Equips the battle with the two items of the ship, numbered from 1.</summary>
    public static void EquipForBattle(int ship) =>
        ExpertItemCatalog.Instance.EquippedItems = [
            FindItemInSlot(ship, 1)?.Item ?? default,
            FindItemInSlot(ship, 2)?.Item ?? default,
        ];

    public static bool IsEquippedInBattle(ExpertItemId id) =>
        Array.Exists(ExpertItemCatalog.Instance.EquippedItems, item => item.ItemId == id);

    /// <summary>
    /// Returns the item's chance in percent, or 0 if it is not equipped in the battle. See
    /// <see cref="ExpertItemInfo.ChancePercents"/>.
    /// </summary>
    public static float GetEquippedChancePercent(ExpertItemId id)
    {
        ExpertItem item = Array.Find(ExpertItemCatalog.Instance.EquippedItems, equipped => equipped.ItemId == id);
        return item.Info?.ChancePercents.GetForRarity((int)item.Rarity) ?? 0;
    }
}
