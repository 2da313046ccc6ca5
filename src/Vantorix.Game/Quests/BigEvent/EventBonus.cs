namespace Vantorix.Game;

/// <summary>What gifts and quests pay on top while the festival runs.</summary>
public static class EventBonus
{
    const int GoldForCoin = 10;

    /// <summary>Coins are of no use to who may not enter yet: he has gold for them.</summary>
    public static void AddTo(RewardList rewards, int coins, TransactionSource source)
    {
        if (ItemManager.isCurrentEvent)
            rewards.Grant(TypeRewardAll.COIN_EVENT, ItemManager.GetSubEvent() == 1 ? 2 * coins : coins, source);
        else if (TimeEvent.status > 0 && DecodeData.Get(GAMESTATE.LEVEL) >= GameNumbers.LEVEL_EVENT)
            rewards.Grant(TypeRewardAll.GOLD, GoldForCoin * coins, source);
    }
}
