namespace Vantorix.Game;

/// <summary>The player's spins of the lucky wheel: the free ones, and how many are left today.</summary>
public static class LuckyWheelSpins
{
    const int SpinsPerDay = 10;

    public static int SecondsUntilFreeSpin;

    public static bool IsFreeSpinUsed
    {
        get => Counters.GetPlain(SaveKeys.IsFreeSpinUsed) != 0;
        set => Counters.SetPlain(SaveKeys.IsFreeSpinUsed, value ? 1 : 0);
    }

    public static bool IsSecondFreeSpinUsed
    {
        get => Counters.GetPlain(SaveKeys.IsSecondFreeSpinUsed) != 0;
        set => Counters.SetPlain(SaveKeys.IsSecondFreeSpinUsed, value ? 1 : 0);
    }

    public static int LeftToday => Counters.GetPlain(SaveKeys.SpinsLeftToday, SpinsPerDay);

    public static void Use() => Counters.SetPlain(SaveKeys.SpinsLeftToday, LeftToday - 1);

    public static void ResetToday() => Counters.SetPlain(SaveKeys.SpinsLeftToday, SpinsPerDay);
}
