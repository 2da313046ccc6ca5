namespace Vantorix.Game;

/// <summary>
/// A ship's capacity for expert items: two slots, unlocked by its expert rank, and the energy that they share.
/// </summary>
public static class ExpertSlots
{
    const int BaseEnergy = 6;
    const int EnergyPerRank = 3;

    static readonly int[] EnergyCostsByRarity = [4, 6, 9, 12];

    /// <summary>The expert rank that unlocks each slot.</summary>
    static readonly int[] SlotUnlockRanks = [1, 3];

    /// <summary>Prices of the next rank, by current rank. The stones are of the ship's kind.</summary>
    static readonly Price[] RankPrices =
    [
        new(Gold: 20000, Stones: 10),
        new(Gold: 40000, Stones: 20),
        new(Gold: 60000, Stones: 30),
        new(Gold: 80000, Stones: 40),
        new(Gold: 100000, Stones: 50),
        new(Gold: 120000, Stones: 60),
    ];

    public static int GetUnlockRank(int slot) => SlotUnlockRanks[slot - 1];

    public static bool IsUnlocked(int ship, int slot) => Inventory.GetExpertRank(ship) >= GetUnlockRank(slot);

    public static int GetTotalEnergy(int ship) => GetEnergyAtRank(Inventory.GetExpertRank(ship));

    static int GetEnergyAtRank(int rank) => BaseEnergy + EnergyPerRank * rank;

    /// <summary>Returns a text with the benefits of the next rank.</summary>
    public static string DescribeNextRank(int ship)
    {
        int nextRank = Inventory.GetExpertRank(ship) + 1;
        string benefits = Localize(
            "expert_rank_brings",
            GetEnergyAtRank(nextRank),
            Inventory.DamagePercentPerExpertRank * nextRank
        );
        int unlockedSlotIndex = Array.IndexOf(SlotUnlockRanks, nextRank);
        return unlockedSlotIndex < 0
            ? benefits
            : $"{benefits}\n{Localize("expert_slot_unlocked", unlockedSlotIndex + 1)}";
    }

    public static int GetEnergyCost(OwnedExpertItem item) => GetEnergyCostForRarity(item.Rarity);

    public static int GetEnergyCostForRarity(int rarity) =>
        EnergyCostsByRarity[Math.Clamp(rarity, 0, EnergyCostsByRarity.Length - 1)];

    public static int GetUsedEnergy(int ship) =>
        Inventory.Items.Where(item => item.EquippedShip == ship).Sum(GetEnergyCost);

    /// <summary>
    /// Returns whether the ship has enough energy if the item replaces the one in the slot. An item that moves from its
    /// other slot is not counted twice.
    /// </summary>
    public static bool HasEnergyFor(OwnedExpertItem item, int ship, int slot)
    {
        int otherItemsCost = Inventory
            .Items.Where(other => other.Id != item.Id && other.EquippedShip == ship && other.EquippedSlot != slot)
            .Sum(GetEnergyCost);
        return otherItemsCost + GetEnergyCost(item) <= GetTotalEnergy(ship);
    }

    public static Price GetRankPrice(int ship)
    {
        int rank = Math.Min(Inventory.GetExpertRank(ship), RankPrices.Length - 1);
        return RankPrices[rank] with { StoneKind = ShipPrices.GetStoneKind(ship) };
    }

    /// <summary>Returns whether the player can raise the ship's rank and afford it.</summary>
    public static bool CanAffordNextRank(int ship) =>
        Ships.IsOwned(ship) && Inventory.HasExperienceForNextRank(ship) && Purchase.CanAfford(GetRankPrice(ship));
}
