namespace Vantorix.Game;

/// <summary>
/// A skin for one of the player's ships that costs only crystals and no stones. It is another one every week, unless
/// the server's operator chooses it.
/// </summary>
public static class WeeklySkinOffer
{
    const int FirstSkin = 1;
    const int FirstShip = 2;
    const int LastShip = 8;
    const int DaysPerWeek = 7;
    const string LastBoughtWeekKey = "LiveOfferWeek";
    const string ChosenWeekKey = "LiveOfferDrawnWeek";
    const string ChosenShipKey = "LiveOfferDrawnShip";

    static DateTime Now => TrustedTime.Instance.Now;

    static int CurrentWeek => (int)(Now.Date.Ticks / TimeSpan.TicksPerDay) / DaysPerWeek;

    static SkinOffer? OperatorOffer => ServerAnnouncements.OperatorOffers.SkinOffer;

    static int OfferedSkin => OperatorOffer?.Skin ?? FirstSkin;

    /// <summary>
    /// The end in the player's local time, which the game uses. The operator's offers contain times in UTC.
    /// </summary>
    public static DateTime EndTime =>
        OperatorOffer != null
            ? Now + (OperatorOffer.End - TrustedTime.Instance.UtcNow)
            : new((CurrentWeek + 1L) * DaysPerWeek * TimeSpan.TicksPerDay);

    /// <summary>
    /// Returns the ship whose skin is on offer, or 0 if there is none. Chooses one at the beginning of a week. A rented
    /// ship gets no offer.
    /// </summary>
    public static int ChooseShip()
    {
        if (ServerAnnouncements.FeatureSwitches.LiveOffers == 0)
            return 0;
        if (OperatorOffer is { } offer)
            return IsForPlayer(offer) ? offer.Ship : 0;
        int[] shipsWithoutSkin =
        [
            .. Enumerable
                .Range(FirstShip, LastShip - FirstShip + 1)
                .Where(static ship => Ships.IsOwned(ship) && !Skins.IsOwned(ship, OfferedSkin)),
        ];
        bool isBoughtThisWeek = SaveData.GetInt(LastBoughtWeekKey) >= CurrentWeek;
        return shipsWithoutSkin.Length == 0 || isBoughtThisWeek ? 0 : ChooseWeeklyShip(shipsWithoutSkin);
    }

    static bool IsForPlayer(SkinOffer offer) =>
        offer.IsFor(PlayerSession.OwnProfile.CountryCode ?? "", TrustedTime.Instance.UtcNow)
        && Ships.IsOwned(offer.Ship)
        && !Skins.IsOwned(offer.Ship, offer.Skin);

    /// <summary>
    /// Chooses a ship once a week and keeps it, because the player may be saving for the skin and win other ships
    /// meanwhile.
    /// </summary>
    static int ChooseWeeklyShip(int[] shipsWithoutSkin)
    {
        int chosenShip = SaveData.GetInt(ChosenShipKey);
        if (SaveData.GetInt(ChosenWeekKey) == CurrentWeek && shipsWithoutSkin.Contains(chosenShip))
            return chosenShip;
        int ship = shipsWithoutSkin[CurrentWeek % shipsWithoutSkin.Length];
        SaveData.SetInt(ChosenWeekKey, CurrentWeek);
        SaveData.SetInt(ChosenShipKey, ship);
        return ship;
    }

    public static Price GetPrice(int ship) =>
        new(Crystals: OperatorOffer?.CrystalPrice ?? Skins.GetPrice(ship, OfferedSkin)?.Crystals ?? 0);

    public static string GetSkinName(int ship) => HangarDetailsPanel.GetShipName(ship, OfferedSkin);

    public static string SkinPalette => ShipLooks.GetPalette(OfferedSkin) ?? "";

    public static bool TryBuy(int ship)
    {
        if (ship == 0 || ship != ChooseShip())
            return false;
        if (Purchase.TryPay(GetPrice(ship), PaymentPurpose.WeeklySkin) is not { } token)
            return false;
        Inventory.SetSkinUnlocked($"{ship}{OfferedSkin}", 1, SkinUnlockType.Crystal, token);
        SaveData.SetInt(LastBoughtWeekKey, CurrentWeek);
        SaveData.Save();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogWeeklySkinPurchase(
                $"{SaveKeys.ShipSkinOwned}{ship}{OfferedSkin}",
                ship,
                token
            );
        return true;
    }
}
