namespace Vantorix.Game;

/// <summary>The items that the clan market sells for clan gold.</summary>
static class ClanMarketItems
{
    /// <summary>The super wings in the order of their numbers.</summary>
    static readonly ClanMarketItem[] Wings =
    [
        ClanMarketItem.WingHalloween,
        ClanMarketItem.WingAngel,
        ClanMarketItem.WingHawk,
        ClanMarketItem.WingCarnival,
        ClanMarketItem.WingZorvane,
        ClanMarketItem.WingInfinity,
        ClanMarketItem.WingCypher,
    ];

    /// <summary>Number of the first of these wings. Wing 1 is not sold here.</summary>
    const int FirstWing = 2;
    const string SkinPrefix = "Skin";

    public static bool IsSkin(ClanMarketItem item) => item.ToString().StartsWith(SkinPrefix, StringComparison.Ordinal);

    public static RewardType GetRewardType(ClanMarketItem item) =>
        item switch
        {
            ClanMarketItem.Gold5000 => RewardType.Gold,
            ClanMarketItem.Crystal1 => RewardType.Crystal,
            ClanMarketItem.ShieldFire => RewardType.FireShield,
            ClanMarketItem.ShieldIce => RewardType.IceShield,
            ClanMarketItem.BombThunder => RewardType.ThunderBomb,
            _ when IsSkin(item) => StoredNames.Parse<RewardType>("SKIN_SHIP_" + item.ToString()[SkinPrefix.Length..]),
            _ => NumberedRewards.FindWings(FirstWing + Array.IndexOf(Wings, item)),
        };

    /// <summary>Returns how much the player gets. For gold, this is ten times what the name of the item says.</summary>
    public static int GetAmount(ClanMarketItem item) => item == ClanMarketItem.Gold5000 ? 5000 : 1;

    /// <summary>
    /// Some items are sold in pieces, which the player has to collect. Returns what they make up, or null for an item
    /// that is sold whole.
    /// </summary>
    public static MatrixItem? FindMatrixItem(ClanMarketItem item) => MatrixItem.Find(GetRewardType(item));

    public static RewardList Grant(ClanMarketItem item)
    {
        RewardList rewards = new();
        if (FindMatrixItem(item) is { } matrixItem)
            MatrixPieces.GrantPieces(matrixItem, 1, rewards);
        else
            rewards.Grant(GetRewardType(item), GetAmount(item), TransactionSource.ShopClan);
        AnalyticsManager.Instance.ReportClanShopPurchase((int)item);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogClanItemPurchase(item, rewards.BindingToken);
        return rewards;
    }
}
