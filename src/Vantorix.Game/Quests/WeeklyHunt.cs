namespace Vantorix.Game;

/// <summary>One step of the weekly hunt.</summary>
public sealed class WeeklyHuntStep
{
    public int Id;
    public int TargetItems;

    /// <summary>The first reward.</summary>
    public int DroneTickets;

    /// <summary>Amount of the second reward: gold, crystals or pieces of a skin.</summary>
    public int SecondRewardAmount;
}

/// <summary>
/// The weekly hunt: a chain of steps that each ask for a number of items, which drop in battles. Claiming the
/// reward of a step starts the next one, sometimes after a wait. The chain starts again every seven days. <see
/// cref="HuntProgress"/> stores how far the player is.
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

    static DateTime Now => TrustedTime.Instance.Now;

    public static bool IsUnlocked => ProtectedData.Get(SaveKeys.CampaignLevel) >= MinPlayerLevel;

    /// <summary>Starts a new week if necessary. Call this before reading or changing the hunt.</summary>
    internal static void BeginWeekIfDue()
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
        if (MiniEvents.FindRunNumber(MiniEvent.Drones) is not { } run || ProtectedData.Get(RunKey) == run)
            return;
        ProtectedData.Set(RunKey, run);
        UnclaimedRewards.Add(Claim());
        HuntProgress.StartNewHunt();
    }

    public static WeeklyHuntStep GetStep(int number) =>
        Assets.LoadShared<List<WeeklyHuntStep>>("Quests/WeeklyHunt")![number - 1];

    /// <summary>Number of the current step, from 1. Stays at the last step if the player is past it.</summary>
    public static int StepNumber => IsPastLastStep ? HuntProgress.StepCount : HuntProgress.Step;

    /// <summary>
    /// Whether the player has no step left this week, because the drone event has ended. Example: a player is at step
    /// 14 of 20 when the event ends, and the chain has only 12 steps again. If all items for step 14 are there, it can
    /// still be claimed. If not, the player is past the last step.
    /// </summary>
    static bool IsPastLastStep =>
        HuntProgress.Step > HuntProgress.StepCount && HuntProgress.Items < GetStep(HuntProgress.Step).TargetItems;

    public static WeeklyHuntStep CurrentStep => GetStep(StepNumber);

    public static int CollectedItems => Math.Min(HuntProgress.Items, CurrentStep.TargetItems);

    /// <summary>
    /// Time until the player can go on, at the current step or in the next week. Zero if there is no wait.
    /// </summary>
    public static TimeSpan TimeUntilStepUnlocks
    {
        get
        {
            DateTime unlockTime = IsPastLastStep ? HuntProgress.End : HuntProgress.StepUnlockTime;
            TimeSpan left = unlockTime - Now;
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    /// <summary>Time until the chain starts again. Items collected for an unfinished step are lost then.</summary>
    public static TimeSpan TimeUntilRestart => HuntProgress.End - Now;

    public static string RestartTimeText => Localize("time_ends_in", EventTime.FormatTimeLeft(TimeUntilRestart));

    /// <summary>Whether the player has progress to lose at the end of the week.</summary>
    public static bool HasProgressToLose => StepNumber > 1 || CollectedItems > 0;

    public static bool IsHunting => IsUnlocked && TimeUntilStepUnlocks == TimeSpan.Zero;

    /// <summary>Returns whether items drop in this mode, even if only after the current wait.</summary>
    public static bool CanDropIn(BattleMode mode) => IsUnlocked && mode.DropRules.DropsQuestItems;

    /// <summary>
    /// Returns whether items drop in this mode now. The drone event skips the waits between the steps.
    /// </summary>
    public static bool DropsNowIn(BattleMode mode) => CanDropIn(mode) && (IsHunting || HuntProgress.IsDroneEvent);

    public static bool CanClaim => IsHunting && !IsPastLastStep && CollectedItems >= CurrentStep.TargetItems;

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
            return Localize($"hunt_item_{ItemKind}");
        }
    }

    /// <summary>Counts an item that was picked up in a battle.</summary>
    public static void CountCollectedItem()
    {
        BeginWeekIfDue();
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
        HuntProgress.MoveToNextStep();
        BattlePassManager.AddExperience(BattlePassExperiencePerStep);
        ClanPoints.Earn(ClanPointSource.WeeklyHunt, ClanPointsPerTicket * GetStep(step).DroneTickets);
        AnalyticsManager.Instance.ReportHuntStepDone(step);
        RewardList rewards = new();
        bool isDoubled = RollDoubleReward(step);
        Pay(step, TransactionSource.WeekyQuest, rewards);
        if (isDoubled)
            Pay(step, TransactionSource.WeekyQuestX2, rewards);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogHuntReward(step, isDoubled, rewards.BindingToken);
        return rewards;
    }

    /// <summary>
    /// Draws whether the step pays twice. Only players without a VIP level have this chance, in a random half of the
    /// first steps. The operator sets how likely it is there.
    /// </summary>
    static bool RollDoubleReward(int step) =>
        VipStatus.Level < 1
        && step <= LastDoubledStep
        && GameRandom.RollChance(50)
        && GameRandom.RollChance(OperatorSettings.DoubledHuntPercent);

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
}
