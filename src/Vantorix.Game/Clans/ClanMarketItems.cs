namespace Vantorix.Game;

/// <summary>The items that the clan market sells for clan gold.</summary>
static class ClanMarketItems
{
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
            ClanMarketItem.WingHalloween => RewardType.Wings2,
            ClanMarketItem.WingAngel => RewardType.Wings3,
            ClanMarketItem.WingHawk => RewardType.Wings4,
            ClanMarketItem.WingCarnival => RewardType.Wings5,
            ClanMarketItem.WingZorvane => RewardType.Wings6,
            ClanMarketItem.WingInfinity => RewardType.Wings7,
            ClanMarketItem.WingCypher => RewardType.Wings8,
            _ when IsSkin(item) => GetSkinReward(item),
            _ => RewardType.None,
        };

    /// <summary>Skin102 is the second skin of ship 10, whose reward is stored as "SKIN_SHIP_102".</summary>
    static RewardType GetSkinReward(ClanMarketItem skin) =>
        StoredNames.Parse<RewardType>("SKIN_SHIP_" + skin.ToString()[SkinPrefix.Length..]);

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
