namespace Vantorix.Game;

/// <summary>
/// The play money that the store is paid with; real money is never used. The player starts with ten coins and gets one
/// more each day, even while away, but no more than a month's worth at once, in case the date was wrong. Amounts are in
/// cents.
/// </summary>
public static class PlayMoney
{
    /// <summary>
    /// The currency sign, a coin with a star. The text renderer draws this private-use character like a letter.
    /// </summary>
    public const string CurrencySign = "\uE000";

    internal const string BalanceKey = "PlayMoneyDC";
    const string LastPaymentDayKey = "PlayMoneyDay";
    const int StartBalance = 1000;
    const int DailyAmount = 100;
    const int MaxDaysAtOnce = 30;

    public static int Balance
    {
        get
        {
            AddDailyMoney();
            return ProtectedData.Get(BalanceKey);
        }
    }

    public static bool TryPay(int cents)
    {
        if (cents < 0 || Balance < cents)
            return false;
        ProtectedData.Set(BalanceKey, Balance - cents);
        return true;
    }

    public static string FormatAmount(int cents) => CurrencySign + FormatNumber(cents / 100.0, "N2");

    /// <summary>Returns the number of days until the balance reaches that price.</summary>
    public static int GetDaysUntilAffordable(int cents) =>
        Math.Max(0, (cents - Balance + DailyAmount - 1) / DailyAmount);

    public static string DailyAmountText => FormatAmount(DailyAmount);

    static void AddDailyMoney()
    {
        int today = GameCalendar.Today;
        int lastDay = SaveData.GetInt(LastPaymentDayKey);
        if (!GameCalendar.DetectNewPeriod(LastPaymentDayKey, lastDay, today))
            return;
        int balance = StartBalance;
        bool isNewPlayer = lastDay == 0;
        if (!isNewPlayer)
        {
            int days = Math.Clamp(today - lastDay, 1, MaxDaysAtOnce);
            balance = ProtectedData.Get(BalanceKey).AddSaturated(days * DailyAmount);
        }
        ProtectedData.Set(BalanceKey, balance);
        SaveData.SetInt(LastPaymentDayKey, today);
    }
}
