namespace Vantorix.Game;

// Rewards that subscriptions pay every day.
public partial class UIRewardAll
{
    /// <summary>One running subscription after another, each once a day.</summary>
    public void ShowRewardSubscription()
    {
        if (!isAllowShowSub || ClientSubscriptionManager.TakeDaily() is not { } due)
            return;
        ShowItem(due.Award.Ids, due.Award.Amounts, isRewardSub: true, typeSub: (int)due.Kind, timeSub: UIOffer.TimeText(ClientSubscriptionManager.Ends(due.Kind) - TimeFromToGoogle.Instance.Now),
            dayLeft: ClientSubscriptionManager.DaysLeft(due.Kind));
    }
}
