namespace Vantorix.Game;

/// <summary>
/// An event on fixed days of the calendar that rewards players for spending. It takes place every month or every year,
/// and each run counts separately: it starts from 0, and has its own rewards. When a run is over, <see
/// cref="PayPastRuns"/> pays what the player has not claimed.
/// </summary>
/// <param name="spentKey">Key of the amount spent.</param>
/// <param name="selectGoals">Returns the goals of this event.</param>
/// <param name="report">Logs the claim of a goal.</param>
public sealed class SpendingGoals(
    string spentKey,
    string claimKey,
    int firstDay,
    int lastDay,
    Func<MilestoneTable, List<SpendingGoal>> selectGoals,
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

    public List<SpendingGoal> Goals => selectGoals(MilestoneTable.All);

    public bool IsRunning =>
        ServerAnnouncements.FeatureSwitches.Events != 0
        && (Month == 0 || Now.Month == Month)
        && Now.Day >= firstDay
        && Now.Day <= lastDay;

    public TimeSpan TimeLeft => IsRunning ? Now.Date.AddDays(lastDay - Now.Day + 1) - Now : TimeSpan.Zero;

    /// <summary>
    /// The current run, named after its year and month, such as "202512". Everything that is counted in a run has this
    /// name in its key.
    /// </summary>
    public static string CurrentRun => $"{Now:yyyyMM}";

    /// <summary>Key of the last run in which the player has spent anything. Empty once its rewards are paid.</summary>
    string LastRunKey => spentKey + "Run";

    public int SpentAmount => GetSpentAmount(CurrentRun);

    int GetSpentAmount(string run) => ProtectedData.Get(spentKey + run);

    public void CountSpending(int spent)
    {
        if (!IsRunning || spent <= 0)
            return;
        if (SaveData.GetString(LastRunKey) != CurrentRun)
            PayPastRun();
        SaveData.SetString(LastRunKey, CurrentRun);
        ProtectedData.Set(spentKey + CurrentRun, SpentAmount.AddSaturated(spent));
    }

    /// <summary>Subtracts an amount that was refunded.</summary>
    public void SubtractRefund(int refunded)
    {
        if (IsRunning && SaveData.GetString(LastRunKey) == CurrentRun)
            ProtectedData.Set(spentKey + CurrentRun, Math.Max(0, SpentAmount - refunded));
    }

    public bool IsClaimed(int index) => IsClaimed(CurrentRun, index);

    public bool CanClaim(int index) => IsRunning && CanClaim(CurrentRun, index);

    public bool HasClaimedEverything => Enumerable.Range(0, Goals.Count).All(IsClaimed);

    public bool HasUnclaimedReward => Enumerable.Range(0, Goals.Count).Any(CanClaim);

    public RewardList? Claim(int index) => IsRunning ? Claim(CurrentRun, index) : null;

    bool IsClaimed(string run, int index) => ProtectedData.Get(claimKey + run + index) == 1;

    bool CanClaim(string run, int index) => GetSpentAmount(run) >= Goals[index].SpentAmount && !IsClaimed(run, index);

    RewardList? Claim(string run, int index)
    {
        if (!CanClaim(run, index))
            return null;
        ProtectedData.Set(claimKey + run + index, 1);
        RewardList rewards = new();
        foreach (Prize prize in Goals[index].Prizes)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
        if (ProfileChangeLog.IsEnabled)
            report(ProfileChangeLog.Instance, index, rewards.BindingToken);
        return rewards;
    }

    internal static void PayPastRuns()
    {
        foreach (SpendingGoals spending in All)
            spending.PayPastRun();
    }

    /// <summary>Pays all unclaimed rewards of the last run, unless it is still running.</summary>
    void PayPastRun()
    {
        string lastRun = SaveData.GetString(LastRunKey);
        if (lastRun == "" || (IsRunning && lastRun == CurrentRun))
            return;
        SaveData.SetString(LastRunKey, "");
        for (int goal = 0; goal < Goals.Count; goal++)
            UnclaimedRewards.Add(Claim(lastRun, goal));
    }
}
