namespace Vantorix.Game;

// Rewards that subscriptions pay every day.
public partial class UIRewardAll
{
    static readonly (string Flag, string Tier, string DaysUsed, string Days)[] Subscriptions =
    [
        ("Golden_Subscription", "TypeGoldSub", "TotalDayInGoldSubscription", "TotalDayGoldSubscription"),
        ("Crystal_Subcription", "TypeCrystalSub", "TotalDayInCrystalSubscription", "TotalDayCrystalSubscription"),
        ("Legendary_Subscription", "TypeLegendarySub", "TotalDayInLegendarySubscription", "TotalDayLegendarySubscription"),
    ];

    /// <summary>1 golden, 2 crystal, 3 legendary.</summary>
    public void ShowSubscription(int typeSub)
    {
        (string flag, string tierKey, string usedKey, _) = Subscriptions[typeSub - 1];
        int tier = DecodeData.Get(tierKey), used = MGEncryptedData.GetInt(usedKey);
        if (ClientSubscriptionManager.daySub[tier] < used)
        {
            MGEncryptedData.SetInt(flag, 0);
            return;
        }
        if (MGEncryptedData.GetInt(flag) != 1 || !ClientSubscriptionManager.CheckSubscription((SubscriptionState)typeSub))
            return;
        string token = MGUtils.NewId_FromRandomLong();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimDailySubscription(typeSub, token);
        bool isMonth = typeSub == 3 && DecodeData.Get("SubLengen30") == 1;
        (int[] ids, int[] amounts) = TakeDaily(typeSub, tier, token, isMonth);
        ShowItem(ids, amounts, true, false, typeSub, TimeLeft(typeSub), (isMonth ? 30 : ClientSubscriptionManager.daySub[tier]) - used, "");
    }

    static (int[], int[]) TakeDaily(int typeSub, int tier, string token, bool isMonth)
    {
        switch (typeSub)
        {
            case 1:
                ClientSubscriptionManager.GetDailyAwardByGoldenSubscription();
                return ([1, 3, 4], [ClientSubscriptionManager.dailyGold[tier], ClientSubscriptionManager.dailyPower[tier], ClientSubscriptionManager.dailySuper[tier]]);
            case 2:
                ClientSubscriptionManager.GetDailyAwardByCrystalSubscription(token);
                return ([2, 7, 5], [ClientSubscriptionManager.dailyCrystal[tier], ClientSubscriptionManager.dailyBomd[tier], ClientSubscriptionManager.dailyShield[tier]]);
            default:
                ClientSubscriptionManager.GetDailyAwardLegendarySubscription(token);
                return isMonth
                    ? ([24, 25], [1, 1])
                    : ([24, 25, 6], [ClientSubscriptionManager.dailyNormal[tier], ClientSubscriptionManager.dailyEpic[tier], ClientSubscriptionManager.dailyHeart[tier]]);
        }
    }

    /// <summary>One that was bought just now.</summary>
    public void ShowNewSub(int typeSub)
    {
        (string flag, _, string usedKey, string daysKey) = Subscriptions[typeSub - 1];
        if (MGEncryptedData.GetInt(flag) != 1 || !HandleSubscriptions.CheckConditionSub((SubscriptionState)typeSub))
            return;
        string token = MGUtils.NewId_FromRandomLong();
        (int[] ids, int[] amounts) = typeSub switch
        {
            1 => (new[] { 1, 3, 4 }, new[] { 4000, 1, 1 }),
            2 => ([2, 7, 5], [6, 1, 1]),
            _ => ([24, 25, 0], [1, 1, 1]),
        };
        switch (typeSub)
        {
            case 1: HandleSubscriptions.GetAwardSubGold(false); break;
            case 2: HandleSubscriptions.GetAwardSubCrytal(false, token); break;
            default:
                HandleSubscriptions.GetAwardSublegendary(false, token);
                ids[2] = (int)HandleSubscriptions.reward;
                break;
        }
        ShowItem(ids, amounts, true, false, typeSub, TimeLeft(typeSub), MGEncryptedData.GetInt(daysKey, 30) - MGEncryptedData.GetInt(usedKey), "");
    }

    /// <summary>Hours, minutes and seconds of the last day.</summary>
    static string TimeLeft(int typeSub)
    {
        DateTime now = TimeFromToGoogle.Instance.Now;
        TimeSpan left = ItemManager.ReadTimestamp(((SubscriptionState)typeSub).ToString(), now) - now;
        return $"{left.Hours}:{left.Minutes}:{left.Seconds}";
    }
}
