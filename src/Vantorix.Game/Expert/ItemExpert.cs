namespace Vantorix.Game;

public enum ExpertItemRarity
{
    Common = 0, Rare = 1, Epic = 2, Mythical = 3,
}

/// <summary>An expert item that the player owns: one of a kind, equipped on one ship at most. Stored under these names.</summary>
public sealed class ItemExpert
{
    public int id { get; set; }
    public string name { get; set; } = "";

    /// <summary>An <see cref="ExpertItemRarity"/>.</summary>
    public int type { get; set; }

    /// <summary>The ship and its slot, 1 or 2; 0 when not equipped.</summary>
    public int shipUsing { get; set; }
    public int slotUsing { get; set; }

    public ExpertItem Item => new((ExpertItemId)id, (ExpertItemRarity)Math.Clamp(type, 0, 3));

    public bool IsIn(int ship, int slot) => shipUsing == ship && slotUsing == slot;
}

/// <summary>A kind at a rarity. No kind is an empty slot.</summary>
public readonly record struct ExpertItem(ExpertItemId itemId, ExpertItemRarity rarity)
{
    public ExpertItemInfo? info => MGExpertItemManager.InfoOf(itemId);
    public string description => info?.GetDescription((int)rarity) ?? "";
}
