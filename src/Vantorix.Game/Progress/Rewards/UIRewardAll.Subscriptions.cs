namespace Vantorix.Game;

// Rewards that subscriptions pay every day.
public partial class UIRewardAll
{
    /// <summary>One running subscription after another, each once a day. Over a battle that goes on with the claim they would hide it: its end is soon enough.</summary>
    public void ShowRewardSubscription()
    {
        if (!isAllowShowSub || (UIGameplay.instance.IsAlive() && !GameManager.HasEnded) || ClientSubscriptionManager.TakeDaily() is not { } due)
            return;
        Show(due.Award);
        Head(SubTitle((int)due.Kind)!, Say("sub_days_left", ClientSubscriptionManager.DaysLeft(due.Kind)));
    }
}
