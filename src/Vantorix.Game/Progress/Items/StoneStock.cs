namespace Vantorix.Game;

/// <summary>
/// Evolve stones, which let ships evolve: how many the player owns, and how many were found today. There are ten kinds.
/// The first ten ships have a kind each.
/// </summary>
public static class StoneStock
{
    /// <summary>The number of kinds. They count from 1.</summary>
    public const int KindCount = 10;

    /// <summary>Returns the reward that is a stone of this kind.</summary>
    public static RewardType GetReward(int kind) => RewardType.EvolveStone1 + (kind - 1);

    /// <summary>Returns the kind of a stone from its reward id.</summary>
    public static int GetKind(RewardType stone) => stone - RewardType.EvolveStone1 + 1;

    public static int GetCount(int kind) => PlayerValues.GetProtected(SaveKeys.EvolveStones + kind);

    /// <param name="amount">A negative amount spends.</param>
    public static void Add(int kind, int amount, string? bindingToken, TransactionSource transactionSource)
    {
        if (amount > 0)
        {
            AddEarnedToday(amount);
            if (transactionSource.ToEvolveStoneSource() is { } where)
                AnalyticsManager.Instance.ReportStoneEarned(kind, where);
        }
        PlayerValues.SetProtected(SaveKeys.EvolveStones + kind, GetCount(kind).AddSaturated(amount));
        if (amount > 0 && MiniEvents.IsRunning(MiniEvent.Stones))
            StoneEvent.AddFoundStones(kind, amount);
        ProfileChangeLog.Report(
            "Cannot log evolve stones: ",
            log => log.LogEvolveStones(kind, amount, transactionSource, bindingToken)
        );
        ProgressSync.RequestSave(isUrgent: false, SaveUploadReason.SetStone);
    }

    /// <summary>Returns the number of stones of all kinds that the player got today.</summary>
    public static int GetEarnedToday() => PlayerValues.GetProtected(SaveKeys.StonesEarnedToday);

    static void AddEarnedToday(int amount) =>
        PlayerValues.SetProtected(SaveKeys.StonesEarnedToday, GetEarnedToday().AddSaturated(amount));

    public static void ResetEarnedToday() => PlayerValues.SetProtected(SaveKeys.StonesEarnedToday, 0);

    /// <summary>Returns how many stones of this kind have dropped in today's battles.</summary>
    public static int GetDroppedToday(int kind) => PlayerValues.GetProtected(SaveKeys.StonesDroppedToday + kind);

    public static void CountDropped(int kind) =>
        PlayerValues.SetProtected(SaveKeys.StonesDroppedToday + kind, GetDroppedToday(kind).AddSaturated(1));

    public static void ResetDroppedToday(int kind) => PlayerValues.SetProtected(SaveKeys.StonesDroppedToday + kind, 0);
}
