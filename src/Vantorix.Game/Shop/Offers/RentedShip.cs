namespace Vantorix.Game;

/// <summary>A ship that the player does not own, lent with some upgrades for an hour or a day. What is stored of the ship itself is never touched.</summary>
public static class RentedShip
{
    public const int Power = 7, Limit = 3;
    const int FirstLevel = 12, Running = 2;
    const string FlagKey = "IS_RENT", EndKey = "TimeForRent", ShipKey = "RentShip";

    static LentShip? Told => GAMESTATE.OperatorOffers.Lent;

    public static int PriceOfHour => Told?.Hour ?? 10;

    public static int PriceOfDay => Told?.Day ?? 60;

    static DateTime Now => TrustedTime.Instance.Now;

    public static DateTime Ends => ItemManager.ReadTimestamp(EndKey, Now);

    /// <summary>The ship that is lent at the moment, 0 for none.</summary>
    public static int Current => MGEncryptedData.GetInt(FlagKey) == Running && Ends > Now ? MGEncryptedData.GetInt(ShipKey) : 0;

    /// <summary>Another one every week, of those that are missing, or the one that the operator names.</summary>
    public static int Offered
    {
        get
        {
            int[] missing = [.. Enumerable.Range(4, 7).Where(static ship => DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(ship)) != 1)];
            if (GAMESTATE.Control.isGiveByCheck == 0 || Told is { } told && !(told.IsFor(GAMESTATE.Us.idCountry ?? "", TrustedTime.Instance.UtcNow) && missing.Contains(told.Ship)))
                return 0;
            return HomeWays.Level < FirstLevel || Current != 0 || missing.Length == 0 ? 0 : Told?.Ship ?? missing[ItemManager.GetNumberWeekOfYear(Now) % missing.Length];
        }
    }

    public static int PriceOf(bool forDay) => forDay ? PriceOfDay : PriceOfHour;

    public static bool TryRent(int ship, bool forDay)
    {
        if (ship == 0 || Current != 0 || Purchase.TryPay(new Price(Crystals: PriceOf(forDay)), Spending.Rent) is not { } token)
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
