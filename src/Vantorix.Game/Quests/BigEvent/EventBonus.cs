namespace Vantorix.Game;

/// <summary>Extra rewards from gifts and quests during the big event.</summary>
public static class EventBonus
{
    const int GoldPerCoin = 10;

    /// <summary>Grants event coins, or gold to players who have not unlocked the event yet.</summary>
    public static void AddTo(RewardList rewards, int coins, TransactionSource source)
    {
        bool hasSubEvent = ItemManager.GetSubEvent() == 1;
        if (ItemManager.isCurrentEvent)
            rewards.Grant(TypeRewardAll.COIN_EVENT, hasSubEvent ? 2 * coins : coins, source);
        else if (TimeEvent.status != TimeEvent.None && DecodeData.Get(SaveKeys.LEVEL) >= GameNumbers.LEVEL_EVENT)
            rewards.Grant(TypeRewardAll.GOLD, GoldPerCoin * coins, source);
    }
}
