namespace Vantorix.Game;

/// <summary>
/// A wheel that can win a ship for gold. The chance grows with the crystals that the player holds, but none of them are
/// spent.
/// </summary>
public static class ShipWheel
{
    public const int Ship = 8;
    public const int TurnPrice = 3000;
    public const int MinCrystals = 50;

    const int FirstLevel = 40;
    const int MaxCrystals = 500;
    const int TurnsPerDay = 2;
    const float MaxChance = 0.25f;
    const string TurnsKey = "CoutSpinS8";
    const string DayKey = "ShipWheelDay";
    const string BoughtKey = "ShipWheelBought";

    public static bool IsOpen =>
        HomeEntries.Level >= FirstLevel && DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(Ship)) != 1;

    public static int Turns
    {
        get => MGEncryptedData.GetInt(TurnsKey);
        private set => MGEncryptedData.SetInt(TurnsKey, value);
    }

    /// <summary>The chance to win. The winning sector on the wheel has exactly this share.</summary>
    public static float Chance =>
        Crystals < MinCrystals ? 0 : MaxChance * Math.Min(Crystals, MaxCrystals) / MaxCrystals;

    static int Crystals => DecodeData.Get(SaveKeys.CRYSTAl);

    static int BoughtToday =>
        MGEncryptedData.GetInt(DayKey) == GameCalendar.Today ? MGEncryptedData.GetInt(BoughtKey) : 0;

    public static bool IsSoldOut => BoughtToday >= TurnsPerDay;

    /// <summary>
    /// Buys a turn, at most two a day. Without that limit, one morning's gold would win a ship that is meant to cost
    /// crystals.
    /// </summary>
    public static void BuyTurn()
    {
        if (IsSoldOut)
            ToastManager.instance.Show(Localize("clan_txt88"));
        else if (!Wallet.TryPay(TurnPrice, SpendGold.Spin))
            UIDialogBuyItem.CallShowGoldEnough(TurnPrice);
        else
        {
            Turns++;
            MGEncryptedData.SetInt(BoughtKey, BoughtToday + 1);
            MGEncryptedData.SetInt(DayKey, GameCalendar.Today);
        }
    }

    /// <summary>
    /// Takes a turn. Returns the position on the wheel, from 0 to 1, and the ship if it was won. It is granted at once;
    /// the wheel only shows it.
    /// </summary>
    public static (float Place, RewardList? Won) TakeTurn()
    {
        Turns--;
        float place = Rng.Value;
        RewardList? won =
            place < Chance ? new RewardList().Grant(TypeRewardAll.UNLOCK_SPACE8, 1, TransactionSource.Spin) : null;
        MGEncryptedData.Save(false);
        return (place, won);
    }
}
