namespace Vantorix.Game;

/// <summary>When something may be offered that nobody has asked for: once a day at most, never on the first, and only what the purse can pay.</summary>
public static class Offers
{
    const string DayKey = "OfferedOn";
    const double FreeGoldGap = 300;

    static double lastFreeGold = double.NegativeInfinity;

    static Offers() => World.OnReset(static () => lastFreeGold = double.NegativeInfinity);

    /// <summary>Whoever gets a yes shows the offer.</summary>
    public static bool TryBegin(int cents = 0)
    {
        int today = TimeFromToGoogle.Instance.Now.DayOfYear;
        if (UIGameplay.instance.IsAlive() || ItemManager.isTutorial || ItemManager.GetDayTotalPlay() <= 1 || cents > PlayMoney.Held || MGEncryptedData.GetInt(DayKey) == today)
            return false;
        MGEncryptedData.SetInt(DayKey, today);
        return true;
    }

    /// <summary>The free gold follows a shortfall; it has a clock of its own.</summary>
    public static bool TryBeginFreeGold()
    {
        if (UIGameplay.instance.IsAlive() || ItemManager.isTutorial || Time.UnscaledNow - lastFreeGold < FreeGoldGap)
            return false;
        lastFreeGold = Time.UnscaledNow;
        return true;
    }
}
