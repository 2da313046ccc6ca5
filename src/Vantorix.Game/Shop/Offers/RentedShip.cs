namespace Vantorix.Game;

/// <summary>
/// A ship that the player does not own, rented with some upgrades for an hour or a day. The stored data of the ship
/// itself is never changed.
/// </summary>
public static class RentedShip
{
    public const int Power = 7;
    public const int Limit = 3;
    const int FirstLevel = 12;
    const int Running = 2;
    const string FlagKey = "IS_RENT";
    const string EndKey = "TimeForRent";
    const string ShipKey = "RentShip";

    static LentShip? OperatorOffer => GAMESTATE.OperatorOffers.Lent;

    public static int PriceOfHour => OperatorOffer?.Hour ?? 10;

    public static int PriceOfDay => OperatorOffer?.Day ?? 60;

    static DateTime Now => TrustedTime.Instance.Now;

    public static DateTime Ends => ItemManager.ReadTimestamp(EndKey, Now);

    /// <summary>The ship that is currently rented, or 0.</summary>
    public static int Current =>
        MGEncryptedData.GetInt(FlagKey) == Running && Ends > Now ? MGEncryptedData.GetInt(ShipKey) : 0;

    /// <summary>
    /// The ship for rent, or 0. It is another missing one every week, unless the operator chooses it.
    /// </summary>
    public static int Offered
    {
        get
        {
            int[] missing =
            [
                .. Enumerable
                    .Range(4, 7)
                    .Where(static ship => DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(ship)) != 1),
            ];
            if (
                GAMESTATE.Control.isGiveByCheck == 0
                || HomeEntries.Level < FirstLevel
                || Current != 0
                || missing.Length == 0
            )
                return 0;
            if (OperatorOffer is not { } offer)
                return missing[ItemManager.GetNumberWeekOfYear(Now) % missing.Length];
            bool isForPlayer =
                offer.IsFor(GAMESTATE.Us.idCountry ?? "", TrustedTime.Instance.UtcNow) && missing.Contains(offer.Ship);
            return isForPlayer ? offer.Ship : 0;
        }
    }

    public static int PriceOf(bool forDay) => forDay ? PriceOfDay : PriceOfHour;

    public static bool TryRent(int ship, bool forDay)
    {
        if (
            ship == 0
            || Current != 0
            || Purchase.TryPay(new Price(Crystals: PriceOf(forDay)), PaymentPurpose.Rent) is not { } token
        )
            return false;
        int seconds = forDay ? 86400 : 3600;
        ItemManager.WriteTimestamp(EndKey, Now.AddSeconds(seconds));
        MGEncryptedData.SetInt(ShipKey, ship);
        MGEncryptedData.SetInt(FlagKey, Running);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnRentSpaceShip(seconds, token);
        return true;
    }
}
