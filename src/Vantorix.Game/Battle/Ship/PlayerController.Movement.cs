using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Steering. Depending on the settings, the ship copies the pointer's movement one to one or flies to the pointer. Keys
/// work in both cases. The ship never leaves the field.
/// </summary>
public partial class PlayerController
{
    /// <summary>
    /// Keyboard steering in world units per second: top speed, acceleration, and a braking that stops the ship within
    /// two updates.
    /// </summary>
    const float KeySpeed = 8.5f;
    const float KeyAcceleration = 90;
    const float KeyBraking = 300;

    /// <summary>Speed limit for flying to the pointer, so that the ship does not teleport.</summary>
    const float MaxFollowSpeed = 40;

    /// <summary>
    /// Mouse movement in view units that counts as steering. A hand resting on the mouse causes less.
    /// </summary>
    const float MinMouseSteering = 3;

    /// <summary>
    /// World units. A pointer that moves further in one update was not dragged: the mouse has just been captured or
    /// released.
    /// </summary>
    const float Leap = 20;

    public bool canMove = true;
    public bool canMoveY = true;

    /// <summary>Whether the ship turns its nose towards its movement.</summary>
    public bool isSteerable;
    public float steerSpeed = 9;

    /// <summary>Whether the pointer is held after being pressed on the field.</summary>
    public bool checkTouch;
    public float spdMult = 1;

    /// <summary>Webs of a boss that slow the ship.</summary>
    public List<MGWebber> webbers = [];

    Vector2 lastSteerPos;
    Vector2 lastTouch;
    Vector2 keyVelocity;
    bool hasMovedMouse;

    public bool CheckTouch => checkTouch;

    static bool canSteer => GameManager.Instance.countMove is ShipPhase.FlyingIn or ShipPhase.InPlay;

    public void TouchMove()
    {
        if (
            !canSteer
            || ItemManager.isPause
            || GameManager.state is not (GameManager.State.Playing or GameManager.State.WaitWin)
        )
        {
            // Keep the last position up to date, so that the ship does not jump when steering resumes.
            if (Input.PointerHeld)
                lastTouch = PointerInWorld();
            return;
        }
        CheckShowItem();
        FollowMouse();
        SteerByKeys();
    }

    /// <summary>Moves the ship one to one with a captured mouse, without a button held.</summary>
    void FollowMouse()
    {
        if (Input.Motion == default)
            return;
        hasMovedMouse |= Input.Motion.Length() > MinMouseSteering;
        // Not while disoriented, because the ship then nears an edge as the mouse moves away from it.
        if (Input.CapturedPosition is { } mousePosition && !HasDebuff(PlayerDebuff.Disoriented))
            Move(ScaleMotionToEdges(mousePosition - Input.Motion, mousePosition));
        else
            Move(Camera.Main.ToWorld(Input.Motion) - Camera.Main.ToWorld(default));
    }

    /// <summary>
    /// Scales the mouse's movement so that mouse and ship reach the edge together, wherever they started.
    /// </summary>
    Vector2 ScaleMotionToEdges(Vector2 from, Vector2 to)
    {
        Vector2 field = new(Camera.ViewHalfWidth, Camera.ViewHalfHeight);
        Vector2 ship = Transform.Position;
        from = Vector2.Clamp(from / Camera.PixelsPerUnit - field, -field, field);
        to = Vector2.Clamp(to / Camera.PixelsPerUnit - field, -field, field);
        return new(
            Share(to.X - from.X, from.X, field.X, ship.X, Player.MAX_MOVE_X),
            Share(to.Y - from.Y, from.Y, field.Y, ship.Y, Player.MAX_MOVE_Y)
        );
    }

    /// <summary>Scales the motion on one axis by the ship's distance to the edge relative to the mouse's.</summary>
    static float Share(float motion, float mouse, float mouseEdge, float ship, float shipEdge)
    {
        const float MaxFactor = 3;
        int side = Math.Sign(motion);
        if (side == 0)
            return 0;
        float shipDistance = shipEdge - side * ship;
        float mouseDistance = mouseEdge - side * mouse;
        return motion * Math.Min(MaxFactor, shipDistance / mouseDistance);
    }

    public void CheckShowItem()
    {
        Vector2 touch = Vector2.Zero;
        if (Input.PointerDown)
        {
            checkTouch = !Input.IsOverUI;
            touch = PointerInWorld();
            // Hide the boosters while dragging, because the pointer may be over one of them.
            if (checkTouch && !Input.CapturesPointer)
                GameManager.Instance.hud?.ShowBoosters(false);
        }
        else if (Input.PointerHeld)
        {
            touch = PointerInWorld();
            if (checkTouch && ItemManager.isDrag)
                MoveIgnoringDisorientation(StepTowards(touch));
            else if (checkTouch && Vector2.Distance(touch, lastTouch) < Leap)
                Move(touch - lastTouch);
        }
        else if (Input.PointerUp)
        {
            if (checkTouch)
                DropHeroMine();
            checkTouch = false;
            if (!Input.CapturesPointer)
                GameManager.Instance.hud?.ShowBoosters(true);
        }
        lastTouch = touch;
    }

    Vector2 StepTowards(Vector2 pointer)
    {
        Vector2 target = pointer + new Vector2(0, ItemManager.isBottom ? 0.8f : 0);
        Vector2 offset = target - Transform.Position;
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

    static Vector2 PointerInWorld() => Camera.Main.ToWorld(Input.Pointer);

    /// <summary>Moves the ship by a step in world space, as far as its debuffs allow.</summary>
    public void Move(Vector2 direction) =>
        MoveIgnoringDisorientation(HasDebuff(PlayerDebuff.Disoriented) ? -direction : direction);

    /// <summary>
    /// Ignores disorientation. A ship that flies to the pointer would otherwise flee from it, out of control.
    /// </summary>
    void MoveIgnoringDisorientation(Vector2 direction)
    {
        if (!canMove || stunDur > 0)
            return;
        spdMult = SteeringSpeed();
        foreach (MGWebber web in webbers)
            spdMult *= web.speedMult;
        Vector2 target = Transform.Position + direction * spdMult;
        Transform.Position = new Vector2(
            Math.Clamp(target.X, -Player.MAX_MOVE_X, Player.MAX_MOVE_X),
            canMoveY ? Math.Clamp(target.Y, -Player.MAX_MOVE_Y, Player.MAX_MOVE_Y) : Transform.Position.Y
        );
    }

    float SteeringSpeed()
    {
        if (player.tempState == TemperatureState.chilled && !player.isElementalShieldOn)
            return shieldType == ShieldType.Ice ? Player.TEMP_CHILLED_SPDMULT_SHIELD : Player.TEMP_CHILLED_SPDMULT;
        return player.tempState == TemperatureState.frozen || MGTimeBody.isPlayingRewind ? 0 : 1;
    }

    /// <summary>Flies to a position, if the ship is set to fly to the pointer.</summary>
    public void MoveTo(Vector2 newPos)
    {
        if (!ItemManager.isDrag)
            return;
        Transform.TweenPosition(ItemManager.isBottom ? newPos + new Vector2(0, 0.5f) : newPos, 0.5f).Ease(Ease.Linear);
    }

    /// <summary>A pointer held since before the ship's death steers only after it is pressed again.</summary>
    public void SetDefault() => checkTouch = false;

    internal void DropHeroMine()
    {
        if (UIGameplay.instance is not { numBulletCircle: > 0 } screen)
            return;
        Pools.Spawn("HeroMine", Transform.Position);
        screen.UpdateBulletCircle();
    }

    void TurnToMovement()
    {
        if (!isSteerable)
            return;
        Vector2 movement = Transform.Position - lastSteerPos;
        if (lastSteerPos != Vector2.Zero && movement != Vector2.Zero)
        {
            float turn = Angles.Delta(Transform.Rotation, Angles.Of(movement) - 90);
            Transform.Rotation += turn * Math.Min(1, Time.Delta * steerSpeed);
        }
        lastSteerPos = Transform.Position;
    }
}
