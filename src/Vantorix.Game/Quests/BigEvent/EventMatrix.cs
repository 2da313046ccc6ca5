namespace Vantorix.Game;

/// <summary>
/// The event's prize board. Each turn lands on a field and adds a point there. A field with enough points pays its
/// prize and starts again. The main prize in the middle is a skin; after twelve misses, the next turn lands on it.
/// </summary>
public static class EventMatrix
{
    public const int Main = 12;
    public const int CostOfOne = 200;
    public const int CostOfTen = 1800;
    internal const int MaxMisses = 12;
    const int StarsOnceOwned = 50;
    const TypeRewardAll Skin = TypeRewardAll.SKIN_SHIP_141;
    const TransactionSource Source = TransactionSource.EventMatrix;

    static readonly Prize[] Prizes =
    [
        new(TypeRewardAll.HEXTECH_KEY_PIECE, 1),
        new(TypeRewardAll.HEXTECH_KEY, 1),
        Stars(5),
        new(TypeRewardAll.NORMAL_CHEST, 1),
        new(TypeRewardAll.EPIC_CHEST, 1),
        Stars(5),
        Stars(10),
        new(TypeRewardAll.HEXTECH_CHEST, 1),
        Stars(40),
        Stars(20),
        new(TypeRewardAll.MYTHICAL_CHEST, 1),
        Stars(30),
        new(Skin, 1),
    ];

    static readonly int[] Needs = [5, 15, 1, 3, 6, 1, 1, 20, 1, 1, 10, 1, 90];

    /// <summary>
    /// Rewards for the number of turns in this event: stars, or points for the main prize while the player does not own
    /// it.
    /// </summary>
    public static readonly (int Turns, int Stars, int Points)[] Stages =
    [
        (20, 50, 0),
        (50, 100, 1),
        (100, 150, 0),
        (200, 200, 3),
        (350, 300, 0),
        (500, 300, 5),
    ];

    static Prize Stars(int amount) => new(TypeRewardAll.SUB_EVENT_COIN, amount);

    public static int Places => Prizes.Length;

    public static bool IsSkinOwned => Rewards.Owned(Skin) > 0;

    public static Prize PrizeOf(int place) => place == Main && IsSkinOwned ? Stars(StarsOnceOwned) : Prizes[place];

    public static int NeedsOf(int place) => place == Main && IsSkinOwned ? 1 : Needs[place];

    public static int Points(int place) => place == Main && IsSkinOwned ? 0 : ItemManager.GetSlotEventProgress(place);

    const string LastEventKey = "EventMatrixRun";

    /// <summary>Name of a past event while its stages are paid; null otherwise.</summary>
    static string? pastEvent;

    static string KeyOf(string name) => name + GAMESTATE.version + (pastEvent ?? GAMESTATE.nameEvent);

    public static int Turns => DecodeData.Get(KeyOf(SaveKeys.BIG_EVENT_MATRIX));

    internal static void CountTurns(int more) =>
        DecodeData.Set(KeyOf(SaveKeys.BIG_EVENT_MATRIX), Turns.AddSaturated(more));

    static int MissCount
    {
        get => DecodeData.Get(KeyOf(SaveKeys.BIG_EVENT_COUNT_MATRIX13));
        set => DecodeData.Set(KeyOf(SaveKeys.BIG_EVENT_COUNT_MATRIX13), value);
    }

    /// <summary>
    /// Plays one turn or ten: takes the price, draws the fields and grants the rewards, all in one step. Returns null
    /// if the player has too few coins.
    /// </summary>
    public static (IReadOnlyList<int> Landings, RewardList Rewards)? Run(bool isTen)
    {
        RewardList rewards = new();
        int price = isTen ? CostOfTen : CostOfOne;
        if (ItemManager.GetEventCoin() < price)
            return null;
        // This normally happens on the home screen, but the player may not go there before the event is over.
        if (TimeEvent.status >= TimeEvent.Running)
            End();
        ItemManager.AddEventCoin(-price, EventCoinSource.Matrix, TransactionSource.Event, rewards.BindingToken);
        int[] landings = new int[isTen ? 10 : 1];
        for (int i = 0; i < landings.Length; i++)
        {
            int place = MissCount >= MaxMisses ? Main : MGDebugHotkey.ForcedBoardPlace ?? Rng.Range(0, Places);
            landings[i] = place;
            MissCount = place == Main ? 0 : MissCount + 1;
            Land(place, rewards);
        }
        CountTurns(landings.Length);
        return (landings, rewards);
    }

    static void Land(int place, RewardList rewards)
    {
        Prize prize = PrizeOf(place);
        int needs = NeedsOf(place);
        ItemManager.AddSlotEventProgress(1, place, Source, rewards.BindingToken);
        if (needs > 1 && Points(place) < needs)
            return;
        ItemManager.ClearSlotEventProgress(place, Source);
        rewards.Grant(prize.Id, prize.Amount, Source);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimBigEventMatrix(place, rewards.BindingToken);
    }

    public static Prize PrizeOfStage(int stage) =>
        Stages[stage].Points > 0 && !IsSkinOwned
            ? Prize.PieceOf(Skin, Stages[stage].Points)
            : Stars(Stages[stage].Stars);

    /// <summary>Returns the reward that <see cref="AddPoints"/> would grant.</summary>
    public static Prize PrizeOfPoints(int points) =>
        IsSkinOwned ? new(TypeRewardAll.RANDOM_EVOLVE_STONE, points) : Prize.PieceOf(Skin, points);

    static string StageKey(int stage) => KeyOf(SaveKeys.BIG_EVENT_STAGE_COLLECTED) + "/" + stage;

    public static bool IsCollected(int stage) => DecodeData.Get(StageKey(stage)) == 1;

    public static bool CanCollect(int stage) => Turns >= Stages[stage].Turns && !IsCollected(stage);

    public static RewardList? Collect(int stage)
    {
        if (!CanCollect(stage))
            return null;
        RewardList rewards = new();
        DecodeData.Set(StageKey(stage), 1);
        Prize prize = PrizeOfStage(stage);
        if (prize.Id == Skin)
            AddPoints(prize.Amount, rewards);
        else
            rewards.Grant(prize.Id, prize.Amount, Source);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimEventMatrixStage(stage, rewards.BindingToken);
        return rewards;
    }

    /// <summary>Pays the unclaimed stages of the last event, because each event counts its own turns.</summary>
    internal static void End()
    {
        string lastEvent = MGEncryptedData.GetString(LastEventKey);
        string currentEvent = TimeEvent.status >= TimeEvent.Running ? GAMESTATE.nameEvent : "";
        if (lastEvent == currentEvent)
            return;
        MGEncryptedData.SetString(LastEventKey, currentEvent);
        if (lastEvent == "")
            return;
        pastEvent = lastEvent;
        for (int stage = 0; stage < Stages.Length; stage++)
            UnclaimedRewards.Add(Collect(stage));
        pastEvent = null;
    }

    /// <summary>
    /// Adds points for the skin. Points that it does not need become evolve stones, as with all pieces.
    /// </summary>
    internal static void AddPoints(int points, RewardList rewards)
    {
        int pointsForSkin = IsSkinOwned ? 0 : Math.Clamp(Needs[Main] - Points(Main), 0, points);
        if (pointsForSkin > 0)
        {
            ItemManager.AddSlotEventProgress(pointsForSkin, Main, Source, rewards.BindingToken);
            if (Points(Main) >= Needs[Main])
                rewards.Grant(Skin, 1, Source);
            else
                rewards.ShowPieces(Skin, pointsForSkin);
        }
        rewards.Grant(TypeRewardAll.RANDOM_EVOLVE_STONE, points - pointsForSkin, Source);
    }
}
