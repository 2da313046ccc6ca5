namespace Vantorix.Game;

/// <summary>How one enemy of a wave fights.</summary>
public sealed class EnemyData
{
    /// <inheritdoc cref="Enemy.Kind"/>
    public int Kind;
    public int Health;
    public int ScoreForKill;
    public bool IsBoss;

    // Its weapon.
    public bool IsShooter;
    public float BulletSpeed;
    public float FireStartDelay;
    public bool ShouldFireRepeatedly;
    public float FireInterval;

    /// <summary>Percentage of due shots that are actually fired.</summary>
    public int FireChancePercent = 100;

    /// <summary>Whether the enemy throws bombs instead of firing.</summary>
    public bool IsBomber;

    /// <summary>Whether its bombs leave a zone behind that harms the ship.</summary>
    public bool HasDangerZoneBombs;

    /// <summary>Whether the enemy is large, and has an attack that only large ones have.</summary>
    public bool HasBigAttack;

    // Its special properties.
    public bool HasShieldCycle;
    public float ShieldPhaseSeconds;
    public bool IsFrostEnemy;
    public ElementType TrailElement;
    public ElementType DeathBlastElement;

    // What it drops.
    public bool CanDropPickup;

    /// <summary>Chance of a drop, in percent.</summary>
    public int DropChancePercent;

    /// <summary>What the enemy may drop, with the chance above.</summary>
    public EnemyDrop PossibleDrop;

    /// <summary>What the enemy visibly carries, and always drops.</summary>
    public EnemyDrop CarriedDrop;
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
/// How one enemy of a wave flies: how it enters the field, and what it does once it is in place. Most enemies have only
/// one of the moves below. All durations and delays are in seconds.
/// </summary>
public sealed class FlightData
{
    /// <summary>Index of the formation that it belongs to. A wave's formations come one after another.</summary>
    public int FormationIndex;

    // How it enters the field.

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

    // A second path, which follows the first.
    public bool HasSecondPath;
    public float SecondsBeforeSecondPath = 1;

    /// <summary>Duration of the flight to the start of the second path.</summary>
    public float SecondsToSecondPath = 1;
    public float SecondPathSeconds = 2;
    public float SecondPathSpeed = 2;
    public Vector2[] SecondPathPoints = [];

    // Jumps. A jump takes the enemy to the ship and back to its slot.
    public bool ShouldJumpAtShip;
    public bool ShouldJumpWhenHit;
    public float JumpSeconds;
    public float SecondsBetweenJumps;

    /// <summary>
    /// Time in the slot after which an enemy that does not jump otherwise gets restless and starts to; 0 for never.
    /// </summary>
    public float SecondsBeforeRestlessJumps;

    // Hunts. A hunter does not return to its slot, but keeps flying to the ship.
    public bool ShouldHuntShip;
    public float HuntSeconds;

    // Lunges. A lunge ends near the ship, and the next one starts there.
    public bool ShouldLunge;
    public float SecondsBeforeLunging;
    public float LungeSeconds;
    public float SecondsBetweenLunges;

    // Fly-pasts. A fly-past leads past the ship, out of the field, and back to the slot from above.
    public bool ShouldFlyPast;
    public bool ShouldRepeatFlyPast;
    public float SecondsBeforeFlyPast;
    public float SecondsBetweenFlyPasts;

    // Swaps. Two neighbours change places.
    public bool ShouldSwapWithNeighbour;
    public float SecondsBetweenSwaps = 1;

    // Rings. The enemies of a ring move from slot to slot, all at the same time.
    public bool IsInRing;
    public float RingStepSeconds;
    public int RingSlotCount;

    /// <summary>The slots that the enemy moves to, in this order.</summary>
    public int[] RingSlots = [];
    public int OwnRingSlot;

    // Teleporters. They appear out of nowhere, and then fly from one of their entry points to the next.
    public bool IsTeleporter;
    public float SecondsBetweenMoves;
    public float TeleporterMoveSeconds;

    public FlightData Copy() => (FlightData)MemberwiseClone();
}
