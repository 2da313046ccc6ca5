/*
 * Turns goods of the clan market into rewards and hands them out. IdOf gives the reward id,
 * PieceOf uses that id to find out whether the good comes in pieces, and Grant then adds either
 * one piece or the whole amount from AmountOf. Grant itself neither checks nor charges a price.
 */
namespace Vantorix.Game;

/// <summary>The goods that the clan market sells for clan gold.</summary>
static class ClanExchange
{
    /// <summary>
    /// The order matters: position plus FirstWing gives the wing number, so WingHalloween is 2 + 0
    /// = 2 and WingCypher is 2 + 6 = 8.
    /// </summary>
    static readonly ClanMarket[] Wings =
    [
        ClanMarket.WingHalloween,
        ClanMarket.WingAngle,
        ClanMarket.WingHawk,
        ClanMarket.WingCanival,
        ClanMarket.WingZorvane,
        ClanMarket.WingInfinity,
        ClanMarket.WingCypher,
    ];

    const int FirstWing = 2;
    const string SkinPrefix = "Skin";

    public static bool IsSkin(ClanMarket good) => good.ToString().StartsWith(SkinPrefix, StringComparison.Ordinal);

    /// <summary>
    /// The last two arms build the name of a reward from text, and Enum.Parse throws if there is no
    /// such name. Renaming a skin good or its reward therefore fails only at run time.
    /// </summary>
    public static TypeRewardAll IdOf(ClanMarket good) =>
        good switch
        {
            ClanMarket.Gold500 => TypeRewardAll.GOLD,
            ClanMarket.Crystal1 => TypeRewardAll.CRYSTAL,
            ClanMarket.ShieldFire => TypeRewardAll.ITEM_SHIELD_FIRE,
            ClanMarket.ShieldIce => TypeRewardAll.ITEM_SHIELD_ICE,
            ClanMarket.BombThuber => TypeRewardAll.ITEM_BOMB_THUNDER,
            _ when IsSkin(good) => Enum.Parse<TypeRewardAll>("SKIN_SHIP_" + good.ToString()[SkinPrefix.Length..]),
            _ => Enum.Parse<TypeRewardAll>("SUPER_WING_" + (FirstWing + Array.IndexOf(Wings, good))),
        };

    public static int AmountOf(ClanMarket good) => good == ClanMarket.Gold500 ? 5000 : 1;

    /// <summary>Returns the item of which the market sells pieces, or null for goods that are sold whole.</summary>
    public static MatrixItem? PieceOf(ClanMarket good) => MatrixItem.Find(IdOf(good));

    public static RewardList Grant(ClanMarket good)
    {
        RewardList rewards = new();
        if (PieceOf(good) is { } item)
            MatrixPieces.Add(item, 1, rewards);
        else
            rewards.Grant(IdOf(good), AmountOf(good), TransactionSource.ShopClan);
        AnalyticsManager.Instance.BuyItemInClanShop((int)good);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnBuyClanItem(good, rewards.BindingToken);
        return rewards;
    }
}
