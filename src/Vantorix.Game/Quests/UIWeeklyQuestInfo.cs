/*
 * Fills a popup with one row per step of the weekly hunt, the week's item and the time left, all
 * read from WeeklyQuestManager. Show builds the rows before the popup opens. Update then keeps the
 * countdown current and rebuilds the rows only when the time left has grown.
 */
namespace Vantorix.Game;

/// <summary>Shows all steps of the weekly hunt.</summary>
public sealed class UIWeeklyQuestInfo : SingletonPopup<UIWeeklyQuestInfo>
{
    public TaskList list = null!;
    public Text txtItem = null!;
    public Text txtTime = null!;
    public Image imgItem = null!;

    /// <summary>
    /// Time left at the last Refresh or Update. It shrinks as the clock runs, so a larger new value
    /// means that the end has moved.
    /// </summary>
    TimeSpan left;

    public void Show()
    {
        Refresh();
        ShowOnTop();
    }

    void Refresh()
    {
        left = WeeklyQuestManager.Left;
        imgItem.Sprite = WeeklyQuestManager.ItemPicture;
        txtItem.Value = WeeklyQuestManager.ItemName;
        list.Fill(Enumerable.Range(1, ItemManager.MAX_QUEST_WEEKLY).Select(EntryOf), isSorted: false);
    }

    static TaskEntry EntryOf(int step)
    {
        int current = WeeklyQuestManager.StepNumber;
        WeeklyQuest quest = WeeklyQuestManager.listWeeklyQuest[step - 1];
        TaskState state =
            step < current ? TaskState.Done
            : step == current ? TaskState.Open
            : TaskState.Locked;
        // With step 3 current, steps 1 and 2 show their full target, step 3 the collected items
        // and step 4 zero.
        int items =
            step < current ? quest.target
            : step == current ? WeeklyQuestManager.Items
            : 0;
        return new TaskEntry(
            Localize("hunt_step", step),
            items,
            quest.target,
            state,
            WeeklyQuestManager.PrizesOf(step),
            null
        );
    }

    protected override void Update()
    {
        // The hunt panel behind this popup has started a new week.
        if (WeeklyQuestManager.Left > left)
            Refresh();
        left = WeeklyQuestManager.Left;
        if (txtTime.Value != WeeklyQuestManager.EndText)
            txtTime.Value = WeeklyQuestManager.EndText;
    }
}
