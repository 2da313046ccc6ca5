namespace Vantorix.Game;

/// <summary>One step of the weekly hunt.</summary>
public sealed class WeeklyQuest
{
    /// <summary>
    /// Text key of the item to collect. Used only in the first ten steps, where each stands for one of ten alternating
    /// weeks.
    /// </summary>
    public string questName = "";

    public int questID;
    public int target;

    /// <summary>Amounts of the two rewards: drone tickets, and gold, crystals or pieces of a skin.</summary>
    public int reward1;
    public int reward2;
}

/// <summary>
/// The weekly hunt: a chain of steps that each ask for a number of items, which drop in battles. After each claim, the
/// next step unlocks after a wait. The chain starts again every seven days.
/// </summary>
public static class WeeklyQuestManager
{
    public const int FirstLevel = 11;
    public const int VipWithoutWaits = 12;
    const int FirstCrystalStep = 10;
    const int LastDoubledStep = 6;
    const int ClanPointsPerTicket = 200;
    const int PassExperience = 50;
    const int EventCoinsPerTicket = 20;

    public static List<WeeklyQuest> listWeeklyQuest => Assets.Data<List<WeeklyQuest>>("01 FendrelJson/WeekyQuest")!;

    static DateTime Now => TrustedTime.Instance.Now;

    static int StoredStep => Math.Min(ItemManager.GetCurrentWeeklyQuest(), listWeeklyQuest.Count);

    /// <summary>Number of the current step, from 1.</summary>
    public static int StepNumber => IsOver ? ItemManager.MAX_QUEST_WEEKLY : StoredStep;

    /// <summary>
    /// Whether the player is past the last step. The chain is longer during the drone event. When the event ends, steps
    /// that were already passed are not paid again, but a step that was finished in time can still be claimed.
    /// </summary>
    static bool IsOver =>
        StoredStep > ItemManager.MAX_QUEST_WEEKLY
        && ItemManager.GetItemWeeklyQuest() < listWeeklyQuest[StoredStep - 1].target;

    /// <summary>Starts a new week if necessary. Call this before reading or changing the hunt.</summary>
    internal static void BeginWeek()
    {
        if (!IsOpen)
            return;
        ItemManager.UpdateTimeWeeklyQuest();
        RestartForDroneEvent();
    }

    /// <summary>
    /// Restarts the chain when the drone event begins, so that nobody has to wait for the next week while items drop
    /// twice as often.
    /// </summary>
    static void RestartForDroneEvent()
    {
        const string RunKey = "HuntOfDrones";
        if (MiniEvents.RunOf(MiniEvent.DRONE_FORCE) is not { } run || DecodeData.Get(RunKey) == run)
            return;
        DecodeData.Set(RunKey, run);
        UnclaimedRewards.Add(Claim());
        ItemManager.ResetNowWeeklyQuest();
    }

    public static WeeklyQuest Current => listWeeklyQuest[StepNumber - 1];

    public static int Items => Math.Min(ItemManager.GetItemWeeklyQuest(), Current.target);

    public static bool IsOpen => DecodeData.Get(SaveKeys.LEVEL) >= FirstLevel;

    /// <summary>Time until the current step unlocks; zero if it is unlocked.</summary>
    public static TimeSpan Cooldown
    {
        get
        {
            DateTime end = IsOver
                ? ItemManager.timeRemainQuest
                : ItemManager.ReadTimestamp(SaveKeys.WAIT_WEEKLYQUEST, Now);
            TimeSpan left = end - Now;
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    /// <summary>Time until the chain starts again. Items collected for an unfinished step are lost then.</summary>
    public static TimeSpan Left => ItemManager.timeRemainQuest - Now;

    public static string EndText => Localize("txt_end_in", EventTime.Text(Left));

    /// <summary>Whether the player has progress to lose at the end of the week.</summary>
    public static bool HasBegun => StepNumber > 1 || Items > 0;

    public static bool IsHunting => IsOpen && Cooldown == TimeSpan.Zero;

    /// <summary>Modes in which no items drop.</summary>
    static readonly GamePlayMode[] ExcludedModes =
    [
        GamePlayMode.HellMode,
        GamePlayMode.UniverseX,
        GamePlayMode.Guardian,
        GamePlayMode.PVP,
        GamePlayMode.Survival,
        GamePlayMode.BossWorld,
    ];

    /// <summary>Modes in which items drop only during the drone event.</summary>
    static readonly GamePlayMode[] PlanetModes =
    [
        GamePlayMode.Terra,
        GamePlayMode.Biotox,
        GamePlayMode.Hydron,
        GamePlayMode.Void,
        GamePlayMode.Hellion,
    ];

    /// <summary>Returns whether items drop in this mode, even if only after the current wait.</summary>
    public static bool CanDropIn(GamePlayMode mode) =>
        IsOpen
        && !ExcludedModes.Contains(mode)
        && (!PlanetModes.Contains(mode) || ItemManager.CheckMiniEvent(MiniEvent.DRONE_FORCE));

    public static bool DropsIn(GamePlayMode mode) =>
        CanDropIn(mode) && (IsHunting || ItemManager.CheckMiniEvent(MiniEvent.DRONE_FORCE));

    public static bool CanClaim => IsHunting && !IsOver && Items >= Current.target;

    static string Kind =>
        ItemManager.CheckMiniEvent(MiniEvent.DRONE_FORCE) ? "drone"
        : ItemManager.isCurrentEvent ? "event"
        : $"{Math.Clamp(ItemManager.GetCurrentWeek(), 1, 10):00}";

    public static Sprite? ItemPicture => Sprite.Load("pickups/quest-" + Kind);

    public static string ItemName =>
        Localize(
            Kind switch
            {
                "drone" => "hunt_item_drone",
                "event" => "hunt_item_event",
                _ => listWeeklyQuest[Math.Clamp(ItemManager.GetCurrentWeek(), 1, 10) - 1].questName,
            }
        );

    /// <summary>Counts an item that was picked up in a battle.</summary>
    public static void Collect()
    {
        BeginWeek();
        AchievementManager.collectQuestItem++;
        ItemManager.AddItemWeeklyQuest(1);
        if (ItemManager.CheckMiniEvent(MiniEvent.DRONE_FORCE))
            ItemManager.AddItemWeeklyQuestEvent(1);
    }

    /// <summary>
    /// Returns whether the step pays pieces of the week's skin, which are granted differently from other rewards.
    /// </summary>
    static bool PaysSkinPieces(int step) => step is 12 or 20;

    public static Prize[] PrizesOf(int step)
    {
        WeeklyQuest quest = listWeeklyQuest[step - 1];
        Prize second = PaysSkinPieces(step)
            ? MatrixPieces.PrizeOf(OnlineQuestManager.GetSkinCanClaim(), quest.reward2)
            : new(step < FirstCrystalStep ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL, quest.reward2);
        return [new(TypeRewardAll.TICKET_MINISHIP, quest.reward1), second];
    }

    /// <summary>
    /// Claims the current step and moves on to the next one. Returns null if there is nothing to claim.
    /// </summary>
    public static RewardList? Claim()
    {
        if (!CanClaim)
            return null;
        int step = StepNumber;
        ItemManager.ResetItemWeeklyQuest();
        MoveOn(step);
        BattlePassManager.AddBattlePassEXP(PassExperience);
        GameRequests.Instance.ContributeClanPoint(
            ClanPointSupply.WeeklyQuest,
            ClanPointsPerTicket * listWeeklyQuest[step - 1].reward1
        );
        AnalyticsManager.Instance.DoneQuest(step);
        RewardList rewards = new();
        bool isDoubled = CanDouble(step) && Rng.Chance(ItemManager.rate_Weeky_X2Reward);
        Pay(step, TransactionSource.WeekyQuest, rewards);
        if (isDoubled)
            Pay(step, TransactionSource.WeekyQuestX2, rewards);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimWeeklyQuest("chooseLevel", step, isDoubled, rewards.BindingToken);
        return rewards;
    }

    /// <summary>
    /// Returns whether the reward may be doubled. This is possible for players without a VIP level, in about half of
    /// the first steps.
    /// </summary>
    static bool CanDouble(int step) => ItemManager.vip < 1 && step <= LastDoubledStep && Rng.Chance(50);

    static void Pay(int step, TransactionSource source, RewardList rewards)
    {
        Prize[] prizes = PrizesOf(step);
        int tickets = prizes[0].Amount;
        ItemManager.AddTicketMiniship(tickets, true, rewards.BindingToken, source);
        rewards.Show(TypeRewardAll.TICKET_MINISHIP, tickets);
        if (PaysSkinPieces(step))
            MatrixPieces.Add(OnlineQuestManager.GetSkinCanClaim(), prizes[1].Amount, rewards);
        else
            rewards.Grant(prizes[1].Id, prizes[1].Amount, source);
        EventBonus.AddTo(rewards, tickets * EventCoinsPerTicket, source);
    }

    /// <summary>
    /// Moves on to the next step. The wait for it is counted from the moment when the previous step unlocked, so only
    /// quick players notice it. After the last step, the chain pauses until the week is over. High VIP levels never
    /// wait.
    /// </summary>
    static void MoveOn(int step)
    {
        DateTime now = Now;
        DateTime cooldownEnd = ItemManager.ReadTimestamp(SaveKeys.COUNTDOWN_WEEKLYQUEST, now);
        bool mustWait = DecodeData.Get(SaveKeys.VIP) < VipWithoutWaits;
        if (step >= ItemManager.MAX_QUEST_WEEKLY)
        {
            ItemManager.ResetCurrentWeeklyQuest();
            if (mustWait)
                ItemManager.WriteTimestamp(SaveKeys.WAIT_WEEKLYQUEST, ItemManager.timeRemainQuest);
            else
                ItemManager.ResetNowWeeklyQuest();
            return;
        }
        DateTime unlockTime = mustWait && cooldownEnd > now ? cooldownEnd : now;
        ItemManager.AddCurrentWeeklyQuest();
        ItemManager.WriteTimestamp(SaveKeys.WAIT_WEEKLYQUEST, unlockTime);
        ItemManager.WriteTimestamp(
            SaveKeys.COUNTDOWN_WEEKLYQUEST,
            mustWait ? unlockTime.AddSeconds(ItemManager.CooldownOfQuest(step + 1)) : now
        );
    }
}
