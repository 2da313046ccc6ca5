namespace Vantorix.Game;

/// <summary>
/// The gift boxes of the holiday event. Players collect and open them, and get extra rewards for the number of opened
/// boxes.
/// </summary>
public static class GiftBoxes
{
    public const int FirstLevel = 21;
    public const int MonthOfHoliday = 6;
    const string YearKey = "ETEGYear";

    /// <summary>Possible contents, all equally likely.</summary>
    static readonly string[] Contents =
    [
        .. Enumerable.Range(1, 10).Select(static kind => $"EVOLVE_STONE_{kind} {(kind <= 5 ? 3 : 2)}"),
        "TICKET_MINISHIP 2",
        "EPIC_CHEST 2",
        "TICKET_MATRIX 2",
        "PIECE 2",
        "MYTHICAL_CHEST 1",
    ];

    /// <summary>Rewards for the number of opened boxes.</summary>
    public static readonly (int OpenedBoxes, TypeRewardAll Picture, Func<TypeRewardAll> Draw)[] Stages =
    [
        (15, TypeRewardAll.RANDOM_PILOT, static () => TypeRewardAll.RANDOM_PILOT),
        (30, TypeRewardAll.RANDOM_SKIN_DRONE, static () => TypeRewardAll.RANDOM_SKIN_DRONE),
        (60, TypeRewardAll.RANDOM_SKIN_SHIP, static () => PickSkin(2, 3)),
        (80, TypeRewardAll.RANDOM_SKIN_SHIP, static () => PickSkin(4, 5)),
    ];

    static DateTime Now => TrustedTime.Instance.Now;

    public static bool IsRunning =>
        GAMESTATE.Control.isEvent != 0
        && Now.Month == MonthOfHoliday
        && Now.Day >= GAMESTATE.dayEasterEggStart
        && Now.Day <= GAMESTATE.dayEasterEggEnd
        && HomeEntries.Level >= FirstLevel;

    public static TimeSpan Left =>
        IsRunning ? Now.Date.AddDays(GAMESTATE.dayEasterEggEnd - Now.Day + 1) - Now : TimeSpan.Zero;

    public static bool HasNews =>
        ItemManager.GetTotalEasterEgg() > 0 || Enumerable.Range(0, Stages.Length).Any(CanClaim);

    /// <summary>
    /// The stored counts contain the month, but not the year, so those of an earlier year are cleared on the home
    /// screen.
    /// </summary>
    public static void Register() =>
        Scenes.Loaded += static scene =>
        {
            if (scene == "Home" && IsRunning)
                BeginYear();
        };

    internal static void BeginYear()
    {
        const string BackupName = "GiftBoxes";
        int lastYear = DecodeData.Get(YearKey);
        bool hasSwitchedPeriod = PeriodBackup.ActivateCurrentPeriod(BackupName, PayUnclaimed);
        if (!GameCalendar.HasNewPeriodStarted(YearKey, lastYear, Now.Year))
            return;
        DecodeData.Set(YearKey, Now.Year);
        if (hasSwitchedPeriod)
            return;
        PayUnclaimed();
        ItemManager.ResetTotalEasterEgg();
        PeriodBackup.StartNewPeriod(
            BackupName,
            new DateTime(Math.Clamp(lastYear, 0, 9000) + 1, 1, 1),
            static () =>
            {
                ItemManager.ResetEasterEggBreak();
                for (int stage = 0; stage < Stages.Length; stage++)
                    ItemManager.SetEasterEggClaimed(stage, 0);
            }
        );
    }

    /// <summary>
    /// Opens the boxes that are left after the holiday and pays all unclaimed rewards, because players can open boxes
    /// only during the holiday.
    /// </summary>
    internal static void EndHoliday()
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
    public static void AddTo(RewardList rewards, TransactionSource source)
    {
        if (!IsRunning)
            return;
        // If the holiday begins at midnight, the player may get a box before returning to the home screen.
        BeginYear();
        rewards.Grant(TypeRewardAll.EASTER_EGG, 1, source);
        UIEasterHoliday.instance?.SetInfo();
    }

    /// <summary>Opens a box. Returns null if there is none.</summary>
    public static RewardList? OpenBox()
    {
        if (ItemManager.GetTotalEasterEgg() <= 0)
            return null;
        string token = MGUtils.NewId_FromRandomLong();
        ItemManager.AddTotalEasterEgg(-1, token, TransactionSource.Event);
        ItemManager.AddEasterEggBreak(1);
        return PackGoods.Parse(Rng.Pick(Contents)).Grant(token, TransactionSource.Event);
    }

    public static bool IsClaimed(int stage) => ItemManager.GetEasterEggClaimed(stage) == 1;

    public static bool CanClaim(int stage) =>
        ItemManager.GetEasterEggBreak() >= Stages[stage].OpenedBoxes && !IsClaimed(stage);

    public static RewardList? Claim(int stage)
    {
        if (!CanClaim(stage))
            return null;
        ItemManager.SetEasterEggClaimed(stage, 1);
        RewardList rewards = new();
        rewards.Grant(Stages[stage].Draw(), 1, TransactionSource.Event);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimEasterHoliday(stage, rewards.BindingToken);
        return rewards;
    }

    /// <summary>
    /// Returns a skin for one of the first ten ships, with a number in the given range. Prefers skins that the player
    /// lacks.
    /// </summary>
    static TypeRewardAll PickSkin(int from, int to)
    {
        List<TypeRewardAll> all = [];
        for (int ship = 1; ship <= 10; ship++)
        {
            for (int skin = from; skin <= to; skin++)
            {
                if (Enum.TryParse($"SKIN_SHIP_{ship}{skin}", out TypeRewardAll id))
                    all.Add(id);
            }
        }
        return Rewards.PickMissing(all);
    }
}
