namespace Vantorix.Game;

/// <summary>The rewards for a member's clan points, in order. The server stores how many were claimed.</summary>
public static class ClanAwards
{
    static readonly (TypeRewardAll Id, int Amount)[] Prizes =
    [
        (TypeRewardAll.GOLD, 1000),
        (TypeRewardAll.GOLD, 2000),
        (TypeRewardAll.GOLD, 3000),
        (TypeRewardAll.CRYSTAL, 2),
        (TypeRewardAll.NORMAL_CHEST, 1),
        (TypeRewardAll.GOLD, 5000),
        (TypeRewardAll.CRYSTAL, 2),
        (TypeRewardAll.NORMAL_CHEST, 2),
        (TypeRewardAll.EPIC_CHEST, 1),
        (TypeRewardAll.EPIC_CHEST, 2),
        (TypeRewardAll.MYTHICAL_CHEST, 1),
        (TypeRewardAll.MYTHICAL_CHEST, 2),
    ];

    /// <summary>The number of the award that contains gold in addition to its prize.</summary>
    const int AwardWithGold = 4;
    const int Gold = 2000;

    public static (TypeRewardAll Id, int Amount) Of(int index) => Prizes[index];

    public static Sprite? PictureOf(int index) => Rewards.Icon(Prizes[index].Id);

    /// <summary>Describes everything that the reward contains.</summary>
    public static string Describe(int index)
    {
        List<Prize> prizes = [new(Prizes[index].Id, Prizes[index].Amount)];
        if (index == AwardWithGold - 1)
            prizes.Add(new(TypeRewardAll.GOLD, Gold));
        if (ClanRules.GoldOfAwards[index] is > 0 and var clanGold)
            prizes.Add(new(TypeRewardAll.CLAN_GOLD, clanGold));
        return string.Join(" · ", prizes.Select(ClanTexts.Of));
    }

    /// <param name="claimed">The number of claimed rewards, including this one.</param>
    public static RewardList Grant(int claimed)
    {
        RewardList rewards = new();
        (TypeRewardAll id, int amount) = Of(claimed - 1);
        if (claimed == AwardWithGold)
            rewards.Grant(TypeRewardAll.GOLD, Gold, TransactionSource.ClanReward);
        rewards.Grant(id, amount, TransactionSource.ClanReward);
        if (ClanRules.GoldOfAwards[claimed - 1] is > 0 and var clanGold)
            rewards.Show(TypeRewardAll.CLAN_GOLD, clanGold);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimClanReward(claimed, rewards.BindingToken);
        AnalyticsManager.Instance.ExchangeRewardClan(claimed);
        return rewards;
    }
}
