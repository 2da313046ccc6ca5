namespace Vantorix.Game;

// Rewards that subscriptions pay every day.
public partial class UIRewardAll
{
    /// <summary>One running subscription after another, each once a day.</summary>
    public void ShowRewardSubscription()
    {
        if (!isAllowShowSub || ClientSubscriptionManager.TakeDaily() is not { } due)
            return;
        Show(due.Award);
        Head(SubTitle((int)due.Kind)!, Say("sub_days_left", ClientSubscriptionManager.DaysLeft(due.Kind)));
    }
}
