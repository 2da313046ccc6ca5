namespace Vantorix.Game;

/// <summary>
/// The event's prize board. A turn costs event coins, lands on one of thirteen places and adds a point there. A place
/// with enough points pays its prize, mostly event tokens, and starts again.
/// <para>
/// The main prize in the middle is a skin. After twelve misses, the next turn lands on it. If the player owns the skin,
/// this place pays tokens instead. The number of turns also brings rewards, in six stages.
/// </para>
/// </summary>
public static class EventPrizeBoard
{
    public const int MainPlace = 12;
    public const int CoinsForOneTurn = 200;
    public const int CoinsForTenTurns = 1800;
    internal const int MissesBeforeMainPrize = 12;
    const int TokensInsteadOfSkin = 50;
    const RewardType MainPrizeSkin = RewardType.Ship14Skin1;
    const TransactionSource Source = TransactionSource.EventMatrix;
    const string LastEventKey = "EventMatrixRun";

    const int PointsForSkin = 90;

    /// <summary>The places of the board. That of the main prize is the last one.</summary>
    static readonly (Prize Prize, int NeededPoints)[] Places =
    [
        (new(RewardType.GoldenKeyPiece, 1), NeededPoints: 5),
        (new(RewardType.GoldenKey, 1), NeededPoints: 15),
        (CreateTokenPrize(5), NeededPoints: 1),
        (new(RewardType.NormalChest, 1), NeededPoints: 3),
        (new(RewardType.EpicChest, 1), NeededPoints: 6),
        (CreateTokenPrize(5), NeededPoints: 1),
        (CreateTokenPrize(10), NeededPoints: 1),
        (new(RewardType.GoldenChest, 1), NeededPoints: 20),
        (CreateTokenPrize(40), NeededPoints: 1),
        (CreateTokenPrize(20), NeededPoints: 1),
        (new(RewardType.MythicalChest, 1), NeededPoints: 10),
        (CreateTokenPrize(30), NeededPoints: 1),
        (new(MainPrizeSkin, 1), NeededPoints: PointsForSkin),
    ];

    /// <summary>
    /// The stages: numbers of turns in this event that bring event tokens. Some bring points for the skin instead,
    /// while the player does not own it.
    /// </summary>
    public static readonly (int Turns, int Tokens, int Points)[] Stages =
    [
        (Turns: 20, Tokens: 50, Points: 0),
        (Turns: 50, Tokens: 100, Points: 1),
        (Turns: 100, Tokens: 150, Points: 0),
        (Turns: 200, Tokens: 200, Points: 3),
        (Turns: 350, Tokens: 300, Points: 0),
        (Turns: 500, Tokens: 300, Points: 5),
    ];

    /// <summary>Returns a prize of event tokens.</summary>
    static Prize CreateTokenPrize(int amount) => new(RewardType.EventToken, amount);

    public static int PlaceCount => Places.Length;

    public static bool IsSkinOwned => Rewards.GetOwnedAmount(MainPrizeSkin) > 0;

    /// <summary>Returns whether this is the main place, which pays tokens because the player owns the skin.</summary>
    static bool PaysTokensInsteadOfSkin(int place) => place == MainPlace && IsSkinOwned;

    public static Prize GetPrize(int place) =>
        PaysTokensInsteadOfSkin(place) ? CreateTokenPrize(TokensInsteadOfSkin) : Places[place].Prize;

    public static int GetNeededPoints(int place) => PaysTokensInsteadOfSkin(place) ? 1 : Places[place].NeededPoints;

    public static int GetPoints(int place) => PaysTokensInsteadOfSkin(place) ? 0 : EventCounters.GetBoardPoints(place);

    /// <summary>Returns a key that belongs to one event, so that the next event starts from zero.</summary>
    static string GetKey(string name, string eventName) => name + EventRuns.BigEventVersion + eventName;

    static int GetTurnCount(string eventName) => ProtectedData.Get(GetKey(SaveKeys.EventBoardTurns, eventName));

    /// <summary>Number of turns in the current event.</summary>
    public static int TurnCount => GetTurnCount(EventRuns.BigEventName);

    internal static void CountTurns(int count) =>
        ProtectedData.Set(GetKey(SaveKeys.EventBoardTurns, EventRuns.BigEventName), TurnCount.AddSaturated(count));

    static int MissesInARow
    {
        get => ProtectedData.Get(GetKey(SaveKeys.EventBoardMissesInARow, EventRuns.BigEventName));
        set => ProtectedData.Set(GetKey(SaveKeys.EventBoardMissesInARow, EventRuns.BigEventName), value);
    }

    /// <summary>
    /// Plays one turn or ten: takes the price, draws the places and grants the rewards, all in one step. Returns null
    /// if the player has too few coins.
    /// </summary>
    public static (IReadOnlyList<int> Landings, RewardList Rewards)? PayAndPlayTurns(bool isTen)
    {
        RewardList rewards = new();
        int price = isTen ? CoinsForTenTurns : CoinsForOneTurn;
        if (EventCounters.GetCoins() < price)
            return null;
        // Normally, the home screen pays the stages of the last event. But the player may not go there during this one.
        if (BigEvent.Status >= BigEventStatus.Running)
            PayPastStages();
        EventCounters.AddCoins(-price, EventCoinSource.Matrix, TransactionSource.Event, rewards.BindingToken);
        int[] landings = new int[isTen ? 10 : 1];
        for (int i = 0; i < landings.Length; i++)
        {
            int place = PickPlace();
            landings[i] = place;
            MissesInARow = place == MainPlace ? 0 : MissesInARow + 1;
            AddPointAndPay(place, rewards);
        }
        CountTurns(landings.Length);
        return (landings, rewards);
    }

    static int PickPlace()
    {
        if (MissesInARow >= MissesBeforeMainPrize)
            return MainPlace;
        return HomeTools.ForcedBoardPlace ?? GameRandom.Range(0, PlaceCount);
    }

    /// <summary>Adds a point to a place. If that is enough, pays its prize.</summary>
    static void AddPointAndPay(int place, RewardList rewards)
    {
        Prize prize = GetPrize(place);
        int neededPoints = GetNeededPoints(place);
        EventCounters.AddBoardPoints(1, place, Source, rewards.BindingToken);
        if (neededPoints > 1 && GetPoints(place) < neededPoints)
            return;
        EventCounters.ResetBoardPoints(place, Source);
        rewards.Grant(prize.Id, prize.Amount, Source);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogEventBoardReward(place, rewards.BindingToken);
    }

    public static Prize GetStagePrize(int stage)
    {
        (_, int tokens, int points) = Stages[stage];
        return points > 0 && !IsSkinOwned ? Prize.CreatePiece(MainPrizeSkin, points) : CreateTokenPrize(tokens);
    }

    /// <summary>Returns the reward that <see cref="AddPoints"/> would grant.</summary>
    public static Prize GetPrizeForPoints(int points) =>
        IsSkinOwned ? new(RewardType.RandomEvolveStone, points) : Prize.CreatePiece(MainPrizeSkin, points);

    static string GetStageKey(int stage, string eventName) =>
        GetKey(SaveKeys.EventBoardStageClaimed, eventName) + "/" + stage;

    public static bool IsStageClaimed(int stage) => IsStageClaimed(stage, EventRuns.BigEventName);

    static bool IsStageClaimed(int stage, string eventName) => ProtectedData.Get(GetStageKey(stage, eventName)) == 1;

    public static bool CanClaimStage(int stage) => CanClaimStage(stage, EventRuns.BigEventName);

    static bool CanClaimStage(int stage, string eventName) =>
        GetTurnCount(eventName) >= Stages[stage].Turns && !IsStageClaimed(stage, eventName);

    public static RewardList? ClaimStage(int stage) => ClaimStage(stage, EventRuns.BigEventName);

    static RewardList? ClaimStage(int stage, string eventName)
    {
        if (!CanClaimStage(stage, eventName))
            return null;
        RewardList rewards = new();
        ProtectedData.Set(GetStageKey(stage, eventName), 1);
        Prize prize = GetStagePrize(stage);
        if (prize.Id == MainPrizeSkin)
            AddPoints(prize.Amount, rewards);
        else
            rewards.Grant(prize.Id, prize.Amount, Source);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogEventBoardStageReward(stage, rewards.BindingToken);
        return rewards;
    }

    /// <summary>Pays the unclaimed stages of the last event, because each event counts its own turns.</summary>
    internal static void PayPastStages()
    {
        string lastEvent = SaveData.GetString(LastEventKey);
        string currentEvent = BigEvent.Status >= BigEventStatus.Running ? EventRuns.BigEventName : "";
        if (lastEvent == currentEvent)
            return;
        SaveData.SetString(LastEventKey, currentEvent);
        if (lastEvent == "")
            return;
        for (int stage = 0; stage < Stages.Length; stage++)
            UnclaimedRewards.Add(ClaimStage(stage, lastEvent));
    }

    /// <summary>
    /// Adds points for the skin. Points that the skin does not need become evolve stones, as with all pieces.
    /// </summary>
    internal static void AddPoints(int points, RewardList rewards)
    {
        int pointsForSkin = IsSkinOwned ? 0 : Math.Clamp(PointsForSkin - GetPoints(MainPlace), 0, points);
        if (pointsForSkin > 0)
        {
            EventCounters.AddBoardPoints(pointsForSkin, MainPlace, Source, rewards.BindingToken);
            if (GetPoints(MainPlace) >= PointsForSkin)
                rewards.Grant(MainPrizeSkin, 1, Source);
            else
                rewards.AddGrantedPieces(MainPrizeSkin, pointsForSkin);
        }
        rewards.Grant(RewardType.RandomEvolveStone, points - pointsForSkin, Source);
    }
}
