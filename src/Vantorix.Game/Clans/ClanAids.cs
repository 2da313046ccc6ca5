namespace Vantorix.Game;

/// <summary>
/// An item that members can give each other. From the VIP level <see cref="Vip"/> on, players can give it without
/// owning it.
/// </summary>
public sealed record ClanAidItem(ClanAidType Type, TypeRewardAll Id, int Amount = 1, int Vip = int.MaxValue)
{
    public static readonly ClanAidItem[] All =
    [
        new(ClanAidType._2000_GOLD, TypeRewardAll.GOLD, 2000),
        new(ClanAidType._10000_GOLD, TypeRewardAll.GOLD, 10000),
        new(ClanAidType._1_CRYSTAL, TypeRewardAll.CRYSTAL),
        new(ClanAidType.CHEST_NORMAL, TypeRewardAll.NORMAL_CHEST),
        new(ClanAidType.CHEST_EPIC, TypeRewardAll.EPIC_CHEST),
        new(ClanAidType._10_Energy, TypeRewardAll.ENERGY, 10),
        new(ClanAidType.BOOSTER_B, TypeRewardAll.ITEM_POWER),
        new(ClanAidType.BOOSTER_SUPER, TypeRewardAll.ITEM_SUPER, Vip: 9),
        new(ClanAidType.BOOSTER_SHIELD, TypeRewardAll.ITEM_SHIELD, Vip: 8),
        new(ClanAidType.BOOSTER_BOMB, TypeRewardAll.ITEM_BOMB, Vip: 7),
        new(ClanAidType.BOOSTER_HEART, TypeRewardAll.ITEM_LIFE, Vip: 7),
        new(ClanAidType.SHIP_4, TypeRewardAll.NUM_SPACE4, Vip: 6),
        new(ClanAidType.SHIP_5, TypeRewardAll.NUM_SPACE5, Vip: 7),
        new(ClanAidType.SHIP_6, TypeRewardAll.NUM_SPACE6, Vip: 8),
        new(ClanAidType.SHIP_7, TypeRewardAll.NUM_SPACE7, Vip: 9),
        new(ClanAidType.SHIP_8, TypeRewardAll.NUM_SPACE8, Vip: 10),
        new(ClanAidType.SHIP_9, TypeRewardAll.NUM_SPACE9, Vip: 11),
        new(ClanAidType.SHIP_10, TypeRewardAll.NUM_SPACE10, Vip: 12),
    ];

    public static ClanAidItem? Of(ClanAidType type) => Array.Find(All, item => item.Type == type);

    public string Label => $"{ItemInfo.Of(Id).Name} {Rewards.AmountText(Id, Amount, "")}";
}

public partial class GameRequests
{
    /// <summary>Returns whether the player can give this item.</summary>
    public static bool CheckValidAcceptClanAid(ClanAidType type) =>
        ClanAidItem.Of(type) is { } item && (Rewards.Owned(item.Id) >= item.Amount || ItemManager.vip >= item.Vip);

    /// <summary>Takes the given item from the player, but never more than they own.</summary>
    public static void MinusClanAid(ClanAidType type)
    {
        if (ClanAidItem.Of(type) is not { } item)
            return;
        string token = MGUtils.NewId_FromRandomLong();
        Rewards.Adjust(item.Id, -item.Amount, TransactionSource.ClanAid, token);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnMinusItemClanAid(type, token);
    }

    public static RewardList AddItemClanAid(ClanAidType type)
    {
        RewardList rewards = new();
        if (ClanAidItem.Of(type) is { } item)
            rewards.Grant(item.Id, item.Amount, TransactionSource.ClanAid);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnAddItemClanAid(type, rewards.BindingToken);
        return rewards;
    }
}
