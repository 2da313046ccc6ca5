namespace Vantorix.Game;

/// <summary>
/// A ship that the player does not own, rented with some upgrades for an hour or a day. The stored data of the ship
/// itself is never changed.
/// </summary>
public static class RentedShip
{
    // The upgrades of a rented ship: its damage, and how far its weapon can grow in a battle.
    public const int PowerLevel = 7;
    public const int LimitLevel = 3;

    const int UnlockLevel = 12;
    const int FirstShipForRent = 4;
    const int ShipsForRent = 7;
    const int SecondsPerHour = 3600;
    const int SecondsPerDay = 24 * SecondsPerHour;

    /// <summary>The value under <see cref="StateKey"/> once a ship was rented.</summary>
    const int RunningState = 2;
    const string StateKey = "IS_RENT";
    const string EndKey = "TimeForRent";
    const string ShipKey = "RentShip";

    static ShipRental? OperatorOffer => ServerAnnouncements.OperatorOffers.ShipRental;

    public static int HourPrice => OperatorOffer?.CrystalsPerHour ?? 10;

    public static int DayPrice => OperatorOffer?.CrystalsPerDay ?? 60;

    static DateTime Now => TrustedTime.Instance.Now;

    public static DateTime EndTime => PlayerValues.ReadTimestamp(EndKey, Now);

    /// <summary>The ship that is currently rented, or 0.</summary>
    public static int CurrentShip =>
        SaveData.GetInt(StateKey) == RunningState && EndTime > Now ? SaveData.GetInt(ShipKey) : 0;

    static bool CanRentNow =>
        ServerAnnouncements.FeatureSwitches.ShipRental != 0
        && HomeEntries.HighestOpenLevel >= UnlockLevel
        && CurrentShip == 0;

    /// <summary>
    /// The ship for rent; 0 if there is none. It is one that the player does not own, and another one every week,
    /// unless the server's operator chooses it.
    /// </summary>
    public static int OfferedShip
    {
        get
        {
            int[] missing =
            [
                .. Enumerable.Range(FirstShipForRent, ShipsForRent).Where(static ship => !Ships.IsOwned(ship)),
            ];
            if (!CanRentNow || missing.Length == 0)
                return 0;
            if (OperatorOffer is not { } offer)
                return missing[GameCalendar.GetWeekOfYear(Now) % missing.Length];
            bool isForPlayer =
                offer.IsFor(PlayerSession.OwnProfile.CountryCode ?? "", TrustedTime.Instance.UtcNow)
                && missing.Contains(offer.Ship);
            return isForPlayer ? offer.Ship : 0;
        }
    }

    public static int GetPrice(bool forDay) => forDay ? DayPrice : HourPrice;

    public static bool TryRent(int ship, bool forDay)
    {
        if (ship == 0 || CurrentShip != 0)
            return false;
        if (Purchase.TryPay(new Price(Crystals: GetPrice(forDay)), PaymentPurpose.Rent) is not { } token)
            return false;
        int seconds = forDay ? SecondsPerDay : SecondsPerHour;
        PlayerValues.WriteTimestamp(EndKey, Now.AddSeconds(seconds));
        SaveData.SetInt(ShipKey, ship);
        SaveData.SetInt(StateKey, RunningState);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipRented(seconds, token);
        return true;
    }
}
