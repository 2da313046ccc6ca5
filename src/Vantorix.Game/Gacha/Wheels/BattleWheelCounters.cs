namespace Vantorix.Game;

/// <summary>How often the result wheel was shown today, and how far the bar of both battle wheels is filled.</summary>
static class BattleWheelCounters
{
    public static int SpinsTowardsGift => PlayerValues.GetPlain(SaveKeys.SpinsTowardsGift);

    public static void CountSpinTowardsGift() =>
        PlayerValues.SetPlain(SaveKeys.SpinsTowardsGift, SpinsTowardsGift.AddSaturated(1));

    public static void ResetSpinsTowardsGift() => PlayerValues.SetPlain(SaveKeys.SpinsTowardsGift, 0);

    public static int ShownToday => PlayerValues.GetPlain(SaveKeys.BattleWheelsShownToday);

    public static void CountShown() =>
        PlayerValues.SetPlain(SaveKeys.BattleWheelsShownToday, ShownToday.AddSaturated(1));

    public static void ResetToday() => PlayerValues.SetPlain(SaveKeys.BattleWheelsShownToday, 0);
}
