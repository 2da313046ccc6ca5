/*
 * Fills the quest screen for a board with points, daily or weekly. ShowBoard reads the board's
 * table and state and builds a chest bar and one task entry per quest. Buttons lead back to
 * ClaimQuest and OpenChest, which claim through QuestManager, save, show the rewards and call
 * Refresh to rebuild the open tab.
 */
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
            [.. table.ChestPrizes.Select((prize, chest) => CreateChestStage(board, chest, prize))],
            chest => OpenChest(board, chest)
        );
        TaskList.ShowTasks(Enumerable.Range(0, table.Quests.Count).Select(i => CreateQuestEntry(board, i, pointType)));
    }

    static Stage CreateChestStage(QuestBoard board, int chest, Prize prize) =>
        new(QuestBoard.PointsByChest[chest], prize, board.IsChestClaimed(chest), board.CanOpenChest(chest));

    TaskEntry CreateQuestEntry(QuestBoard board, int index, RewardType pointType)
    {
        QuestInfo quest = board.Table.Quests[index];
        // The table stores the counter as text, so the match breaks if the enum value is renamed
        // without the table.
        bool isForModeOfDay = quest.CounterName == nameof(DailyQuest.FlyModeOfTheDay);
        HomeEntry? modeOfDay = isForModeOfDay ? ModeOfTheDay.Entry : null;
        string title =
            modeOfDay != null
                ? Localize("quest_mode_of_day", Localize(modeOfDay.TextKey))
                : GetGoalText(quest.TextKey, quest.Target);
        // The mode's own Open skips the level check in FindAction. Without a mode today, the quest
        // falls back to its table text and place, and may be locked below.
        Action? openPlace = modeOfDay != null ? modeOfDay.Open : QuestDestinations.FindAction(quest.Place);
        TaskState state = GetQuestState(board, index);
        TaskEntry entry = new(
            title,
            board.GetProgress(index),
            quest.Target,
            state,
            [new Prize(pointType, quest.Points)],
            state == TaskState.Claimable ? () => ClaimQuest(board, index, pointType) : CreateGoAction(openPlace)
        );
        // The mode of the day is always one that the player has unlocked.
        return modeOfDay != null ? entry : QuestDestinations.LockIfNeeded(entry, quest.Place);
    }

    /// <summary>
    /// Claimed is tested first, so a reached quest whose points were already taken does not offer
    /// them again.
    /// </summary>
    static TaskState GetQuestState(QuestBoard board, int index)
    {
        if (board.IsClaimed(index))
            return TaskState.Claimed;
        return board.IsReached(index) ? TaskState.Claimable : TaskState.Open;
    }

    void ClaimQuest(QuestBoard board, int quest, RewardType pointType)
    {
        if (!Quests.Claim(board, quest))
            return;
        SaveData.Save();
        // Claim has already credited the points to the board, hence AddGranted instead of Grant.
        RewardPopup.Instance.Show(new RewardList().AddGranted(pointType, board.Table.Quests[quest].Points));
        Refresh();
    }

    void OpenChest(QuestBoard board, int chest)
    {
        // Null means that the board refused to open the chest; then nothing is saved or shown.
        if (Quests.ClaimChest(board, chest) is not { } rewards)
            return;
        // Chests also contain coins for the big event.
        RewardPopup.Instance.ShouldShowEventButton |= EventRuns.IsBigEventActive;
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }
}
