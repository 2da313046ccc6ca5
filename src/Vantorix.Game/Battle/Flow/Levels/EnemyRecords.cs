namespace Vantorix.Game;

/// <summary>How one enemy of a wave fights.</summary>
public sealed class EnemyData
{
    public int Hp;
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
    public bool IsBomber;
    public bool HasDangerZoneBombs;
    public bool ShouldFireRepeatedly;
    public float FireInterval;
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

/// <summary>How one enemy of a wave flies. All durations and delays are in seconds.</summary>
public sealed class FlightData
{
    /// <summary>The entry path.</summary>
    public Vector2[] EntryPoints = [];
    public bool IsLoop;

    /// <summary>Whether the path is a curve through the points instead of straight segments.</summary>
    public bool IsCurve;
    public float EntrySeconds;
    public bool ShouldJumpWhenHit;
    public float JumpSeconds;
    public bool ShouldJumpAtShip;
    public float SecondsBetweenJumps;
    public bool ShouldHuntShip;
    public float HuntSeconds;
    public bool IsEased;
    public float SpawnDelay;

    /// <summary>Index of the formation that it belongs to. A wave's formations come one after another.</summary>
    public int FormationIndex;
    public float SecondsBeforeRestless;
    public bool ShouldLunge;
    public float SecondsBeforeLunging;
    public float LungeSeconds;
    public float SecondsBetweenLunges;
    public bool ShouldFlyPast;
    public bool ShouldRepeatFlyPast;
    public float SecondsBeforeFlyPast;
    public float SecondsBetweenFlyPasts;
    public float SecondsBetweenSwaps = 1;
    public bool ShouldSwapWithNeighbour;

    /// <summary>Whether the enemy flies a second path, <see cref="SecondPathPoints"/>, after the first.</summary>
    public bool HasSecondPath;
    public float SecondsToSecondPath = 1;
    public float SecondsBeforeSecondPath = 1;
    public float SecondPathSeconds = 2;
    public float SecondPathSpeed = 2;
    public Vector2[] SecondPathPoints = [];
    public bool IsInRing;
    public float RingStepSeconds;
    public int RingSlotCount;
    public int[] RingSlots = [];
    public int OwnRingSlot;
    public bool IsTeleporter;
    public float SecondsBetweenMoves;
    public float TeleporterMoveSeconds;
    public bool IsShieldedOnEntry;

    /// <summary>How the enemy appears. One that flies in shielded has <see cref="IsShieldedOnEntry"/> instead.</summary>
    public EnemyAppearance Appearance;

    /// <summary>Whether its path leads through the field and out of it.</summary>
    public bool ShouldFlyThrough;

    public FlightData Copy() => (FlightData)MemberwiseClone();
}
