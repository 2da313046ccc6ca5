namespace Vantorix.Game;

/// <summary>
/// Decides when an offer may appear unasked: once a day at most, never on the first day, and only if the player can pay
/// for it.
/// </summary>
public static class OfferPacing
{
    const string LastOfferDayKey = "OfferedOn";
    const double SecondsBetweenFreeOffers = 300;

    static readonly Dictionary<RewardType, double> lastFreeOfferTimes = [];

    static OfferPacing() => World.OnReset(lastFreeOfferTimes.Clear);

    /// <summary>
    /// Returns whether a new offer with this price may be added to the list of offers. Any number can be added a day.
    /// </summary>
    public static bool CanAddOffer(int cents) =>
        !BattleScreen.Instance.Exists()
        && !OpenScreens.IsModeIntroductionRunning
        && PlayHistory.GetDaysPlayed() > 1
        && cents <= PlayMoney.Balance;

    /// <summary>Returns whether an offer may open by itself. If so, the caller must open it.</summary>
    public static bool TryStartOffer()
    {
        if (!CanAddOffer(cents: 0) || SaveData.GetInt(LastOfferDayKey) == GameCalendar.Today)
            return false;
        SaveData.SetInt(LastOfferDayKey, GameCalendar.Today);
        return true;
    }

    /// <summary>
    /// Returns whether free gold or a free crystal may be offered to a player who needs some. If so, the caller must
    /// offer it, because the pause until the next offer of the same kind begins.
    /// </summary>
    public static bool TryStartFreeOffer(RewardType reward)
    {
        if (BattleScreen.Instance.Exists() || OpenScreens.IsModeIntroductionRunning)
            return false;
        double lastTime = lastFreeOfferTimes.GetValueOrDefault(reward, double.NegativeInfinity);
        if (Time.UnscaledNow - lastTime < SecondsBetweenFreeOffers)
            return false;
        lastFreeOfferTimes[reward] = Time.UnscaledNow;
        return true;
    }
}
