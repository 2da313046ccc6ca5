namespace Vantorix.Game;

/// <summary>
/// The purse that the store is paid from. It starts with ten coins and gets one more each day, also while the player is away, but for a
/// month at most: a wrong date makes nobody rich. No real money is ever asked for.
/// </summary>
public static class PlayMoney
{
    const string Key = "PlayMoneyDC", DayKey = "PlayMoneyDay";
    const int First = 1000, EachDay = 100, MostDays = 30;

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

    /// <summary>Its own sign, a coin with a star, which the texts draw as a letter.</summary>
    public const string Sign = "\uE000";

    public static string Text(int cents) => Sign + Number(cents / 100.0, "N2");

    /// <summary>Days until the purse can pay that.</summary>
    public static int DaysUntil(int cents) => Math.Max(0, (cents - Held + EachDay - 1) / EachDay);

    /// <summary>What comes every day.</summary>
    public static string Daily => Text(EachDay);

    static void FillUp()
    {
        int today = DayMark.Today, last = MGEncryptedData.GetInt(DayKey);
        if (!DayMark.HasTurned(DayKey, last, today))
            return;
        DecodeData.Set(Key, last == 0 ? First : DecodeData.Get(Key).AddSaturated(Math.Clamp(today - last, 1, MostDays) * EachDay));
        MGEncryptedData.SetInt(DayKey, today);
    }
}
