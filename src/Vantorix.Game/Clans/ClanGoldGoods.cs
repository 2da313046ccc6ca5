namespace Vantorix.Game;

/// <summary>The items that the clan market sells for clan gold.</summary>
static class ClanGoldGoods
{
    /// <summary>The super wings in the order of their numbers.</summary>
    static readonly ClanMarketGood[] Wings =
    [
        ClanMarketGood.WingHalloween,
        ClanMarketGood.WingAngel,
        ClanMarketGood.WingHawk,
        ClanMarketGood.WingCarnival,
        ClanMarketGood.WingZorvane,
        ClanMarketGood.WingInfinity,
        ClanMarketGood.WingCypher,
    ];

    /// <summary>Number of the first of these wings. Wing 1 is not sold here.</summary>
    const int FirstWing = 2;
    const string SkinPrefix = "Skin";

    public static bool IsSkin(ClanMarketGood item) => item.ToString().StartsWith(SkinPrefix, StringComparison.Ordinal);

    public static RewardType RewardOf(ClanMarketGood item) =>
        item switch
        {
            ClanMarketGood.Gold5000 => RewardType.GOLD,
            ClanMarketGood.Crystal1 => RewardType.CRYSTAL,
            ClanMarketGood.ShieldFire => RewardType.ITEM_SHIELD_FIRE,
            ClanMarketGood.ShieldIce => RewardType.ITEM_SHIELD_ICE,
            ClanMarketGood.BombThunder => RewardType.ITEM_BOMB_THUNDER,
            _ when IsSkin(item) => Enum.Parse<RewardType>("SKIN_SHIP_" + item.ToString()[SkinPrefix.Length..]),
            _ => Enum.Parse<RewardType>("SUPER_WING_" + (FirstWing + Array.IndexOf(Wings, item))),
        };

    /// <summary>Returns how much the player gets. For gold, this is ten times what the name of the item says.</summary>
    public static int AmountOf(ClanMarketGood item) => item == ClanMarketGood.Gold5000 ? 5000 : 1;

    /// <summary>
    /// Some items are sold in pieces, which the player has to collect. Returns what they make up, or null for an item
    /// that is sold whole.
    /// </summary>
    public static MatrixItem? ItemOfPieces(ClanMarketGood item) => MatrixItem.Find(RewardOf(item));

    public static RewardList Grant(ClanMarketGood item)
    {
        RewardList rewards = new();
        if (ItemOfPieces(item) is { } matrixItem)
            MatrixPieces.GrantPieces(matrixItem, 1, rewards);
        else
            rewards.Grant(RewardOf(item), AmountOf(item), TransactionSource.ShopClan);
        AnalyticsManager.Instance.ReportClanShopPurchase((int)item);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogClanItemPurchase(item, rewards.BindingToken);
        return rewards;
    }
}
