namespace Vantorix.Game;

/// <summary>The player's spins of the lucky wheel: the free ones, and how many are left today.</summary>
public static class LuckyWheelSpins
{
    const int SpinsPerDay = 10;

    public static int SecondsUntilFreeSpin;

    /// <summary>Called once per second of play.</summary>
    internal static void CountDownToFreeSpin()
    {
        SecondsUntilFreeSpin = Math.Max(0, SecondsUntilFreeSpin - 1);
        SaveCountdown();
    }

    /// <summary>Saves the countdown, so that it continues after a restart.</summary>
    internal static void SaveCountdown() =>
        SaveData.SetInt(SaveKeys.SecondsUntilFreeSpin, SecondsUntilFreeSpin, save: false);

    public static bool IsFreeSpinUsed
    {
        get => PlayerValues.GetPlain(SaveKeys.IsFreeSpinUsed) != 0;
        set => PlayerValues.SetPlain(SaveKeys.IsFreeSpinUsed, value ? 1 : 0);
    }

    public static bool IsSecondFreeSpinUsed
    {
        get => PlayerValues.GetPlain(SaveKeys.IsSecondFreeSpinUsed) != 0;
        set => PlayerValues.SetPlain(SaveKeys.IsSecondFreeSpinUsed, value ? 1 : 0);
    }

    public static int LeftToday => PlayerValues.GetPlain(SaveKeys.SpinsLeftToday, SpinsPerDay);

    public static void Use() => PlayerValues.SetPlain(SaveKeys.SpinsLeftToday, LeftToday - 1);

    public static void ResetToday() => PlayerValues.SetPlain(SaveKeys.SpinsLeftToday, SpinsPerDay);
}
