namespace Vantorix.Game;

/// <summary>Where the player stands in the arena.</summary>
public enum ArenaState
{
    NotJoined,
    InProgress,
    Won,
    Lost,
}

/// <summary>
/// An arena run: three hearts, and up to twelve wins against opponents who get better and better. It can be continued
/// on another day. <see cref="OpenMatches"/> takes a heart at the start of each match and returns it unless the match
/// is lost, so closing the app saves no heart.
/// </summary>
public static class ArenaRun
{
    const string JoinedKey = "JoinArena";
    const string WinsKey = "arenaWinCount";
    const string HeartsKey = "arenaHeartCount";
    const string ClosedDayKey = "arenaClosedOn";
    const string LastJoinDayKey = "arenaJoinedOn";
    const string RunsTodayKey = "arenaJoinedToday";
    const int MaxFee = 3;

    /// <summary>
    /// Prizes by number of wins, starting with none. The prize for twelve wins depends on the hearts left.
    /// </summary>
    static readonly Prize[] Prizes =
    [
        new(RewardType.Gold, 1000),
        new(RewardType.Gold, 2000),
        new(RewardType.Gold, 3000),
        new(RewardType.Gold, 4000),
        new(RewardType.Gold, 5000),
        new(RewardType.Gold, 6000),
        new(RewardType.Crystal, 1),
        new(RewardType.Crystal, 1),
        new(RewardType.Crystal, 2),
        new(RewardType.Crystal, 2),
        new(RewardType.Crystal, 3),
        new(RewardType.Crystal, 3),
    ];

    /// <summary>The prize for twelve wins.</summary>
    static readonly int[] CrystalsByHeartsLeft = [4, 4, 7, 10];

    static DateTime Now => TrustedTime.Instance.UtcNow;

    static int Today => GameCalendar.GetDayNumber(Now);

    public static int Wins
    {
        get => Math.Clamp(SaveData.GetInt(WinsKey), 0, ArenaRules.MaxWins);
        private set => SaveData.SetInt(WinsKey, Math.Min(value, ArenaRules.MaxWins));
    }

    public static int Hearts
    {
        get => Math.Clamp(SaveData.GetInt(HeartsKey, ArenaRules.HeartCount), 0, ArenaRules.HeartCount);
        private set => SaveData.SetInt(HeartsKey, Math.Clamp(value, 0, ArenaRules.HeartCount));
    }

    static int RunsToday => SaveData.GetInt(LastJoinDayKey) == Today ? SaveData.GetInt(RunsTodayKey) : 0;

    static bool HasJoined => SaveData.GetInt(JoinedKey) == 1;

    public static ArenaState State
    {
        get
        {
            if (!HasJoined)
                return ArenaState.NotJoined;
            if (Wins == ArenaRules.MaxWins)
                return ArenaState.Won;
            return Hearts == 0 ? ArenaState.Lost : ArenaState.InProgress;
        }
    }

    /// <summary>Whether the result of the last match is still unknown. Until then, no prize is paid.</summary>
    public static bool IsLastMatchUndecided => OpenMatches.HasOpenMatch(MatchKind.Arena);

    /// <summary>Whether no other run can start until the next day, because the player has won twelve times.</summary>
    public static bool IsClosedToday => SaveData.GetInt(ClosedDayKey) == Today;

    public static TimeSpan TimeUntilOpen => Now.Date.AddDays(1) - Now;

    /// <summary>
    /// Crystals to join a run. The fee rises with combat power and falls with each run on the same day.
    /// </summary>
    public static int Fee
    {
        get
        {
            int range = new CombatPowerCalculator().GetMatchRange(PlayerSession.CombatPower, null);
            int feeOfFirstRun = Math.Min((range + 1) / 2, MaxFee);
            return Math.Max(1, feeOfFirstRun - RunsToday);
        }
    }

    public static Prize GetPrize(int wins, int hearts) =>
        wins < ArenaRules.MaxWins
            ? Prizes[Math.Max(0, wins)]
            : new(RewardType.Crystal, CrystalsByHeartsLeft[Math.Clamp(hearts, 0, ArenaRules.HeartCount)]);

    public static MatchTerms NextMatchTerms => new(MatchKind.Arena, ArenaWins: Wins);

    /// <summary>Pays the fee and starts a run. If crystals are missing, tells the player and returns false.</summary>
    public static bool Join()
    {
        int fee = Fee;
        if (HasJoined || IsClosedToday || Purchase.TryPay(new Price(Crystals: fee), PaymentPurpose.Arena) == null)
            return false;
        int runs = RunsToday;
        SaveData.SetInt(LastJoinDayKey, Today);
        SaveData.SetInt(RunsTodayKey, runs + 1);
        ResetRun(isJoined: true);
        return true;
    }

    static void ResetRun(bool isJoined)
    {
        SaveData.SetInt(JoinedKey, isJoined ? 1 : 0);
        Wins = 0;
        Hearts = ArenaRules.HeartCount;
        SaveData.Save();
    }

    /// <summary>Starts a run with the given state, for developers.</summary>
    internal static void StartWithState(int wins, int hearts)
    {
        ResetRun(isJoined: true);
        Wins = wins;
        Hearts = hearts;
    }

    internal static void TakeHeart() => Hearts--;

    /// <summary>Gives back the heart that the match has cost, unless it was lost, and counts a win.</summary>
    internal static void ApplyResult(MatchOutcome outcome)
    {
        if (outcome == MatchOutcome.Lost)
            return;
        Hearts++;
        if (outcome != MatchOutcome.Won)
            return;
        Wins++;
        if (Wins == ArenaRules.MaxWins)
            SaveData.SetInt(ClosedDayKey, Today);
        ArenaRequests.ReportRun(Wins, Hearts);
    }

    /// <summary>
    /// Ends the run, which the player can also do before it is won or lost, and grants the prize. Returns null without
    /// a run or while a match is undecided.
    /// </summary>
    public static RewardList? EndAndClaim()
    {
        if (!HasJoined || IsLastMatchUndecided)
            return null;
        Prize prize = GetPrize(Wins, Hearts);
        RewardList rewards = new RewardList().Grant(prize.Id, prize.Amount, TransactionSource.PvPArena);
        if (prize.Id == RewardType.Crystal)
        {
            AchievementManager.ArenaCrystalsEarned += prize.Amount;
            AchievementManager.Save();
        }
        if (Wins == ArenaRules.MaxWins && Hearts == ArenaRules.HeartCount)
            GiftBoxes.AddBoxTo(rewards, TransactionSource.PvPArena);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogArenaReward(Wins, rewards.BindingToken);
        ResetRun(isJoined: false);
        return rewards;
    }
}
