namespace Vantorix.Game;

/// <summary>
/// What a battle pays in addition to gold. All rewards are granted and chests opened at once; the badges only show
/// them.
/// </summary>
public sealed class BattleEndRewards
{
    const int MaxCoins = 20;
    const int MinWavesForCoins = 4;

    /// <summary>Everybody owns this ship from the start, but it only appears in battles from level 2 on.</summary>
    const RewardType SecondShip = RewardType.Ship3;

    /// <summary>Rewards for the first win of a level. The flag is saved once the reward has been granted.</summary>
    static readonly (string Flag, int Level, RewardType Gift)[] FirstWinRewards =
    [
        ("TrackLevelWin2", 2, SecondShip),
        ("NewBoosterSuper", 8, RewardType.SuperBooster),
        ("FNormal", 9, RewardType.NormalChest),
        ("NewBoosterLife", 12, RewardType.ExtraLife),
        ("FEpic", 20, RewardType.EpicChest),
        ("FMythic", 30, RewardType.MythicalChest),
    ];

    /// <summary>The chests in the order of <c>Chests.Kinds</c>.</summary>
    static readonly RewardType[] ChestRewards =
    [
        RewardType.NormalChest,
        RewardType.EpicChest,
        RewardType.MythicalChest,
    ];

    public List<(RewardType Id, int Amount)> Badges { get; } = [];

    /// <summary>The booster that the player has received for the first time, if any.</summary>
    public RewardType? NewBooster { get; private set; }

    public static BattleEndRewards Grant(BattleManager battle, bool isWon)
    {
        BattleEndRewards rewards = new();
        rewards.Badges.AddRange(GetFoundRewards(battle));
        if (battle.Mode.CampaignLevel == 0 || GameContext.Instance.IsTutorial)
            return rewards;
        if (isWon)
            rewards.GrantFirstWinReward();
        if (isWon || LevelManager.Instance.WaveNumber > MinWavesForCoins)
            rewards.GrantCampaignCoins(battle);
        SaveData.Save();
        return rewards;
    }

    /// <summary>Returns the items collected in the battle, which the player already has.</summary>
    public static IEnumerable<(RewardType Id, int Amount)> GetFoundRewards(BattleManager battle)
    {
        List<RewardType> found = BattleScreen.Instance!.FoundRewards;
        foreach (IGrouping<RewardType, RewardType> group in found.GroupBy(static id => id))
            yield return (group.Key, group.Count());
        if (battle.Medals.Earned > 0)
            yield return (RewardType.BossMedal, battle.Medals.Earned);
    }

    void GrantFirstWinReward()
    {
        foreach ((string flag, int level, RewardType gift) in FirstWinRewards)
        {
            bool isFirstWin = CurrentBattle.Level == level && ProtectedData.Get(SaveKeys.CampaignLevel) <= level + 1;
            if (!isFirstWin || SaveData.GetInt(flag) != 0)
                continue;
            SaveData.SetInt(flag, 1);
            if (gift is RewardType.SuperBooster or RewardType.ExtraLife)
                NewBooster = gift;
            Badges.AddRange(GrantGift(gift));
        }
    }

    /// <summary>
    /// Grants a gift, and returns the badges that show it. A chest is opened at once, and the badges of its contents
    /// follow its own.
    /// </summary>
    static IEnumerable<(RewardType Id, int Amount)> GrantGift(RewardType gift)
    {
        if (gift == SecondShip)
            return [(gift, ResultBadges.NoAmount)];
        RewardList rewards = new RewardList().Grant(gift, 1, TransactionSource.NewbieEndgame);
        int chest = Array.IndexOf(ChestRewards, gift);
        if (chest >= 0 && Game.Chests.OpenOwned(Game.Chests.Kinds[chest]) is { } contents)
            return [(gift, ResultBadges.NoAmount), .. ToBadges(contents)];
        return ToBadges(rewards);
    }

    static IEnumerable<(RewardType Id, int Amount)> ToBadges(RewardList rewards) =>
        rewards.Ids.Zip(rewards.Amounts, static (id, amount) => ((RewardType)id, amount));

    void GrantCampaignCoins(BattleManager battle)
    {
        const int MaxCoinsPerDay = 299;
        // The battle pays one coin for every 5 % of chance that it had to drop an evolve stone.
        float average = battle.Stones.EventCoinPercent / 5;
        int coins = GrantEventCoins("Campaign", average, MaxCoinsPerDay, EventCoinSource.Campaign);
        if (coins > 0)
            Badges.Add((RewardType.EventCoin, coins));
    }

    /// <summary>
    /// Grants coins of the running event, unless the mode has reached its daily limit. Their number is random, around
    /// the given average. Returns the number.
    /// </summary>
    public static int GrantEventCoins(string mode, float average, int dailyLimit, EventCoinSource source)
    {
        int coins = (int)(GameRandom.Range(0.5f, 1.5f) * average);
        if (!EventRuns.IsBigEventActive || coins <= 0 || EventCounters.GetModeCoinsToday(mode) > dailyLimit)
            return 0;
        coins = Math.Min(coins, MaxCoins);
        if (OfferCounters.HasEventSubscription())
            coins *= 2;
        EventCounters.AddModeCoinsToday(mode, coins);
        EventCounters.AddCoins(coins, source, TransactionSource.None, null);
        SaveData.Save();
        return coins;
    }
}
