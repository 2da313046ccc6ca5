using System.Collections;

namespace Vantorix.Game;

/// <summary>An attack that an opponent's ship sends to the player's field.</summary>
/// <param name="Icon">Shown at the sender's panel when the attack begins.</param>
abstract record MatchAttack(string Icon)
{
    const float MinFirstDelay = 15;
    const float MaxFirstDelay = 60;

    static readonly MatchAttack Freeze = new EnemyBoostAttack(
        "hazards/ice-comet",
        "Frozen",
        static traps => traps.StartFreezingAttacks()
    );

    /// <summary>Attacks of the third skins, by ship, with the seconds between two attacks.</summary>
    static readonly Dictionary<int, (MatchAttack Attack, float Every)> ThirdSkinAttacks = new()
    {
        [2] = (new TrapAttack("hazards/dynamite", 6, TrapType.TrapExploseArena), 60),
        [3] = (new TrapAttack("hazards/rocket", 7, TrapType.TrapRocket), 80),
        [4] = (new TrapAttack("hazards/gift-drone", 14, TrapType.TrapGift), 80),
        [5] = (new TrapAttack("icons/state-poison", 8, TrapType.TrapPoisonArena), 40),
        [6] = (new TrapAttack("hazards/wall-post", 18, TrapType.TrapWallArena), 100),
        [7] = (Freeze, 60),
        [8] = (new TrapAttack("hazards/totem", 19, TrapType.TrapTotemArena), 90),
        [9] = (new TrapAttack("icons/skill-super-laser", 9, TrapType.TrapLaserArena), 110),
        [10] = (new TrapAttack("hazards/ghost", 22, TrapType.TrapGhostFly), 110),
        [11] = (new TwoAttacks(new TrapAttack("hazards/rocket", 7, TrapType.TrapRocket), Freeze), 120),
        [12] = (new TrapAttack("hazards/totem", 19, TrapType.TrapExploseArena, TrapType.TrapTotemArena), 120),
        [13] = (new TrapAttack("hazards/gift-drone", 18, TrapType.TrapGift, TrapType.TrapWallArena), 120),
    };

    const float FifthSkinInterval = 70;

    /// <summary>Runs the attack. Ends once the field is free for the next one.</summary>
    /// <param name="isUnrestricted">Whether the match has no protected time between two attacks.</param>
    public abstract IEnumerator Run(bool isEvolved, bool isUnrestricted);

    /// <summary>Keys of the texts that describe the attack.</summary>
    public virtual IEnumerable<string> DescriptionKeys => [];

    /// <summary>Whether the attack hits nobody directly, so that it need not wait until the field is free.</summary>
    public virtual bool CanOverlap => false;

    /// <param name="skill">The skin whose skill is used; 0 for a ship without a match skill.</param>
    public static MatchAttack? Of(int ship, int skill) =>
        skill switch
        {
            3 => ThirdSkinAttacks.GetValueOrDefault(ship).Attack,
            5 => SkinAttack.All.ElementAtOrDefault(ship - 1),
            _ => null,
        };

    /// <summary>Whether the skill attacks nobody, but supports its own pilot and the partner.</summary>
    public static bool IsSupportSkill(int ship, int skill) => (ship, skill) == (10, 5);

    /// <summary>Returns the seconds between two attacks.</summary>
    public static float IntervalOf(int ship, int skill) =>
        skill == 3 ? ThirdSkinAttacks.GetValueOrDefault(ship).Every : FifthSkinInterval;

    /// <summary>
    /// Returns the seconds before the first attack; only ship 1 has such a delay. It is derived from the match
    /// and the seat, so that all clients get the same value.
    /// </summary>
    public static float FirstDelayOf(int ship, int skill, string match, int seat)
    {
        if (ship != 1 || skill != 5)
            return 0;
        // Any large prime number works.
        const int SeatFactor = 7919;
        int hash = seat * SeatFactor + match.Sum(static letter => letter);
        return MinFirstDelay + hash % (MaxFirstDelay - MinFirstDelay);
    }
}

/// <summary>Traps that also occur in other battles.</summary>
sealed record TrapAttack(string Icon, float Seconds, params TrapType[] Kinds) : MatchAttack(Icon)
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
sealed record TwoAttacks(MatchAttack Before, MatchAttack After) : MatchAttack(Before.Icon)
{
    public override IEnumerable<string> DescriptionKeys => Before.DescriptionKeys.Concat(After.DescriptionKeys);

    public override IEnumerator Run(bool isEvolved, bool isUnrestricted)
    {
        yield return Before.Run(isEvolved, isUnrestricted);
        yield return After.Run(isEvolved, isUnrestricted);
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
        BattleManager.Instance.ShowExpertItemIcon(new(0, 2), ExpertItemId.Scavenger, 0.6f, null);
    }

    public override IEnumerator Run(bool isEvolved, bool isUnrestricted)
    {
        Drop(new Vector2(0, 2));
        yield return Wait.Seconds(DropSeconds);
    }
}

/// <summary>An attack that strengthens enemies on the field.</summary>
sealed record EnemyBoostAttack(string Icon, string Name, Action<TrapManager> Give) : MatchAttack(Icon)
{
    public override IEnumerable<string> DescriptionKeys => [$"attack_{Name}"];

    public override bool CanOverlap => true;

    /// <summary>Returns the attack of a super wing; null for wings without one.</summary>
    public static EnemyBoostAttack? OfWing(int wing)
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
            Give(traps);
        yield break;
    }
}
