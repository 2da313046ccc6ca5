using System.Globalization;

namespace Vantorix.Game;

/// <summary>The purse that the store is paid from. It starts with ten dollars and gets one more each day; no real money is ever asked for.</summary>
public static class PlayMoney
{
    const string Key = "PlayMoneyDC", DayKey = "PlayMoneyDay";
    const int First = 1000, EachDay = 100;

    /// <summary>In cents.</summary>
    public static int Held
    {
        get
        {
            FillUp();
            return DecodeData.Get(Key);
        }
    }

    public static bool TryPay(int cents)
    {
        if (cents < 0 || Held < cents)
            return false;
        DecodeData.Set(Key, Held - cents);
        return true;
    }

    public static string Text(int cents) => "$" + (cents / 100m).ToString("N2", CultureInfo.InvariantCulture);

    static void FillUp()
    {
        int today = DayMark.Today, last = MGEncryptedData.GetInt(DayKey);
        if (!DayMark.HasTurned(DayKey, last, today))
            return;
        DecodeData.Set(Key, last == 0 ? First : DecodeData.Get(Key).AddSaturated(Math.Max(1, today - last) * EachDay));
        MGEncryptedData.SetInt(DayKey, today);
    }
}
