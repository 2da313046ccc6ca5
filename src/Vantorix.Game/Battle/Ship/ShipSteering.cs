using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Steers the ship. Depending on the settings, it copies the pointer's movement one to one or flies to the pointer.
/// Keys work in both cases. The ship never leaves the field.
/// </summary>
public sealed class ShipSteering(PlayerController controller)
{
    const float KeySpeed = 8.5f;
    const float KeyAcceleration = 90;

    /// <summary>Stops a ship that is steered by keys within two updates.</summary>
    const float KeyBraking = 300;

    /// <summary>Speed limit for flying to the pointer, so that the ship does not teleport.</summary>
    const float MaxFollowSpeed = 40;

    /// <summary>
    /// Mouse movement in view units that counts as steering. A hand resting on the mouse causes less.
    /// </summary>
    const float MinMouseSteering = 3;

    /// <summary>
    /// A pointer that moves further than this in one update was not dragged: the mouse has just been captured or
    /// released.
    /// </summary>
    const float MaxDragStep = 20;

    public bool CanMove = true;
    public bool CanMoveVertically = true;

    /// <summary>Whether the ship turns its nose towards its movement.</summary>
    public bool ShouldTurnToMovement;
    public float TurnSpeed = 9;

    /// <summary>Webs of a boss that slow the ship.</summary>
    public readonly List<ShipSlower> SlowingWebs = [];

    Vector2 lastTurnPosition;
    Vector2 lastPointerPosition;
    Vector2 keyVelocity;
    bool hasMovedMouse;

    /// <summary>Whether the pointer is held, and was pressed on the field instead of on a button.</summary>
    public bool IsSteeredByPointer { get; private set; }

    /// <summary>Whether the player is steering, or has moved the mouse far enough before.</summary>
    public bool HasSteered => IsSteeredByPointer || hasMovedMouse || Input.Steering != Vector2.Zero;

    static bool CanSteer => BattleManager.Instance.FlightPhase is FlightPhase.FlyingIn or FlightPhase.InPlay;

    public void Update()
    {
        if (ShouldTurnToMovement)
            TurnToMovement();
        bool isBattleRunning =
            BattleManager.State is BattleState.Playing or BattleState.WaitingForWin && !CurrentBattle.IsPaused;
        if (!CanSteer || !isBattleRunning)
        {
            // Keep the last position up to date, so that the ship does not jump when steering resumes.
            if (Input.IsPointerHeld)
                lastPointerPosition = GetPointerWorldPosition();
            return;
        }
        SteerByPointer();
        SteerByCapturedMouse();
        SteerByKeys();
    }

    void TurnToMovement()
    {
        Transform ship = controller.Transform;
        Vector2 movement = ship.Position - lastTurnPosition;
        if (lastTurnPosition != Vector2.Zero && movement != Vector2.Zero)
        {
            float turn = Angles.GetShortestTurn(ship.Rotation, Angles.FromDirection(movement) - 90);
            ship.Rotation += turn * Math.Min(1, Time.Delta * TurnSpeed);
        }
        lastTurnPosition = ship.Position;
    }

    /// <summary>Lets the ship copy the movement of a captured mouse. No button has to be held.</summary>
    void SteerByCapturedMouse()
    {
        if (Input.CapturedMovement == default)
            return;
        if (Input.CapturedMovement.Length() > MinMouseSteering)
            hasMovedMouse = true;
        // A disoriented ship nears an edge while the mouse moves away from it, so the distances cannot be matched.
        if (Input.CapturedPosition is { } mousePosition && !controller.Debuffs.Has(PlayerDebuff.Disoriented))
            Move(ScaleMotionToEdges(mousePosition - Input.CapturedMovement, mousePosition));
        else
            Move(Camera.Main.ToWorld(Input.CapturedMovement) - Camera.Main.ToWorld(default));
    }

    /// <summary>
    /// Scales the mouse's movement so that mouse and ship reach the edge together, wherever they started. If the ship
    /// is twice as far from the right edge as the mouse, it flies to the right twice as far as the mouse moves.
    /// </summary>
    /// <param name="from">Position of the mouse before its movement, in view units from the corner.</param>
    Vector2 ScaleMotionToEdges(Vector2 from, Vector2 to)
    {
        Vector2 mouseEdge = new(Camera.ViewHalfWidth, Camera.ViewHalfHeight);
        Vector2 mouseBefore = Vector2.Clamp(from / Camera.PixelsPerUnit - mouseEdge, -mouseEdge, mouseEdge);
        Vector2 mouseNow = Vector2.Clamp(to / Camera.PixelsPerUnit - mouseEdge, -mouseEdge, mouseEdge);
        Vector2 motion = mouseNow - mouseBefore;
        Vector2 ship = controller.Transform.Position;
        float mouseDistanceX = GetDistanceAhead(mouseBefore.X, motion.X, mouseEdge.X);
        float mouseDistanceY = GetDistanceAhead(mouseBefore.Y, motion.Y, mouseEdge.Y);
        float shipDistanceX = GetDistanceAhead(ship.X, motion.X, PlayerShip.MaxX);
        float shipDistanceY = GetDistanceAhead(ship.Y, motion.Y, PlayerShip.MaxY);
        return new(
            ScaleMotion(motion.X, shipDistanceX, mouseDistanceX),
            ScaleMotion(motion.Y, shipDistanceY, mouseDistanceY)
        );
    }

    /// <summary>Returns the distance from a position to the edge towards which something moves, on one axis.</summary>
    static float GetDistanceAhead(float position, float motion, float edge) => edge - Math.Sign(motion) * position;

    static float ScaleMotion(float motion, float shipDistance, float mouseDistance)
    {
        const float MaxFactor = 3;
        return motion == 0 ? 0 : motion * Math.Min(MaxFactor, shipDistance / mouseDistance);
    }

    void SteerByPointer()
    {
        if (Input.WasPointerPressed)
            BeginPointerSteering();
        else if (Input.IsPointerHeld)
            FollowPointer();
        else if (Input.WasPointerReleased)
            EndPointerSteering();
        bool isPointerDown = Input.WasPointerPressed || Input.IsPointerHeld;
        lastPointerPosition = isPointerDown ? GetPointerWorldPosition() : Vector2.Zero;
    }

    void BeginPointerSteering()
    {
        IsSteeredByPointer = !Input.IsPointerOverUI;
        // Hide the boosters while dragging, because the pointer may be over one of them.
        if (IsSteeredByPointer && !Input.CapturesPointer)
            BattleManager.Instance.Hud?.SpeedUpAndHideBoosters();
    }

    void FollowPointer()
    {
        if (!IsSteeredByPointer)
            return;
        Vector2 pointer = GetPointerWorldPosition();
        if (GameSettings.ShouldMoveToPointer)
            MoveIgnoringDisorientation(GetStepTowards(pointer));
        else if (Vector2.Distance(pointer, lastPointerPosition) < MaxDragStep)
            Move(pointer - lastPointerPosition);
    }

    void EndPointerSteering()
    {
        if (IsSteeredByPointer)
            MineCounter.DropMine();
        IsSteeredByPointer = false;
        if (!Input.CapturesPointer)
            BattleManager.Instance.Hud?.SlowDownAndShowBoosters();
    }

    /// <summary>Flies to a position, if the player has chosen that the ship flies to the pointer.</summary>
    public void FlyTo(Vector2 position)
    {
        if (!GameSettings.ShouldMoveToPointer)
            return;
        if (GameSettings.ShouldStayAbovePointer)
            position += new Vector2(0, 0.5f);
        controller.Transform.TweenPosition(position, 0.5f).Ease(Ease.Linear);
    }

    Vector2 GetStepTowards(Vector2 pointer)
    {
        Vector2 target = pointer + new Vector2(0, GameSettings.ShouldStayAbovePointer ? 0.8f : 0);
        Vector2 offset = target - controller.Transform.Position;
        float maxStep = MaxFollowSpeed * Time.Delta;
        return offset.Length() <= maxStep ? offset : Vector2.Normalize(offset) * maxStep;
    }

    void SteerByKeys()
    {
        Vector2 targetVelocity = Input.Steering * KeySpeed;
        Vector2 change = targetVelocity - keyVelocity;
        bool isBraking = Vector2.Dot(change, keyVelocity) < 0;
        float maxChange = (isBraking ? KeyBraking : KeyAcceleration) * Time.Delta;
        keyVelocity =
            change.Length() <= maxChange ? targetVelocity : keyVelocity + Vector2.Normalize(change) * maxChange;
        if (keyVelocity != Vector2.Zero)
            Move(keyVelocity * Time.Delta);
    }

    static Vector2 GetPointerWorldPosition() => Camera.Main.ToWorld(Input.PointerPosition);

    /// <summary>Moves the ship by a step in world space, as far as its debuffs allow.</summary>
    void Move(Vector2 step) =>
        MoveIgnoringDisorientation(controller.Debuffs.Has(PlayerDebuff.Disoriented) ? -step : step);

    /// <summary>
    /// Used by ships that fly to the pointer. Disorientation would make them flee from it, out of control.
    /// </summary>
    void MoveIgnoringDisorientation(Vector2 step)
    {
        if (!CanMove || controller.Stun.IsStunned)
            return;
        float factor = GetTemperatureFactor();
        foreach (ShipSlower web in SlowingWebs)
            factor *= web.ShipSpeedFactor;
        Vector2 position = controller.Transform.Position;
        Vector2 target = position + step * factor;
        controller.Transform.Position = new Vector2(
            Math.Clamp(target.X, -PlayerShip.MaxX, PlayerShip.MaxX),
            CanMoveVertically ? Math.Clamp(target.Y, -PlayerShip.MaxY, PlayerShip.MaxY) : position.Y
        );
    }

    float GetTemperatureFactor()
    {
        if (controller.Ship.Temperature.State == TemperatureState.Chilled && !ElementalShieldEffect.IsShieldOn)
            return controller.ShieldType == ShieldType.Ice
                ? ShipTemperature.ShieldedChilledSteeringFactor
                : ShipTemperature.ChilledSteeringFactor;
        bool isStandingStill =
            controller.Ship.Temperature.State == TemperatureState.Frozen || MovementRecorder.IsRewindActive;
        return isStandingStill ? 0 : 1;
    }

    /// <summary>A pointer held since before the ship's death steers only after it is pressed again.</summary>
    public void ForgetPointerPress() => IsSteeredByPointer = false;

    /// <summary>Ends all steering when the ship is lost.</summary>
    internal void Reset()
    {
        ForgetPointerPress();
        keyVelocity = Vector2.Zero;
    }
}
