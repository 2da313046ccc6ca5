namespace Vantorix.Game;

/// <summary>
/// The stone event, in which players collect stones of ten kinds. Each complete kind pays item pieces. Each half of the
/// kinds unlocks a pair of wings, and all of them unlock a pilot and upgrades for these wings.
/// </summary>
static class StoneEvent
{
    public const int Kinds = 10;
    const int Half = Kinds / 2;
    const int WingCost = 200;
    const int PilotCost = 200;

    static readonly int[] Targets = [4, 7, 10, 15, 20, 20, 25, 25, 30, 30];
    static readonly int[] StarCosts = [100, 200, 300];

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

        public int Complete => Enumerable.Range(First, RequiredKinds).Count(IsComplete);

        public bool IsOpen => Complete == RequiredKinds;
    }

    /// <summary>Wings that the player owns are replaced by an upgrade for them.</summary>
    public static IReadOnlyList<Offer> Offers =>
        [NextWingOffer(12, 1, Half), NextWingOffer(13, Half + 1, Kinds), Pilot];

    static Offer NextWingOffer(int wing, int first, int last) =>
        ItemManager.GetSuperWing(wing) == 1 ? Star(wing) : Wing(wing, first, last);

    static TypeRewardAll IdOfWing(int wing) => Enum.Parse<TypeRewardAll>("SUPER_WING_" + wing);

    static Offer Wing(int wing, int first, int last) =>
        new(
            first,
            last,
            () => new Prize(IdOfWing(wing), 1),
            WingCost,
            Count: default,
            IsUsedUp: false,
            Give: rewards =>
            {
                rewards.Grant(IdOfWing(wing), 1, PaymentPurpose.StoneEvent.Source);
                ItemManager.SetSuperWingUsing(wing);
            }
        );

    static Offer Pilot =>
        new(
            1,
            Kinds,
            PrizeOfPilot,
            PilotCost,
            Count: default,
            IsUsedUp: Rewards.Owned(PrizeOfPilot().Id) > 0,
            Give: static rewards => rewards.Grant(PrizeOfPilot().Id, 1, PaymentPurpose.StoneEvent.Source)
        );

    static Prize PrizeOfPilot() => SalePilots.PrizeOf(GAMESTATE.NameOf(MiniEvent.INFINITY_STONE), 1);

    static Offer Star(int wing)
    {
        int stars = ItemManager.GetSuperWingStar(wing);
        return new(
            1,
            Kinds,
            () => new Prize(IdOfWing(wing), 1),
            StarCosts[Math.Min(stars, StarCosts.Length - 1)],
            Count: (stars, StarCosts.Length),
            IsUsedUp: stars >= StarCosts.Length,
            Give: _ => ItemManager.AddSuperWingStar(wing),
            Mark: "icons/star"
        )
        {
            EffectText = Localize("msg_increase_super_time", ItemManager.SecondsPerWingStar),
        };
    }

    static string ClaimedKey(int kind) =>
        SaveKeys.MSTONE_QUEST_DONE + GAMESTATE.NameOf(MiniEvent.INFINITY_STONE) + kind;

    /// <summary>Returns the number of stones that a kind needs. Kinds are numbered from 1.</summary>
    public static int TargetOf(int kind) => Targets[kind - 1];

    public static int Gathered(int kind) => Math.Min(ItemManager.GetMiniEventStone(kind), TargetOf(kind));

    public static bool IsComplete(int kind) => Gathered(kind) == TargetOf(kind);

    /// <summary>
    /// Returns whether the event still needs stones of this kind, once the kinds of the player's own ships are
    /// complete. Only then do stones drop that are useless for these ships.
    /// </summary>
    public static bool NeedsStones(int kind) =>
        ItemManager.CheckMiniEvent(MiniEvent.INFINITY_STONE)
        && !IsComplete(kind)
        && Enumerable.Range(1, Kinds).All(static ship => !Ships.IsOwned(ship) || IsComplete(ship));

    public static bool IsClaimed(int kind) => DecodeData.Get(ClaimedKey(kind)) == 1;

    public static bool CanClaim(int kind) => IsComplete(kind) && !IsClaimed(kind);

    public static RewardList? Claim(int kind)
    {
        if (!CanClaim(kind))
            return null;
        DecodeData.Set(ClaimedKey(kind), 1);
        (string pieces, int items) = KindRewards[kind - 1];
        return PackGoods
            .Parse(string.Join(' ', Enumerable.Repeat(pieces + " 1", items)))
            .Grant(MGUtils.NewId_FromRandomLong(), PaymentPurpose.StoneEvent.Source);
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

    public static int CompleteKinds => Enumerable.Range(1, Kinds).Count(IsComplete);

    public static bool IsDone => Enumerable.Range(1, Kinds).All(IsClaimed);

    public static bool HasNews => Enumerable.Range(1, Kinds).Any(CanClaim);
}
