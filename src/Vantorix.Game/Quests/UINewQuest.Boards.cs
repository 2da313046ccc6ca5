/*
 * Draws either quest board with the same code, as the caller passes the board with its point icon
 * and type. EntryOf turns a quest into a list entry, and the bar shows the chests. Claim and
 * OpenChest change the board, save, show the rewards and call Show to redraw the screen.
 */
namespace Vantorix.Game;

// Shows the daily and weekly quests.
public sealed partial class UINewQuest
{
    void ShowBoard(QuestBoard board, string pointIcon, TypeRewardAll point)
    {
        SODailyQuest table = board.Table;
        bar.pointIcon.Sprite = Sprite.Load(pointIcon);
        bar.Show(
            board.Points,
            [
                .. table.rewardStage.Select(
                    (prize, i) => new Stage(QuestBoard.pointStage[i], prize, board.IsChestClaimed(i), board.CanOpen(i))
                ),
            ],
            stage => OpenChest(board, stage)
        );
        list.Fill(Enumerable.Range(0, table.listQuest.Count).Select(i => EntryOf(board, i, point)));
    }

    TaskEntry EntryOf(QuestBoard board, int index, TypeRewardAll point)
    {
        DailyQuestInfo quest = board.Table.listQuest[index];
        TaskState state =
            board.IsClaimed(index) ? TaskState.Done
            : board.IsReached(index) ? TaskState.Reached
            : TaskState.Open;
        // The table stores the member's name as text, so renaming FlySpecial would change which
        // quests match.
        HomeEntry? modeOfDay = quest.counts == nameof(NewQuestManager.FlySpecial) ? ModeOfTheDay.Entry : null;
        // A reached quest is claimed by the press. In other states the press leads to the place,
        // if there is one.
        Action? press =
            state == TaskState.Reached
                ? () => Claim(board, index, point)
                : WithReturnToTab(modeOfDay != null ? modeOfDay.Go : QuestDestinations.To(quest.goScene));
        TaskEntry entry = new(
            modeOfDay != null
                ? Localize("quest_mode_of_day", Localize(modeOfDay.Text))
                : Goal(quest.content, quest.target),
            board.GetProgress(index),
            quest.target,
            state,
            [new Prize(point, quest.questPoint)],
            press
        );
        // The mode of the day has its own destination, so the lock for goScene does not apply to
        // it.
        return modeOfDay != null ? entry : QuestDestinations.Lock(entry, quest.goScene);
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
        // The flag is set before the popup is shown, and |= keeps it if it was already true.
        UIRewardAll.instance.isShowEvent |= ItemManager.isCurrentEvent;
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        Show();
    }
}
