namespace Vantorix.Game;

/// <summary>Pays the rewards of a daily challenge: what was collected, and a bonus on higher difficulties.</summary>
public static class DailyChallengeRewards
{
    /// <summary>The gold grows with the player's level. At this one it has doubled.</summary>
    const int LevelForDoubleGold = 300;

    /// <summary>Grants the rewards and adds them to the common result screen.</summary>
    public static void GrantRewards(bool isWon)
    {
        DailyChallenge card = DailyChallenge.Of(CurrentChallenge.Prize);
        if (CurrentChallenge.RewardGold > 0)
        {
            BattleEarnings.Gold = CalculateGold(
                CurrentChallenge.RewardGold,
                Inventory.GetProfileLevel(),
                CurrentChallenge.Difficulty
            );
            Wallet.AddOrSpendGold(BattleEarnings.Gold, GoldSource.DailyChalenge);
        }
        if (card.Kind is ChallengePrize.Crystal or ChallengePrize.Ticket)
            AddBonus(card.PrizeId);
        // Stones were already added when they were collected.
        if (card.IsPrizeItem)
            BattleScreen.Instance?.FoundRewards.AddRange(
                Enumerable.Repeat(card.PrizeId, CurrentChallenge.RewardAmount)
            );
        if (isWon)
            card.PassedDifficulties = Math.Max(card.PassedDifficulties, CurrentChallenge.Difficulty);
        SaveData.Save();
    }

    public static int CalculateGold(int collected, int playerLevel, int difficulty)
    {
        int gold = (int)((playerLevel / (float)LevelForDoubleGold + 1) * collected);
        int roundedGold = gold / 10 * 10;
        return difficulty switch
        {
            Difficulties.Hard => (int)(roundedGold * 1.5f),
            Difficulties.Crazy => roundedGold * 2,
            _ => roundedGold,
        };
    }

    /// <summary>Returns the text that announces the bonus.</summary>
    public static string GetBonusText(ChallengePrize kind, int difficulty) =>
        (kind, difficulty) switch
        {
            (ChallengePrize.Gold, Difficulties.Hard) => "+50%",
            (ChallengePrize.Gold, Difficulties.Crazy) => "+100%",
            (ChallengePrize.Crystal or ChallengePrize.Ticket, Difficulties.Hard) => "+0–1",
            (ChallengePrize.Crystal or ChallengePrize.Ticket, Difficulties.Crazy) => "+1",
            _ => "",
        };

    /// <summary>Adds one item on the highest difficulty, and with a chance of 50 % on the middle one.</summary>
    static void AddBonus(RewardType id)
    {
        // Must come first, because it also adds the reward to the log.
        string token = GetOrCreateBindingToken();
        if (CurrentChallenge.RewardAmount <= 0)
            return;
        bool hasBonus = CurrentChallenge.Difficulty switch
        {
            Difficulties.Hard => GameRandom.Range(0, 100) < 50,
            Difficulties.Crazy => true,
            _ => false,
        };
        if (!hasBonus)
            return;
        CurrentChallenge.RewardAmount++;
        Rewards.Grant(id, 1, TransactionSource.DailyChalenge, token);
    }

    /// <summary>
    /// Returns the battle's own binding token, which ties the rewards to what the player paid to enter.
    /// </summary>
    internal static string GetOrCreateBindingToken()
    {
        if (!string.IsNullOrEmpty(CurrentChallenge.RewardToken))
            return CurrentChallenge.RewardToken;
        CurrentChallenge.RewardToken = BindingTokens.Create();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDailyChallengeReward(
                CurrentChallenge.Prize,
                CurrentChallenge.Difficulty,
                CurrentChallenge.RewardAmount,
                CurrentChallenge.RewardToken
            );
        return CurrentChallenge.RewardToken;
    }
}
