namespace Vantorix.Game;

/// <summary>One step of the weekly hunt.</summary>
public sealed class WeeklyHuntStep
{
    public int Id;

    /// <summary>
    /// Text key of one of the ten kinds of items, which take turns from week to week. It does not belong to this step:
    /// the list of steps also stores the names of the items, one in each of the first ten steps.
    /// </summary>
    public string ItemNameKey = "";

    public int TargetItems;

    /// <summary>The first reward.</summary>
    public int DroneTickets;

    /// <summary>Amount of the second reward: gold, crystals or pieces of a skin.</summary>
    public int SecondRewardAmount;
}

/// <summary>
/// The weekly hunt: a chain of steps that each ask for a number of items, which drop in battles. After each claim, the
/// next step unlocks after a wait. The chain starts again every seven days. <see cref="HuntProgress"/> stores the
/// progress, under the name of weekly quest.
/// </summary>
public static class WeeklyHunt
{
    public const int MinPlayerLevel = 11;

    /// <summary>From this step on, the second reward is crystals instead of gold.</summary>
    const int FirstCrystalStep = 10;

    // In these two steps, the second reward is pieces of a skin.
    const int FirstSkinStep = 12;
    const int SecondSkinStep = 20;

    /// <summary>The last step whose reward may be doubled.</summary>
    const int LastDoubledStep = 6;
    const int ClanPointsPerTicket = 200;
    const int BattlePassExperiencePerStep = 50;
    const int EventCoinsPerTicket = 20;

    public static List<WeeklyHuntStep> Steps => Assets.LoadShared<List<WeeklyHuntStep>>("Quests/WeeklyHunt")!;

    public static WeeklyHuntStep GetStep(int number) => Steps[number - 1];

    static DateTime Now => TrustedTime.Instance.Now;

    static int StoredStepNumber => Math.Min(HuntProgress.Step, Steps.Count);

    /// <summary>Number of the current step, from 1.</summary>
    public static int StepNumber => IsOver ? HuntProgress.StepCount : StoredStepNumber;

    /// <summary>
    /// Whether the player is past the last step. The chain is longer during the drone event. When the event ends, steps
    /// that were already passed are not paid again, but a step that was finished in time can still be claimed.
    /// </summary>
    static bool IsOver =>
        StoredStepNumber > HuntProgress.StepCount && HuntProgress.Items < GetStep(StoredStepNumber).TargetItems;

    /// <summary>Starts a new week if necessary. Call this before reading or changing the hunt.</summary>
    internal static void BeginWeek()
    {
        if (!IsUnlocked)
            return;
        HuntProgress.RenewIfDue();
        RestartForDroneEvent();
    }

    /// <summary>
    /// Restarts the chain when the drone event begins, so that nobody has to wait for the next week while items drop
    /// twice as often.
    /// </summary>
    static void RestartForDroneEvent()
    {
        const string RunKey = "HuntOfDrones";
        if (MiniEvents.FindRunNumber(MiniEvent.DroneForce) is not { } run || ProtectedData.Get(RunKey) == run)
            return;
        ProtectedData.Set(RunKey, run);
        UnclaimedRewards.Add(Claim());
        HuntProgress.StartNewHunt();
    }

    public static WeeklyHuntStep CurrentStep => GetStep(StepNumber);

    public static int CollectedItems => Math.Min(HuntProgress.Items, CurrentStep.TargetItems);

    public static bool IsUnlocked => ProtectedData.Get(SaveKeys.CampaignLevel) >= MinPlayerLevel;

    /// <summary>Time until the current step unlocks; zero if it is unlocked.</summary>
    public static TimeSpan TimeUntilStepUnlocks
    {
        get
        {
            DateTime end = IsOver ? HuntProgress.End : Counters.ReadTimestamp(SaveKeys.HuntStepUnlockTime, Now);
            TimeSpan left = end - Now;
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    /// <summary>Time until the chain starts again. Items collected for an unfinished step are lost then.</summary>
    public static TimeSpan TimeUntilRestart => HuntProgress.End - Now;

    public static string RestartTimeText => Localize("txt_end_in", EventTime.FormatTimeLeft(TimeUntilRestart));

    /// <summary>Whether the player has progress to lose at the end of the week.</summary>
    public static bool HasProgressToLose => StepNumber > 1 || CollectedItems > 0;

    public static bool IsHunting => IsUnlocked && TimeUntilStepUnlocks == TimeSpan.Zero;

    /// <summary>Returns whether items drop in this mode, even if only after the current wait.</summary>
    public static bool CanDropIn(BattleMode mode) => IsUnlocked && mode.Drops.QuestItems;

    /// <summary>
    /// Returns whether items drop in this mode now. The drone event skips the waits between the steps.
    /// </summary>
    public static bool DropsNowIn(BattleMode mode) => CanDropIn(mode) && (IsHunting || HuntProgress.IsDroneEvent);

    public static bool CanClaim => IsHunting && !IsOver && CollectedItems >= CurrentStep.TargetItems;

    /// <summary>Number of this week's item, from 1. During events, there is a special item instead.</summary>
    static int ItemKind => Math.Clamp(HuntProgress.ItemKind, 1, HuntProgress.ItemKindCount);

    public static Sprite? ItemSprite
    {
        get
        {
            if (HuntProgress.IsDroneEvent)
                return Sprite.Load("pickups/quest-drone");
            if (EventRuns.IsBigEventActive)
                return Sprite.Load("pickups/quest-event");
            return Sprite.Load($"pickups/quest-{ItemKind:00}");
        }
    }

    public static string ItemName
    {
        get
        {
            if (HuntProgress.IsDroneEvent)
                return Localize("hunt_item_drone");
            if (EventRuns.IsBigEventActive)
                return Localize("hunt_item_event");
            return Localize(GetStep(ItemKind).ItemNameKey);
        }
    }

    /// <summary>Counts an item that was picked up in a battle.</summary>
    public static void CountCollectedItem()
    {
        BeginWeek();
        AchievementManager.QuestItemsCollected++;
        HuntProgress.AddItems(1);
        if (HuntProgress.IsDroneEvent)
            EventCounters.AddDroneEventItems(1);
    }

    /// <summary>Returns whether the second reward of the step is pieces of the week's skin.</summary>
    static bool PaysSkinPieces(int step) => step is FirstSkinStep or SecondSkinStep;

    /// <summary>Returns the two rewards of a step: drone tickets, and a second one.</summary>
    public static Prize[] GetPrizes(int step) =>
        [new(RewardType.DroneTicket, GetStep(step).DroneTickets), GetSecondPrize(step)];

    static Prize GetSecondPrize(int step)
    {
        int amount = GetStep(step).SecondRewardAmount;
        if (PaysSkinPieces(step))
            return MatrixPieces.GetPrize(MissionTrack.GetRewardSkin(), amount);
        return new(step < FirstCrystalStep ? RewardType.Gold : RewardType.Crystal, amount);
    }

    /// <summary>
    /// Claims the current step and moves on to the next one. Returns null if there is nothing to claim.
    /// </summary>
    public static RewardList? Claim()
    {
        if (!CanClaim)
            return null;
        int step = StepNumber;
        HuntProgress.ResetItems();
        MoveToNextStep(step);
        BattlePassManager.AddExperience(BattlePassExperiencePerStep);
        ClanPoints.Earn(ClanPointSource.WeeklyQuest, ClanPointsPerTicket * GetStep(step).DroneTickets);
        AnalyticsManager.Instance.ReportHuntStepDone(step);
        RewardList rewards = new();
        bool isDoubled = CanDouble(step) && GameRandom.RollChance(OperatorSettings.DoubledHuntPercent);
        Pay(step, TransactionSource.WeekyQuest, rewards);
        if (isDoubled)
            Pay(step, TransactionSource.WeekyQuestX2, rewards);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogHuntReward("chooseLevel", step, isDoubled, rewards.BindingToken);
        return rewards;
    }

    /// <summary>
    /// Returns whether the reward may be doubled. This is possible for players without a VIP level, in about half of
    /// the first steps.
    /// </summary>
    static bool CanDouble(int step) => VipStatus.Level < 1 && step <= LastDoubledStep && GameRandom.RollChance(50);

    static void Pay(int step, TransactionSource source, RewardList rewards)
    {
        int tickets = GetStep(step).DroneTickets;
        Prize secondPrize = GetSecondPrize(step);
        ItemStock.AddDroneTickets(tickets, true, rewards.BindingToken, source);
        rewards.AddGranted(RewardType.DroneTicket, tickets);
        // Pieces are granted differently from other rewards.
        if (PaysSkinPieces(step))
            MatrixPieces.GrantPieces(MissionTrack.GetRewardSkin(), secondPrize.Amount, rewards);
        else
            rewards.Grant(secondPrize.Id, secondPrize.Amount, source);
        EventBonus.AddTo(rewards, tickets * EventCoinsPerTicket, source);
    }

    /// <summary>
    /// Moves on to the next step. The wait for it is counted from the moment when the previous step unlocked, so only
    /// quick players notice it. High VIP levels never wait.
    /// </summary>
    static void MoveToNextStep(int step)
    {
        bool mustWait = ProtectedData.Get(SaveKeys.VipLevel) < HuntProgress.MinVipWithoutWaits;
        if (step >= HuntProgress.StepCount)
        {
            EndChain(mustWait);
            return;
        }
        DateTime now = Now;
        DateTime cooldownEnd = Counters.ReadTimestamp(SaveKeys.HuntCooldownEnd, now);
        DateTime unlockTime = mustWait && cooldownEnd > now ? cooldownEnd : now;
        HuntProgress.AdvanceStep();
        Counters.WriteTimestamp(SaveKeys.HuntStepUnlockTime, unlockTime);
        Counters.WriteTimestamp(
            SaveKeys.HuntCooldownEnd,
            mustWait ? unlockTime.AddSeconds(HuntProgress.GetWaitSeconds(step + 1)) : now
        );
    }

    /// <summary>
    /// Ends the chain after its last step. The next one begins after the week or, without a wait, at once.
    /// </summary>
    static void EndChain(bool mustWait)
    {
        HuntProgress.ResetStep();
        if (mustWait)
            Counters.WriteTimestamp(SaveKeys.HuntStepUnlockTime, HuntProgress.End);
        else
            HuntProgress.StartNewHunt();
    }
}
