namespace Vantorix.Game;

/// <summary>Pays the rewards of a daily challenge: what was collected, and a bonus on higher difficulties.</summary>
public static class UiEndGameDailyChallenge
{
    const int LevelsForDoubleGold = 300;

    /// <summary>Grants the rewards and adds them to the common result screen.</summary>
    public static void Pay(bool isWon)
    {
        DailyChallenge card = DailyChallenge.Of(ItemManager.typeChallenge);
        if (ItemManager.totalRewardGold > 0)
        {
            GameManager.goldMake = GoldFor(
                ItemManager.totalRewardGold,
                Inventory.GetUserProfileLevel(),
                ItemManager.ChallengeDifficulty
            );
            Wallet.UpdateGold(GameManager.goldMake, CollectGold.DailyChalenge);
        }
        if (card.Kind is TypeChallenge.Crystal or TypeChallenge.Ticket)
            AddBonus(card.Prize);
        // Stones were already added when they were collected.
        if (card.Kind is TypeChallenge.Crystal or TypeChallenge.Ticket or TypeChallenge.Piece)
            UIGameplay.instance?.foundInBattle.AddRange(Enumerable.Repeat(card.Prize, ItemManager.totalReward));
        if (isWon)
            card.Passed = Math.Max(card.Passed, ItemManager.ChallengeDifficulty + 1);
        MGEncryptedData.Save(false);
    }

    public static int GoldFor(int collected, int userLevel, int difficulty)
    {
        int gold = (int)((userLevel / (float)LevelsForDoubleGold + 1) * collected) / 10 * 10;
        return difficulty switch
        {
            1 => (int)(gold * 1.5f),
            2 => gold * 2,
            _ => gold,
        };
    }

    /// <summary>Returns the text that announces the bonus.</summary>
    public static string BonusText(TypeChallenge kind, int difficulty) =>
        (kind, difficulty) switch
        {
            (TypeChallenge.Gold, 1) => "+50%",
            (TypeChallenge.Gold, 2) => "+100%",
            (TypeChallenge.Crystal or TypeChallenge.Ticket, 1) => "+0–1",
            (TypeChallenge.Crystal or TypeChallenge.Ticket, 2) => "+1",
            _ => "",
        };

    /// <summary>Adds one item on the highest difficulty, and with a chance of 50 % on the middle one.</summary>
    static void AddBonus(TypeRewardAll id)
    {
        string token = Token();
        if (ItemManager.totalReward <= 0)
            return;
        bool hasBonus = ItemManager.ChallengeDifficulty switch
        {
            1 => Rng.Range(0, 100) < 50,
            2 => true,
            _ => false,
        };
        if (!hasBonus)
            return;
        ItemManager.totalReward++;
        Rewards.Grant(id, 1, TransactionSource.DailyChalenge, token);
    }

    /// <summary>
    /// Returns the battle's own binding token, which ties the rewards to what the player paid to enter.
    /// </summary>
    static string Token()
    {
        GameManager battle = GameManager.Instance;
        if (!string.IsNullOrEmpty(battle.upb_dailyChallengeBT))
            return battle.upb_dailyChallengeBT;
        battle.upb_dailyChallengeBT = MGUtils.NewId_FromRandomLong();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimDailyChallenge(
                ItemManager.typeChallenge,
                ItemManager.ChallengeDifficulty,
                ItemManager.totalReward,
                battle.upb_dailyChallengeBT
            );
        return battle.upb_dailyChallengeBT;
    }
}
