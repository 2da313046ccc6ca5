namespace Vantorix.Game;

/// <summary>
/// A wheel that can win a ship for gold. The chance grows with the crystals that the player holds, but none of them are
/// spent.
/// </summary>
public static class ShipWheel
{
    public const int WinnableShip = 8;
    public const int TurnPrice = 3000;
    public const int MinCrystals = 50;

    const int UnlockLevel = 40;
    const int CrystalsForMaxChance = 500;
    const int MaxTurnsBoughtPerDay = 2;
    const float MaxWinChance = 0.25f;
    const string TurnsKey = "CoutSpinS8";
    const string DayKey = "ShipWheelDay";
    const string TurnsBoughtKey = "ShipWheelBought";

    public static bool IsOpen =>
        HomeEntries.HighestOpenLevel >= UnlockLevel && ProtectedData.Get(Ships.GetOwnedKey(WinnableShip)) != 1;

    public static int AvailableTurns
    {
        get => SaveData.GetInt(TurnsKey);
        private set => SaveData.SetInt(TurnsKey, value);
    }

    /// <summary>The chance to win. The winning sector on the wheel has exactly this share.</summary>
    public static float WinChance
    {
        get
        {
            if (OwnedCrystals < MinCrystals)
                return 0;
            return MaxWinChance * Math.Min(OwnedCrystals, CrystalsForMaxChance) / CrystalsForMaxChance;
        }
    }

    static int OwnedCrystals => ProtectedData.Get(SaveKeys.Crystals);

    static int TurnsBoughtToday => SaveData.GetInt(DayKey) == GameCalendar.Today ? SaveData.GetInt(TurnsBoughtKey) : 0;

    public static bool IsSoldOut => TurnsBoughtToday >= MaxTurnsBoughtPerDay;

    /// <summary>
    /// Buys a turn, at most two a day. Without that limit, one morning's gold would win a ship that is meant to cost
    /// crystals.
    /// </summary>
    public static void BuyTurn()
    {
        if (IsSoldOut)
            ToastManager.Instance.Show(Localize("time_come_back_tomorrow"));
        else if (!Wallet.TryPay(TurnPrice, GoldUse.Spin))
            PurchasePopup.OfferMissingGold(TurnPrice);
        else
        {
            AvailableTurns++;
            SaveData.SetInt(TurnsBoughtKey, TurnsBoughtToday + 1);
            SaveData.SetInt(DayKey, GameCalendar.Today);
        }
    }

    /// <summary>
    /// Takes a turn. Returns the position on the wheel, from 0 to 1, and the ship if it was won. It is granted at once;
    /// the wheel only shows it.
    /// </summary>
    public static (float Place, RewardList? Won) TakeTurn()
    {
        AvailableTurns--;
        float place = GameRandom.Fraction;
        bool isWon = place < WinChance;
        RewardList? ship = isWon ? new RewardList().Grant(RewardType.Ship8, 1, TransactionSource.Spin) : null;
        SaveData.Save();
        return (place, ship);
    }
}
