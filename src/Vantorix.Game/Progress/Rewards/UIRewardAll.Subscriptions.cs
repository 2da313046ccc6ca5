namespace Vantorix.Game;

// Daily rewards of subscriptions.
public partial class UIRewardAll
{
    /// <summary>
    /// Shows the daily reward of the next active subscription, if one is due. During a battle it waits until the end,
    /// because the popup would hide the battle.
    /// </summary>
    public void ShowRewardSubscription()
    {
        if (
            !isAllowShowSub
            || (UIGameplay.instance.IsAlive() && !GameManager.HasEnded)
            || ClientSubscriptionManager.ClaimDailyGoods() is not { } due
        )
            return;
        Show(due.Award);
        SetHeader(SubTitle((int)due.Kind)!, Localize("sub_days_left", ClientSubscriptionManager.DaysLeft(due.Kind)));
    }
}
