using System.Text.Json.Serialization;

namespace Vantorix.Game;

public enum ExpertItemRarity
{
    Common = 0,
    Rare = 1,
    Epic = 2,
    Mythical = 3,
}

/// <summary>
/// An expert item that the player owns. There is only one of each kind, equipped on one ship at most. The save data
/// uses these property names.
/// </summary>
public sealed class OwnedExpertItem
{
    [JsonPropertyName("id")]
    public int Id { get; set; }

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    /// <summary>An <see cref="ExpertItemRarity"/>.</summary>
    [JsonPropertyName("type")]
    public int Rarity { get; set; }

    /// <summary>The ship that carries the item, and the slot, 1 or 2. Both are 0 if it is not equipped.</summary>
    [JsonPropertyName("shipUsing")]
    public int EquippedShip { get; set; }

    [JsonPropertyName("slotUsing")]
    public int EquippedSlot { get; set; }

    public ExpertItem Item => new((ExpertItemId)Id, (ExpertItemRarity)Math.Clamp(Rarity, 0, 3));

    public bool IsEquippedIn(int ship, int slot) => EquippedShip == ship && EquippedSlot == slot;
}

/// <summary>An expert item kind at a rarity. <see cref="ExpertItemId.NONE"/> stands for an empty slot.</summary>
public readonly record struct ExpertItem(
    [property: JsonPropertyName("itemId")] ExpertItemId ItemId,
    [property: JsonPropertyName("rarity")] ExpertItemRarity Rarity
)
{
    [JsonPropertyName("info")]
    public ExpertItemInfo? Info => ExpertItemCatalog.InfoOf(ItemId);

    [JsonPropertyName("description")]
    public string Description => Info?.GetDescription((int)Rarity) ?? "";
}
