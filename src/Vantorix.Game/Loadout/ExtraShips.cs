namespace Vantorix.Game;

/// <summary>
/// Ships 2 to 10, which can start a battle instead of ship 1. Each use is taken from stock, paid for in gold, or free
/// from a VIP level on.
/// </summary>
public static class ExtraShips
{
    public const int FirstShip = 2;
    public const int LastShip = 10;
    const int GoldStep = 500;
    const string ReservationKey = "InLoadoutShip";

    /// <summary>Prices in gold, ship 2 first: for players who do not own the ship, and for those who do.</summary>
    static readonly (int Price, int Owned)[] GoldPrices =
    [
        (500, 500),
        (500, 500),
        (2000, 1500),
        (3000, 2000),
        (4000, 2500),
        (5000, 3000),
        (6000, 3500),
        (8000, 4000),
        (10000, 5000),
    ];

    static readonly float[] DifficultyFactors = [1, 1.3f, 1.6f];

    /// <summary>Whether the selected ship was taken from stock or paid for.</summary>
    static bool canReturnShip;

    public static int Stock(int ship) => Math.Max(0, PlayerState.GetExtraShipStock(ship));

    /// <summary>Whether the ship costs nothing. A rented ship is already paid for.</summary>
    public static bool IsFree(int ship) =>
        PlayerState.VipLevel >= FreeVipLevelOf(ship) || RentedShip.CurrentShip == ship;

    /// <summary>Returns the VIP level from which the ship is free.</summary>
    public static int FreeVipLevelOf(int ship) => ship <= 3 ? 3 : ship + 2;

    const string TriedKey = "IsUsedItemSpaceShip";

    /// <summary>Whether the player has never started with another ship, although one is available.</summary>
    public static bool IsUntried =>
        SaveData.GetInt(TriedKey) == 0
        && Enumerable
            .Range(FirstShip, LastShip - FirstShip + 1)
            .Any(static ship => IsFree(ship) || Stock(ship) > 0 || ProtectedData.Get(SaveKeys.Gold) >= PriceOf(ship));

    public static void MarkTried() => SaveData.SetInt(TriedKey, 1);

    public static int PriceOf(int ship)
    {
        (int price, int owned) = GoldPrices[ship - FirstShip];
        bool isOwned = ProtectedData.Get(ShipUpgradeCard.OwnedKey(ship)) == 1;
        int difficulty = Math.Clamp(BattleManager.CampaignDifficultyIndex, 0, 2);
        int basePrice = isOwned ? owned : price;
        if (difficulty == 0)
            return basePrice;
        return (int)(DifficultyFactors[difficulty] * basePrice / GoldStep) * GoldStep;
    }

    /// <summary>
    /// Returns the owner's price on the lowest difficulty, or 0 if the ship is free or cannot start a battle.
    /// </summary>
    public static int MinPriceOf(int ship) =>
        ship is < FirstShip or > LastShip || PlayerState.VipLevel >= FreeVipLevelOf(ship)
            ? 0
            : GoldPrices[ship - FirstShip].Owned;

    public static bool TryTakeFromStock(int ship)
    {
        bool isFree = IsFree(ship);
        if (!isFree && Stock(ship) < 1)
            return false;
        if (!isFree)
            PlayerState.AddExtraShips(ship, -1);
        Choose(ship, canRefund: !isFree);
        return true;
    }

    public static bool TryBuy(int ship)
    {
        if (!Wallet.TryPay(PriceOf(ship), GoldUse.ItemInGame))
            return false;
        AnalyticsManager.Instance.ReportLoadoutItem("Spaceship" + ship, "");
        Choose(ship, canRefund: true);
        return true;
    }

    static void Choose(int ship, bool canRefund)
    {
        ReturnSelected();
        PlayerState.StartShipIndex = ship - 1;
        canReturnShip = canRefund;
        SaveData.SetInt(ReservationKey, canRefund ? ship : 0);
    }

    /// <summary>Forgets the saved selection, because the ship belongs to the battle or is back in stock.</summary>
    public static void ClearReservation() => SaveData.SetInt(ReservationKey, 0);

    /// <summary>Returns a ship to stock if the program ended unexpectedly while the loadout was open.</summary>
    public static void RefundReservation()
    {
        int ship = SaveData.GetInt(ReservationKey);
        if (PlayerState.StartShipIndex > 0 || ship <= 0)
            return;
        ClearReservation();
        PlayerState.AddExtraShips(ship, 1);
    }

    public static void ClearSelection()
    {
        PlayerState.StartShipIndex = 0;
        canReturnShip = false;
    }

    public static void ReturnSelected()
    {
        if (PlayerState.StartShipIndex > 0 && canReturnShip)
            PlayerState.AddExtraShips(PlayerState.StartShipIndex + 1, 1);
        ClearReservation();
        ClearSelection();
    }
}
