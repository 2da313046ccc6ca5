namespace Vantorix.Game;

/// <summary>A step of the daily rewards for match points.</summary>
/// <param name="Points">Match points needed, all won on the same day.</param>
/// <param name="MinCombatPower">Combat power that unlocks the step.</param>
/// <param name="Coins">Event coins that come on top while the match event is running.</param>
public sealed record DailyMatchReward(int Points, int MinCombatPower, int Coins, Prize Prize);

/// <summary>
/// Daily rewards for match points: ten steps, each paid once a day. Days begin at the player's midnight, by the
/// server's clock. Rewards that were reached but not claimed are paid when the next day begins.
/// </summary>
public static class DailyMatchRewards
{
    const string DayKey = "matchDay";

    /// <summary>The step that also brings a gift box during a holiday.</summary>
    const int GiftBoxStep = 6;

    public static readonly DailyMatchReward[] Steps =
    [
        new(Points: 20, MinCombatPower: 0, Coins: 20, new(RewardType.Gold, 2000)),
        new(Points: 50, MinCombatPower: 0, Coins: 30, new(RewardType.Crystal, 1)),
        new(Points: 100, MinCombatPower: 0, Coins: 40, new(RewardType.FreeSpin, 1)),
        new(Points: 170, MinCombatPower: 80_000, Coins: 50, new(RewardType.DroneTicket, 1)),
        new(Points: 270, MinCombatPower: 150_000, Coins: 60, new(RewardType.Crystal, 2)),
        new(Points: 400, MinCombatPower: 250_000, Coins: 70, new(RewardType.NormalChest, 1)),
        new(Points: 550, MinCombatPower: 400_000, Coins: 80, new(RewardType.ShipPiece, 1)),
        new(Points: 750, MinCombatPower: 600_000, Coins: 90, new(RewardType.EpicChest, 1)),
        new(Points: 1050, MinCombatPower: 900_000, Coins: 100, new(RewardType.MythicalChest, 1)),
        new(Points: 1400, MinCombatPower: 1_300_000, Coins: 110, new(RewardType.GoldenChest, 1)),
    ];

    public static int Day => GameCalendar.Today;

    public static TimeSpan TimeToNextDay
    {
        get
        {
            DateTime now = TrustedTime.Instance.Now;
            return now.Date.AddDays(1) - now;
        }
    }

    /// <summary>
    /// Match points won today. If the day has just begun, this first pays the unclaimed rewards of the last one.
    /// </summary>
    public static int PointsToday
    {
        get
        {
            BeginDayIfDue();
            return MatchRecords.GetPointsToday();
        }
    }

    /// <summary>
    /// Index of the next step to reach, or of the last one if none is left. Steps that were already claimed do not
    /// count. After a defeat, the player may have too few points for them again.
    /// </summary>
    public static int NextStep =>
        Enumerable
            .Range(0, Steps.Length)
            .FirstOrDefault(static step => Steps[step].Points > PointsToday && !IsClaimed(step), Steps.Length - 1);

    /// <summary>Index of the highest step that the player's combat power unlocks.</summary>
    public static int HighestUnlockedStep =>
        Array.FindLastIndex(Steps, static step => PlayerSession.CombatPower >= step.MinCombatPower);

    /// <summary>Returns the rewards of a step, including those that holidays and events add.</summary>
    public static Prize[] GetPrizes(int step)
    {
        List<Prize> prizes = [Steps[step].Prize];
        if (step == GiftBoxStep && GiftBoxes.IsRunning)
            prizes.Add(new(RewardType.GiftBox, 1));
        if (MiniEvents.IsRunning(MiniEvent.Matches))
            prizes.Add(new(RewardType.MatchCoin, Steps[step].Coins));
        return [.. prizes];
    }

    public static bool IsUnlocked(int step) => PlayerSession.CombatPower >= Steps[step].MinCombatPower;

    public static bool IsClaimed(int step) => MatchRecords.IsDailyRewardClaimed(step);

    public static bool CanClaim(int step) => IsDue(step, PointsToday);

    /// <summary>Whether the player has reached the step with these points, and has not claimed its rewards.</summary>
    static bool IsDue(int step, int points) => points >= Steps[step].Points && IsUnlocked(step) && !IsClaimed(step);

    public static int ClaimableCount => Enumerable.Range(0, Steps.Length).Count(CanClaim);

    /// <summary>If a new day has begun, pays the unclaimed rewards of the last one and starts over.</summary>
    internal static void BeginDayIfDue()
    {
        int lastDay = ProtectedData.Get(DayKey);
        bool isFirstDay = lastDay == 0;
        if (lastDay == Day || (!isFirstDay && !GameCalendar.DetectNewPeriod(DayKey, lastDay, Day)))
            return;
        if (!isFirstDay)
        {
            PayReachedSteps(pointsLeft: 0);
            UnclaimedRewards.Add(ClaimFirstMatchTicket());
        }
        ProtectedData.Set(DayKey, Day);
        MatchRecords.ResetPointsToday();
        MatchRecords.SetHasPlayedFirstMatchToday(false);
        MatchRecords.SetFirstMatchRewardClaimed(false);
        for (int step = 0; step < Steps.Length; step++)
            MatchRecords.SetDailyRewardClaimed(step, false);
    }

    /// <summary>
    /// Pays the unclaimed rewards of the steps that the player has reached and is about to lose, because points are
    /// taken away.
    /// </summary>
    /// <param name="pointsLeft">The points after the loss. Steps that need no more than these stay reached.</param>
    static void PayReachedSteps(int pointsLeft)
    {
        for (int step = 0; step < Steps.Length; step++)
        {
            bool willBeLost = Steps[step].Points > pointsLeft;
            if (willBeLost && IsDue(step, MatchRecords.GetPointsToday()))
                UnclaimedRewards.Add(PayStep(step));
        }
    }

    /// <summary>
    /// Adds the points of a match or a race to the day's total. Steps that a defeat takes away are paid first, and the
    /// total never drops below 0.
    /// </summary>
    public static void AddPoints(int points)
    {
        BeginDayIfDue();
        MatchRecords.SetHasPlayedFirstMatchToday(true);
        if (points < 0)
            PayReachedSteps(pointsLeft: MatchRecords.GetPointsToday() + points);
        MatchRecords.AddPointsToday(points);
    }

    /// <summary>Claims the matrix ticket for the first match of the day; null if there is none to claim.</summary>
    public static RewardList? ClaimFirstMatchTicket()
    {
        if (!MatchRecords.HasPlayedFirstMatchToday() || MatchRecords.IsFirstMatchRewardClaimed())
            return null;
        MatchRecords.SetFirstMatchRewardClaimed(true);
        return new RewardList().Grant(RewardType.MatrixTicket, 1, TransactionSource.TodayPvP);
    }

    public static RewardList? Claim(int step) => CanClaim(step) ? PayStep(step) : null;

    static RewardList PayStep(int step)
    {
        MatchRecords.SetDailyRewardClaimed(step, true);
        RewardList rewards = new();
        foreach (Prize prize in GetPrizes(step))
        {
            if (prize.Id == RewardType.GiftBox)
                GiftBoxes.AddBoxTo(rewards, TransactionSource.TodayPvP);
            else
                rewards.Grant(prize.Id, prize.Amount, TransactionSource.TodayPvP);
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDailyMatchReward(step, rewards.BindingToken);
        return rewards;
    }
}
