namespace Vantorix.Game;

// Daily rewards of subscriptions.
public partial class RewardPopup
{
    /// <summary>
    /// Shows the daily reward of the next active subscription, if one is due. During a battle it waits until the end,
    /// because the popup would hide the battle.
    /// </summary>
    public void ShowSubscriptionReward()
    {
        if (
            !CanShowSubscriptionReward
            || (BattleScreen.Instance.IsAlive() && !BattleManager.HasEnded)
            || Subscriptions.ClaimDailyGoods() is not { } due
        )
            return;
        Show(due.Award);
        SetHeader(SubscriptionTitle((int)due.Kind)!, Localize("sub_days_left", Subscriptions.DaysLeft(due.Kind)));
    }
}
