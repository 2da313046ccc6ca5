namespace Vantorix.Game;

/// <summary>Shows all steps of the weekly hunt.</summary>
public sealed class WeeklyHuntPopup : SingletonPopup<WeeklyHuntPopup>
{
    public TaskList StepList = null!;
    public Text ItemNameText = null!;
    public Text TimeLeftText = null!;
    public Image ItemImage = null!;

    TimeSpan shownTimeLeft;

    public void Show()
    {
        Refresh();
        ShowOnTop();
    }

    void Refresh()
    {
        shownTimeLeft = WeeklyHunt.TimeUntilRestart;
        ItemImage.Sprite = WeeklyHunt.ItemSprite;
        ItemNameText.Value = WeeklyHunt.ItemName;
        StepList.ShowTasks(Enumerable.Range(1, PlayerState.WeeklyQuestCount).Select(StepEntry), isSorted: false);
    }

    static TaskEntry StepEntry(int step)
    {
        int current = WeeklyHunt.StepNumber;
        WeeklyHuntStep quest = WeeklyHunt.Steps[step - 1];
        TaskState state =
            step < current ? TaskState.Claimed
            : step == current ? TaskState.Open
            : TaskState.Locked;
        int items =
            step < current ? quest.TargetItems
            : step == current ? WeeklyHunt.CollectedItems
            : 0;
        return new TaskEntry(
            Localize("hunt_step", step),
            items,
            quest.TargetItems,
            state,
            WeeklyHunt.PrizesOf(step),
            null
        );
    }

    protected override void Update()
    {
        // The hunt panel behind this popup has started a new week.
        if (WeeklyHunt.TimeUntilRestart > shownTimeLeft)
            Refresh();
        shownTimeLeft = WeeklyHunt.TimeUntilRestart;
        if (TimeLeftText.Value != WeeklyHunt.RestartTimeText)
            TimeLeftText.Value = WeeklyHunt.RestartTimeText;
    }
}
