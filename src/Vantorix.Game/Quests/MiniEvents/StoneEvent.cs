namespace Vantorix.Game;

/// <summary>
/// The stone event, in which players collect ten kinds of stones. For each complete kind they get item pieces. The
/// first five kinds unlock the offer of a pair of wings, and the other five that of another pair. All ten unlock a
/// pilot and upgrades for these wings.
/// </summary>
static class StoneEvent
{
    public const int KindCount = 10;

    static readonly int[] StonesPerKind = [4, 7, 10, 15, 20, 20, 25, 25, 30, 30];

    static readonly PackItem[] KindRewards =
    [
        new("B_PIECES", 1),
        new("EXPERT_PIECES", 1),
        new("A_PIECES", 1),
        new("EXPERT_PIECES", 2),
        new("B_PIECES", 2),
        new("S_PIECES", 2),
        new("EXPERT_PIECES", 3),
        new("B_PIECES", 3),
        new("A_PIECES", 3),
        new("S_PIECES", 3),
    ];

    const int LastKindOfFirstHalf = KindCount / 2;

    /// <summary>Number of the pair of wings that the first five kinds of stones unlock.</summary>
    const int FirstHalfWing = 12;
    const int SecondHalfWing = 13;

    // All prices are in crystals.
    const int WingPrice = 200;
    const int PilotPrice = 200;

    /// <summary>Prices of the upgrades of a pair of wings. Each upgrade adds a star.</summary>
    static readonly int[] WingStarPrices = [100, 200, 300];

    /// <summary>The numbers of all kinds. They start at 1.</summary>
    static IEnumerable<int> Kinds => Enumerable.Range(1, KindCount);

    public static int CompleteKindCount => Kinds.Count(IsComplete);

    public static bool HasClaimedEverything => Kinds.All(IsClaimed);

    public static bool HasNews => Kinds.Any(CanClaim);

    public static int GetNeededStones(int kind) => StonesPerKind[kind - 1];

    public static int GetGatheredStones(int kind) => Math.Min(StoneStock.GetEventStones(kind), GetNeededStones(kind));

    public static bool IsComplete(int kind) => GetGatheredStones(kind) == GetNeededStones(kind);

    /// <summary>
    /// Whether to drop stones of this kind for the event, although the player has no ship that uses them. The kinds
    /// that the player's ships use must be complete first.
    /// </summary>
    public static bool NeedsStones(int kind)
    {
        if (!StoneStock.IsMiniEventRunning(MiniEvent.InfinityStone) || IsComplete(kind))
            return false;
        IEnumerable<int> usedKinds = Kinds.Where(StoneStock.IsUsedByOwnedShip);
        return usedKinds.All(IsComplete);
    }

    /// <summary>Returns the reward for a complete kind.</summary>
    public static PackItem GetReward(int kind) => KindRewards[kind - 1];

    public static bool IsClaimed(int kind) => ProtectedData.Get(GetClaimedKey(kind)) == 1;

    public static bool CanClaim(int kind) => IsComplete(kind) && !IsClaimed(kind);

    public static RewardList? Claim(int kind)
    {
        if (!CanClaim(kind))
            return null;
        ProtectedData.Set(GetClaimedKey(kind), 1);
        PackItem reward = GetReward(kind);
        // Grant the pieces one by one, so that each can be for another item.
        IEnumerable<PackItem> singlePieces = Enumerable.Repeat(reward with { Amount = 1 }, reward.Amount);
        return new PackContents("", [.. singlePieces]).Grant(BindingTokens.Create(), PaymentPurpose.StoneEvent.Source);
    }

    static string GetClaimedKey(int kind) =>
        SaveKeys.StoneEventQuestsDone + EventRuns.GetMiniEventName(MiniEvent.InfinityStone) + kind;

    /// <summary>
    /// An offer for crystals. It is unlocked when all kinds of stones from First to Last are complete.
    /// </summary>
    public sealed record Offer(int First, int Last, Prize Prize, int Crystals, Action<RewardList> Give)
    {
        /// <summary>Number of purchases and their limit; (0, 0) for offers without a counter.</summary>
        public (int Bought, int Limit) Count { get; init; }

        public bool IsUsedUp { get; init; }

        /// <summary>Sprite of a small icon next to the prize.</summary>
        public string MarkSprite { get; init; } = "";

        /// <summary>What an upgrade does. Empty for other offers.</summary>
        public string EffectText { get; init; } = "";

        /// <summary>Whether the offer improves something that the player owns already.</summary>
        public bool IsUpgrade => EffectText != "";

        public int RequiredKinds => Last - First + 1;

        public int CompletedRequiredKinds => Enumerable.Range(First, RequiredKinds).Count(IsComplete);

        public bool IsOpen => CompletedRequiredKinds == RequiredKinds;
    }

    public static IReadOnlyList<Offer> Offers =>
        [
            CreateWingOrStarOffer(FirstHalfWing, 1, LastKindOfFirstHalf),
            CreateWingOrStarOffer(SecondHalfWing, LastKindOfFirstHalf + 1, KindCount),
            PilotOffer,
        ];

    /// <summary>Buys an offer. Tells the player if crystals are missing.</summary>
    public static RewardList? Buy(Offer offer)
    {
        if (!offer.IsOpen || offer.IsUsedUp)
            return null;
        if (Purchase.TryPay(new Price(Crystals: offer.Crystals), PaymentPurpose.StoneEvent) is not { } token)
            return null;
        RewardList rewards = new(token);
        offer.Give(rewards);
        return rewards;
    }

    /// <summary>Once the player owns the wings, an upgrade for them takes their place.</summary>
    static Offer CreateWingOrStarOffer(int wing, int firstKind, int lastKind)
    {
        bool ownsWing = PlayerHangar.IsWingOwned(wing);
        return ownsWing ? CreateWingStarOffer(wing) : CreateWingOffer(wing, firstKind, lastKind);
    }

    static Offer CreateWingOffer(int wing, int firstKind, int lastKind) =>
        new(
            firstKind,
            lastKind,
            new Prize(GetWingReward(wing), 1),
            WingPrice,
            Give: rewards =>
            {
                rewards.Grant(GetWingReward(wing), 1, PaymentPurpose.StoneEvent.Source);
                EquippedLooks.SetWing(wing);
            }
        );

    static Offer CreateWingStarOffer(int wing)
    {
        int stars = PlayerHangar.GetWingStars(wing);
        int maxStars = WingStarPrices.Length;
        return new(
            First: 1,
            Last: KindCount,
            new Prize(GetWingReward(wing), 1),
            WingStarPrices[Math.Min(stars, maxStars - 1)],
            Give: _ => PlayerHangar.AddWingStar(wing)
        )
        {
            Count = (stars, maxStars),
            IsUsedUp = stars >= maxStars,
            MarkSprite = "icons/star",
            EffectText = Localize("msg_increase_super_time", PlayerHangar.SuperSecondsPerWingStar),
        };
    }

    static RewardType GetWingReward(int wing) => NumberedRewards.FindWings(wing);

    static Offer PilotOffer
    {
        get
        {
            Prize pilot = EventPilots.GetPrize(EventRuns.GetMiniEventName(MiniEvent.InfinityStone), slot: 1);
            return new(
                First: 1,
                Last: KindCount,
                pilot,
                PilotPrice,
                Give: rewards => rewards.Grant(pilot.Id, 1, PaymentPurpose.StoneEvent.Source)
            )
            {
                IsUsedUp = Rewards.GetOwnedAmount(pilot.Id) > 0,
            };
        }
    }
}
