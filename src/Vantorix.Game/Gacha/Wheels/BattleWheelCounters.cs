namespace Vantorix.Game;

/// <summary>Counts how often the wheel after battles was shown and spun.</summary>
static class BattleWheelCounters
{
    public static int SpinsTowardsGift => Counters.GetPlain(SaveKeys.SpinsTowardsGift);

    public static void CountSpinTowardsGift() =>
        Counters.SetPlain(SaveKeys.SpinsTowardsGift, SpinsTowardsGift.AddSaturated(1));

    public static void ResetSpinsTowardsGift() => Counters.SetPlain(SaveKeys.SpinsTowardsGift, 0);

    public static int ShownToday => Counters.GetPlain(SaveKeys.BattleWheelsShownToday);

    public static void CountShown() => Counters.SetPlain(SaveKeys.BattleWheelsShownToday, ShownToday.AddSaturated(1));

    public static void CountSpin() =>
        Counters.SetPlain(
            SaveKeys.BattleWheelSpinsToday,
            Counters.GetPlain(SaveKeys.BattleWheelSpinsToday).AddSaturated(1)
        );

    public static void ResetToday()
    {
        Counters.SetPlain(SaveKeys.BattleWheelsShownToday, 0);
        Counters.SetPlain(SaveKeys.BattleWheelSpinsToday, 0);
    }
}
