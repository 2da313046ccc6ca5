namespace Vantorix.Game;

/// <summary>Flies a wave enemy: its entry path, and its moves after arrival.</summary>
public partial class EnemyFly : Component, IHitReceiver
{
    public EnemyGunCtr? enemyGunCtr;
    public Enemy enemy = null!;

    /// <summary>The wave's data on the current flight. It must not be changed during the flight.</summary>
    public EnemyFlyObject Flight { get; private set; } = new();

    /// <summary>Whether the enemy despawns at the end of its path.</summary>
    public bool isUniverseXMini;

    /// <summary>Whether the enemy goes on flying past the ship.</summary>
    public bool isLoopMoveAround;

    /// <summary>Seconds in place between two jumps of a restless enemy.</summary>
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

    public void StartFly(EnemyFlyObject flight, float delayFlyEndless = 0, bool isUniverseXMini = false)
    {
        Tweens.KillAll(GameObject);
        CancelInvoke();
        Flight = flight;
        isLoopMoveAround = flight.isLoopMoveAround;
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
        if (!flight.isTeleEnemy && flight.paths.Length > 0)
            Transform.Position = IsCircle ? flight.paths[0] with { Y = CircleStartY } : flight.paths[0];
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
        if (Flight.isSwappedEnemy)
            EventManager.RemoveListener(SwappedEnemy, DoSwapEnemy);
    }
}
