namespace Vantorix.Game;

/// <summary>Subscriptions that pay something every day. The tables go by tier.</summary>
[Unbuilt("subscriptions: none is ever active")]
public partial class ClientSubscriptionManager : Singleton<ClientSubscriptionManager>
{
    public static readonly int[]
        daySub = [30, 10, 7],
        dailyGold = [3000, 8000, 10000], dailyPower = [1, 2, 2], dailySuper = [1, 2, 2],
        dailyCrystal = [5, 12, 15], dailyBomd = [1, 2, 2], dailyShield = [1, 2, 2],
        dailyNormal = [1, 3, 4], dailyEpic = [1, 3, 4], dailyHeart = [1, 2, 2];

    /// <summary>The one to recommend.</summary>
    public static SubscriptionState showSubscription;

    /// <summary>Today's award is due; asking takes it.</summary>
    public static bool CheckSubscription(SubscriptionState kind) => false;

    public static void AffterCheck() { }
    public static int GetDailyAwardByGoldenSubscription() => 0;
    public static int GetDailyAwardByCrystalSubscription(string bindingToken) => 0;
    public static int GetDailyAwardLegendarySubscription(string bindingToken) => 0;
}

/// <summary>Subscriptions that the store renews.</summary>
[Unbuilt("subscriptions: none is ever active")]
public partial class HandleSubscriptions : Singleton<HandleSubscriptions>
{
    /// <summary>The evolve stone of the last legendary award.</summary>
    public static TypeRewardAll reward;

    public static bool CheckConditionSub(SubscriptionState kind) => false;
    public static void GetAwardSubGold(bool buyItem) { }
    public static void GetAwardSubCrytal(bool buyItem, string bindingToken) { }
    public static int GetAwardSublegendary(bool buyItem, string bindingToken) => 0;
}
