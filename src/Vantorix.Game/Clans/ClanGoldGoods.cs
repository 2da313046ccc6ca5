namespace Vantorix.Game;

/// <summary>The goods that the clan market sells for clan gold.</summary>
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

    public static bool IsSkin(ClanMarketGood good) => good.ToString().StartsWith(SkinPrefix, StringComparison.Ordinal);

    public static RewardType RewardOf(ClanMarketGood good) =>
        good switch
        {
            ClanMarketGood.Gold5000 => RewardType.GOLD,
            ClanMarketGood.Crystal1 => RewardType.CRYSTAL,
            ClanMarketGood.ShieldFire => RewardType.ITEM_SHIELD_FIRE,
            ClanMarketGood.ShieldIce => RewardType.ITEM_SHIELD_ICE,
            ClanMarketGood.BombThunder => RewardType.ITEM_BOMB_THUNDER,
            _ when IsSkin(good) => Enum.Parse<RewardType>("SKIN_SHIP_" + good.ToString()[SkinPrefix.Length..]),
            _ => Enum.Parse<RewardType>("SUPER_WING_" + (FirstWing + Array.IndexOf(Wings, good))),
        };

    /// <summary>Returns how much the player gets. For gold, this is ten times what the name of the good says.</summary>
    public static int AmountOf(ClanMarketGood good) => good == ClanMarketGood.Gold5000 ? 5000 : 1;

    /// <summary>
    /// Some goods are only a piece of an item, which the player has to complete. Returns that item, or null for goods
    /// that are sold whole.
    /// </summary>
    public static MatrixItem? ItemOfPieces(ClanMarketGood good) => MatrixItem.Find(RewardOf(good));

    public static RewardList Grant(ClanMarketGood good)
    {
        RewardList rewards = new();
        if (ItemOfPieces(good) is { } item)
            MatrixPieces.GrantPieces(item, 1, rewards);
        else
            rewards.Grant(RewardOf(good), AmountOf(good), TransactionSource.ShopClan);
        AnalyticsManager.Instance.ReportClanShopPurchase((int)good);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogClanItemPurchase(good, rewards.BindingToken);
        return rewards;
    }
}
