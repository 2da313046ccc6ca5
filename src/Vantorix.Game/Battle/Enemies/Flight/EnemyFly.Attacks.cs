namespace Vantorix.Game;

// Moves that threaten the ship: jumps, hunting, lunges and fly-pasts.
public partial class EnemyFly
{
    /// <summary>Whether the enemy is on a fly-past.</summary>
    public bool moveAroundChar;
    public int rateLookatChar = 40;
    public bool lastLookatChar;

    /// <summary>
    /// Restless enemies, which have waited too long in formation, start a jump only while fewer than this many are
    /// jumping.
    /// </summary>
    const int MaxRestlessJumps = 2;
    const float JumpRetryDelay = 1.5f;

    /// <summary>
    /// Distance and seconds by which a restless enemy pulls back first, to show the player which one is coming.
    /// </summary>
    const float PullBackDistance = 0.4f;
    const float PullBackSeconds = 0.45f;

    /// <summary>
    /// Factor on the duration of a restless enemy's jump. Nothing marks it in advance, so it comes more slowly.
    /// </summary>
    const float RestlessDurationFactor = 1.35f;

    float timeAround;
    bool isJumping;

    bool IsRestless => Flight.flyEndless > 0 && !Flight.jumpToChar;

    public void Jump()
    {
        if (AreJumpsDisabled())
            return;
        // A second jump would save a position in mid-flight as the one to return to.
        if (isJumping || TheShip.Transform is null || !GameObject.Active)
            return;
        if (IsRestless && CountJumpingEnemies() >= MaxRestlessJumps)
        {
            Invoke(nameof(Jump), JumpRetryDelay);
            return;
        }
        localPos = Transform.LocalPosition;
        KillMove();
        isJumping = true;
        if (!IsRestless)
        {
            JumpAtShip();
            return;
        }
        Vector2 pullBackPosition = localPos + new Vector2(0, PullBackDistance);
        Tween pullBack = Transform.TweenLocalPosition(pullBackPosition, PullBackSeconds).Ease(Ease.OutQuad);
        Track(pullBack).OnComplete(JumpAtShip);
    }

    /// <summary>Whether enemies do not jump yet, as in the first waves of a match.</summary>
    static bool AreJumpsDisabled()
    {
        if (GameManager.Instance is not { } battle || battle.GetGameMode() != GamePlayMode.PVP)
            return false;
        int wave = LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;
        return PvPGameManager.pvpDifficultyHandler is { } difficulty && !difficulty.IsEnemyMoveToPlayerEnabled(wave);
    }

    static int CountJumpingEnemies() =>
        GameManager.aliveEnemies.Count(static enemy => enemy.Get<EnemyFly>() is { isJumping: true });

    void JumpAtShip()
    {
        if (TheShip.Transform is not { } ship)
        {
            EndJump();
            return;
        }
        float seconds = Flight.durationHit * (1 + speedEnemySlow - 0.2f * GameManager.difficultLevelCampaign);
        if (IsRestless)
            seconds *= RestlessDurationFactor;
        Track(Transform.TweenJump(ship.Position, Transform.Position.Y + 1, 1, seconds).Ease(Ease.OutSine))
            .OnComplete(EndJump);
    }

    void EndJump() => Track(Transform.TweenLocalPosition(localPos, 1)).OnComplete(EndMoveLocal);

    void EndMoveLocal()
    {
        isJumping = false;
        if (Flight.jumpToChar)
            Invoke(nameof(Jump), Flight.delayJump);
        if (Flight.hitTofly)
            checkHit = true;
        if (Flight.flyEndless > 0)
            Invoke(nameof(Jump), delayFlyEndless);
    }

    /// <summary>Jumps at the ship if the enemy was waiting for a hit.</summary>
    public void Flinch()
    {
        if (!checkHit)
            return;
        checkHit = false;
        Jump();
    }

    /// <summary>Hunts continuously: flies to the ship, and now and then to a random place.</summary>
    public void MoveToChar()
    {
        if (TheShip.Transform is null)
        {
            Invoke(nameof(MoveToChar), 3);
            return;
        }
        KillMove();
        Vector2 target = EnemyMoves.HuntTarget(CheckInsideCamera());
        Track(EnemyMoves.TurnFront(Transform, target, 0.3f)).OnComplete(() => FlyToPrey(target));
    }

    void FlyToPrey(Vector2 target)
    {
        float seconds = Math.Max(0.1f, Flight.durationMoveToChar + Rng.Range(-0.5f, 0.5f));
        Track(Transform.TweenPosition(target, seconds).Ease(Ease.InOutQuad)).OnComplete(MoveToChar);
    }

    public Vector2 CheckInsideCamera() => EnemyMoves.PickHuntPosition(ref lastLookatChar, rateLookatChar);

    public void DoSquidMove()
    {
        if (TheShip.Transform is not { } ship)
        {
            Invoke(nameof(DoSquidMove), 1);
            return;
        }
        Vector2 target = ship.Position + new Vector2(Rng.Range(-2f, 2f), Rng.Range(-2f, 2f));
        KillMove();
        Track(EnemyMoves.TurnFront(Transform, target, 0.5f)).OnComplete(() => Lunge(target));
    }

    void Lunge(Vector2 target)
    {
        Vector2 from = Transform.Position;
        Vector2 to = KeepInField(from + (target - from) * Rng.Range(0.8f, 1.1f));
        float seconds = Math.Max(0.1f, Flight.durationSquidMove + Rng.Range(-0.5f, 0.5f));
        Track(Transform.TweenPosition(to, seconds).Ease(Ease.InOutQuad))
            .OnComplete(() => Invoke(nameof(DoSquidMove), Flight.durationBetweenSquidMove / moveSpdMult));
    }

    /// <summary>Clamps a target to the field, and shifts it along the edge by the distance cut off.</summary>
    internal static Vector2 KeepInField(Vector2 target)
    {
        const float Side = 3.8f;
        const float End = 6.27f;
        if (target.X < -Side)
            target = new Vector2(-Side, target.Y - Side - target.X);
        if (target.X > Side)
            target = new Vector2(Side, target.Y - (target.X - Side));
        if (target.Y < -End)
            target = new Vector2(target.X - End - target.Y, -End);
        if (target.Y > End)
            target = new Vector2(target.X - (target.Y - End), End);
        return target;
    }

    public void MoveAroundChar()
    {
        localPos = Transform.LocalPosition;
        moveAroundChar = true;
    }

    public void NMoveAround()
    {
        isLoopMoveAround = true;
        MoveAroundChar();
    }

    public void stopMoveAround()
    {
        moveAroundChar = false;
        CancelInvoke();
    }

    protected override void Update()
    {
        const float HomingSeconds = 4;
        const float TurnSpeed = 200;
        const float FlightSpeed = 5;
        if (!moveAroundChar || checkStun || enemy.checkFrozen)
            return;
        timeAround += Time.Delta;
        // Stop homing once past the ship: the player cannot shoot what comes from behind.
        if (timeAround < HomingSeconds && TheShip.Transform is { } ship && ship.Position.Y < Transform.Position.Y)
            Transform.Rotation = Angles.Towards(
                Transform.Rotation,
                EnemyMoves.FrontAngle(Transform.Position, ship.Position),
                TurnSpeed * Time.Delta
            );
        Transform.Position -= Transform.Up * (FlightSpeed * Time.Delta);
        Vector2 view = Camera.Main.ToViewport(Transform.Position);
        if (view.X is < -0.2f or > 1.2f || view.Y is < -0.2f or > 1.2f)
            EndMoveAroundChar();
    }

    void EndMoveAroundChar()
    {
        moveAroundChar = false;
        timeAround = 0;
        Transform.Position = new Vector2(Transform.Position.X, 10);
        Transform.Rotation = 0;
        KillMove();
        Track(Transform.TweenLocalPosition(localPos, 1))
            .OnComplete(() =>
            {
                if (isLoopMoveAround)
                    Invoke(nameof(MoveAroundChar), Flight.delayNextMoveAround);
            });
    }
}
