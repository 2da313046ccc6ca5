namespace Vantorix.Game;

/// <summary>
/// Ships 2 to 10, which can start a battle instead of ship 1. Each use is taken from stock, paid for in gold, or free
/// from a VIP level on.
/// </summary>
public static class ExtraShips
{
    public const int FirstShip = 2;
    public const int LastShip = 10;

    /// <summary>The campaign level from which a battle can start with another ship than the first one.</summary>
    internal const int UnlockLevel = 9;

    const string TriedKey = "IsUsedItemSpaceShip";

    public static int GetStock(int ship) => Math.Max(0, PlayerHangar.GetExtraShipCount(ship));

    /// <summary>Whether the ship costs nothing. A rented ship is already paid for.</summary>
    public static bool IsFree(int ship) => VipStatus.Level >= GetFreeVipLevel(ship) || RentedShip.CurrentShip == ship;

    /// <summary>Returns the VIP level from which the ship is free.</summary>
    public static int GetFreeVipLevel(int ship) => ship <= 3 ? 3 : ship + 2;

    /// <summary>Whether the player has never started with another ship, although one is available.</summary>
    public static bool IsUntried =>
        SaveData.GetInt(TriedKey) == 0
        && Enumerable
            .Range(FirstShip, LastShip - FirstShip + 1)
            .Any(static ship =>
                IsFree(ship) || GetStock(ship) > 0 || ProtectedData.Get(SaveKeys.Gold) >= GetPrice(ship)
            );

    public static void MarkTried() => SaveData.SetInt(TriedKey, 1);

    /// <summary>Prices are multiples of this.</summary>
    const int GoldStep = 500;

    /// <summary>The prices in gold, from ship 2. Players who own the ship pay less.</summary>
    static readonly (int Usual, int ForOwner)[] GoldPrices =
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

    public static int GetPrice(int ship)
    {
        (int usualPrice, int priceForOwner) = GoldPrices[ship - FirstShip];
        int price = Ships.IsOwned(ship) ? priceForOwner : usualPrice;
        if (CurrentBattle.CampaignDifficulty == Difficulties.Normal)
            return price;
        float factor = CurrentBattle.CampaignDifficulty == Difficulties.Hard ? 1.3f : 1.6f;
        return (int)(factor * price / GoldStep) * GoldStep;
    }

    /// <summary>
    /// Returns the owner's price on the lowest difficulty, or 0 if the ship is free or cannot start a battle.
    /// </summary>
    public static int GetMinPrice(int ship)
    {
        bool canStartBattle = ship is >= FirstShip and <= LastShip;
        if (!canStartBattle || VipStatus.Level >= GetFreeVipLevel(ship))
            return 0;
        return GoldPrices[ship - FirstShip].ForOwner;
    }

    // The selection. Like a booster, the selected ship stays reserved until the battle starts, see LoadoutBoosters.

    /// <summary>The save key for the reserved ship; 0 for none, or for one that was free.</summary>
    const string ReservationKey = "InLoadoutShip";

    /// <summary>
    /// Whether the selected ship was taken from stock or paid for. It then goes back into stock if the battle does not
    /// take place.
    /// </summary>
    static bool canReturnShip;

    /// <summary>Selects a ship that is free or in stock for the next battle; otherwise returns false.</summary>
    public static bool TryTakeFromStock(int ship)
    {
        if (IsFree(ship))
        {
            SelectShip(ship, canReturn: false);
            return true;
        }
        if (GetStock(ship) < 1)
            return false;
        PlayerHangar.AddExtraShips(ship, -1);
        SelectShip(ship, canReturn: true);
        return true;
    }

    /// <summary>Buys a ship for the next battle, and selects it. Returns false if the player lacks the gold.</summary>
    public static bool TryBuy(int ship)
    {
        if (!Wallet.TryPay(GetPrice(ship), GoldUse.ItemInGame))
            return false;
        AnalyticsManager.Instance.ReportLoadoutItem("Spaceship" + ship);
        SelectShip(ship, canReturn: true);
        return true;
    }

    /// <summary>Selects the ship instead of the one that was selected before, which goes back into stock.</summary>
    static void SelectShip(int ship, bool canReturn)
    {
        ReturnToStock();
        BattleEquipment.StartShip = ship;
        canReturnShip = canReturn;
        SaveData.SetInt(ReservationKey, canReturn ? ship : 0);
    }

    /// <summary>Deselects the ship and returns it to stock, because the battle does not take place.</summary>
    public static void ReturnToStock()
    {
        if (BattleEquipment.StartShip > 1 && canReturnShip)
            PlayerHangar.AddExtraShips(BattleEquipment.StartShip, 1);
        ForgetReservation();
        ClearSelection();
    }

    /// <summary>Deselects the ship without returning it, because the battle has used it up.</summary>
    public static void ClearSelection()
    {
        BattleEquipment.StartShip = 1;
        canReturnShip = false;
    }

    /// <inheritdoc cref="LoadoutBoosters.ForgetReservations"/>
    public static void ForgetReservation() => SaveData.SetInt(ReservationKey, 0);

    /// <inheritdoc cref="LoadoutBoosters.RecoverAfterCrash"/>
    public static void RecoverAfterCrash()
    {
        int ship = SaveData.GetInt(ReservationKey);
        if (BattleEquipment.StartShip > 1 || ship <= 0)
            return;
        ForgetReservation();
        PlayerHangar.AddExtraShips(ship, 1);
    }
}
