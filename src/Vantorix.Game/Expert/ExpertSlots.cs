namespace Vantorix.Game;

/// <summary>
/// A ship's capacity for expert items: two slots, unlocked by its expert rank, and the energy that they share.
/// </summary>
public static class ExpertSlots
{
    const int BaseEnergy = 6;
    const int EnergyStep = 3;

    /// <summary>Energy costs by rarity.</summary>
    static readonly int[] Costs = [4, 6, 9, 12];

    static readonly int[] UnlockRanks = [1, 3];

    /// <summary>Prices of the next rank, by current rank: stones of the ship's kind, and gold.</summary>
    static readonly (int Stones, int Gold)[] RankPrices =
    [
        (10, 20000),
        (20, 40000),
        (30, 60000),
        (40, 80000),
        (50, 100000),
        (60, 120000),
    ];

    public static int UnlockRankOf(int slot) => UnlockRanks[slot - 1];

    public static bool IsOpen(int ship, int slot) => Inventory.GetUnlockRank(ship) >= UnlockRankOf(slot);

    public static int Energy(int ship) => EnergyAt(Inventory.GetUnlockRank(ship));

    static int EnergyAt(int rank) => BaseEnergy + EnergyStep * rank;

    /// <summary>Returns a text with the benefits of the next rank.</summary>
    public static string NextRankBenefits(int ship)
    {
        int rank = Inventory.GetUnlockRank(ship);
        int slot = Array.IndexOf(UnlockRanks, rank + 1) + 1;
        string gain = Localize("expert_rank_brings", EnergyAt(rank + 1), Inventory.DamagePerRank * (rank + 1));
        return slot == 0 ? gain : $"{gain}\n{Localize("txt_unlock_slot", slot)}";
    }

    public static int CostOf(ItemExpert item) => CostAt(item.type);

    public static int CostAt(int rarity) => Costs[Math.Clamp(rarity, 0, Costs.Length - 1)];

    public static int UsedEnergy(int ship) => Inventory.listItem.Where(item => item.shipUsing == ship).Sum(CostOf);

    /// <summary>
    /// Returns whether the ship has enough energy if the item replaces the one in the slot. An item that moves from its
    /// other slot is not counted twice.
    /// </summary>
    public static bool Fits(ItemExpert item, int ship, int slot)
    {
        int costOfOthers = Inventory
            .listItem.Where(other => other.id != item.id && other.shipUsing == ship && other.slotUsing != slot)
            .Sum(CostOf);
        return costOfOthers + CostOf(item) <= Energy(ship);
    }

    public static Price RankPrice(int ship)
    {
        int rank = Math.Min(Inventory.GetUnlockRank(ship), RankPrices.Length - 1);
        (int stones, int gold) = RankPrices[rank];
        return new Price(gold, Stones: stones, StoneKind: ShipPrices.StoneKind(ship));
    }

    /// <summary>Returns whether the player can raise the ship's rank and afford it.</summary>
    public static bool HasNews(int ship) =>
        Ships.IsOwned(ship) && Inventory.CanRankUp(ship) && Purchase.CanAfford(RankPrice(ship));
}
