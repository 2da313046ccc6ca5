/*
 * Pays out a board in two steps: claiming quests adds points, and the chests reached with them
 * hold the prizes. Both steps ask the board first and pay nothing if it refuses. When a period
 * ends, the same two methods collect what the player left, and the chest rewards go to
 * UnclaimedRewards.
 */
namespace Vantorix.Game;

// Rewards for the quests and chests of both boards.
public sealed partial class NewQuestManager
{
    public const int VipForDoubleRewards = 10;
    /// <summary>
    /// Stages count from 0.
    /// </summary>
    const int FifthChest = 4;
    const int EventCoins = 10;
    const int ClanPointsOfDailyQuest = 50;
    const int ClanPointsOfWeeklyQuest = 500;

    /// <summary>
    /// Claims a quest, which adds points to its board, to the clan and to the battle pass. Returns false if there is
    /// nothing to claim.
    /// </summary>
    public bool Claim(QuestBoard board, int quest)
    {
        if (!board.TryClaim(quest))
            return false;
        BattlePassManager.AddBattlePassEXP(AchievementManager.PassExperience);
        GameRequests.Instance.ContributeClanPoint(
            board == Daily ? ClanPointSupply.DailyQuest : ClanPointSupply.WeeklyQuest2,
            board == Daily ? ClanPointsOfDailyQuest : ClanPointsOfWeeklyQuest
        );
        return true;
    }

    public RewardList? Open(QuestBoard board, int stage)
    {
        if (!board.TryOpen(stage))
            return null;
        bool isDaily = board == Daily;
        Prize prize = board.Table.rewardStage[stage];
        // With VIP 10, a daily prize of 3 becomes 6; a weekly one stays 3.
        int amount = isDaily && ItemManager.vip >= VipForDoubleRewards ? 2 * prize.Amount : prize.Amount;
        TransactionSource source = isDaily ? TransactionSource.DailyQuest : TransactionSource.WeekyQuest;
        RewardList rewards = new RewardList().Grant(prize.Id, amount, source);
        // Uses the amount of the chest's own prize, already doubled for VIPs.
        if (stage == FifthChest)
            rewards.Grant(TypeRewardAll.PILOT_ITEM_RECHARGE, amount, source);
        if (isDaily)
            GiftBoxes.AddTo(rewards, source);
        EventBonus.AddTo(rewards, EventCoins, source);
        return rewards;
    }

    void PayAndReset(QuestBoard board)
    {
        // Has to come before the reset, because claims depend on the board's current state.
        PayUnclaimed(board);
        board.Reset();
    }

    void PayUnclaimed(QuestBoard board)
    {
        // Quests go first, because their points may open further chests for the second loop.
        for (int quest = 0; quest < board.Table.listQuest.Count; quest++)
            Claim(board, quest);
        for (int stage = 0; stage < QuestBoard.pointStage.Length; stage++)
            UnclaimedRewards.Add(Open(board, stage));
    }
}
