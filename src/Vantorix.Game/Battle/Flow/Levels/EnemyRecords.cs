namespace Vantorix.Game;

/// <summary>How one enemy of a wave fights.</summary>
public sealed class EnemyData
{
    public int Health;
    public bool CanDropPickup;

    /// <summary>Chance of a drop, in percent.</summary>
    public int DropChancePercent;

    /// <summary>What the enemy may drop, with the chance above.</summary>
    public EnemyDrop PossibleDrop;
    public int ScoreForKill;
    public bool IsBoss;
    public float BulletSpeed;
    public float FireStartDelay;
    public bool IsShooter;

    /// <summary>Whether the enemy throws bombs instead of firing.</summary>
    public bool IsBomber;

    /// <summary>Whether its bombs leave a zone behind that harms the ship.</summary>
    public bool HasDangerZoneBombs;
    public bool ShouldFireRepeatedly;
    public float FireInterval;

    /// <inheritdoc cref="Enemy.Kind"/>
    public int Kind;
    public bool HasShieldCycle;
    public float ShieldPhaseSeconds;
    public bool IsFrostEnemy;

    /// <summary>What the enemy visibly carries, and always drops.</summary>
    public EnemyDrop CarriedDrop;
    public ElementType TrailElement;
    public ElementType DeathBlastElement;

    /// <summary>Percentage of due shots that are actually fired.</summary>
    public int FireChancePercent = 100;

    /// <summary>1 for a large enemy with an attack of its own.</summary>
    public int BigAttackFlag;
    public bool HasExtraChallengeGold;

    public EnemyData Copy() => (EnemyData)MemberwiseClone();
}

/// <summary>How an enemy appears on the field.</summary>
public enum EnemyAppearance
{
    FliesIn = 0,
    TeleportsIn = 1,

    /// <summary>It shrinks into place from a huge size.</summary>
    Shrinks = 2,

    /// <summary>It flies in, and cannot be damaged until it is in place.</summary>
    FliesInShielded = 3,
}

/// <summary>
/// How one enemy of a wave flies: how it enters the field, and what it does once it is in place. All durations and
/// delays are in seconds.
/// </summary>
public sealed class FlightData
{
    /// <summary>The entry path.</summary>
    public Vector2[] EntryPoints = [];
    public bool IsLoop;

    /// <summary>Whether the path is a curve through the points instead of straight segments.</summary>
    public bool IsCurve;
    public float EntrySeconds;
    public bool IsEased;
    public float SpawnDelay;

    /// <summary>
    /// How the enemy appears. If it flies in shielded, <see cref="IsShieldedOnEntry"/> is set instead.
    /// </summary>
    public EnemyAppearance Appearance;
    public bool IsShieldedOnEntry;

    /// <summary>Whether its path leads through the field and out of it.</summary>
    public bool ShouldFlyThrough;

    /// <summary>Index of the formation that it belongs to. A wave's formations come one after another.</summary>
    public int FormationIndex;

    /// <summary>Whether the enemy flies a second path, <see cref="SecondPathPoints"/>, after the first.</summary>
    public bool HasSecondPath;
    public float SecondsBeforeSecondPath = 1;

    /// <summary>Duration of the flight to the start of the second path.</summary>
    public float SecondsToSecondPath = 1;
    public float SecondPathSeconds = 2;
    public float SecondPathSpeed = 2;
    public Vector2[] SecondPathPoints = [];

    /// <summary>A jump takes the enemy to the ship and back to its slot.</summary>
    public bool ShouldJumpAtShip;
    public bool ShouldJumpWhenHit;
    public float JumpSeconds;
    public float SecondsBetweenJumps;

    /// <summary>Time in the slot after which the enemy starts to jump at the ship; 0 for never.</summary>
    public float SecondsBeforeRestless;

    /// <summary>A hunter does not return to its slot, but keeps flying to the ship.</summary>
    public bool ShouldHuntShip;
    public float HuntSeconds;

    /// <summary>A lunge ends near the ship, and the next one starts there.</summary>
    public bool ShouldLunge;
    public float SecondsBeforeLunging;
    public float LungeSeconds;
    public float SecondsBetweenLunges;

    /// <summary>A fly-past leads past the ship, out of the field, and back to the slot from above.</summary>
    public bool ShouldFlyPast;
    public bool ShouldRepeatFlyPast;
    public float SecondsBeforeFlyPast;
    public float SecondsBetweenFlyPasts;

    public bool ShouldSwapWithNeighbour;
    public float SecondsBetweenSwaps = 1;

    /// <summary>The enemies of a ring move from slot to slot, all at the same time.</summary>
    public bool IsInRing;
    public float RingStepSeconds;
    public int RingSlotCount;

    /// <summary>The slots that the enemy moves to, in this order.</summary>
    public int[] RingSlots = [];
    public int OwnRingSlot;

    /// <summary>A teleporter appears out of nowhere, and then flies from one of its entry points to the next.</summary>
    public bool IsTeleporter;
    public float SecondsBetweenMoves;
    public float TeleporterMoveSeconds;

    public FlightData Copy() => (FlightData)MemberwiseClone();
}
