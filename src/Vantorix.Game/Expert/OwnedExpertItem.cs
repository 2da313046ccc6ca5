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
/// An expert item that the player owns. There is only one of each kind, equipped on one ship at most.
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

    /// <summary>The ship that carries the item, or 0 if none does.</summary>
    [JsonPropertyName("shipUsing")]
    public int EquippedShip { get; set; }

    /// <summary>The slot of that ship: 1 or 2, or 0 if the item is not equipped.</summary>
    [JsonPropertyName("slotUsing")]
    public int EquippedSlot { get; set; }

    public ExpertItem Item =>
        new((ExpertItemId)Id, (ExpertItemRarity)Math.Clamp(Rarity, 0, (int)ExpertItemRarity.Mythical));

    /// <summary>False for an item that the player has from a newer version of the game on another device.</summary>
    [JsonIgnore]
    public bool IsKnown => Item.Info != null;

    public bool IsEquippedIn(int ship, int slot) => EquippedShip == ship && EquippedSlot == slot;
}

/// <summary>An expert item kind at a rarity. <see cref="ExpertItemId.None"/> stands for an empty slot.</summary>
public readonly record struct ExpertItem(
    [property: JsonPropertyName("itemId")] ExpertItemId ItemId,
    [property: JsonPropertyName("rarity")] ExpertItemRarity Rarity
)
{
    [JsonPropertyName("info")]
    public ExpertItemInfo? Info => ExpertItemCatalog.FindInfo(ItemId);

    [JsonPropertyName("description")]
    public string Description => Info?.GetDescription((int)Rarity) ?? "";
}
