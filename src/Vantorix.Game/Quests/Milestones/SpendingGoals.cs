namespace Vantorix.Game;

/// <summary>
/// An event on fixed days of the calendar that rewards players for spending. Each run counts separately.
/// </summary>
public sealed class SpendingGoals(
    string totalKey,
    string claimKey,
    int firstDay,
    int lastDay,
    Func<MilestoneTable, List<SpendingGoal>> goals,
    Action<UpdateProfileBehaviour, int, string?> report
)
{
    /// <summary>Counts dollars spent in the store. It takes place half a year after the gift boxes.</summary>
    public static readonly SpendingGoals Anniversary = new(
        SaveKeys.ANNIVERSARY_PURCHASE_SPEND_CASH,
        SaveKeys.ANNIVERSARY_PURCHASE_QUEST_IS_CLAIMED,
        17,
        25,
        static table => table.anniversary,
        static (profile, index, token) => profile.OnClaimAnniversaryPurchaseQuest(index, token)
    )
    {
        Month = 12,
    };

    /// <summary>Counts crystals spent, for a week of every month.</summary>
    public static readonly SpendingGoals Crystals = new(
        SaveKeys.VNTXGIFTS_TOTAL_CRYSTAL,
        SaveKeys.VNTXGIFTS_QUEST_IS_CLAIMED,
        22,
        28,
        static table => table.crystals,
        static (profile, index, token) => profile.OnClaimSpendCrystalQuest(index, token)
    );

    /// <summary>Month of the event; 0 for every month.</summary>
    int Month { get; init; }

    static DateTime Now => TrustedTime.Instance.Now;

    static SpendingGoals[] All => [Anniversary, Crystals];

    string RunKey => totalKey + "Run";

    /// <summary>A past run while its unclaimed rewards are paid; null otherwise.</summary>
    string? pastRunId;

    public string RunId => pastRunId ?? $"{Now:yyyyMM}";

    internal static void EndAll()
    {
        foreach (SpendingGoals spending in All)
            spending.End();
    }

    void End()
    {
        string lastRun = MGEncryptedData.GetString(RunKey);
        if (lastRun == "" || (IsRunning && lastRun == RunId))
            return;
        MGEncryptedData.SetString(RunKey, "");
        pastRunId = lastRun;
        for (int goal = 0; goal < Goals.Count; goal++)
            UnclaimedRewards.Add(Claim(goal));
        pastRunId = null;
    }

    public List<SpendingGoal> Goals => goals(MilestoneTable.All);

    public bool IsRunning =>
        GAMESTATE.Control.isEvent != 0
        && (Month == 0 || Now.Month == Month)
        && Now.Day >= firstDay
        && Now.Day <= lastDay;

    public TimeSpan Left => IsRunning ? Now.Date.AddDays(lastDay - Now.Day + 1) - Now : TimeSpan.Zero;

    public int Total => DecodeData.Get(totalKey + RunId);

    public void Count(int spent)
    {
        if (!IsRunning || spent <= 0)
            return;
        if (MGEncryptedData.GetString(RunKey) != RunId)
            End();
        MGEncryptedData.SetString(RunKey, RunId);
        DecodeData.Set(totalKey + RunId, Total.AddSaturated(spent));
    }

    /// <summary>Subtracts an amount that was refunded.</summary>
    public void SubtractRefund(int spent)
    {
        if (IsRunning && MGEncryptedData.GetString(RunKey) == RunId)
            DecodeData.Set(totalKey + RunId, Math.Max(0, Total - spent));
    }

    public bool IsClaimed(int index) => DecodeData.Get(claimKey + RunId + index) == 1;

    public bool CanClaim(int index) =>
        (IsRunning || pastRunId != null) && Total >= Goals[index].at && !IsClaimed(index);

    public bool IsDone => Enumerable.Range(0, Goals.Count).All(IsClaimed);

    public bool HasClaim => Enumerable.Range(0, Goals.Count).Any(CanClaim);

    public RewardList? Claim(int index)
    {
        if (!CanClaim(index))
            return null;
        DecodeData.Set(claimKey + RunId + index, 1);
        RewardList rewards = new();
        foreach (Prize prize in Goals[index].prizes)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
        if (UpdateProfileBehaviour.ENABLED)
            report(UpdateProfileBehaviour.instance, index, rewards.BindingToken);
        return rewards;
    }
}
