namespace Vantorix.Game;

/// <summary>
/// An item with which the members of a clan can help each other: one asks for it, and another gives it away.
/// </summary>
/// <param name="VipLevel">The VIP level from which players can give the item without owning it.</param>
public sealed record ClanAidItem(ClanAidType Type, RewardType Reward, int Amount = 1, int VipLevel = int.MaxValue)
{
    public static readonly ClanAidItem[] All =
    [
        new(ClanAidType.Gold2000, RewardType.Gold, 2000),
        new(ClanAidType.Gold10000, RewardType.Gold, 10000),
        new(ClanAidType.Crystal1, RewardType.Crystal),
        new(ClanAidType.ChestNormal, RewardType.NormalChest),
        new(ClanAidType.ChestEpic, RewardType.EpicChest),
        new(ClanAidType.Energy10, RewardType.Energy, 10),
        new(ClanAidType.BoosterB, RewardType.PowerBooster),
        new(ClanAidType.BoosterSuper, RewardType.SuperBooster, VipLevel: 9),
        new(ClanAidType.BoosterShield, RewardType.Shield, VipLevel: 8),
        new(ClanAidType.BoosterBomb, RewardType.Bomb, VipLevel: 7),
        new(ClanAidType.BoosterHeart, RewardType.ExtraLife, VipLevel: 7),
        new(ClanAidType.Ship4, RewardType.ExtraShip4, VipLevel: 6),
        new(ClanAidType.Ship5, RewardType.ExtraShip5, VipLevel: 7),
        new(ClanAidType.Ship6, RewardType.ExtraShip6, VipLevel: 8),
        new(ClanAidType.Ship7, RewardType.ExtraShip7, VipLevel: 9),
        new(ClanAidType.Ship8, RewardType.ExtraShip8, VipLevel: 10),
        new(ClanAidType.Ship9, RewardType.ExtraShip9, VipLevel: 11),
        new(ClanAidType.Ship10, RewardType.ExtraShip10, VipLevel: 12),
    ];

    public static ClanAidItem? Find(ClanAidType type) => Array.Find(All, item => item.Type == type);

    public string Label => new Prize(Reward, Amount).NameAndAmount;

    public static bool CanGive(ClanAidType type) =>
        Find(type) is { } item
        && (Rewards.GetOwnedAmount(item.Reward) >= item.Amount || VipStatus.Level >= item.VipLevel);

    /// <summary>
    /// Takes an item from the player, who gives it to another member. Never takes more than the player owns.
    /// </summary>
    public static void TakeFromGiver(ClanAidType type)
    {
        if (Find(type) is not { } item)
            return;
        string token = BindingTokens.Create();
        Rewards.AddOrRemove(item.Reward, -item.Amount, TransactionSource.ClanAid, token);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogClanAidGiven(type, token);
    }

    /// <summary>Grants an item that another member has given to the player.</summary>
    public static RewardList GrantToReceiver(ClanAidType type)
    {
        RewardList rewards = new();
        if (Find(type) is { } item)
            rewards.Grant(item.Reward, item.Amount, TransactionSource.ClanAid);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogClanAidReceived(type, rewards.BindingToken);
        return rewards;
    }
}
