namespace Vantorix.Game;

/// <summary>Extra rewards from gifts and quests during the big event.</summary>
public static class EventBonus
{
    const int GoldPerCoin = 10;

    /// <summary>Grants event coins, or gold to players who have not unlocked the event yet.</summary>
    public static void AddTo(RewardList rewards, int coins, TransactionSource source)
    {
        bool hasSubEvent = PlayerState.GetEventSubscriptionOwned() == 1;
        if (PlayerState.IsBigEventActive)
            rewards.Grant(RewardType.COIN_EVENT, hasSubEvent ? 2 * coins : coins, source);
        else if (
            BigEvent.Status != BigEvent.NoEvent
            && ProtectedData.Get(SaveKeys.CampaignLevel) >= GameNumbers.EventUnlockLevel
        )
            rewards.Grant(RewardType.GOLD, GoldPerCoin * coins, source);
    }
}
