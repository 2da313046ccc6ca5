namespace Vantorix.Game;

/// <summary>Pays the rewards of a daily challenge: what was collected, and a bonus on higher difficulties.</summary>
public static class DailyChallengeRewards
{
    /// <summary>The gold grows with the player's level. At this one it has doubled.</summary>
    const int LevelForDoubleGold = 300;

    /// <summary>Grants the rewards and adds them to the common result screen.</summary>
    public static void GrantRewards(bool isWon)
    {
        DailyChallenge card = DailyChallenge.Of(GameSession.ChallengeGood);
        if (GameSession.ChallengeRewardGold > 0)
        {
            BattleManager.EarnedGold = GoldFor(
                GameSession.ChallengeRewardGold,
                Inventory.GetProfileLevel(),
                GameSession.ChallengeDifficulty
            );
            Wallet.AddOrSpendGold(BattleManager.EarnedGold, GoldSource.DailyChalenge);
        }
        if (card.Kind is ChallengeGood.Crystal or ChallengeGood.Ticket)
            AddBonus(card.Prize);
        // Stones were already added when they were collected.
        if (card.Kind is ChallengeGood.Crystal or ChallengeGood.Ticket or ChallengeGood.Piece)
            BattleScreen.Instance?.FoundRewards.AddRange(
                Enumerable.Repeat(card.Prize, GameSession.ChallengeRewardAmount)
            );
        if (isWon)
            card.PassedDifficulties = Math.Max(card.PassedDifficulties, GameSession.ChallengeDifficulty + 1);
        SaveData.Save();
    }

    public static int GoldFor(int collected, int playerLevel, int difficulty)
    {
        int gold = (int)((playerLevel / (float)LevelForDoubleGold + 1) * collected);
        int roundedGold = gold / 10 * 10;
        return difficulty switch
        {
            1 => (int)(roundedGold * 1.5f),
            2 => roundedGold * 2,
            _ => roundedGold,
        };
    }

    /// <summary>Returns the text that announces the bonus.</summary>
    public static string BonusText(ChallengeGood kind, int difficulty) =>
        (kind, difficulty) switch
        {
            (ChallengeGood.Gold, 1) => "+50%",
            (ChallengeGood.Gold, 2) => "+100%",
            (ChallengeGood.Crystal or ChallengeGood.Ticket, 1) => "+0–1",
            (ChallengeGood.Crystal or ChallengeGood.Ticket, 2) => "+1",
            _ => "",
        };

    /// <summary>Adds one item on the highest difficulty, and with a chance of 50 % on the middle one.</summary>
    static void AddBonus(RewardType id)
    {
        // Must come first, because it also adds the reward to the log.
        string token = GetOrCreateBindingToken();
        if (GameSession.ChallengeRewardAmount <= 0)
            return;
        bool hasBonus = GameSession.ChallengeDifficulty switch
        {
            1 => GameRandom.Range(0, 100) < 50,
            2 => true,
            _ => false,
        };
        if (!hasBonus)
            return;
        GameSession.ChallengeRewardAmount++;
        Rewards.Grant(id, 1, TransactionSource.DailyChalenge, token);
    }

    /// <summary>
    /// Returns the battle's own binding token, which ties the rewards to what the player paid to enter.
    /// </summary>
    static string GetOrCreateBindingToken()
    {
        BattleManager battle = BattleManager.Instance;
        if (!string.IsNullOrEmpty(battle.ChallengeRewardToken))
            return battle.ChallengeRewardToken;
        battle.ChallengeRewardToken = GameUtilities.NewActionToken();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDailyChallengeReward(
                GameSession.ChallengeGood,
                GameSession.ChallengeDifficulty,
                GameSession.ChallengeRewardAmount,
                battle.ChallengeRewardToken
            );
        return battle.ChallengeRewardToken;
    }
}
