namespace Vantorix.Game;

/// <summary>An item that can be bought with boss rush coins.</summary>
/// <param name="Cost">The price in boss rush coins.</param>
/// <param name="ChancePercent">
/// The chance to be drawn for its slot. The chances of all items for the same slot add up to 100 %.
/// </param>
public sealed record BossRushShopItem(RewardType Id, int Amount, int Cost, int ChancePercent)
{
    /// <summary>
    /// Whether this stands for a random part of a golden ship. <see cref="BossRushShop.PickOffers"/> draws the part.
    /// </summary>
    public bool IsRandomGoldenShipPart => Id == BossRushShop.FirstGoldenShipPart;
}

/// <summary>How the player gets new offers in the shop of the boss rush. The numbers are part of save keys.</summary>
public enum BossRushShopRenewal
{
    ForCrystals = 0,
    ForFree = 1,
}

/// <summary>
/// Three offers a day, each drawn from its own list and sold once. The player can replace them: once a day for free,
/// and for crystals.
/// </summary>
public static class BossRushShop
{
    public const RewardType FirstGoldenShipPart = RewardType.GoldenShip1Part1;
    public const RewardType LastGoldenShipPart = RewardType.GoldenShip13Part15;

    /// <summary>Number of free renewals a day.</summary>
    public const int FreeRenewalsPerDay = 1;

    /// <summary>Prices in crystals of the paid renewals of a day. There are as many renewals as prices.</summary>
    public static readonly int[] RenewalPrices = [5, 10, 15, 20, 25];

    const int EvolveStoneKinds = 10;

    /// <summary>The items from which the offer of each slot is drawn.</summary>
    static readonly BossRushShopItem[][] ItemsBySlot =
    [
        [
            new(RewardType.OverloadOrb, 2, Cost: 100, ChancePercent: 25),
            new(RewardType.OverloadOrb, 4, Cost: 195, ChancePercent: 15),
            new(RewardType.OverloadOrb, 6, Cost: 285, ChancePercent: 10),
            new(RewardType.PilotRecharge, 1, Cost: 30, ChancePercent: 15),
            new(RewardType.DroneTicket, 1, Cost: 40, ChancePercent: 10),
            new(RewardType.DroneTicket, 3, Cost: 115, ChancePercent: 5),
            new(RewardType.ShipPiece, 1, Cost: 60, ChancePercent: 10),
            new(RewardType.ShipPiece, 2, Cost: 115, ChancePercent: 10),
        ],
        [
            .. Enumerable
                .Range(1, EvolveStoneKinds)
                .Select(static kind => new BossRushShopItem(
                    StoneStock.GetReward(kind),
                    2,
                    Cost: 60,
                    ChancePercent: 10
                )),
        ],
        [
            new(RewardType.MatrixTicket, 1, Cost: 100, ChancePercent: 20),
            new(RewardType.NormalChest, 1, Cost: 70, ChancePercent: 20),
            new(RewardType.EpicChest, 1, Cost: 120, ChancePercent: 15),
            new(RewardType.MythicalChest, 1, Cost: 200, ChancePercent: 10),
            new(RewardType.GoldenKeyPiece, 3, Cost: 60, ChancePercent: 15),
            new(RewardType.GoldenKey, 1, Cost: 100, ChancePercent: 10),
            new(FirstGoldenShipPart, 1, Cost: 150, ChancePercent: 10),
        ],
    ];

    public static int OfferCount => ItemsBySlot.Length;

    /// <summary>Draws an item for each slot.</summary>
    public static void PickOffers()
    {
        for (int slot = 0; slot < OfferCount; slot++)
        {
            int index = PickItem(ItemsBySlot[slot]);
            ProtectedData.Set(SaveKeys.BossRushShopItem + slot, index);
            ProtectedData.Set(SaveKeys.BossRushShopItemBought + slot, 0);
            if (ItemsBySlot[slot][index].IsRandomGoldenShipPart)
                ProtectedData.Set(
                    SaveKeys.BossRushShopGoldenPart,
                    GameRandom.Range((int)FirstGoldenShipPart, (int)LastGoldenShipPart + 1)
                );
        }
    }

    /// <summary>Returns the index of a random item.</summary>
    static int PickItem(BossRushShopItem[] items)
    {
        int percentLeft = GameRandom.Range(0, 100);
        int index = 0;
        while (percentLeft >= items[index].ChancePercent)
        {
            percentLeft -= items[index].ChancePercent;
            index++;
        }
        return index;
    }

    /// <summary>Returns the item that is offered in a slot.</summary>
    public static BossRushShopItem GetOffer(int slot)
    {
        BossRushShopItem[] items = ItemsBySlot[slot];
        int index = ProtectedData.Get(SaveKeys.BossRushShopItem + slot);
        BossRushShopItem item = items[Math.Clamp(index, 0, items.Length - 1)];
        if (!item.IsRandomGoldenShipPart)
            return item;
        int pickedPart = ProtectedData.Get(SaveKeys.BossRushShopGoldenPart, (int)FirstGoldenShipPart);
        return item with { Id = (RewardType)pickedPart };
    }

    public static bool IsBought(int slot) => ProtectedData.Get(SaveKeys.BossRushShopItemBought + slot) == 1;

    /// <summary>Returns the rewards, or null if the offer is sold or the player has too few coins.</summary>
    public static RewardList? Buy(int slot)
    {
        BossRushShopItem item = GetOffer(slot);
        if (IsBought(slot) || BossRushState.GetCoins() < item.Cost)
            return null;
        bool isGoldenShipPart = item.Id is >= FirstGoldenShipPart and <= LastGoldenShipPart;
        RewardList rewards = new();
        BossRushState.AddCoins(-item.Cost);
        ProtectedData.Set(SaveKeys.BossRushShopItemBought + slot, 1);
        rewards.Grant(item.Id, item.Amount, TransactionSource.BossRush);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossRushExchange(
                ProtectedData.Get(SaveKeys.BossRushShopItem + slot),
                isGoldenShipPart ? (int)item.Id : 0,
                rewards.BindingToken
            );
        SaveData.Save();
        return rewards;
    }

    public static int GetRenewalsLeft(BossRushShopRenewal kind)
    {
        int renewalsPerDay = kind == BossRushShopRenewal.ForFree ? FreeRenewalsPerDay : RenewalPrices.Length;
        return renewalsPerDay - BossRushState.GetUsedShopRenewals(kind);
    }

    /// <summary>Price in crystals for new offers, or 0 if no renewal is left today.</summary>
    public static int NextRenewalPrice =>
        RenewalPrices.ElementAtOrDefault(BossRushState.GetUsedShopRenewals(BossRushShopRenewal.ForCrystals));

    /// <summary>Draws new offers, and uses up one of today's renewals.</summary>
    public static void UseRenewal(BossRushShopRenewal kind)
    {
        PickOffers();
        BossRushState.CountShopRenewal(kind);
        SaveData.Save();
    }
}
