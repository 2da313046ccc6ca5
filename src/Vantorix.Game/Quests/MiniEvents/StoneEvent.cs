namespace Vantorix.Game;

/// <summary>
/// The stone event, in which players collect stones of ten kinds. Each complete kind pays item pieces. Each half of the
/// kinds unlocks a pair of wings, and all of them unlock a pilot and upgrades for these wings.
/// </summary>
static class StoneEvent
{
    public const int KindCount = 10;
    const int HalfOfKinds = KindCount / 2;
    const int WingCost = 200;
    const int PilotCost = 200;

    static readonly int[] StonesPerKind = [4, 7, 10, 15, 20, 20, 25, 25, 30, 30];
    static readonly int[] WingStarCosts = [100, 200, 300];

    static readonly (string Pieces, int Items)[] KindRewards =
    [
        ("B_PIECES", 1),
        ("EXPERT_PIECES", 1),
        ("A_PIECES", 1),
        ("EXPERT_PIECES", 2),
        ("B_PIECES", 2),
        ("S_PIECES", 2),
        ("EXPERT_PIECES", 3),
        ("B_PIECES", 3),
        ("A_PIECES", 3),
        ("S_PIECES", 3),
    ];

    /// <summary>Returns the reward for a complete kind. Kinds are numbered from 1.</summary>
    public static PackItem RewardOf(int kind) => new(KindRewards[kind - 1].Pieces, KindRewards[kind - 1].Items);

    /// <summary>An offer for crystals. It is unlocked when all kinds from First to Last are complete.</summary>
    public sealed record Offer(
        int First,
        int Last,
        Func<Prize> Prize,
        int Crystals,
        (int Bought, int Limit) Count,
        bool IsUsedUp,
        Action<RewardList> Give,
        string Mark = ""
    )
    {
        /// <summary>
        /// Describes the effect of an upgrade for something that the player owns. Empty for other offers.
        /// </summary>
        public string EffectText { get; init; } = "";

        public int RequiredKinds => Last - First + 1;

        public int CompletedRequiredKinds => Enumerable.Range(First, RequiredKinds).Count(IsComplete);

        public bool IsOpen => CompletedRequiredKinds == RequiredKinds;
    }

    /// <summary>Wings that the player owns are replaced by an upgrade for them.</summary>
    public static IReadOnlyList<Offer> Offers =>
        [WingOrStarOffer(12, 1, HalfOfKinds), WingOrStarOffer(13, HalfOfKinds + 1, KindCount), PilotOffer];

    static Offer WingOrStarOffer(int wing, int first, int last) =>
        PlayerState.GetWingOwned(wing) == 1 ? WingStarOffer(wing) : WingOffer(wing, first, last);

    static RewardType WingReward(int wing) => Enum.Parse<RewardType>("SUPER_WING_" + wing);

    static Offer WingOffer(int wing, int first, int last) =>
        new(
            first,
            last,
            () => new Prize(WingReward(wing), 1),
            WingCost,
            Count: default,
            IsUsedUp: false,
            Give: rewards =>
            {
                rewards.Grant(WingReward(wing), 1, PaymentPurpose.StoneEvent.Source);
                PlayerState.SetEquippedWing(wing);
            }
        );

    static Offer PilotOffer =>
        new(
            1,
            KindCount,
            PilotPrize,
            PilotCost,
            Count: default,
            IsUsedUp: Rewards.OwnedAmount(PilotPrize().Id) > 0,
            Give: static rewards => rewards.Grant(PilotPrize().Id, 1, PaymentPurpose.StoneEvent.Source)
        );

    static Prize PilotPrize() => EventPilots.PrizeOf(GameState.MiniEventName(MiniEvent.INFINITY_STONE), 1);

    static Offer WingStarOffer(int wing)
    {
        int stars = PlayerState.GetWingStars(wing);
        return new(
            1,
            KindCount,
            () => new Prize(WingReward(wing), 1),
            WingStarCosts[Math.Min(stars, WingStarCosts.Length - 1)],
            Count: (stars, WingStarCosts.Length),
            IsUsedUp: stars >= WingStarCosts.Length,
            Give: _ => PlayerState.AddWingStar(wing),
            Mark: "icons/star"
        )
        {
            EffectText = Localize("msg_increase_super_time", PlayerState.SecondsPerWingStar),
        };
    }

    static string ClaimedKey(int kind) =>
        SaveKeys.StoneEventQuestsDone + GameState.MiniEventName(MiniEvent.INFINITY_STONE) + kind;

    /// <summary>Returns the number of stones that a kind needs. Kinds are numbered from 1.</summary>
    public static int StonesNeededFor(int kind) => StonesPerKind[kind - 1];

    public static int GatheredStones(int kind) =>
        Math.Min(PlayerState.GetStoneEventStones(kind), StonesNeededFor(kind));

    public static bool IsComplete(int kind) => GatheredStones(kind) == StonesNeededFor(kind);

    /// <summary>
    /// Returns whether the event still needs stones of this kind, once the kinds of the player's own ships are
    /// complete. Only then do stones drop that are useless for these ships.
    /// </summary>
    public static bool NeedsStones(int kind) =>
        PlayerState.IsMiniEventRunning(MiniEvent.INFINITY_STONE)
        && !IsComplete(kind)
        && Enumerable.Range(1, KindCount).All(static ship => !Ships.IsOwned(ship) || IsComplete(ship));

    public static bool IsClaimed(int kind) => ProtectedData.Get(ClaimedKey(kind)) == 1;

    public static bool CanClaim(int kind) => IsComplete(kind) && !IsClaimed(kind);

    public static RewardList? Claim(int kind)
    {
        if (!CanClaim(kind))
            return null;
        ProtectedData.Set(ClaimedKey(kind), 1);
        (string pieces, int items) = KindRewards[kind - 1];
        return PackGoods
            .Parse(string.Join(' ', Enumerable.Repeat(pieces + " 1", items)))
            .Grant(GameUtilities.NewActionToken(), PaymentPurpose.StoneEvent.Source);
    }

    /// <summary>Buys an offer. Tells the player if crystals are missing.</summary>
    public static RewardList? Buy(Offer offer)
    {
        if (
            !offer.IsOpen
            || offer.IsUsedUp
            || Purchase.TryPay(new Price(Crystals: offer.Crystals), PaymentPurpose.StoneEvent) is not { } token
        )
            return null;
        RewardList rewards = new(token);
        offer.Give(rewards);
        return rewards;
    }

    public static int CompleteKinds => Enumerable.Range(1, KindCount).Count(IsComplete);

    public static bool HasClaimedEverything => Enumerable.Range(1, KindCount).All(IsClaimed);

    public static bool HasNews => Enumerable.Range(1, KindCount).Any(CanClaim);
}
