namespace Vantorix.Game;

/// <summary>Extra rewards from gifts and quests during the big event.</summary>
public static class EventBonus
{
    const int GoldForCoin = 10;

    /// <summary>Grants event coins, or gold to players who have not unlocked the event yet.</summary>
    public static void AddTo(RewardList rewards, int coins, TransactionSource source)
    {
        if (ItemManager.isCurrentEvent)
            rewards.Grant(TypeRewardAll.COIN_EVENT, ItemManager.GetSubEvent() == 1 ? 2 * coins : coins, source);
        else if (TimeEvent.status > 0 && DecodeData.Get(GAMESTATE.LEVEL) >= GameNumbers.LEVEL_EVENT)
            rewards.Grant(TypeRewardAll.GOLD, GoldForCoin * coins, source);
    }
}
