namespace Vantorix.Game;

// Rewards for the quests and chests of both boards.
public sealed partial class QuestManager
{
    public const int VipForDoubleRewards = 10;

    /// <summary>Index of the chest that also contains items for pilots.</summary>
    const int ChestWithPilotItems = 4;
    const int EventCoinsPerChest = 10;
    const int ClanPointsPerDailyQuest = 50;
    const int ClanPointsPerWeeklyQuest = 500;

    /// <summary>
    /// Claims a quest, which adds points to its board, to the clan and to the battle pass. Returns false if there is
    /// nothing to claim.
    /// </summary>
    public bool Claim(QuestBoard board, int quest)
    {
        if (!board.TryClaim(quest))
            return false;
        BattlePassManager.AddExperience(AchievementManager.BattlePassExperiencePerStep);
        if (board == Daily)
            ClanPoints.Earn(ClanPointSource.DailyQuest, ClanPointsPerDailyQuest);
        else
            ClanPoints.Earn(ClanPointSource.WeeklyQuest, ClanPointsPerWeeklyQuest);
        return true;
    }

    public RewardList? ClaimChest(QuestBoard board, int chest)
    {
        if (!board.TryOpenChest(chest))
            return null;
        bool isDaily = board == Daily;
        Prize prize = board.Table.ChestPrizes[chest];
        bool isDoubled = isDaily && VipStatus.Level >= VipForDoubleRewards;
        int amount = isDoubled ? 2 * prize.Amount : prize.Amount;
        TransactionSource source = isDaily ? TransactionSource.DailyQuest : TransactionSource.WeekyQuest;
        RewardList rewards = new RewardList().Grant(prize.Id, amount, source);
        if (chest == ChestWithPilotItems)
            rewards.Grant(RewardType.PilotRecharge, amount, source);
        if (isDaily)
            GiftBoxes.AddBoxTo(rewards, source);
        EventBonus.AddTo(rewards, EventCoinsPerChest, source);
        return rewards;
    }

    /// <summary>Begins a new period. The player still gets what was not claimed in the last one.</summary>
    void PayAndReset(QuestBoard board)
    {
        PayUnclaimed(board);
        board.Reset();
    }

    /// <summary>Claims all completed quests and their chests, whose contents the game shows later.</summary>
    void PayUnclaimed(QuestBoard board)
    {
        for (int quest = 0; quest < board.Table.Quests.Count; quest++)
            Claim(board, quest);
        for (int chest = 0; chest < QuestBoard.PointsByChest.Length; chest++)
            UnclaimedRewards.Add(ClaimChest(board, chest));
    }
}
