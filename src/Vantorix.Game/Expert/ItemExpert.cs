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
public sealed class ItemExpert
{
    public int id { get; set; }
    public string name { get; set; } = "";

    /// <summary>An <see cref="ExpertItemRarity"/>.</summary>
    public int type { get; set; }

    /// <summary>The ship that carries the item, and the slot, 1 or 2. Both are 0 if it is not equipped.</summary>
    public int shipUsing { get; set; }
    public int slotUsing { get; set; }

    public ExpertItem Item => new((ExpertItemId)id, (ExpertItemRarity)Math.Clamp(type, 0, 3));

    public bool IsIn(int ship, int slot) => shipUsing == ship && slotUsing == slot;
}

/// <summary>An expert item kind at a rarity. <see cref="ExpertItemId.NONE"/> stands for an empty slot.</summary>
public readonly record struct ExpertItem(ExpertItemId itemId, ExpertItemRarity rarity)
{
    public ExpertItemInfo? info => MGExpertItemManager.InfoOf(itemId);
    public string description => info?.GetDescription((int)rarity) ?? "";
}
