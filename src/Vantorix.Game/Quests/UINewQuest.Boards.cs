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
        HomeWay? today = quest.counts == nameof(NewQuestManager.FlySpecial) ? ModeOfTheDay.Way : null;
        if (today != null && state is TaskState.Open or TaskState.Locked)
            (state, press) = (TaskState.Open, today.Go);
        return new TaskEntry(today != null ? Say("quest_mode_of_day", Say(today.Text)) : Goal(quest.content, quest.target), board.GetProgress(index), quest.target, state, [new Prize(point, quest.questPoint)], press)
        {
            Word = state == TaskState.Locked ? Say("title_level_with_value", level) : null,
        };
    }

    void Claim(QuestBoard board, int quest, TypeRewardAll point)
    {
        if (!Quests.Claim(board, quest))
            return;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(new RewardList().Show(point, board.Table.listQuest[quest].questPoint));
        Show();
    }

    void OpenChest(QuestBoard board, int stage)
    {
        if (Quests.Open(board, stage) is not { } rewards)
            return;
        UIRewardAll.instance.isShowEvent |= ItemManager.isCurrentEvent;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        Show();
    }
}
