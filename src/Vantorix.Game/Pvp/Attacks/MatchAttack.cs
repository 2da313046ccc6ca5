using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// An attack that an opponent sends to the player's field. Most attacks come from ships, which repeat them as long as
/// they have the right <see cref="MatchSkill"/>.
/// </summary>
/// <param name="Icon">Shown at the sender's panel when the attack begins.</param>
abstract record MatchAttack(string Icon)
{
    /// <summary>A kind of attack, and the seconds between two of them.</summary>
    readonly record struct RepeatedAttack(MatchAttack? Attack, float Interval);

    const float MinFirstDelay = 15;
    const float MaxFirstDelay = 60;

    static readonly MatchAttack Freeze = new EnemyBoostAttack(
        "hazards/ice-comet",
        "Frozen",
        static traps => traps.StartFrostEnemies()
    );

    static readonly MatchAttack Rockets = new TrapAttack("hazards/rocket", [TrapType.TrapRocket], Seconds: 7);

    /// <summary>Attacks of the third skins, by ship. The icons show what each trap does.</summary>
    static readonly Dictionary<int, RepeatedAttack> ThirdSkinAttacks = new()
    {
        [2] = new(new TrapAttack("hazards/dynamite", [TrapType.TrapExploseArena], Seconds: 6), Interval: 60),
        [3] = new(Rockets, Interval: 80),
        [4] = new(new TrapAttack("hazards/gift-drone", [TrapType.TrapGift], Seconds: 14), Interval: 80),
        [5] = new(new TrapAttack("icons/state-poison", [TrapType.TrapPoisonArena], Seconds: 8), Interval: 40),
        [6] = new(new TrapAttack("hazards/wall-post", [TrapType.TrapWallArena], Seconds: 18), Interval: 100),
        [7] = new(Freeze, Interval: 60),
        [8] = new(new TrapAttack("hazards/totem", [TrapType.TrapTotemArena], Seconds: 19), Interval: 90),
        [9] = new(new TrapAttack("icons/skill-super-laser", [TrapType.TrapLaserArena], Seconds: 9), Interval: 110),
        [10] = new(new TrapAttack("hazards/ghost", [TrapType.TrapGhostFly], Seconds: 22), Interval: 110),
        [11] = new(new CombinedAttack(Rockets, Freeze), Interval: 120),
        [12] = new(
            new TrapAttack("hazards/totem", [TrapType.TrapExploseArena, TrapType.TrapTotemArena], Seconds: 19),
            Interval: 120
        ),
        [13] = new(
            new TrapAttack("hazards/gift-drone", [TrapType.TrapGift, TrapType.TrapWallArena], Seconds: 18),
            Interval: 120
        ),
    };

    /// <summary>Seconds between two attacks of a fifth skin.</summary>
    const float FifthSkinInterval = 70;

    /// <summary>Runs the attack. Ends once the field is free for the next one.</summary>
    /// <param name="isEvolved">Whether the attacking ship has evolved, which makes some attacks stronger.</param>
    /// <param name="isUnprotected">Whether the match has no protected time between two attacks.</param>
    public abstract IEnumerator Run(bool isEvolved, bool isUnprotected);

    /// <summary>Keys of the texts that describe the attack.</summary>
    public virtual IEnumerable<string> DescriptionKeys => [];

    /// <summary>Whether the attack hits nobody directly, so that it need not wait until the field is free.</summary>
    public virtual bool CanOverlap => false;

    /// <summary>Returns null if the ship has no match skill, or one that does not attack.</summary>
    public static MatchAttack? Find(int ship, int skill) =>
        skill switch
        {
            MatchSkill.OfThirdSkin => ThirdSkinAttacks.GetValueOrDefault(ship).Attack,
            MatchSkill.OfFifthSkin => SkinAttack.All.ElementAtOrDefault(ship - 1),
            _ => null,
        };

    /// <summary>Returns the seconds between two attacks.</summary>
    public static float GetInterval(int ship, int skill) =>
        skill == MatchSkill.OfThirdSkin ? ThirdSkinAttacks.GetValueOrDefault(ship).Interval : FifthSkinInterval;

    /// <summary>
    /// Returns the seconds before the first attack. Only ship 1 with its fifth skin has such a delay. It is
    /// derived from the match and the seat, so that all clients get the same value.
    /// </summary>
    public static float GetFirstDelay(int ship, int skill, string match, int seat)
    {
        bool hasDelay = ship == 1 && skill == MatchSkill.OfFifthSkin;
        if (!hasDelay)
            return 0;
        // Any large prime number works.
        const int SeatFactor = 7919;
        int hash = seat * SeatFactor + match.Sum(static letter => letter);
        return MinFirstDelay + hash % (MaxFirstDelay - MinFirstDelay);
    }
}
