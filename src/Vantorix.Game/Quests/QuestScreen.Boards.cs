namespace Vantorix.Game;

// Shows the daily and weekly quests.
public sealed partial class QuestScreen
{
    /// <param name="pointType">The points that the quests of this board give.</param>
    void ShowBoard(QuestBoard board, string pointIcon, RewardType pointType)
    {
        QuestTable table = board.Table;
        ChestBar.PointIcon.Sprite = Sprite.Load(pointIcon);
        ChestBar.Show(
            board.Points,
            [
                .. table.ChestPrizes.Select(
                    (prize, i) =>
                        new Stage(QuestBoard.PointsByChest[i], prize, board.IsChestClaimed(i), board.CanOpenChest(i))
                ),
            ],
            chest => OpenChest(board, chest)
        );
        TaskList.ShowTasks(Enumerable.Range(0, table.Quests.Count).Select(i => CreateQuestEntry(board, i, pointType)));
    }

    TaskEntry CreateQuestEntry(QuestBoard board, int index, RewardType pointType)
    {
        QuestInfo quest = board.Table.Quests[index];
        bool isForModeOfDay = quest.CounterName == nameof(QuestManager.FlyModeOfTheDay);
        if (isForModeOfDay && ModeOfTheDay.Entry is { } mode)
            return CreateEntry(Localize("quest_mode_of_day", Localize(mode.TextKey)), mode.Open);
        TaskEntry entry = CreateEntry(
            GetGoalText(quest.TextKey, quest.Target),
            QuestDestinations.FindAction(quest.Place)
        );
        return QuestDestinations.LockIfNeeded(entry, quest.Place);

        TaskEntry CreateEntry(string title, Action? openPlace)
        {
            TaskState state = TaskState.Open;
            if (board.IsClaimed(index))
                state = TaskState.Claimed;
            else if (board.IsReached(index))
                state = TaskState.Claimable;
            return new(
                title,
                board.GetProgress(index),
                quest.Target,
                state,
                [new Prize(pointType, quest.Points)],
                state == TaskState.Claimable ? () => Claim(board, index, pointType) : WithReturnToTab(openPlace)
            );
        }
    }

    void Claim(QuestBoard board, int quest, RewardType pointType)
    {
        if (!Quests.Claim(board, quest))
            return;
        SaveData.Save();
        RewardPopup.Instance.Show(new RewardList().AddGranted(pointType, board.Table.Quests[quest].Points));
        Refresh();
    }

    void OpenChest(QuestBoard board, int chest)
    {
        if (Quests.ClaimChest(board, chest) is not { } rewards)
            return;
        RewardPopup.Instance.ShouldShowEvent |= EventRuns.IsBigEventActive;
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }
}
