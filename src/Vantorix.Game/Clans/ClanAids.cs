namespace Vantorix.Game;

/// <summary>
/// An item with which the members of a clan can help each other: one asks for it, and another gives it away.
/// </summary>
/// <param name="VipLevel">The VIP level from which players can give the item without owning it.</param>
public sealed record ClanAidItem(ClanAidType Type, RewardType Id, int Amount = 1, int VipLevel = int.MaxValue)
{
    public static readonly ClanAidItem[] All =
    [
        new(ClanAidType.Gold2000, RewardType.GOLD, 2000),
        new(ClanAidType.Gold10000, RewardType.GOLD, 10000),
        new(ClanAidType.Crystal1, RewardType.CRYSTAL),
        new(ClanAidType.ChestNormal, RewardType.NORMAL_CHEST),
        new(ClanAidType.ChestEpic, RewardType.EPIC_CHEST),
        new(ClanAidType.Energy10, RewardType.ENERGY, 10),
        new(ClanAidType.BoosterB, RewardType.ITEM_POWER),
        new(ClanAidType.BoosterSuper, RewardType.ITEM_SUPER, VipLevel: 9),
        new(ClanAidType.BoosterShield, RewardType.ITEM_SHIELD, VipLevel: 8),
        new(ClanAidType.BoosterBomb, RewardType.ITEM_BOMB, VipLevel: 7),
        new(ClanAidType.BoosterHeart, RewardType.ITEM_LIFE, VipLevel: 7),
        new(ClanAidType.Ship4, RewardType.NUM_SPACE4, VipLevel: 6),
        new(ClanAidType.Ship5, RewardType.NUM_SPACE5, VipLevel: 7),
        new(ClanAidType.Ship6, RewardType.NUM_SPACE6, VipLevel: 8),
        new(ClanAidType.Ship7, RewardType.NUM_SPACE7, VipLevel: 9),
        new(ClanAidType.Ship8, RewardType.NUM_SPACE8, VipLevel: 10),
        new(ClanAidType.Ship9, RewardType.NUM_SPACE9, VipLevel: 11),
        new(ClanAidType.Ship10, RewardType.NUM_SPACE10, VipLevel: 12),
    ];

    public static ClanAidItem? Find(ClanAidType type) => Array.Find(All, item => item.Type == type);

    public string Label => $"{ItemInfo.Of(Id).Name} {Rewards.AmountText(Id, Amount, "")}";
}

public partial class GameRequests
{
    public static bool CanGiveClanAid(ClanAidType type) =>
        ClanAidItem.Find(type) is { } item
        && (Rewards.OwnedAmount(item.Id) >= item.Amount || VipStatus.Level >= item.VipLevel);

    /// <summary>Takes the given item from the player, but never more than they own.</summary>
    public static void TakeGivenClanAid(ClanAidType type)
    {
        if (ClanAidItem.Find(type) is not { } item)
            return;
        string token = GameUtilities.NewBindingToken();
        Rewards.AddOrRemove(item.Id, -item.Amount, TransactionSource.ClanAid, token);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogClanAidGiven(type, token);
    }

    public static RewardList GrantReceivedClanAid(ClanAidType type)
    {
        RewardList rewards = new();
        if (ClanAidItem.Find(type) is { } item)
            rewards.Grant(item.Id, item.Amount, TransactionSource.ClanAid);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogClanAidReceived(type, rewards.BindingToken);
        return rewards;
    }
}
