namespace Vantorix.Game;

/// <summary>The gift boxes of the holiday: they are gathered, broken one by one, and the number of broken ones pays once more.</summary>
public static class GiftBoxes
{
    public const int FirstLevel = 21, MonthOfHoliday = 6;
    const string YearKey = "ETEGYear";

    /// <summary>Each comes as often as any other.</summary>
    static readonly string[] Contents =
    [
        .. Enumerable.Range(1, 10).Select(static kind => $"EVOLVE_STONE_{kind} {(kind <= 5 ? 3 : 2)}"),
        "TICKET_MINISHIP 2", "EPIC_CHEST 2", "TICKET_MATRIX 2", "PIECE 2", "MYTHICAL_CHEST 1",
    ];

    /// <summary>So many broken boxes, and what they pay.</summary>
    public static readonly (int Broken, TypeRewardAll Picture, Func<TypeRewardAll> Draw)[] Stages =
    [
        (15, TypeRewardAll.RANDOM_PILOT, static () => TypeRewardAll.RANDOM_PILOT), (30, TypeRewardAll.RANDOM_SKIN_DRONE, static () => TypeRewardAll.RANDOM_SKIN_DRONE),
        (60, TypeRewardAll.RANDOM_SKIN_SHIP, static () => SkinOf(2, 3)), (80, TypeRewardAll.RANDOM_SKIN_SHIP, static () => SkinOf(4, 5)),
    ];

    static DateTime Now => TrustedTime.Instance.Now;

    public static bool IsRunning => GAMESTATE.Control.isEvent != 0 && Now.Month == MonthOfHoliday && Now.Day >= GAMESTATE.dayEasterEggStart && Now.Day <= GAMESTATE.dayEasterEggEnd && HomeWays.Level >= FirstLevel;

    public static TimeSpan Left => IsRunning ? Now.Date.AddDays(GAMESTATE.dayEasterEggEnd - Now.Day + 1) - Now : TimeSpan.Zero;

    public static bool HasNews => ItemManager.GetTotalEasterEgg() > 0 || Enumerable.Range(0, Stages.Length).Any(CanClaim);

    /// <summary>The counts know only their month: those of an earlier year are cleared.</summary>
    public static void Register() => Scenes.Loaded += static scene =>
    {
        if (scene == "Home" && IsRunning)
            BeginYear();
    };

    internal static void BeginYear()
    {
        const string Page = "GiftBoxes";
        int last = DecodeData.Get(YearKey);
        bool isTurned = TurnedPage.Look(Page, PayWhatWaits);
        if (!DayMark.HasTurned(YearKey, last, Now.Year))
            return;
        DecodeData.Set(YearKey, Now.Year);
        if (isTurned)
            return;
        PayWhatWaits();
        ItemManager.ResetTotalEasterEgg();
        TurnedPage.Turn(Page, new DateTime(Math.Clamp(last, 0, 9000) + 1, 1, 1), static () =>
        {
            ItemManager.ResetEasterEggBreak();
            for (int stage = 0; stage < Stages.Length; stage++)
                ItemManager.SetEasterEggClaimed(stage, 0);
        });
    }

    /// <summary>Boxes that were left are broken, for nobody can break them any more.</summary>
    internal static void EndHoliday()
    {
        if (!IsRunning && HasNews)
            PayWhatWaits();
    }

    static void PayWhatWaits()
    {
        while (Break() is { } found)
            EarnedBefore.Add(found);
        for (int stage = 0; stage < Stages.Length; stage++)
            EarnedBefore.Add(Claim(stage));
    }

    /// <summary>Whatever brings a box while the holiday lasts adds it here.</summary>
    public static void AddTo(RewardList rewards, TransactionSource source)
    {
        if (!IsRunning)
            return;
        // Whoever was at home at midnight has his first box before he comes home again.
        BeginYear();
        rewards.Grant(TypeRewardAll.EASTER_EGG, 1, source);
        UIEasterHoliday.instance?.SetInfo();
    }

    /// <summary>Nothing without a box.</summary>
    public static RewardList? Break()
    {
        if (ItemManager.GetTotalEasterEgg() <= 0)
            return null;
        string token = MGUtils.NewId_FromRandomLong();
        ItemManager.AddTotalEasterEgg(-1, token, TransactionSource.Event);
        ItemManager.AddEasterEggBreak(1);
        return PackGoods.Parse(Rng.Pick(Contents)).Grant(token, TransactionSource.Event);
    }

    public static bool IsClaimed(int stage) => ItemManager.GetEasterEggClaimed(stage) == 1;

    public static bool CanClaim(int stage) => ItemManager.GetEasterEggBreak() >= Stages[stage].Broken && !IsClaimed(stage);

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

    /// <summary>One of these skins of the first ten ships.</summary>
    static TypeRewardAll SkinOf(int from, int to)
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
