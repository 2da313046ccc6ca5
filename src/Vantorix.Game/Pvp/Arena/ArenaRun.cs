namespace Vantorix.Game;

public enum ArenaState
{
    Joinable,
    InProgress,
    WinFinish,
    LoseFinish,
}

/// <summary>
/// An arena run: three hearts, and up to twelve wins against opponents who get better and better. It can be continued
/// on another day. <see cref="Stakes"/> takes a heart at the start of each match and returns it unless the match is
/// lost, so closing the app saves no heart.
/// </summary>
public static class ArenaRun
{
    const string JoinedKey = "JoinArena";
    const string WinsKey = "arenaWinCount";
    const string HeartsKey = "arenaHeartCount";
    const string ClosedKey = "arenaClosedOn";
    const string DayKey = "arenaJoinedOn";
    const string RunsKey = "arenaJoinedToday";
    const int MaxFee = 3;

    /// <summary>
    /// Prizes by number of wins, starting with none. The prize for twelve wins depends on the hearts left.
    /// </summary>
    static readonly Prize[] Prizes =
    [
        new(TypeRewardAll.GOLD, 1000),
        new(TypeRewardAll.GOLD, 2000),
        new(TypeRewardAll.GOLD, 3000),
        new(TypeRewardAll.GOLD, 4000),
        new(TypeRewardAll.GOLD, 5000),
        new(TypeRewardAll.GOLD, 6000),
        new(TypeRewardAll.CRYSTAL, 1),
        new(TypeRewardAll.CRYSTAL, 1),
        new(TypeRewardAll.CRYSTAL, 2),
        new(TypeRewardAll.CRYSTAL, 2),
        new(TypeRewardAll.CRYSTAL, 3),
        new(TypeRewardAll.CRYSTAL, 3),
    ];

    static readonly int[] CrystalsByHearts = [4, 4, 7, 10];

    static DateTime Now => TrustedTime.Instance.UtcNow;

    static int Today => GameCalendar.DayOf(Now);

    public static int Wins
    {
        get => Math.Clamp(MGEncryptedData.GetInt(WinsKey), 0, ArenaRules.MostWins);
        private set => MGEncryptedData.SetInt(WinsKey, Math.Min(value, ArenaRules.MostWins));
    }

    public static int Hearts
    {
        get => Math.Clamp(MGEncryptedData.GetInt(HeartsKey, ArenaRules.Hearts), 0, ArenaRules.Hearts);
        private set => MGEncryptedData.SetInt(HeartsKey, Math.Clamp(value, 0, ArenaRules.Hearts));
    }

    static int RunsToday => MGEncryptedData.GetInt(DayKey) == Today ? MGEncryptedData.GetInt(RunsKey) : 0;

    static bool HasJoined => MGEncryptedData.GetInt(JoinedKey) == 1;

    public static ArenaState State =>
        !HasJoined ? ArenaState.Joinable
        : Wins == ArenaRules.MostWins ? ArenaState.WinFinish
        : Hearts == 0 ? ArenaState.LoseFinish
        : ArenaState.InProgress;

    /// <summary>Whether the result of the last match is still unknown. Until then, no prize is paid.</summary>
    public static bool IsUndecided => Stakes.IsOpen(PVPType.PVPArena);

    /// <summary>Whether the arena is closed until the next day, because the player has won twelve times.</summary>
    public static bool IsClosed => MGEncryptedData.GetInt(ClosedKey) == Today;

    public static TimeSpan UntilOpen => Now.Date.AddDays(1) - Now;

    /// <summary>
    /// Crystals to join a run. The fee rises with combat power and falls with each run on the same day.
    /// </summary>
    public static int Fee
    {
        get
        {
            int range = new CombatPowerManager().GetPvPRangeByCombat(ItemManager.combatPower, null);
            return Math.Max(1, Math.Min((range + 1) / 2, MaxFee) - RunsToday);
        }
    }

    public static Prize PrizeOf(int wins, int hearts) =>
        wins < ArenaRules.MostWins
            ? Prizes[Math.Max(0, wins)]
            : new(TypeRewardAll.CRYSTAL, CrystalsByHearts[Math.Clamp(hearts, 0, ArenaRules.Hearts)]);

    public static MatchTerms Terms => new(PVPType.PVPArena, wins: Wins);

    /// <summary>Pays the fee and starts a run. If crystals are missing, tells the player and returns false.</summary>
    public static bool Join()
    {
        int fee = Fee;
        if (HasJoined || IsClosed || Purchase.TryPay(new Price(Crystals: fee), PaymentPurpose.Arena) == null)
            return false;
        int runs = RunsToday;
        MGEncryptedData.SetInt(DayKey, Today);
        MGEncryptedData.SetInt(RunsKey, runs + 1);
        ResetRun(isJoined: true);
        return true;
    }

    static void ResetRun(bool isJoined)
    {
        MGEncryptedData.SetInt(JoinedKey, isJoined ? 1 : 0);
        Wins = 0;
        Hearts = ArenaRules.Hearts;
        MGEncryptedData.Save(false);
    }

    /// <summary>Starts a run with the given state, for developers.</summary>
    internal static void StartWithState(int wins, int hearts)
    {
        ResetRun(isJoined: true);
        Wins = wins;
        Hearts = hearts;
    }

    internal static void TakeHeart() => Hearts--;

    internal static void ApplyResult(MatchOutcome outcome)
    {
        if (outcome == MatchOutcome.Lost)
            return;
        Hearts++;
        if (outcome != MatchOutcome.Won)
            return;
        Wins++;
        if (Wins == ArenaRules.MostWins)
            MGEncryptedData.SetInt(ClosedKey, Today);
        GameRequests.PushPvPArena.Request(Wins, Hearts);
    }

    /// <summary>
    /// Ends the run and grants its prize, also if the player gives up. Returns null without a run or while a match is
    /// undecided.
    /// </summary>
    public static RewardList? Claim()
    {
        if (!HasJoined || IsUndecided)
            return null;
        Prize prize = PrizeOf(Wins, Hearts);
        RewardList rewards = new RewardList().Grant(prize.Id, prize.Amount, TransactionSource.PvPArena);
        if (prize.Id == TypeRewardAll.CRYSTAL)
        {
            AchievementManager.rewardCrystalArena += prize.Amount;
            AchievementManager.UpdateData();
        }
        if (Wins == ArenaRules.MostWins && Hearts == ArenaRules.Hearts)
            GiftBoxes.AddTo(rewards, TransactionSource.PvPArena);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimPvPArena(Wins, rewards.BindingToken);
        ResetRun(isJoined: false);
        return rewards;
    }
}
