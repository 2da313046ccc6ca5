namespace Vantorix.Game;

/// <summary>An item that can be bought with boss rush coins.</summary>
/// <param name="ChancePercent">Chance among the items for the same slot. Together, they have 100 %.</param>
public sealed record RushShopItem(RewardType Id, int Amount, int Cost, int ChancePercent)
{
    /// <summary>
    /// Whether this stands for any part of a golden ship. <see cref="RushShop.Renew()"/> draws the part.
    /// </summary>
    public bool IsGoldenShipPart => Id == RushShop.FirstGoldenShipPart;
}

/// <summary>
/// Three offers a day, each drawn from its own list and sold once. The player can replace them: once a day for free,
/// and for crystals.
/// </summary>
public static class RushShop
{
    public const RewardType FirstGoldenShipPart = RewardType.HEXTECH_PARTGOLDEN11;
    public const RewardType LastGoldenShipPart = RewardType.HEXTECH_PARTGOLDEN1315;

    // The two kinds of renewals.
    public const int ForCrystals = 0;
    public const int ForFree = 1;

    /// <summary>Number of free renewals a day.</summary>
    public const int FreeRenewals = 1;

    /// <summary>Prices in crystals of the paid renewals of a day.</summary>
    public static readonly int[] RenewalCosts = [5, 10, 15, 20, 25];

    const int EvolveStoneKinds = 10;

    static readonly RushShopItem[][] ItemsBySlot =
    [
        [
            new(RewardType.OVERLOAD_BALL, 2, 100, 25),
            new(RewardType.OVERLOAD_BALL, 4, 195, 15),
            new(RewardType.OVERLOAD_BALL, 6, 285, 10),
            new(RewardType.PILOT_ITEM_RECHARGE, 1, 30, 15),
            new(RewardType.TICKET_MINISHIP, 1, 40, 10),
            new(RewardType.TICKET_MINISHIP, 3, 115, 5),
            new(RewardType.PIECE, 1, 60, 10),
            new(RewardType.PIECE, 2, 115, 10),
        ],
        [
            .. Enumerable
                .Range(0, EvolveStoneKinds)
                .Select(static kind => new RushShopItem(RewardType.EVOLVE_STONE_1 + kind, 2, 60, 10)),
        ],
        [
            new(RewardType.TICKET_MATRIX, 1, 100, 20),
            new(RewardType.NORMAL_CHEST, 1, 70, 20),
            new(RewardType.EPIC_CHEST, 1, 120, 15),
            new(RewardType.MYTHICAL_CHEST, 1, 200, 10),
            new(RewardType.HEXTECH_KEY_PIECE, 3, 60, 15),
            new(RewardType.HEXTECH_KEY, 1, 100, 10),
            new(FirstGoldenShipPart, 1, 150, 10),
        ],
    ];

    public static int OfferCount => ItemsBySlot.Length;

    /// <summary>Draws an item for each slot.</summary>
    public static void Renew()
    {
        for (int place = 0; place < OfferCount; place++)
        {
            int index = DrawItem(ItemsBySlot[place]);
            ProtectedData.Set(SaveKeys.BossRushShopItem + place, index);
            ProtectedData.Set(SaveKeys.BossRushShopItemBought + place, 0);
            if (ItemsBySlot[place][index].IsGoldenShipPart)
                ProtectedData.Set(
                    SaveKeys.BossRushShopGoldenPart,
                    GameRandom.Range((int)FirstGoldenShipPart, (int)LastGoldenShipPart + 1)
                );
        }
    }

    /// <summary>Returns the index of a random item.</summary>
    static int DrawItem(RushShopItem[] items)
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
    public static RushShopItem OfferAt(int place)
    {
        RushShopItem[] items = ItemsBySlot[place];
        int index = ProtectedData.Get(SaveKeys.BossRushShopItem + place);
        RushShopItem item = items[Math.Clamp(index, 0, items.Length - 1)];
        if (!item.IsGoldenShipPart)
            return item;
        int drawnPart = ProtectedData.Get(SaveKeys.BossRushShopGoldenPart, (int)FirstGoldenShipPart);
        return item with { Id = (RewardType)drawnPart };
    }

    public static bool IsBought(int place) => ProtectedData.Get(SaveKeys.BossRushShopItemBought + place) == 1;

    /// <summary>Returns the rewards, or null if the offer is sold or the player has too few coins.</summary>
    public static RewardList? Buy(int place)
    {
        RushShopItem item = OfferAt(place);
        if (IsBought(place) || RushState.GetCoins() < item.Cost)
            return null;
        bool isGoldenShipPart = item.Id is >= FirstGoldenShipPart and <= LastGoldenShipPart;
        RewardList rewards = new();
        RushState.AddCoins(-item.Cost, rewards.BindingToken, TransactionSource.BossRush);
        ProtectedData.Set(SaveKeys.BossRushShopItemBought + place, 1);
        rewards.Grant(item.Id, item.Amount, TransactionSource.BossRush);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossRushExchange(
                ProtectedData.Get(SaveKeys.BossRushShopItem + place),
                isGoldenShipPart ? (int)item.Id : 0,
                rewards.BindingToken
            );
        SaveData.Save(false);
        return rewards;
    }

    public static int RenewalsLeft(int kind)
    {
        int renewalsPerDay = kind == ForFree ? FreeRenewals : RenewalCosts.Length;
        return renewalsPerDay - RushState.GetUsedShopRenewals(kind);
    }

    /// <summary>Price in crystals for new offers, or 0 if no renewal is left today.</summary>
    public static int RenewalCost => RenewalCosts.ElementAtOrDefault(RushState.GetUsedShopRenewals(ForCrystals));

    /// <summary>Draws new offers and uses up one renewal of the given kind.</summary>
    public static void Renew(int kind)
    {
        Renew();
        RushState.CountShopRenewal(kind);
        SaveData.Save(false);
    }
}
