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

    static readonly TypeRewardAll[] Chests =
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
        foreach (
            IGrouping<TypeRewardAll, TypeRewardAll> same in UIGameplay.instance!.foundInBattle.GroupBy(static id => id)
        )
            yield return (same.Key, same.Count());
        if (battle.bossMedal > 0)
            yield return (TypeRewardAll.BOSS_MEDAL, battle.bossMedal);
    }

    void GrantFirstWinReward()
    {
        foreach ((string flag, int level, TypeRewardAll gift) in FirstWinRewards)
        {
            if (
                GameManager.levelScene != level
                || DecodeData.Get(GAMESTATE.LEVEL) > level + 1
                || MGEncryptedData.GetInt(flag) != 0
            )
                continue;
            MGEncryptedData.SetInt(flag, 1);
            if (gift is TypeRewardAll.ITEM_SUPER or TypeRewardAll.ITEM_LIFE)
                NewBooster = gift;
            // Everybody owns this ship from the start, but it only appears in battles from this level on.
            RewardList found = Rewards.IsUnlock(gift)
                ? new RewardList().Show(gift, 0)
                : new RewardList().Grant(gift, 1, TransactionSource.NewbieEndgame);
            if (
                Array.IndexOf(Chests, gift) is >= 0 and var kind
                && Game.Chests.OpenOwned(Game.Chests.Kinds[kind]) is { } inside
            )
            {
                found = inside;
                Badges.Add((gift, 0));
            }
            Badges.AddRange(found.Ids.Zip(found.Amounts, static (id, amount) => ((TypeRewardAll)id, amount)));
        }
    }

    void GrantCoins(string mode, float about, int shareOfDay, EventCoinSource source)
    {
        if (GrantEventCoins(mode, about, shareOfDay, source) is > 0 and var coins)
            Badges.Add((TypeRewardAll.COIN_EVENT, coins));
    }

    /// <summary>
    /// Grants about as many coins of the running event as given, unless the mode has reached its daily limit. Returns
    /// the exact number.
    /// </summary>
    public static int GrantEventCoins(string mode, float about, int shareOfDay, EventCoinSource source)
    {
        int coins = (int)(Rng.Range(0.5f, 1.5f) * about);
        if (!ItemManager.isCurrentEvent || coins <= 0 || ItemManager.GetEcoinModeToday(mode) > shareOfDay)
            return 0;
        coins = Math.Min(coins, MaxCoins) * (ItemManager.GetSubEvent() == 1 ? 2 : 1);
        ItemManager.AddEcoinModeToday(mode, coins);
        ItemManager.AddEventCoin(coins, source, TransactionSource.None, null);
        MGEncryptedData.Save(false);
        return coins;
    }
}
