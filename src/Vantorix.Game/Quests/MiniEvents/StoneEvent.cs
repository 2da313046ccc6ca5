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

    /// <summary>Returns how many of the needed stones the player has.</summary>
    public static int GetGatheredStones(int kind) => Math.Min(GetFoundStones(kind), GetNeededStones(kind));

    /// <summary>Returns how many stones of this kind the player has found since the event began.</summary>
    static int GetFoundStones(int kind) => PlayerValues.GetProtected(GetFoundStonesKey(kind));

    public static void AddFoundStones(int kind, int amount) =>
        PlayerValues.SetProtected(GetFoundStonesKey(kind), GetFoundStones(kind).AddSaturated(amount));

    static string GetFoundStonesKey(int kind) =>
        SaveKeys.StoneEventStones + EventRuns.GetMiniEventName(MiniEvent.Stones) + kind;

    public static bool IsComplete(int kind) => GetGatheredStones(kind) == GetNeededStones(kind);

    /// <summary>
    /// Whether to drop stones of this kind for the event, although the player has no ship that uses them. The kinds
    /// that the player's ships use must be complete first.
    /// </summary>
    public static bool NeedsStones(int kind)
    {
        if (!MiniEvents.IsRunning(MiniEvent.Stones) || IsComplete(kind))
            return false;
        IEnumerable<int> usedKinds = Kinds.Where(StoneLottery.IsUsedByOwnedShip);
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
        SaveKeys.StoneEventQuestsDone + EventRuns.GetMiniEventName(MiniEvent.Stones) + kind;

    public static IReadOnlyList<StoneEventOffer> Offers =>
        [
            CreateOfferForWings(FirstHalfWing, 1, LastKindOfFirstHalf),
            CreateOfferForWings(SecondHalfWing, LastKindOfFirstHalf + 1, KindCount),
            PilotOffer,
        ];

    /// <summary>Buys an offer. Tells the player if crystals are missing.</summary>
    public static RewardList? Buy(StoneEventOffer offer)
    {
        if (!offer.IsOpen || offer.IsUsedUp)
            return null;
        if (Purchase.TryPay(new Price(Crystals: offer.Crystals), PaymentPurpose.StoneEvent) is not { } token)
            return null;
        RewardList rewards = new(token);
        offer.Give(rewards);
        return rewards;
    }

    /// <summary>Sells a pair of wings. Once the player owns it, sells upgrades for it instead.</summary>
    static StoneEventOffer CreateOfferForWings(int wing, int firstKind, int lastKind) =>
        PlayerHangar.IsWingOwned(wing) ? CreateUpgradeOffer(wing) : CreatePurchaseOffer(wing, firstKind, lastKind);

    static StoneEventOffer CreatePurchaseOffer(int wing, int firstKind, int lastKind) =>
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

    static StoneEventOffer CreateUpgradeOffer(int wing)
    {
        int stars = PlayerHangar.GetWingStars(wing);
        int maxStars = WingStarPrices.Length;
        return new(
            FirstKind: 1,
            LastKind: KindCount,
            new Prize(GetWingReward(wing), 1),
            WingStarPrices[Math.Min(stars, maxStars - 1)],
            Give: _ => PlayerHangar.AddWingStar(wing)
        )
        {
            Count = (stars, maxStars),
            IsUsedUp = stars >= maxStars,
            SmallIconSprite = "icons/star",
            EffectText = Localize("msg_increase_super_time", PlayerHangar.SuperSecondsPerWingStar),
        };
    }

    static RewardType GetWingReward(int wing) => NumberedRewards.FindWings(wing);

    static StoneEventOffer PilotOffer
    {
        get
        {
            Prize pilot = EventPilots.GetPrize(EventRuns.GetMiniEventName(MiniEvent.Stones), slot: 1);
            return new(
                FirstKind: 1,
                LastKind: KindCount,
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
