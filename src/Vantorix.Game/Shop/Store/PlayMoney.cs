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

    /// <summary>A clock that was set back gives nothing and takes nothing.</summary>
    static void FillUp()
    {
        int today = (int)(TimeFromToGoogle.Instance.Now.Date.Ticks / TimeSpan.TicksPerDay), last = MGEncryptedData.GetInt(DayKey);
        if (last == 0)
            DecodeData.Set(Key, First);
        else if (today > last)
            DecodeData.Set(Key, DecodeData.Get(Key).AddSaturated((today - last) * EachDay));
        if (today > last)
            MGEncryptedData.SetInt(DayKey, today);
    }
}
