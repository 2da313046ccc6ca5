namespace Vantorix.Game;

/// <summary>Flies a wave enemy: its entry path, and its moves after arrival.</summary>
public partial class EnemyFly : Component, IHitReceiver
{
    public EnemyGunCtr? enemyGunCtr;
    public Enemy enemy = null!;

    // Entry path and optional second path, from the wave's data.
    public Vector2[] paths = [];
    public Vector2[] pathsV2 = [];
    public bool loopPath;

    /// <summary>Whether the path is a curve through the points instead of straight segments.</summary>
    public bool isCurve;
    public float durationMove;

    /// <summary>How the enemy appears: 0 flies in, 1 teleports in, 2 shrinks into place from a huge size.</summary>
    public int isNewAppear;
    public bool protectedEne;
    public bool isUniverseXMini;
    public bool isMoveType2;
    public float durationNextPointV2 = 1;
    public float durationTransit = 1;
    public float durationMove2 = 2;

    // Behaviour after arrival, and its timing in seconds.
    public bool hitTofly;
    public bool jumpToChar;
    public bool moveToChar;
    public bool isSquidMove;
    public bool isMoveRound;
    public bool isLoopMoveAround;
    public bool isSwapped;
    public bool isSwappedEnemy;
    public bool isTeleEnemy;
    public float durationHit;
    public float delayJump;
    public float durationMoveToChar;
    public float timeDelayMoveSquid;
    public float durationSquidMove;
    public float durationBetweenSquidMove;
    public float delayStartMoveAround;
    public float delayNextMoveAround;
    public float nextSwap = 1;
    public float durationSwap;
    public float durationMoveTele;
    public float flyEndless;
    public float delayFlyEndless;

    /// <summary>Whether the next hit makes the enemy jump at the ship.</summary>
    public bool checkHit;

    /// <summary>Whether the enemy can be stunned, and whether its entry path is complete.</summary>
    public bool startCheckStun;
    public bool doneFly;

    /// <summary>Whether the enemy has arrived.</summary>
    public bool HasArrived { get; private set; }

    /// <summary>Local position to return to after an attack.</summary>
    public Vector2 localPos;

    /// <summary>
    /// Fraction by which jumps take longer, from the player's talent or, in survival mode, from the card taken.
    /// </summary>
    public float speedEnemySlow =>
        SurvivalRun.Current is { SlowEnemyCard: 0 }
            ? 0
            : Enemy.SlowFraction(
                GAMESTATE.CARD_SLOW_ENEMY_VALUES,
                SurvivalRun.Current?.SlowEnemyCard ?? ItemManager.GetTalentLevel(TalentID.SLOW_ENEMY),
                PilotSkill.INCREASE_SLOW_ENEMY
            );
    public float moveSpdMult = 1;
    public Tween? twnMove;

    int curClearTrailFrames;

    /// <summary>Marks the point one unit in front of the enemy.</summary>
    public Transform? vectorDown { get; private set; }

    protected override void Wake() => enemy ??= Get<Enemy>()!;

    /// <param name="delayFlyEndless">Seconds in place between two jumps of a restless enemy.</param>
    /// <param name="isUniverseXMini">Whether the enemy despawns at the end of its path.</param>
    public void StartFly(EnemyFlyObject flight, float delayFlyEndless = 0, bool isUniverseXMini = false)
    {
        Tweens.KillAll(GameObject);
        CancelInvoke();
        paths = flight.paths;
        loopPath = flight.loopPath;
        isCurve = flight.isCurve;
        durationMove = flight.durationMove;
        hitTofly = flight.hitTofly;
        durationHit = flight.durationHit;
        jumpToChar = flight.jumpToChar;
        delayJump = flight.delayJump;
        moveToChar = flight.moveToChar;
        durationMoveToChar = flight.durationMoveToChar;
        isSquidMove = flight.isSquidMove;
        timeDelayMoveSquid = flight.timeDelayMoveSquid;
        durationSquidMove = flight.durationSquidMove;
        durationBetweenSquidMove = flight.durationBetweenSquidMove;
        isMoveRound = flight.isMoveRound;
        isLoopMoveAround = flight.isLoopMoveAround;
        delayStartMoveAround = flight.delayStartMoveAround;
        delayNextMoveAround = flight.delayNextMoveAround;
        isMoveType2 = flight.isMoveType2;
        durationNextPointV2 = flight.durationNextPointV2;
        durationTransit = flight.durationTransit;
        durationMove2 = flight.durationMove2;
        pathsV2 = flight.pathsV2;
        isNewAppear = flight.isNewAppear;
        nextSwap = flight.nextSwap;
        isSwapped = flight.isSwapped;
        isSwappedEnemy = flight.isSwappedEnemy;
        durationSwap = flight.durationSwap;
        totalPointSwap = flight.totalPointSwap;
        pathsIDSwap = flight.pathsPointSwap;
        idSwap = flight.idSwap;
        isTeleEnemy = flight.isTeleEnemy;
        durationMoveTele = flight.durationMoveTele;
        flyEndless = flight.flyEndless;
        protectedEne = flight.protectedEne;
        this.delayFlyEndless = delayFlyEndless;
        this.isUniverseXMini = isUniverseXMini;
        HasArrived = false;
        isJumping = false;
        checkHit = false;
        doneFly = false;
        startCheckStun = false;
        moveAroundChar = false;
        checkStun = false;
        swapping = false;
        currentSwap = 0;
        nextPosition = 1;
        lastIndexSwapped = -1;
        timeAround = 0;
        if (!isTeleEnemy && paths.Length > 0)
            Transform.Position = IsCircle ? paths[0] with { Y = CircleStartY } : paths[0];
        vectorDown ??= new GameObject("Front", parent: Transform)
        {
            Transform = { LocalPosition = new Vector2(0, -1) },
        }.Transform;
        Move();
    }

    /// <summary>
    /// Registers the current move, so that slow effects apply to it. A move that starts during a freeze or stun waits
    /// for its end.
    /// </summary>
    internal Tween Track(Tween move)
    {
        twnMove = move;
        move.TimeScale = moveSpdMult;
        if (checkStun || enemy.checkFrozen)
            move.Pause();
        return move;
    }

    public void SetMoveSpeedMult(float spdMult)
    {
        moveSpdMult = spdMult;
        if (twnMove is { IsActive: true })
            twnMove.TimeScale = spdMult;
    }

    public void KillMove()
    {
        isJumping = false;
        twnMove?.Kill();
    }

    protected override void LateUpdate()
    {
        if (curClearTrailFrames <= 0)
            return;
        curClearTrailFrames--;
        enemy.ClearElemTrail();
    }

    protected override void OnDisable()
    {
        CancelInvoke();
        Tweens.KillAll(GameObject);
        checkStun = false;
        if (isSwappedEnemy)
            EventManager.RemoveListener(SwappedEnemy, DoSwapEnemy);
    }
}
