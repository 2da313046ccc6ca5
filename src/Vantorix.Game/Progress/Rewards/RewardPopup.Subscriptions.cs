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
        bool isInBattle = BattleScreen.Instance.Exists() && !BattleManager.HasEnded;
        if (!CanShowSubscriptionReward || isInBattle || Subscriptions.ClaimDailyGoods() is not { } due)
            return;
        Show(due.Rewards);
        SetHeader(TitleOf(due.Kind)!, Localize("sub_days_left", Subscriptions.DaysLeft(due.Kind)));
    }

    static string? TitleOf(SubscriptionKind kind) =>
        kind switch
        {
            SubscriptionKind.GoldenSubscription => Localize("txt_goldsub"),
            SubscriptionKind.CrystalSubcription => Localize("txt_crystalsub"),
            SubscriptionKind.LegendarySubscription => Localize("txt_legendarysub"),
            _ => null,
        };
}
