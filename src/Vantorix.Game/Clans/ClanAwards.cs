namespace Vantorix.Game;

/// <summary>
/// The awards for clan points. Each needs more points than the one before it, and members claim them in order. The
/// server stores how many a member has claimed.
/// </summary>
public static class ClanAwards
{
    static readonly (RewardType Id, int Amount)[] Prizes =
    [
        (RewardType.Gold, 1000),
        (RewardType.Gold, 2000),
        (RewardType.Gold, 3000),
        (RewardType.Crystal, 2),
        (RewardType.NormalChest, 1),
        (RewardType.Gold, 5000),
        (RewardType.Crystal, 2),
        (RewardType.NormalChest, 2),
        (RewardType.EpicChest, 1),
        (RewardType.EpicChest, 2),
        (RewardType.MythicalChest, 1),
        (RewardType.MythicalChest, 2),
    ];

    /// <summary>Index of the award that contains gold in addition to its prize.</summary>
    const int AwardWithGold = 3;
    const int ExtraGold = 2000;

    /// <param name="index">Index of the award, from 0.</param>
    public static (RewardType Id, int Amount) GetPrize(int index) => Prizes[index];

    public static Sprite? GetIcon(int index) => Rewards.FindIcon(Prizes[index].Id);

    /// <summary>Describes everything that an award contains.</summary>
    public static string Describe(int index)
    {
        List<Prize> prizes = [new(Prizes[index].Id, Prizes[index].Amount)];
        if (index == AwardWithGold)
            prizes.Add(new(RewardType.Gold, ExtraGold));
        if (ClanRules.ClanGoldByAward[index] is > 0 and var clanGold)
            prizes.Add(new(RewardType.ClanGold, clanGold));
        return string.Join(" · ", prizes.Select(static prize => prize.NameAndAmount));
    }

    /// <summary>Grants an award that the server has confirmed.</summary>
    /// <param name="claimed">The number of claimed awards, including this one.</param>
    public static RewardList Grant(int claimed)
    {
        RewardList rewards = new();
        int index = claimed - 1;
        (RewardType id, int amount) = GetPrize(index);
        if (index == AwardWithGold)
            rewards.Grant(RewardType.Gold, ExtraGold, TransactionSource.ClanReward);
        rewards.Grant(id, amount, TransactionSource.ClanReward);
        if (ClanRules.ClanGoldByAward[index] is > 0 and var clanGold)
            rewards.AddGranted(RewardType.ClanGold, clanGold); // The server has already granted it.
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogClanReward(claimed, rewards.BindingToken);
        AnalyticsManager.Instance.ReportClanRewardExchange(claimed);
        return rewards;
    }
}
