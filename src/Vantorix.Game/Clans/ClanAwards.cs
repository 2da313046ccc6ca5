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

    const int AwardWithGold = 4;
    const int Gold = 2000;

    public static (TypeRewardAll Id, int Amount) Of(int number) => Prizes[number];

    public static Sprite? PictureOf(int number) => Rewards.Icon(Prizes[number].Id);

    /// <summary>Describes everything that the reward contains.</summary>
    public static string Describe(int number)
    {
        List<Prize> prizes = [new(Prizes[number].Id, Prizes[number].Amount)];
        if (number == AwardWithGold - 1)
            prizes.Add(new(TypeRewardAll.GOLD, Gold));
        if (ClanRules.GoldOfAwards[number] is > 0 and var gold)
            prizes.Add(new(TypeRewardAll.CLAN_GOLD, gold));
        return string.Join(" · ", prizes.Select(ClanTexts.Of));
    }

    /// <param name="claimed">The number of claimed rewards, including this one.</param>
    public static RewardList Pay(int claimed)
    {
        RewardList rewards = new();
        (TypeRewardAll id, int amount) = Of(claimed - 1);
        if (claimed == AwardWithGold)
            rewards.Grant(TypeRewardAll.GOLD, Gold, TransactionSource.ClanReward);
        rewards.Grant(id, amount, TransactionSource.ClanReward);
        if (ClanRules.GoldOfAwards[claimed - 1] is > 0 and var gold)
            rewards.Show(TypeRewardAll.CLAN_GOLD, gold);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimClanReward(claimed, rewards.BindingToken);
        AnalyticsManager.Instance.ExchangeRewardClan(claimed);
        return rewards;
    }
}
