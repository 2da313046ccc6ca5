namespace Vantorix.Game;

/// <summary>
/// An event on fixed days of the calendar that rewards players for spending. Each run counts separately.
/// </summary>
/// <param name="totalKey">Key of the amount spent.</param>
/// <param name="goals">Returns the goals of this event.</param>
/// <param name="report">Logs the claim of a goal.</param>
public sealed class SpendingGoals(
    string totalKey,
    string claimKey,
    int firstDay,
    int lastDay,
    Func<MilestoneTable, List<SpendingGoal>> goals,
    Action<ProfileChangeLog, int, string?> report
)
{
    /// <summary>Counts dollars spent in the store. It takes place half a year after the gift boxes.</summary>
    public static readonly SpendingGoals Anniversary = new(
        SaveKeys.AnniversaryMoneySpent,
        SaveKeys.AnniversaryQuestClaimed,
        firstDay: 17,
        lastDay: 25,
        static table => table.AnniversaryGoals,
        static (profile, index, token) => profile.LogAnniversaryPurchaseReward(index, token)
    )
    {
        Month = 12,
    };

    /// <summary>Counts crystals spent, for a week of every month.</summary>
    public static readonly SpendingGoals CrystalWeek = new(
        SaveKeys.CrystalGoalSpent,
        SaveKeys.CrystalGoalClaimed,
        firstDay: 22,
        lastDay: 28,
        static table => table.CrystalWeekGoals,
        static (profile, index, token) => profile.LogCrystalSpendingReward(index, token)
    );

    /// <summary>Month of the event; 0 for every month.</summary>
    int Month { get; init; }

    static DateTime Now => TrustedTime.Instance.Now;

    static SpendingGoals[] All => [Anniversary, CrystalWeek];

    string RunKey => totalKey + "Run";

    /// <summary>A past run while its unclaimed rewards are paid; null otherwise.</summary>
    string? pastRunId;

    /// <summary>
    /// Year and month of the current run. They are part of the keys of everything that is counted in it.
    /// </summary>
    public string RunId => pastRunId ?? $"{Now:yyyyMM}";

    internal static void PayPastRuns()
    {
        foreach (SpendingGoals spending in All)
            spending.PayPastRun();
    }

    void PayPastRun()
    {
        string lastRun = SaveData.GetString(RunKey);
        if (lastRun == "" || (IsRunning && lastRun == RunId))
            return;
        SaveData.SetString(RunKey, "");
        pastRunId = lastRun;
        for (int goal = 0; goal < Goals.Count; goal++)
            UnclaimedRewards.Add(Claim(goal));
        pastRunId = null;
    }

    public List<SpendingGoal> Goals => goals(MilestoneTable.All);

    public bool IsRunning =>
        ServerAnnouncements.FeatureSwitches.Events != 0
        && (Month == 0 || Now.Month == Month)
        && Now.Day >= firstDay
        && Now.Day <= lastDay;

    public TimeSpan TimeLeft => IsRunning ? Now.Date.AddDays(lastDay - Now.Day + 1) - Now : TimeSpan.Zero;

    public int SpentAmount => ProtectedData.Get(totalKey + RunId);

    public void CountSpending(int spent)
    {
        if (!IsRunning || spent <= 0)
            return;
        if (SaveData.GetString(RunKey) != RunId)
            PayPastRun();
        SaveData.SetString(RunKey, RunId);
        ProtectedData.Set(totalKey + RunId, SpentAmount.AddSaturated(spent));
    }

    /// <summary>Subtracts an amount that was refunded.</summary>
    public void SubtractRefund(int refunded)
    {
        if (IsRunning && SaveData.GetString(RunKey) == RunId)
            ProtectedData.Set(totalKey + RunId, Math.Max(0, SpentAmount - refunded));
    }

    public bool IsClaimed(int index) => ProtectedData.Get(claimKey + RunId + index) == 1;

    public bool CanClaim(int index) =>
        (IsRunning || pastRunId != null) && SpentAmount >= Goals[index].SpentAmount && !IsClaimed(index);

    public bool HasClaimedEverything => Enumerable.Range(0, Goals.Count).All(IsClaimed);

    public bool HasUnclaimedReward => Enumerable.Range(0, Goals.Count).Any(CanClaim);

    public RewardList? Claim(int index)
    {
        if (!CanClaim(index))
            return null;
        ProtectedData.Set(claimKey + RunId + index, 1);
        RewardList rewards = new();
        foreach (Prize prize in Goals[index].Prizes)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
        if (ProfileChangeLog.IsEnabled)
            report(ProfileChangeLog.Instance, index, rewards.BindingToken);
        return rewards;
    }
}
