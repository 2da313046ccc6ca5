namespace Vantorix.Game;

// Shows the daily and weekly quests.
public sealed partial class QuestScreen
{
    void ShowBoard(QuestBoard board, string pointIcon, RewardType point)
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
            stage => OpenChest(board, stage)
        );
        TaskList.ShowTasks(Enumerable.Range(0, table.Quests.Count).Select(i => QuestEntry(board, i, point)));
    }

    TaskEntry QuestEntry(QuestBoard board, int index, RewardType point)
    {
        QuestInfo quest = board.Table.Quests[index];
        TaskState state =
            board.IsClaimed(index) ? TaskState.Claimed
            : board.IsReached(index) ? TaskState.Claimable
            : TaskState.Open;
        HomeEntry? modeOfDay = quest.CounterName == nameof(QuestManager.FlyModeOfTheDay) ? ModeOfTheDay.Entry : null;
        Action? press =
            state == TaskState.Claimable
                ? () => Claim(board, index, point)
                : WithReturnToTab(modeOfDay != null ? modeOfDay.Go : QuestDestinations.ActionFor(quest.Place));
        TaskEntry entry = new(
            modeOfDay != null
                ? Localize("quest_mode_of_day", Localize(modeOfDay.TextKey))
                : GoalText(quest.TextKey, quest.Target),
            board.GetProgress(index),
            quest.Target,
            state,
            [new Prize(point, quest.Points)],
            press
        );
        return modeOfDay != null ? entry : QuestDestinations.LockIfNeeded(entry, quest.Place);
    }

    void Claim(QuestBoard board, int quest, RewardType point)
    {
        if (!Quests.Claim(board, quest))
            return;
        SaveData.Save(false);
        RewardPopup.Instance.Show(new RewardList().Show(point, board.Table.Quests[quest].Points));
        Show();
    }

    void OpenChest(QuestBoard board, int stage)
    {
        if (Quests.OpenChestOf(board, stage) is not { } rewards)
            return;
        RewardPopup.Instance.ShouldShowEvent |= PlayerState.IsBigEventActive;
        SaveData.Save(false);
        RewardPopup.Instance.Show(rewards);
        Show();
    }
}
