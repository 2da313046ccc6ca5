namespace Vantorix.Game;

// Moves that threaten the ship: jumps, hunting, lunges and fly-pasts.
public partial class EnemyFlight
{
    /// <summary>A restless enemy waits with its jump while this many enemies are jumping.</summary>
    const int MaxRestlessJumps = 2;
    const float JumpRetryDelay = 1.5f;

    /// <summary>
    /// How far a restless enemy pulls back before it jumps. This shows the player which one is coming.
    /// </summary>
    const float PullBackDistance = 0.4f;
    const float PullBackSeconds = 0.45f;

    /// <summary>
    /// Factor on the duration of a restless enemy's jump. The player cannot expect it, so it comes more slowly.
    /// </summary>
    const float RestlessDurationFactor = 1.35f;

    public bool IsFlyingPast;

    /// <summary>Chance in percent that a hunting enemy flies to the ship twice in a row.</summary>
    public int ShipRepeatPercent = 40;
    public bool WasShipLastTarget;

    float flyPastSeconds;
    bool isJumping;

    /// <summary>Whether the enemy jumps only because it has waited in the formation for too long.</summary>
    bool IsRestless => FlightData.SecondsBeforeRestless > 0 && !FlightData.ShouldJumpAtShip;

    public void Jump()
    {
        if (AreJumpsDisabled())
            return;
        // A second jump would save a position in mid-flight as the one to return to.
        if (isJumping || TheShip.Transform is null || !GameObject.IsActive)
            return;
        if (IsRestless && CountJumpingEnemies() >= MaxRestlessJumps)
        {
            CallLater(nameof(Jump), JumpRetryDelay);
            return;
        }
        ReturnPosition = Transform.LocalPosition;
        StopMove();
        isJumping = true;
        if (!IsRestless)
        {
            JumpAtShip();
            return;
        }
        Vector2 pullBackPosition = ReturnPosition + new Vector2(0, PullBackDistance);
        Tween pullBack = Transform.TweenLocalPosition(pullBackPosition, PullBackSeconds).Ease(Ease.OutQuad);
        TrackMove(pullBack).OnComplete(JumpAtShip);
    }

    /// <summary>Whether enemies do not jump yet, as in the first waves of a match.</summary>
    static bool AreJumpsDisabled()
    {
        if (BattleManager.Instance is not { } battle || battle.GetModeId() != BattleModeId.Match)
            return false;
        int wave = LevelManager.HasInstance ? LevelManager.Instance.WaveNumber : 0;
        return MatchBattleManager.BeginnerMoveLimits is { } difficulty && !difficulty.CanEnemiesJumpAtShip(wave);
    }

    static int CountJumpingEnemies() =>
        Battlefield.Enemies.Count(static enemy => enemy.Get<EnemyFlight>() is { isJumping: true });

    void JumpAtShip()
    {
        if (TheShip.Transform is not { } ship)
        {
            ReturnFromJump();
            return;
        }
        float difficultySpeedUp = 0.2f * CurrentBattle.CampaignDifficultyIndex;
        float seconds = FlightData.JumpSeconds * (1 + SlowdownTalents.TotalJumpSlowdown - difficultySpeedUp);
        if (IsRestless)
            seconds *= RestlessDurationFactor;
        TrackMove(Transform.TweenJump(ship.Position, Transform.Position.Y + 1, 1, seconds).Ease(Ease.OutSine))
            .OnComplete(ReturnFromJump);
    }

    void ReturnFromJump() => TrackMove(Transform.TweenLocalPosition(ReturnPosition, 1)).OnComplete(OnReturned);

    void OnReturned()
    {
        isJumping = false;
        if (FlightData.ShouldJumpAtShip)
            CallLater(nameof(Jump), FlightData.SecondsBetweenJumps);
        if (FlightData.ShouldJumpWhenHit)
            IsWaitingForHit = true;
        if (FlightData.SecondsBeforeRestless > 0)
            CallLater(nameof(Jump), RestlessJumpDelay);
    }

    /// <summary>Jumps at the ship if the enemy was waiting for a hit.</summary>
    public void ReactToHit()
    {
        if (!IsWaitingForHit)
            return;
        IsWaitingForHit = false;
        Jump();
    }

    /// <summary>Hunts continuously: flies to the ship, and now and then to a random place.</summary>
    public void HuntShip()
    {
        if (TheShip.Transform is null)
        {
            CallLater(nameof(HuntShip), 3);
            return;
        }
        StopMove();
        Vector2 target = EnemyMoves.PickPointNear(PickPrey());
        TrackMove(EnemyMoves.TurnFront(Transform, target, 0.3f)).OnComplete(() => FlyToPrey(target));
    }

    void FlyToPrey(Vector2 target)
    {
        float seconds = Math.Max(0.1f, FlightData.HuntSeconds + GameRandom.Range(-0.5f, 0.5f));
        TrackMove(Transform.TweenPosition(target, seconds).Ease(Ease.InOutQuad)).OnComplete(HuntShip);
    }

    public Vector2 PickPrey() => EnemyMoves.PickPrey(ref WasShipLastTarget, ShipRepeatPercent);

    public void LungeAtShip()
    {
        if (TheShip.Transform is not { } ship)
        {
            CallLater(nameof(LungeAtShip), 1);
            return;
        }
        Vector2 target = ship.Position + new Vector2(GameRandom.Range(-2f, 2f), GameRandom.Range(-2f, 2f));
        StopMove();
        TrackMove(EnemyMoves.TurnFront(Transform, target, 0.5f)).OnComplete(() => Lunge(target));
    }

    void Lunge(Vector2 target)
    {
        Vector2 from = Transform.Position;
        Vector2 to = KeepInField(from + (target - from) * GameRandom.Range(0.8f, 1.1f));
        float seconds = Math.Max(0.1f, FlightData.LungeSeconds + GameRandom.Range(-0.5f, 0.5f));
        TrackMove(Transform.TweenPosition(to, seconds).Ease(Ease.InOutQuad))
            .OnComplete(() => CallLater(nameof(LungeAtShip), FlightData.SecondsBetweenLunges / MoveSpeedFactor));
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

    public void StartFlyPast()
    {
        ReturnPosition = Transform.LocalPosition;
        IsFlyingPast = true;
    }

    protected override void Update()
    {
        const float HomingSeconds = 4;
        const float TurnSpeed = 200;
        const float FlightSpeed = 5;
        if (!IsFlyingPast || IsStunned || Enemy.Status.IsFrozen)
            return;
        flyPastSeconds += Time.Delta;
        // Stops homing once it is past the ship, because the player cannot shoot what comes from behind.
        if (flyPastSeconds < HomingSeconds && TheShip.Transform is { } ship && ship.Position.Y < Transform.Position.Y)
        {
            float angleToShip = EnemyMoves.FrontAngle(Transform.Position, ship.Position);
            Transform.Rotation = Angles.TurnTowards(Transform.Rotation, angleToShip, TurnSpeed * Time.Delta);
        }
        Transform.Position -= Transform.Up * (FlightSpeed * Time.Delta);
        Vector2 view = Camera.Main.ToViewFraction(Transform.Position);
        if (view.X is < -0.2f or > 1.2f || view.Y is < -0.2f or > 1.2f)
            ReturnFromFlyPast();
    }

    void ReturnFromFlyPast()
    {
        IsFlyingPast = false;
        flyPastSeconds = 0;
        Transform.Position = new Vector2(Transform.Position.X, 10);
        Transform.Rotation = 0;
        StopMove();
        TrackMove(Transform.TweenLocalPosition(ReturnPosition, 1))
            .OnComplete(() =>
            {
                if (ShouldRepeatFlyPasts)
                    CallLater(nameof(StartFlyPast), FlightData.SecondsBetweenFlyPasts);
            });
    }
}
