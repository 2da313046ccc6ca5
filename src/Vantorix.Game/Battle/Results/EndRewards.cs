namespace Vantorix.Game;

/// <summary>
/// What a battle pays in addition to gold. All rewards are granted and chests opened at once; the badges only show
/// them.
/// </summary>
public sealed class EndRewards
{
    const int MaxCoins = 20;
    const int WavesForCoins = 4;

    /// <summary>Rewards for the first win of a level.</summary>
    static readonly (string Flag, int Level, TypeRewardAll Gift)[] FirstWinRewards =
    [
        ("TrackLevelWin2", 2, TypeRewardAll.UNLOCK_SPACE3),
        ("NewBoosterSuper", 8, TypeRewardAll.ITEM_SUPER),
        ("FNormal", 9, TypeRewardAll.NORMAL_CHEST),
        ("NewBoosterLife", 12, TypeRewardAll.ITEM_LIFE),
        ("FEpic", 20, TypeRewardAll.EPIC_CHEST),
        ("FMythic", 30, TypeRewardAll.MYTHICAL_CHEST),
    ];

    static readonly TypeRewardAll[] ChestRewards =
    [
        TypeRewardAll.NORMAL_CHEST,
        TypeRewardAll.EPIC_CHEST,
        TypeRewardAll.MYTHICAL_CHEST,
    ];

    public List<(TypeRewardAll Id, int Amount)> Badges { get; } = [];

    /// <summary>The booster that the player has received for the first time, if any.</summary>
    public TypeRewardAll? NewBooster { get; private set; }

    public static EndRewards Grant(GameManager battle, bool isWon)
    {
        EndRewards rewards = new();
        rewards.Badges.AddRange(FoundIn(battle));
        if (battle.GetGameMode() == GamePlayMode.Endless)
            rewards.GrantCoins("Endless", battle.eventCoinPercent, 99, EventCoinSource.Endless);
        if (!battle.isCampaign || GameManager.levelScene == 0 || GameContext.Instance.isTutorial)
            return rewards;
        if (isWon)
            rewards.GrantFirstWinReward();
        if (isWon || LevelManager.Instance.countWave > WavesForCoins)
            rewards.GrantCoins("Campaign", battle.eventCoinPercent / 5, 299, EventCoinSource.Campaign);
        MGEncryptedData.Save(false);
        return rewards;
    }

    /// <summary>Returns the items collected in the battle, which the player already has.</summary>
    public static IEnumerable<(TypeRewardAll Id, int Amount)> FoundIn(GameManager battle)
    {
        List<TypeRewardAll> found = UIGameplay.instance!.foundInBattle;
        foreach (IGrouping<TypeRewardAll, TypeRewardAll> group in found.GroupBy(static id => id))
            yield return (group.Key, group.Count());
        if (battle.bossMedal > 0)
            yield return (TypeRewardAll.BOSS_MEDAL, battle.bossMedal);
    }

    void GrantFirstWinReward()
    {
        foreach ((string flag, int level, TypeRewardAll gift) in FirstWinRewards)
        {
            if (
                GameManager.levelScene != level
                || DecodeData.Get(SaveKeys.LEVEL) > level + 1
                || MGEncryptedData.GetInt(flag) != 0
            )
                continue;
            MGEncryptedData.SetInt(flag, 1);
            if (gift is TypeRewardAll.ITEM_SUPER or TypeRewardAll.ITEM_LIFE)
                NewBooster = gift;
            Badges.AddRange(GrantGift(gift));
        }
    }

    /// <summary>Grants a gift and returns its badges. A chest is opened at once, and its contents follow it.</summary>
    static IEnumerable<(TypeRewardAll Id, int Amount)> GrantGift(TypeRewardAll gift)
    {
        // Everybody owns this ship from the start, but it only appears in battles from this level on.
        RewardList rewards = Rewards.IsUnlock(gift)
            ? new RewardList().Show(gift, 0)
            : new RewardList().Grant(gift, 1, TransactionSource.NewbieEndgame);
        int chest = Array.IndexOf(ChestRewards, gift);
        if (chest >= 0 && Game.Chests.OpenOwned(Game.Chests.Kinds[chest]) is { } contents)
            return [(gift, 0), .. BadgesOf(contents)];
        return BadgesOf(rewards);
    }

    static IEnumerable<(TypeRewardAll Id, int Amount)> BadgesOf(RewardList rewards) =>
        rewards.Ids.Zip(rewards.Amounts, static (id, amount) => ((TypeRewardAll)id, amount));

    void GrantCoins(string mode, float average, int dailyLimit, EventCoinSource source)
    {
        int coins = GrantEventCoins(mode, average, dailyLimit, source);
        if (coins > 0)
            Badges.Add((TypeRewardAll.COIN_EVENT, coins));
    }

    /// <summary>
    /// Grants about as many coins of the running event as given, unless the mode has reached its daily limit. Returns
    /// the exact number.
    /// </summary>
    public static int GrantEventCoins(string mode, float average, int dailyLimit, EventCoinSource source)
    {
        int coins = (int)(Rng.Range(0.5f, 1.5f) * average);
        if (!ItemManager.isCurrentEvent || coins <= 0 || ItemManager.GetEcoinModeToday(mode) > dailyLimit)
            return 0;
        coins = Math.Min(coins, MaxCoins) * (ItemManager.GetSubEvent() == 1 ? 2 : 1);
        ItemManager.AddEcoinModeToday(mode, coins);
        ItemManager.AddEventCoin(coins, source, TransactionSource.None, null);
        MGEncryptedData.Save(false);
        return coins;
    }
}
