namespace Vantorix.Game;

/// <summary>An item that can be bought with boss rush coins.</summary>
/// <param name="Rate">Chance in percent among the items for the same slot.</param>
public sealed record RushShopItem(TypeRewardAll Id, int Amount, int Cost, int Rate)
{
    /// <summary>Whether this is a part of a golden ship. Which part it is gets drawn together with the offer.</summary>
    public bool IsPart => Id == RushShop.FirstPart;
}

/// <summary>
/// Three offers a day, each drawn from its own list and sold once. The player can replace them for crystals or a video.
/// </summary>
public static class RushShop
{
    public const TypeRewardAll FirstPart = TypeRewardAll.HEXTECH_PARTGOLDEN11;
    public const TypeRewardAll LastPart = TypeRewardAll.HEXTECH_PARTGOLDEN1315;
    public const int ByCrystals = 0;
    public const int ByVideo = 1;
    public const int VideoRenewals = 1;

    public static readonly int[] RenewalCosts = [5, 10, 15, 20, 25];

    static readonly RushShopItem[][] ItemsBySlot =
    [
        [
            new(TypeRewardAll.OVERLOAD_BALL, 2, 100, 25),
            new(TypeRewardAll.OVERLOAD_BALL, 4, 195, 15),
            new(TypeRewardAll.OVERLOAD_BALL, 6, 285, 10),
            new(TypeRewardAll.PILOT_ITEM_RECHARGE, 1, 30, 15),
            new(TypeRewardAll.TICKET_MINISHIP, 1, 40, 10),
            new(TypeRewardAll.TICKET_MINISHIP, 3, 115, 5),
            new(TypeRewardAll.PIECE, 1, 60, 10),
            new(TypeRewardAll.PIECE, 2, 115, 10),
        ],
        [
            .. Enumerable
                .Range(0, 10)
                .Select(static kind => new RushShopItem(TypeRewardAll.EVOLVE_STONE_1 + kind, 2, 60, 10)),
        ],
        [
            new(TypeRewardAll.TICKET_MATRIX, 1, 100, 20),
            new(TypeRewardAll.NORMAL_CHEST, 1, 70, 20),
            new(TypeRewardAll.EPIC_CHEST, 1, 120, 15),
            new(TypeRewardAll.MYTHICAL_CHEST, 1, 200, 10),
            new(TypeRewardAll.HEXTECH_KEY_PIECE, 3, 60, 15),
            new(TypeRewardAll.HEXTECH_KEY, 1, 100, 10),
            new(FirstPart, 1, 150, 10),
        ],
    ];

    public static int OfferCount => ItemsBySlot.Length;

    /// <summary>Draws an item for each slot.</summary>
    public static void Renew()
    {
        for (int place = 0; place < OfferCount; place++)
        {
            int index = DrawItem(ItemsBySlot[place]);
            DecodeData.Set(SaveKeys.BOSS_RAID_ITEM_SHOP + place, index);
            DecodeData.Set(SaveKeys.BOSS_RAID_ITEM_SHOP_BOUGHT + place, 0);
            if (ItemsBySlot[place][index].IsPart)
                DecodeData.Set(SaveKeys.RAID_SHOP_HEXTECH_SALE, Rng.Range((int)FirstPart, (int)LastPart + 1));
        }
    }

    /// <summary>Returns the index of a random item. The rates of all items add up to 100.</summary>
    static int DrawItem(RushShopItem[] items)
    {
        int draw = Rng.Range(0, 100);
        int index = 0;
        while (draw >= items[index].Rate)
        {
            draw -= items[index].Rate;
            index++;
        }
        return index;
    }

    /// <summary>Returns the item that is offered in a slot.</summary>
    public static RushShopItem On(int place)
    {
        int index = DecodeData.Get(SaveKeys.BOSS_RAID_ITEM_SHOP + place);
        RushShopItem item = ItemsBySlot[place][Math.Clamp(index, 0, ItemsBySlot[place].Length - 1)];
        if (!item.IsPart)
            return item;
        return item with { Id = (TypeRewardAll)DecodeData.Get(SaveKeys.RAID_SHOP_HEXTECH_SALE, (int)FirstPart) };
    }

    public static bool IsBought(int place) => DecodeData.Get(SaveKeys.BOSS_RAID_ITEM_SHOP_BOUGHT + place) == 1;

    /// <summary>Returns the rewards, or null if the offer is sold or the player has too few coins.</summary>
    public static RewardList? Buy(int place)
    {
        RushShopItem item = On(place);
        if (IsBought(place) || RushState.GetBossRushCoin() < item.Cost)
            return null;
        RewardList rewards = new();
        RushState.AddBossRushCoin(-item.Cost, rewards.BindingToken, TransactionSource.BossRush);
        DecodeData.Set(SaveKeys.BOSS_RAID_ITEM_SHOP_BOUGHT + place, 1);
        rewards.Grant(item.Id, item.Amount, TransactionSource.BossRush);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnExchangeBossRush(
                DecodeData.Get(SaveKeys.BOSS_RAID_ITEM_SHOP + place),
                item.Id is >= FirstPart and <= LastPart ? (int)item.Id : 0,
                rewards.BindingToken
            );
        MGEncryptedData.Save(false);
        return rewards;
    }

    public static int RenewalsLeft(int kind) =>
        (kind == ByVideo ? VideoRenewals : RenewalCosts.Length) - RushState.GetRemainRenewRushShop(kind);

    /// <summary>Price in crystals for new offers, or 0 if no renewal is left today.</summary>
    public static int RenewalCost => RenewalCosts.ElementAtOrDefault(RushState.GetRemainRenewRushShop(ByCrystals));

    /// <summary>Draws new offers and uses up one renewal of the given kind.</summary>
    public static void Renew(int kind)
    {
        Renew();
        RushState.AddRemainRenewRushShop(kind);
        MGEncryptedData.Save(false);
    }
}
