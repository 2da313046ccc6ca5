/*
 * Lists the steps of the weekly hunt with their progress and prizes, and counts down to the
 * restart. Show fills the popup from WeeklyHunt before opening it. Update compares the time left
 * with the value it kept from the frame before, and refills the popup when a restart has pushed
 * the end back.
 */
namespace Vantorix.Game;

/// <summary>Shows all steps of the weekly hunt.</summary>
public sealed class WeeklyHuntPopup : SingletonPopup<WeeklyHuntPopup>
{
    public TaskList StepList = null!;
    public Text ItemNameText = null!;
    public Text TimeLeftText = null!;
    public Image ItemImage = null!;

    /// <summary>
    /// Must be set before the first comparison in Update, which Refresh does.
    /// </summary>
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
        StepList.ShowTasks(Enumerable.Range(1, HuntProgress.StepCount).Select(CreateStepEntry), isSorted: false);
    }

    static TaskEntry CreateStepEntry(int step)
    {
        int current = WeeklyHunt.StepNumber;
        int targetItems = WeeklyHunt.GetStep(step).TargetItems;
        // These defaults stand for steps after the current one; the branches below replace them
        // for finished and current steps.
        TaskState state = TaskState.Locked;
        int items = 0;
        if (step < current)
        {
            state = TaskState.Claimed;
            items = targetItems;
        }
        else if (step == current)
        {
            state = TaskState.Open;
            items = WeeklyHunt.CollectedItems;
        }
        return new TaskEntry(
            Localize("hunt_step", step),
            items,
            targetItems,
            state,
            WeeklyHunt.GetPrizes(step),
            OnClick: null
        );
    }

    protected override void Update()
    {
        // The hunt panel behind this popup has started a new week.
        if (WeeklyHunt.TimeUntilRestart > shownTimeLeft)
            Refresh();
        // Stored after the comparison, because storing it earlier would hide the jump to a new
        // week.
        shownTimeLeft = WeeklyHunt.TimeUntilRestart;
        if (TimeLeftText.Value != WeeklyHunt.RestartTimeText)
            TimeLeftText.Value = WeeklyHunt.RestartTimeText;
    }
}
