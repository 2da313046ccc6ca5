namespace Vantorix.Game;

/// <summary>
/// A skin for one of the player's ships that costs only crystals and no stones. It changes every week, unless the
/// operator chooses one.
/// </summary>
public static class LiveOffer
{
    const int FirstSkin = 1;
    const int FirstShip = 2;
    const int LastShip = 8;
    const int DaysOfWeek = 7;
    const string WeekKey = "LiveOfferWeek";
    const string DrawnWeekKey = "LiveOfferDrawnWeek";
    const string DrawnShipKey = "LiveOfferDrawnShip";

    static DateTime Now => TrustedTime.Instance.Now;

    static int Week => (int)(Now.Date.Ticks / TimeSpan.TicksPerDay) / DaysOfWeek;

    static SkinOffer? OperatorOffer => GAMESTATE.OperatorOffers.Skin;

    static int Skin => OperatorOffer?.Skin ?? FirstSkin;

    public static DateTime Ends =>
        OperatorOffer != null
            ? Now + (OperatorOffer.Ends - TrustedTime.Instance.UtcNow)
            : new((Week + 1L) * DaysOfWeek * TimeSpan.TicksPerDay);

    /// <summary>The ship whose skin is on offer; 0 if there is none. A rented ship gets no offer.</summary>
    public static int Ship
    {
        get
        {
            if (GAMESTATE.Control.isLiveOps == 0)
                return 0;
            if (OperatorOffer is { } offer)
            {
                bool isForPlayer =
                    offer.IsFor(GAMESTATE.Us.idCountry ?? "", TrustedTime.Instance.UtcNow)
                    && Ships.IsOwned(offer.Ship)
                    && !Skins.IsOwned(offer.Ship, offer.Skin);
                return isForPlayer ? offer.Ship : 0;
            }
            int[] shipsWithoutSkin =
            [
                .. Enumerable
                    .Range(FirstShip, LastShip - FirstShip + 1)
                    .Where(static ship =>
                        DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(ship)) == 1 && !Skins.IsOwned(ship, Skin)
                    ),
            ];
            bool isBoughtThisWeek = MGEncryptedData.GetInt(WeekKey) >= Week;
            return shipsWithoutSkin.Length == 0 || isBoughtThisWeek ? 0 : ChooseWeeklyShip(shipsWithoutSkin);
        }
    }

    /// <summary>
    /// Chooses a ship once a week and keeps it, because the player may be saving for the skin and win other ships
    /// meanwhile.
    /// </summary>
    static int ChooseWeeklyShip(int[] shipsWithoutSkin)
    {
        int drawn = MGEncryptedData.GetInt(DrawnShipKey);
        if (MGEncryptedData.GetInt(DrawnWeekKey) == Week && shipsWithoutSkin.Contains(drawn))
            return drawn;
        int ship = shipsWithoutSkin[Week % shipsWithoutSkin.Length];
        MGEncryptedData.SetInt(DrawnWeekKey, Week);
        MGEncryptedData.SetInt(DrawnShipKey, ship);
        return ship;
    }

    public static Price PriceOf(int ship) =>
        new(Crystals: OperatorOffer?.Crystals ?? Skins.Cost(ship, Skin)?.Crystals ?? 0);

    public static string NameOf(int ship) => UIUpgradeShip.NameOf(ship, Skin);

    public static string PaletteOfSkin => ShipLooks.PaletteOf(Skin) ?? "";

    public static bool TryBuy(int ship)
    {
        if (ship == 0 || ship != Ship || Purchase.TryPay(PriceOf(ship), PaymentPurpose.LiveOffer) is not { } token)
            return false;
        Inventory.SetUnlockShipSkin($"{ship}{Skin}", 1, SkinUnlockType.Crystal, token);
        MGEncryptedData.SetInt(WeekKey, Week);
        MGEncryptedData.Save(false);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnBuyLiveOps($"{SaveKeys.SKIN}{ship}{Skin}", ship, token);
        return true;
    }
}
