namespace Vantorix.Game;

/// <summary>One step of the weekly hunt.</summary>
public sealed class WeeklyQuest
{
    /// <summary>The first ten also name the item of a week each.</summary>
    public string questName = "";

    public int questID, target;

    /// <summary>Drone tickets, and gold, crystals or pieces of a skin.</summary>
    public int reward1, reward2;
}

/// <summary>
/// The weekly hunt: a chain of steps, each of which asks for a number of items that fall in battles. After a claim the next
/// step opens with a wait, and the chain begins anew every seven days.
/// </summary>
public static class WeeklyQuestManager
{
    public const int FirstLevel = 11;
    public const int VipWithoutWaits = 12;
    const int FirstCrystalStep = 10, LastDoubledStep = 6, ClanPointsEach = 200, PassExperience = 50, EventCoinsEach = 20;

    public static List<WeeklyQuest> listWeeklyQuest => Assets.Data<List<WeeklyQuest>>("01 FendrelJson/WeekyQuest")!;

    static DateTime Now => TrustedTime.Instance.Now;

    static int Step => Math.Min(ItemManager.GetCurrentWeeklyQuest(), listWeeklyQuest.Count);

    /// <summary>From 1.</summary>
    public static int Number => IsOver ? ItemManager.MAX_QUEST_WEEKLY : Step;

    /// <summary>The chain was longer while an event ran. What was passed then is not paid again, but what was finished in time is still to be had.</summary>
    static bool IsOver => Step > ItemManager.MAX_QUEST_WEEKLY && ItemManager.GetItemWeeklyQuest() < listWeeklyQuest[Step - 1].target;

    /// <summary>Whoever asks about the hunt or hunts is in the present week.</summary>
    internal static void BeginWeek()
    {
        if (!IsOpen)
            return;
        ItemManager.UpdateTimeWeeklyQuest();
        BeginForDrones();
    }

    /// <summary>The chain begins anew with Drone force: nobody waits out his week while items fall twice as often.</summary>
    static void BeginForDrones()
    {
        const string RunKey = "HuntOfDrones";
        if (MiniEvents.RunOf(MiniEvent.DRONE_FORCE) is not { } run || DecodeData.Get(RunKey) == run)
            return;
        DecodeData.Set(RunKey, run);
        EarnedBefore.Add(Claim());
        ItemManager.ResetNowWeeklyQuest();
    }

    public static WeeklyQuest Current => listWeeklyQuest[Number - 1];

    public static int Items => Math.Min(ItemManager.GetItemWeeklyQuest(), Current.target);

    public static bool IsOpen => DecodeData.Get(GAMESTATE.LEVEL) >= FirstLevel;

    /// <summary>Until the step opens; zero once it has.</summary>
    public static TimeSpan Wait => (IsOver ? ItemManager.timeRemainQuest : ItemManager.ReadTimestamp(GAMESTATE.WAIT_WEEKLYQUEST, Now)) - Now is var left && left > TimeSpan.Zero ? left : TimeSpan.Zero;

    /// <summary>Until the chain begins anew, and what was gathered for its open step is gone.</summary>
    public static TimeSpan Left => ItemManager.timeRemainQuest - Now;

    public static string Ends => Say("txt_end_in", EventTime.Text(Left));

    /// <summary>There is something to lose by the end of the week.</summary>
    public static bool HasBegun => Number > 1 || Items > 0;

    public static bool IsHunting => IsOpen && Wait == TimeSpan.Zero;

    /// <summary>Modes in which no items fall.</summary>
    static readonly GamePlayMode[] Without =
    [
        GamePlayMode.HellMode, GamePlayMode.UniverseX, GamePlayMode.Guardian, GamePlayMode.PVP, GamePlayMode.Survival, GamePlayMode.BossWorld,
    ];

    /// <summary>Only Drone force brings items there.</summary>
    static readonly GamePlayMode[] Planets = [GamePlayMode.Terra, GamePlayMode.Biotox, GamePlayMode.Hydron, GamePlayMode.Void, GamePlayMode.Hellion];

    /// <summary>Items fall there, be it only after the wait.</summary>
    public static bool IsPartOf(GamePlayMode mode) => IsOpen && !Without.Contains(mode) && (!Planets.Contains(mode) || ItemManager.CheckMiniEvent(MiniEvent.DRONE_FORCE));

    public static bool DropsIn(GamePlayMode mode) => IsPartOf(mode) && (IsHunting || ItemManager.CheckMiniEvent(MiniEvent.DRONE_FORCE));

    public static bool CanClaim => IsHunting && !IsOver && Items >= Current.target;

    static string Kind => ItemManager.CheckMiniEvent(MiniEvent.DRONE_FORCE) ? "drone" : ItemManager.isCurrentEvent ? "event" : $"{Math.Clamp(ItemManager.GetCurrentWeek(), 1, 10):00}";

    public static Sprite? ItemPicture => Sprite.Load("pickups/quest-" + Kind);

    public static string ItemName => Say(Kind switch
    {
        "drone" => "hunt_item_drone",
        "event" => "hunt_item_event",
        _ => listWeeklyQuest[Math.Clamp(ItemManager.GetCurrentWeek(), 1, 10) - 1].questName,
    });

    /// <summary>An item was picked up in a battle.</summary>
    public static void Collect()
    {
        BeginWeek();
        AchievementManager.collectQuestItem++;
        ItemManager.AddItemWeeklyQuest(1);
        if (ItemManager.CheckMiniEvent(MiniEvent.DRONE_FORCE))
            ItemManager.AddItemWeeklyQuestEvent(1);
    }

    /// <summary>Two steps pay pieces of the week's skin, of which there is no plain prize.</summary>
    static bool PaysSkin(int step) => step is 12 or 20;

    public static Prize[] PrizesOf(int step)
    {
        WeeklyQuest quest = listWeeklyQuest[step - 1];
        Prize second = PaysSkin(step) ? MatrixPieces.PrizeOf(OnlineQuestManager.GetSkinCanClaim(), quest.reward2)
            : new(step < FirstCrystalStep ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL, quest.reward2);
        return [new(TypeRewardAll.TICKET_MINISHIP, quest.reward1), second];
    }

    /// <summary>Pays the step and opens the next one; nothing where there is none to claim.</summary>
    public static RewardList? Claim()
    {
        if (!CanClaim)
            return null;
        int step = Number;
        ItemManager.ResetItemWeeklyQuest();
        MoveOn(step);
        BattlePassManager.AddBattlePassEXP(PassExperience);
        GameRequests.Instance.ContributeClanPoint(ClanPointSupply.WeeklyQuest, ClanPointsEach * listWeeklyQuest[step - 1].reward1);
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

    /// <summary>For who has no VIP level, about every second of the small steps.</summary>
    static bool CanDouble(int step) => ItemManager.vip < 1 && step <= LastDoubledStep && Rng.Chance(50);

    static void Pay(int step, TransactionSource source, RewardList rewards)
    {
        Prize[] prizes = PrizesOf(step);
        int tickets = prizes[0].Amount;
        ItemManager.AddTicketMiniship(tickets, true, rewards.BindingToken, source);
        rewards.Show(TypeRewardAll.TICKET_MINISHIP, tickets);
        if (PaysSkin(step))
            MatrixPieces.Add(OnlineQuestManager.GetSkinCanClaim(), prizes[1].Amount, rewards);
        else
            rewards.Grant(prizes[1].Id, prizes[1].Amount, source);
        EventBonus.AddTo(rewards, tickets * EventCoinsEach, source);
    }

    /// <summary>
    /// Each step has a wait of its own that runs from its opening: who is quick waits for the rest of it. After the last step the
    /// chain rests until the week is over. High VIP levels never wait.
    /// </summary>
    static void MoveOn(int step)
    {
        DateTime now = Now, free = ItemManager.ReadTimestamp(GAMESTATE.COUNTDOWN_WEEKLYQUEST, now);
        bool waits = DecodeData.Get(GAMESTATE.VIP) < VipWithoutWaits;
        if (step >= ItemManager.MAX_QUEST_WEEKLY)
        {
            ItemManager.ResetCurrentWeeklyQuest();
            if (waits)
                ItemManager.WriteTimestamp(GAMESTATE.WAIT_WEEKLYQUEST, ItemManager.timeRemainQuest);
            else
                ItemManager.ResetNowWeeklyQuest();
            return;
        }
        DateTime opens = waits && free > now ? free : now;
        ItemManager.AddCurrentWeeklyQuest();
        ItemManager.WriteTimestamp(GAMESTATE.WAIT_WEEKLYQUEST, opens);
        ItemManager.WriteTimestamp(GAMESTATE.COUNTDOWN_WEEKLYQUEST, waits ? opens.AddSeconds(ItemManager.WaitOfQuest(step + 1)) : now);
    }
}
