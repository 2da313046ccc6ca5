namespace Vantorix.Game;

/// <summary>
/// Decides when an offer may appear unasked: once a day at most, never on the first day, and only if the player can pay
/// for it.
/// </summary>
public static class OfferPacing
{
    const string DayKey = "OfferedOn";
    const double FreeOfferCooldown = 300;

    static readonly Dictionary<TypeRewardAll, double> lastFree = [];

    static OfferPacing() => World.OnReset(lastFree.Clear);

    /// <summary>
    /// Returns whether a new offer may be added to the list. That does not count as the one offer of the day.
    /// </summary>
    public static bool CanAddOffer(int cents) =>
        !UIGameplay.instance.IsAlive()
        && !ItemManager.isTutorial
        && ItemManager.GetDayTotalPlay() > 1
        && cents <= PlayMoney.Balance;

    /// <summary>Returns whether an offer may open by itself. If so, the caller must open it.</summary>
    public static bool TryStartOffer()
    {
        if (!CanAddOffer(0) || MGEncryptedData.GetInt(DayKey) == GameCalendar.Today)
            return false;
        MGEncryptedData.SetInt(DayKey, GameCalendar.Today);
        return true;
    }

    /// <summary>
    /// Free gold and the free crystal are offered when the player lacks them. Each has a pause of its own.
    /// </summary>
    public static bool TryStartFreeOffer(TypeRewardAll reward)
    {
        if (
            UIGameplay.instance.IsAlive()
            || ItemManager.isTutorial
            || Time.UnscaledNow - lastFree.GetValueOrDefault(reward, double.NegativeInfinity) < FreeOfferCooldown
        )
            return false;
        lastFree[reward] = Time.UnscaledNow;
        return true;
    }
}
