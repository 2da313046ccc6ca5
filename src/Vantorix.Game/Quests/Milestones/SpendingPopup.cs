namespace Vantorix.Game;

/// <summary>Shows how much the player has spent, and the rewards for it.</summary>
public abstract class SpendingPopup<T> : SingletonPopup<T>
    where T : BasePopup, new()
{
    public Text txtTime = null!;
    public Text txtGathered = null!;
    public TaskList list = null!;

    protected abstract SpendingGoals Event { get; }

    /// <summary>Text key of a goal.</summary>
    protected abstract string GoalKey { get; }

    /// <summary>The screen where the player can spend more.</summary>
    protected abstract GoSceneQuest Place { get; }

    protected abstract string Amount(int spent);

    public void Show()
    {
        UpdateUI();
        ShowOnTop();
    }

    protected override void Update()
    {
        string time = Event.IsRunning ? Localize("txt_end_in", EventTime.Text(Event.Left)) : Localize("event_over");
        if (txtTime.Value != time)
            txtTime.Value = time;
    }

    void UpdateUI()
    {
        txtGathered.Value = Amount(Event.Total);
        list.Fill(Event.Goals.Select(Entry));
    }

    TaskEntry Entry(SpendingGoal goal, int index)
    {
        TaskState state =
            Event.IsClaimed(index) ? TaskState.Done
            : Event.CanClaim(index) ? TaskState.Reached
            : TaskState.Open;
        Action? press = state == TaskState.Reached ? () => Claim(index) : ActionToSpend();
        return new TaskEntry(Localize(GoalKey, Amount(goal.at)), Event.Total, goal.at, state, goal.prizes, press);
    }

    /// <summary>Returns the action that opens the screen for spending; null if that is locked.</summary>
    Action? ActionToSpend()
    {
        if (QuestDestinations.To(Place) is not { } go)
            return null;
        return () => HideUntilReturn(go, ShowAgain);
    }

    void ShowAgain()
    {
        if (Event.IsRunning)
            (Instance as SpendingPopup<T>)!.Show();
    }

    void Claim(int index)
    {
        if (Event.Claim(index) is { } rewards)
        {
            MGEncryptedData.Save(false);
            UIRewardAll.instance.Show(rewards);
        }
        else
        {
            ToastManager.instance.Show(Localize("event_over"));
        }
        UpdateUI();
    }
}

/// <summary>The anniversary event, which counts purchases in the store.</summary>
public sealed class UIAnniversaryPurchases : SpendingPopup<UIAnniversaryPurchases>
{
    protected override SpendingGoals Event => SpendingGoals.Anniversary;
    protected override string GoalKey => "anniversary_goal";
    protected override GoSceneQuest Place => GoSceneQuest.Shop;

    protected override string Amount(int spent) => PlayMoney.Text(100 * spent);
}

/// <summary>The crystal week, which counts the crystals spent.</summary>
public sealed class UIVNTXGifts : SpendingPopup<UIVNTXGifts>
{
    protected override SpendingGoals Event => SpendingGoals.Crystals;
    protected override string GoalKey => "crystal_week_goal";
    protected override GoSceneQuest Place => GoSceneQuest.Chest;

    protected override string Amount(int spent) => Number(spent);
}
