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

    public static int UnlockRankOf(int slot) => SlotUnlockRanks[slot - 1];

    public static bool IsUnlocked(int ship, int slot) => Inventory.GetExpertRank(ship) >= UnlockRankOf(slot);

    public static int TotalEnergy(int ship) => EnergyAt(Inventory.GetExpertRank(ship));

    static int EnergyAt(int rank) => BaseEnergy + EnergyPerRank * rank;

    /// <summary>Returns a text with the benefits of the next rank.</summary>
    public static string NextRankBenefits(int ship)
    {
        int nextRank = Inventory.GetExpertRank(ship) + 1;
        string benefits = Localize(
            "expert_rank_brings",
            EnergyAt(nextRank),
            Inventory.DamagePercentPerExpertRank * nextRank
        );
        int unlockedSlotIndex = Array.IndexOf(SlotUnlockRanks, nextRank);
        return unlockedSlotIndex < 0 ? benefits : $"{benefits}\n{Localize("txt_unlock_slot", unlockedSlotIndex + 1)}";
    }

    public static int EnergyCostOf(OwnedExpertItem item) => EnergyCostAt(item.Rarity);

    public static int EnergyCostAt(int rarity) =>
        EnergyCostsByRarity[Math.Clamp(rarity, 0, EnergyCostsByRarity.Length - 1)];

    public static int UsedEnergy(int ship) =>
        Inventory.Items.Where(item => item.EquippedShip == ship).Sum(EnergyCostOf);

    /// <summary>
    /// Returns whether the ship has enough energy if the item replaces the one in the slot. An item that moves from its
    /// other slot is not counted twice.
    /// </summary>
    public static bool HasEnergyFor(OwnedExpertItem item, int ship, int slot)
    {
        int costOfOthers = Inventory
            .Items.Where(other => other.Id != item.Id && other.EquippedShip == ship && other.EquippedSlot != slot)
            .Sum(EnergyCostOf);
        return costOfOthers + EnergyCostOf(item) <= TotalEnergy(ship);
    }

    public static Price RankPrice(int ship)
    {
        int rank = Math.Min(Inventory.GetExpertRank(ship), RankPrices.Length - 1);
        (int stones, int gold) = RankPrices[rank];
        return new Price(gold, Stones: stones, StoneKind: ShipPrices.StoneKind(ship));
    }

    /// <summary>Returns whether the player can raise the ship's rank and afford it.</summary>
    public static bool CanAffordNextRank(int ship) =>
        Ships.IsOwned(ship) && Inventory.HasExperienceForNextRank(ship) && Purchase.CanAfford(RankPrice(ship));
}
