namespace Vantorix.Game;

/// <summary>When something may be offered that nobody has asked for: once a day at most, never on the first, and only what the purse can pay.</summary>
public static class Offers
{
    const string DayKey = "OfferedOn";
    const double FreeGap = 300;

    static readonly Dictionary<TypeRewardAll, double> lastFree = [];

    static Offers() => World.OnReset(lastFree.Clear);

    /// <summary>For what waits unseen among the offers: that takes nobody's turn.</summary>
    public static bool MayWait(int cents) => !UIGameplay.instance.IsAlive() && !ItemManager.isTutorial && ItemManager.GetDayTotalPlay() > 1 && cents <= PlayMoney.Held;

    /// <summary>Whoever gets a yes shows the offer.</summary>
    public static bool TryBegin()
    {
        int today = TrustedTime.Instance.Now.DayOfYear;
        if (!MayWait(0) || MGEncryptedData.GetInt(DayKey) == today)
            return false;
        MGEncryptedData.SetInt(DayKey, today);
        return true;
    }

    /// <summary>Free gold and the free crystal follow a shortfall; each has a clock of its own.</summary>
    public static bool TryBeginFree(TypeRewardAll what)
    {
        if (UIGameplay.instance.IsAlive() || ItemManager.isTutorial || Time.UnscaledNow - lastFree.GetValueOrDefault(what, double.NegativeInfinity) < FreeGap)
            return false;
        lastFree[what] = Time.UnscaledNow;
        return true;
    }
}
