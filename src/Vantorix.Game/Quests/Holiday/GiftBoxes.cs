namespace Vantorix.Game;

/// <summary>
/// The gift boxes of the holiday event. Players collect and open them, and get extra rewards for the number of opened
/// boxes. Some names and keys still call the boxes Easter eggs.
/// </summary>
public static class GiftBoxes
{
    public const int UnlockLevel = 21;

    // The holiday takes place from 17 to 25 June, every year.
    public const int HolidayMonth = 6;
    const int FirstHolidayDay = 17;
    const int LastHolidayDay = 25;

    const string BackupName = "GiftBoxes";

    /// <summary>Possible contents, all equally likely.</summary>
    static readonly string[] PossibleContents =
    [
        "EVOLVE_STONE_1 3",
        "EVOLVE_STONE_2 3",
        "EVOLVE_STONE_3 3",
        "EVOLVE_STONE_4 3",
        "EVOLVE_STONE_5 3",
        "EVOLVE_STONE_6 2",
        "EVOLVE_STONE_7 2",
        "EVOLVE_STONE_8 2",
        "EVOLVE_STONE_9 2",
        "EVOLVE_STONE_10 2",
        "TICKET_MINISHIP 2",
        "EPIC_CHEST 2",
        "TICKET_MATRIX 2",
        "PIECE 2",
        "MYTHICAL_CHEST 1",
    ];

    /// <summary>
    /// Rewards for the number of opened boxes. <c>Picture</c> is shown before, and <c>Draw</c> returns what the player
    /// gets.
    /// </summary>
    public static readonly (int OpenedBoxes, RewardType Picture, Func<RewardType> Draw)[] Stages =
    [
        (15, RewardType.RandomPilot, static () => RewardType.RandomPilot),
        (30, RewardType.RandomDroneSkin, static () => RewardType.RandomDroneSkin),
        (60, RewardType.RandomShipSkin, static () => PickSkin(from: 2, to: 3)),
        (80, RewardType.RandomShipSkin, static () => PickSkin(from: 4, to: 5)),
    ];

    static DateTime Now => TrustedTime.Instance.Now;

    public static bool IsRunning =>
        ServerAnnouncements.FeatureSwitches.Events != 0
        && Now.Month == HolidayMonth
        && Now.Day >= FirstHolidayDay
        && Now.Day <= LastHolidayDay
        && HomeEntries.HighestOpenLevel >= UnlockLevel;

    public static TimeSpan TimeLeft => IsRunning ? Now.Date.AddDays(LastHolidayDay - Now.Day + 1) - Now : TimeSpan.Zero;

    public static bool HasNews => EventCounters.GetGiftBoxes() > 0 || Enumerable.Range(0, Stages.Length).Any(CanClaim);

    /// <summary>Checks on the home screen whether this is the holiday of a new year.</summary>
    public static void Register() =>
        Scenes.Loaded += static scene =>
        {
            if (scene == "Home" && IsRunning)
                ResetForNewYear();
        };

    /// <summary>
    /// When the holiday of a new year has begun, pays what is left from the last one and clears its counts. This is
    /// necessary because the keys of the counts contain the month, but not the year.
    /// </summary>
    internal static void ResetForNewYear()
    {
        const string YearKey = "ETEGYear";
        int lastYear = ProtectedData.Get(YearKey);
        // If the clock was wrong in the meantime, the counts of this year may exist already. This brings them back.
        bool areCountsRestored = PeriodBackup.ActivateCurrentPeriod(BackupName, PayUnclaimed);
        if (!GameCalendar.DetectNewPeriod(YearKey, lastYear, Now.Year))
            return;
        ProtectedData.Set(YearKey, Now.Year);
        if (!areCountsRestored)
            PayAndClearCounts(lastYear);
    }

    static void PayAndClearCounts(int year)
    {
        PayUnclaimed();
        EventCounters.ResetGiftBoxes();
        // The stored year is 0 at first, and a wrong clock may have set it to anything. A date needs a year from 1 to
        // 9999.
        DateTime endOfYear = new(Math.Clamp(year, 0, 9000) + 1, 1, 1);
        PeriodBackup.StartNewPeriod(
            BackupName,
            endOfYear,
            static () =>
            {
                EventCounters.ResetOpenedGiftBoxes();
                for (int stage = 0; stage < Stages.Length; stage++)
                    EventCounters.SetGiftBoxPrizeClaimed(stage, false);
            }
        );
    }

    /// <summary>
    /// Opens the boxes that are left after the holiday and pays all unclaimed rewards, because players can open boxes
    /// only during the holiday.
    /// </summary>
    internal static void PayLeftoversAfterHoliday()
    {
        if (!IsRunning && HasNews)
            PayUnclaimed();
    }

    static void PayUnclaimed()
    {
        while (OpenBox() is { } rewards)
            UnclaimedRewards.Add(rewards);
        for (int stage = 0; stage < Stages.Length; stage++)
            UnclaimedRewards.Add(Claim(stage));
    }

    /// <summary>
    /// Adds a gift box to the rewards, if the holiday is running. Everything that brings boxes must call this.
    /// </summary>
    public static void AddBoxTo(RewardList rewards, TransactionSource source)
    {
        if (!IsRunning)
            return;
        // If the holiday begins at midnight, the player may get a box before returning to the home screen.
        ResetForNewYear();
        rewards.Grant(RewardType.GiftBox, 1, source);
        GiftBoxesPopup.OpenInstance?.Refresh();
    }

    /// <summary>Opens a box. Returns null if there is none.</summary>
    public static RewardList? OpenBox()
    {
        if (EventCounters.GetGiftBoxes() <= 0)
            return null;
        string token = BindingTokens.Create();
        EventCounters.AddGiftBoxes(-1, token, TransactionSource.Event);
        EventCounters.AddOpenedGiftBoxes(1);
        return PackContents.Parse(GameRandom.Pick(PossibleContents)).Grant(token, TransactionSource.Event);
    }

    public static bool IsClaimed(int stage) => EventCounters.IsGiftBoxPrizeClaimed(stage);

    public static bool CanClaim(int stage) =>
        EventCounters.GetOpenedGiftBoxes() >= Stages[stage].OpenedBoxes && !IsClaimed(stage);

    public static RewardList? Claim(int stage)
    {
        if (!CanClaim(stage))
            return null;
        EventCounters.SetGiftBoxPrizeClaimed(stage, true);
        RewardList rewards = new();
        rewards.Grant(Stages[stage].Draw(), 1, TransactionSource.Event);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogGiftBoxReward(stage, rewards.BindingToken);
        return rewards;
    }

    /// <summary>
    /// Returns a skin for one of the first ten ships, with a number in the given range. Prefers skins that the player
    /// lacks.
    /// </summary>
    static RewardType PickSkin(int from, int to)
    {
        const int LastShip = 10;
        List<RewardType> all = [];
        for (int ship = 1; ship <= LastShip; ship++)
        {
            for (int skin = from; skin <= to; skin++)
            {
                if (NumberedRewards.FindShipSkin(ship, skin) is var reward and not RewardType.None)
                    all.Add(reward);
            }
        }
        return Rewards.PickMissing(all);
    }
}
