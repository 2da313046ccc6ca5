namespace Vantorix.Game;

/// <summary>How one enemy of a wave fights.</summary>
public sealed class EnemyObject
{
    public int hp;
    public bool dropBonus;

    /// <summary>Chance of a drop, in percent.</summary>
    public int percentBonus;

    /// <summary>What the enemy may drop, with the chance above.</summary>
    public DropBonusEnemy dropType;
    public int pointForDie;
    public bool boss;
    public float speedBullet;
    public float delayStartFire;
    public bool isFire;
    public bool isFireBomb;
    public bool isDeadZone;
    public bool isLoop;
    public float timeLoop;
    public int typeEnemy;
    public bool isShield;
    public float timeDelayShield;
    public bool isFrozenAttack;

    /// <summary>What the enemy visibly carries, and always drops.</summary>
    public DropBonusEnemy dropBonusEnemy;
    public ElementType elemTrailType;
    public ElementType elemDBombType;

    /// <summary>Percentage of due shots that are actually fired.</summary>
    public int rateFire = 100;
    public int bigEnemy;
    public bool isDropBonusDailyChallenge;

    public EnemyObject Copy() => (EnemyObject)MemberwiseClone();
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
public sealed class EnemyFlyObject
{
    /// <summary>The entry path.</summary>
    public Vector2[] paths = [];
    public bool loopPath;

    /// <summary>Whether the path is a curve through the points instead of straight segments.</summary>
    public bool isCurve;
    public float durationMove;
    public bool hitTofly;
    public float durationHit;
    public bool jumpToChar;
    public float delayJump;
    public bool moveToChar;
    public float durationMoveToChar;
    public bool newType;
    public float delayTimeStart;

    /// <summary>Index of the formation that it belongs to. A wave's formations come one after another.</summary>
    public int formation;
    public float flyEndless;
    public bool isSquidMove;
    public float timeDelayMoveSquid;
    public float durationSquidMove;
    public float durationBetweenSquidMove;
    public bool isMoveRound;
    public bool isLoopMoveAround;
    public float delayStartMoveAround;
    public float delayNextMoveAround;
    public float nextSwap = 1;
    public bool isSwapped;

    /// <summary>Whether the enemy flies a second path, <see cref="pathsV2"/>, after the first.</summary>
    public bool isMoveType2;
    public float durationNextPointV2 = 1;
    public float durationTransit = 1;
    public float durationMove2 = 2;
    public float speedMove2 = 2;
    public Vector2[] pathsV2 = [];
    public bool isSwappedEnemy;
    public float durationSwap;
    public int totalPointSwap;
    public int[] pathsPointSwap = [];
    public int idSwap;
    public bool isTeleEnemy;
    public float timeBetweenMove;
    public float durationMoveTele;
    public bool protectedEne;

    /// <summary>How the enemy appears. One that flies in shielded has <see cref="protectedEne"/> instead.</summary>
    public EnemyAppearance isNewAppear;

    /// <summary>Whether its path leads through the field and out of it.</summary>
    public bool leaves;

    public EnemyFlyObject Copy() => (EnemyFlyObject)MemberwiseClone();
}
