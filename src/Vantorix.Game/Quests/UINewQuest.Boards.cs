namespace Vantorix.Game;

// The boards of the day and of the week.
public sealed partial class UINewQuest
{
    void ShowBoard(QuestBoard board, string pointIcon, TypeRewardAll point)
    {
        SODailyQuest table = board.Table;
        bar.pointIcon.Sprite = Sprite.Load(pointIcon);
        bar.Show(board.Points, [.. table.rewardStage.Select((prize, i) =>
            new Stage(QuestBoard.pointStage[i], prize, board.IsChestClaimed(i), board.CanOpen(i)))], stage => OpenChest(board, stage));
        list.Fill(Enumerable.Range(0, table.listQuest.Count).Where(i => QuestWays.IsPossible(table.listQuest[i].goScene)).Select(i => EntryOf(board, i, point)));
    }

    TaskEntry EntryOf(QuestBoard board, int index, TypeRewardAll point)
    {
        DailyQuestInfo quest = board.Table.listQuest[index];
        int level = QuestWays.LevelOf(quest.goScene);
        TaskState state = board.IsClaimed(index) ? TaskState.Done : board.IsReached(index) ? TaskState.Reached : level > 0 ? TaskState.Locked : TaskState.Open;
        Action? press = state switch
        {
            TaskState.Reached => () => Claim(board, index, point),
            TaskState.Locked => () => ToastManager.instance.Show(Say(LocalizationKey.msg_pass_x_lv_campaign_first, level - 1)),
            _ => QuestWays.To(quest.goScene),
        };
        return new TaskEntry(Goal(quest.content, quest.target), board.GetProgress(index), quest.target, state, [new Prize(point, quest.questPoint)], press)
        {
            Word = state == TaskState.Locked ? Say("title_level_with_value", level) : null,
        };
    }

    /// <summary>A quest gives its points to the bar, and something to the clan and the pass.</summary>
    void Claim(QuestBoard board, int quest, TypeRewardAll point)
    {
        if (!board.TryClaim(quest))
            return;
        bool isDaily = board == Quests.Daily;
        BattlePassManager.SetBattlePassEXP(AchivermentManager.PassExperience);
        QuesselRequestBehaviour.Instance.ContributeClanPoint(isDaily ? ClanPointSupply.DailyQuest : ClanPointSupply.WeeklyQuest2, isDaily ? 50 : 500);
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(new RewardList().Show(point, board.Table.listQuest[quest].questPoint));
        Show();
    }

    void OpenChest(QuestBoard board, int stage)
    {
        if (!board.TryOpen(stage))
            return;
        bool isDaily = board == Quests.Daily;
        Prize prize = board.Table.rewardStage[stage];
        int amount = isDaily && ItemManager.vip >= VipOfDoubled ? 2 * prize.Amount : prize.Amount;
        TransactionSource source = isDaily ? TransactionSource.DailyQuest : TransactionSource.WeekyQuest;
        RewardList rewards = new RewardList().Grant(prize.Id, amount, source);
        if (stage == FifthChest)
            rewards.Grant(TypeRewardAll.PILOT_ITEM_RECHARGE, amount, source);
        if (isDaily)
            GiftBoxes.AddTo(rewards, source);
        if (ItemManager.isCurrentEvent)
        {
            rewards.Grant(TypeRewardAll.COIN_EVENT, ItemManager.GetSubEvent() == 1 ? 2 * EventCoins : EventCoins, source);
            UIRewardAll.instance.isShowEvent = true;
        }
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        Show();
    }
}
