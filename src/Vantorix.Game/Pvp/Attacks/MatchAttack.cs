using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// An attack that an opponent's ship sends to the player's field. Ships owe it to their match skill, which comes with
/// their third or fifth skin. Skills are therefore numbered like the skins: 3 or 5, and 0 for none.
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
        static traps => traps.StartFreezingAttacks()
    );

    static readonly MatchAttack Rockets = new TrapAttack("hazards/rocket", [TrapType.TrapRocket], Seconds: 7);

    /// <summary>Attacks of the third skins, by ship.</summary>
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
    /// <param name="isUnrestricted">Whether the match has no protected time between two attacks.</param>
    public abstract IEnumerator Run(bool isEvolved, bool isUnrestricted);

    /// <summary>Keys of the texts that describe the attack.</summary>
    public virtual IEnumerable<string> DescriptionKeys => [];

    /// <summary>Whether the attack hits nobody directly, so that it need not wait until the field is free.</summary>
    public virtual bool CanOverlap => false;

    /// <summary>Returns null if the ship has no match skill, or one that does not attack.</summary>
    public static MatchAttack? Find(int ship, int skill) =>
        skill switch
        {
            3 => ThirdSkinAttacks.GetValueOrDefault(ship).Attack,
            5 => SkinAttack.All.ElementAtOrDefault(ship - 1),
            _ => null,
        };

    /// <summary>
    /// Whether the skill attacks nobody, but supports its own pilot and the partner. Only the fifth skin of ship 10 has
    /// such a skill.
    /// </summary>
    public static bool IsSupportSkill(int ship, int skill) => (ship, skill) == (10, 5);

    /// <summary>Returns the seconds between two attacks.</summary>
    public static float GetInterval(int ship, int skill) =>
        skill == 3 ? ThirdSkinAttacks.GetValueOrDefault(ship).Interval : FifthSkinInterval;

    /// <summary>
    /// Returns the seconds before the first attack; only ship 1 has such a delay. It is derived from the match
    /// and the seat, so that all clients get the same value.
    /// </summary>
    public static float GetFirstDelay(int ship, int skill, string match, int seat)
    {
        if (ship != 1 || skill != 5)
            return 0;
        // Any large prime number works.
        const int SeatFactor = 7919;
        int hash = seat * SeatFactor + match.Sum(static letter => letter);
        return MinFirstDelay + hash % (MaxFirstDelay - MinFirstDelay);
    }
}

/// <summary>Traps that also occur in other battles. If there are several, they come one after the other.</summary>
/// <param name="Seconds">How long each trap keeps the field busy.</param>
sealed record TrapAttack(string Icon, TrapType[] Kinds, float Seconds) : MatchAttack(Icon)
{
    public override IEnumerable<string> DescriptionKeys => Kinds.Select(static kind => $"attack_{kind}");

    public override IEnumerator Run(bool isEvolved, bool isUnrestricted)
    {
        foreach (TrapType kind in Kinds)
        {
            TrapManager.Instance?.Send(kind);
            yield return Wait.Seconds(Seconds);
        }
    }
}

/// <summary>Two attacks, one directly after the other.</summary>
sealed record CombinedAttack(MatchAttack First, MatchAttack Second) : MatchAttack(First.Icon)
{
    public override IEnumerable<string> DescriptionKeys => First.DescriptionKeys.Concat(Second.DescriptionKeys);

    public override IEnumerator Run(bool isEvolved, bool isUnrestricted)
    {
        yield return First.Run(isEvolved, isUnrestricted);
        yield return Second.Run(isEvolved, isUnrestricted);
    }
}

/// <summary>The skill that supports its own pilot: a power-up falls in front of the ship.</summary>
sealed record PowerUpDrop() : MatchAttack("pickups/power-up")
{
    const float DropSeconds = 2;

    public override bool CanOverlap => true;

    public static void Drop(params Vector2[] places)
    {
        foreach (Vector2 place in places)
            Pools.Spawn<Pickup>("Bonus", place).SetType(Pickup.PowerUp);
        BattleManager.Instance.ExpertItems.ShowIcon(new(0, 2), ExpertItemId.Scavenger, 0.6f, null);
    }

    public override IEnumerator Run(bool isEvolved, bool isUnrestricted)
    {
        Drop(new Vector2(0, 2));
        yield return Wait.Seconds(DropSeconds);
    }
}

/// <summary>An attack that strengthens the enemies on the player's field.</summary>
/// <param name="Name">The end of the key of its description.</param>
/// <param name="StartEffect">Starts the effect.</param>
sealed record EnemyBoostAttack(string Icon, string Name, Action<TrapManager> StartEffect) : MatchAttack(Icon)
{
    public override IEnumerable<string> DescriptionKeys => [$"attack_{Name}"];

    public override bool CanOverlap => true;

    /// <summary>Returns the attack of a super wing; null for wings without one.</summary>
    public static EnemyBoostAttack? FindByWing(int wing)
    {
        string picture = $"wings/wing-{wing:00}";
        return wing switch
        {
            SuperWing.Zorvane => new(picture, "Shields", static traps => traps.StartEnemyShields(5)),
            SuperWing.Bulwark => new(picture, "Shields", static traps => traps.StartEnemyShields(8)),
            SuperWing.Cypher or SuperWing.Titan => new(picture, "Bombs", static traps => traps.StartBombBullets()),
            SuperWing.Nightmare => new(picture, "Mist", static _ => Pools.Spawn("Attacks/Mist")),
            _ => null,
        };
    }

    public override IEnumerator Run(bool isEvolved, bool isUnrestricted)
    {
        if (TrapManager.Instance is { } traps)
            StartEffect(traps);
        yield break;
    }
}
