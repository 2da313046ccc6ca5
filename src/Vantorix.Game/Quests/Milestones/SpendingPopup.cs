namespace Vantorix.Game;

/// <summary>Shows how much the player has spent, and the rewards for it.</summary>
public abstract class SpendingPopup<T> : SingletonPopup<T>
    where T : BasePopup, new()
{
    public Text TimeLeftText = null!;
    public Text SpentAmountText = null!;
    public TaskList GoalList = null!;

    protected abstract SpendingGoals SpendingEvent { get; }

    /// <summary>Text key of a goal.</summary>
    protected abstract string GoalTextKey { get; }

    /// <summary>The screen where the player can spend more.</summary>
    protected abstract QuestPlace SpendingPlace { get; }

    protected abstract string FormatAmount(int amount);

    public void Show()
    {
        Refresh();
        ShowOnTop();
    }

    protected override void Update()
    {
        string time = SpendingEvent.IsRunning
            ? Localize("time_ends_in", EventTime.FormatTimeLeft(SpendingEvent.TimeLeft))
            : Localize("event_over");
        if (TimeLeftText.Value != time)
            TimeLeftText.Value = time;
    }

    void Refresh()
    {
        SpentAmountText.Value = FormatAmount(SpendingEvent.SpentAmount);
        GoalList.ShowTasks(SpendingEvent.Goals.Select(CreateEntry));
    }

    TaskEntry CreateEntry(SpendingGoal goal, int index)
    {
        TaskState state = TaskState.Open;
        if (SpendingEvent.IsClaimed(index))
            state = TaskState.Claimed;
        else if (SpendingEvent.CanClaim(index))
            state = TaskState.Claimable;
        Action? onClick = state == TaskState.Claimable ? () => Claim(index) : FindSpendingPlaceAction();
        return new TaskEntry(
            Localize(GoalTextKey, FormatAmount(goal.SpentAmount)),
            SpendingEvent.SpentAmount,
            goal.SpentAmount,
            state,
            goal.Prizes,
            onClick
        );
    }

    /// <summary>Returns the action that opens the screen for spending; null if that is locked.</summary>
    Action? FindSpendingPlaceAction()
    {
        if (QuestDestinations.FindAction(SpendingPlace) is not { } openPlace)
            return null;
        return () => HideUntilReturn(openPlace, ShowAgain);
    }

    void ShowAgain()
    {
        // T is the popup's own class, which derives from this one.
        if (SpendingEvent.IsRunning)
            (Instance as SpendingPopup<T>)!.Show();
    }

    void Claim(int index)
    {
        if (SpendingEvent.Claim(index) is { } rewards)
        {
            SaveData.Save();
            RewardPopup.Instance.Show(rewards);
        }
        else
        {
            ToastManager.Instance.Show(Localize("event_over"));
        }
        Refresh();
    }
}

/// <summary>The anniversary event, which counts purchases in the store.</summary>
public sealed class AnniversaryPopup : SpendingPopup<AnniversaryPopup>
{
    protected override SpendingGoals SpendingEvent => SpendingGoals.Anniversary;
    protected override string GoalTextKey => "anniversary_goal";
    protected override QuestPlace SpendingPlace => QuestPlace.Shop;

    protected override string FormatAmount(int dollars)
    {
        const int CentsPerDollar = 100;
        return PlayMoney.FormatAmount(CentsPerDollar * dollars);
    }
}

/// <summary>The crystal week, which counts the crystals spent.</summary>
public sealed class CrystalWeekPopup : SpendingPopup<CrystalWeekPopup>
{
    protected override SpendingGoals SpendingEvent => SpendingGoals.CrystalWeek;
    protected override string GoalTextKey => "crystal_week_goal";
    protected override QuestPlace SpendingPlace => QuestPlace.Chest;

    protected override string FormatAmount(int crystals) => FormatNumber(crystals);
}
