namespace Vantorix.Game;

/// <summary>What a daily challenge pays at its end: the collected gold, and a bonus on higher difficulties.</summary>
public static class DailyChallengeRewards
{
    /// <summary>The gold grows with the player's level. At this one it has doubled.</summary>
    const int LevelForDoubleGold = 300;

    /// <summary>Pays what is due, and lists everything that the battle has brought on the result screen.</summary>
    public static void GrantRewards(bool isWon)
    {
        DailyChallenge card = DailyChallenge.Of(CurrentChallenge.Prize);
        PayCollectedGold();
        if (card.Prize is ChallengePrize.Crystal or ChallengePrize.Ticket)
            GrantBonusItem(card.PrizeItem);
        // The items themselves were granted when they dropped. Stones were also listed then.
        if (card.DropsSingleItems)
            BattleScreen.Instance?.FoundRewards.AddRange(
                Enumerable.Repeat(card.PrizeItem, CurrentChallenge.GrantedAmount)
            );
        if (isWon)
            card.PassedDifficulties = Math.Max(card.PassedDifficulties, CurrentChallenge.Difficulty);
        SaveData.Save();
    }

    static void PayCollectedGold()
    {
        int collected = CurrentChallenge.CollectedGold;
        if (collected <= 0)
            return;
        BattleEarnings.Gold = CalculateGold(collected, Inventory.GetProfileLevel(), CurrentChallenge.Difficulty);
        Wallet.EarnGold(BattleEarnings.Gold, GoldSource.DailyChalenge);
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

    /// <summary>
    /// Grants one more item on the highest difficulty, and with a chance of 50 % on the middle one. Players who have
    /// not found any get none.
    /// </summary>
    static void GrantBonusItem(RewardType item)
    {
        if (CurrentChallenge.GrantedAmount <= 0)
            return;
        bool hasBonus = CurrentChallenge.Difficulty switch
        {
            Difficulties.Hard => GameRandom.Range(0, 100) < 50,
            Difficulties.Crazy => true,
            _ => false,
        };
        if (!hasBonus)
            return;
        CurrentChallenge.GrantedAmount++;
        Rewards.Grant(item, 1, TransactionSource.DailyChalenge, CurrentChallenge.Token);
    }

    /// <summary>Returns the text that announces the bonus.</summary>
    public static string GetBonusText(ChallengePrize prize, int difficulty) =>
        (prize, difficulty) switch
        {
            (ChallengePrize.Gold, Difficulties.Hard) => "+50%",
            (ChallengePrize.Gold, Difficulties.Crazy) => "+100%",
            (ChallengePrize.Crystal or ChallengePrize.Ticket, Difficulties.Hard) => "+0–1",
            (ChallengePrize.Crystal or ChallengePrize.Ticket, Difficulties.Crazy) => "+1",
            _ => "",
        };
}
