namespace Vantorix.Game;

/// <summary>Extra rewards from gifts and quests during the big event.</summary>
public static class EventBonus
{
    const int GoldPerCoin = 10;

    /// <summary>
    /// Grants event coins. Players who know that there are events, but have not unlocked this one, get gold instead.
    /// </summary>
    public static void AddTo(RewardList rewards, int coins, TransactionSource source)
    {
        if (EventRuns.IsBigEventActive)
        {
            bool hasSubscription = OfferCounters.HasEventSubscription();
            rewards.Grant(RewardType.EventCoin, hasSubscription ? 2 * coins : coins, source);
            return;
        }
        bool knowsEvents = ProtectedData.Get(SaveKeys.CampaignLevel) >= GameNumbers.EventUnlockLevel;
        if (BigEvent.Status != BigEventStatus.None && knowsEvents)
            rewards.Grant(RewardType.Gold, GoldPerCoin * coins, source);
    }
}
