using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Steering: the ship follows the finger's motion one to one, from wherever it is, or goes where the finger is, as the player
/// likes it; keys steer either way. It never leaves the field.
/// </summary>
public partial class PlayerController
{
    /// <summary>World units a second under full keyboard steering, how fast that speed is reached, and that it is gone two updates after the keys.</summary>
    const float KeySpeed = 8.5f, KeyAcceleration = 90, KeyBraking = 300;

    /// <summary>A ship that goes to the finger is there at once, but does not leap.</summary>
    const float PlaceSpeed = 40;

    /// <summary>In the view's units: a hand that only rests on the mouse moves less.</summary>
    const float Nudge = 3;

    /// <summary>World units: no finger gets that far in an update. A mouse does, as it becomes the ship's own or is free again.</summary>
    const float Leap = 20;

    public bool canMove = true;
    public bool canMoveY = true;

    /// <summary>The ship turns its nose toward its movement.</summary>
    public bool isSteerable;
    public float steerSpeed = 9;

    /// <summary>The finger is on the field.</summary>
    public bool checkTouch;
    public float spdMult = 1;

    /// <summary>A boss's web links that hold the ship now.</summary>
    public List<MGWebber> webbers = [];

    Vector2 lastSteerPos, lastTouch, keyVelocity;
    bool hasMovedMouse;

    public bool CheckTouch => checkTouch;

    static bool isSteering => GameManager.Instance.countMove is 1 or 2;

    public void TouchMove()
    {
        if (!isSteering || ItemManager.isPause || GameManager.state is not (GameManager.State.Playing or GameManager.State.WaitWin))
        {
            // The ship goes on from where the finger is then.
            if (Input.PointerHeld)
                lastTouch = PointerInWorld();
            return;
        }
        CheckShowItem();
        FollowMouse();
        SteerByKeys();
    }

    /// <summary>Without a button held, one to one.</summary>
    void FollowMouse()
    {
        if (Input.Motion == default)
            return;
        hasMovedMouse |= Input.Motion.Length() > Nudge;
        // Disoriented the ship comes to an edge as the mouse leaves it.
        Move(Input.MotionEnd is { } end && !HasDebuff(PlayerDebuff.Disoriented) ? WayWithEnds(end - Input.Motion, end) : Camera.Main.ToWorld(Input.Motion) - Camera.Main.ToWorld(default));
    }

    /// <summary>A mouse that ends at the edge takes the ship to the edge with it, wherever both began.</summary>
    Vector2 WayWithEnds(Vector2 from, Vector2 to)
    {
        Vector2 field = new(Camera.ViewHalfWidth, Camera.ViewHalfHeight), ship = Transform.Position;
        from = Vector2.Clamp(from / Camera.PixelsPerUnit - field, -field, field);
        to = Vector2.Clamp(to / Camera.PixelsPerUnit - field, -field, field);
        return new(Share(to.X - from.X, from.X, field.X, ship.X, Player.MAX_MOVE_X), Share(to.Y - from.Y, from.Y, field.Y, ship.Y, Player.MAX_MOVE_Y));
    }

    static float Share(float way, float mouse, float mouseEnd, float ship, float shipEnd)
    {
        const float Most = 3;
        int side = Math.Sign(way);
        return side == 0 ? 0 : way * Math.Min(Most, (shipEnd - side * ship) / (mouseEnd - side * mouse));
    }

    public void CheckShowItem()
    {
        Vector2 touch = Vector2.Zero;
        if (Input.PointerDown)
        {
            checkTouch = !Input.IsOverUI;
            touch = PointerInWorld();
            // The finger may be on one of them.
            if (checkTouch && !Input.CatchesPointer)
                GameManager.Instance.hud?.ShowBoosters(false);
        }
        else if (Input.PointerHeld)
        {
            touch = PointerInWorld();
            if (checkTouch && ItemManager.isDrag)
                MoveAsMeant(StepTo(touch));
            else if (checkTouch && Vector2.Distance(touch, lastTouch) < Leap)
                Move(touch - lastTouch);
        }
        else if (Input.PointerUp)
        {
            if (checkTouch)
                DropHeroMine();
            checkTouch = false;
            if (!Input.CatchesPointer)
                GameManager.Instance.hud?.ShowBoosters(true);
        }
        lastTouch = touch;
    }

    Vector2 StepTo(Vector2 finger)
    {
        Vector2 way = finger + new Vector2(0, ItemManager.isBottom ? 0.8f : 0) - Transform.Position;
        float most = PlaceSpeed * Time.Delta;
        return way.Length() <= most ? way : Vector2.Normalize(way) * most;
    }

    void SteerByKeys()
    {
        Vector2 wanted = Input.Steering * KeySpeed;
        Vector2 change = wanted - keyVelocity;
        float most = (Vector2.Dot(change, keyVelocity) < 0 ? KeyBraking : KeyAcceleration) * Time.Delta;
        keyVelocity = change.Length() <= most ? wanted : keyVelocity + Vector2.Normalize(change) * most;
        if (keyVelocity != Vector2.Zero)
            Move(keyVelocity * Time.Delta);
    }

    static Vector2 PointerInWorld() => Camera.Main.ToWorld(Input.Pointer);

    /// <summary>Moves the ship by a world-space step, as far as its afflictions let it.</summary>
    public void Move(Vector2 direction) => MoveAsMeant(HasDebuff(PlayerDebuff.Disoriented) ? -direction : direction);

    /// <summary>A ship that goes to the finger finds there even disoriented: turned round it would flee from it, out of all control.</summary>
    void MoveAsMeant(Vector2 direction)
    {
        if (!canMove || stunDur > 0)
            return;
        spdMult = SteeringSpeed();
        foreach (MGWebber web in webbers)
            spdMult *= web.speedMult;
        Vector2 to = Transform.Position + direction * spdMult;
        Transform.Position = new Vector2(
            Math.Clamp(to.X, -Player.MAX_MOVE_X, Player.MAX_MOVE_X),
            canMoveY ? Math.Clamp(to.Y, -Player.MAX_MOVE_Y, Player.MAX_MOVE_Y) : Transform.Position.Y);
    }

    float SteeringSpeed()
    {
        if (player.tempState == TemperatureState.chilled && !player.isElementalShieldOn)
            return shieldType == ShieldType.Ice ? Player.TEMP_CHILLED_SPDMULT_SHIELD : Player.TEMP_CHILLED_SPDMULT;
        return player.tempState == TemperatureState.frozen || MGTimeBody.isPlayingRewind ? 0 : 1;
    }

    /// <summary>Placement steering only; for controls bound to it.</summary>
    public void MoveTo(Vector2 newPos)
    {
        if (!ItemManager.isDrag)
            return;
        Transform.TweenPosition(ItemManager.isBottom ? newPos + new Vector2(0, 0.5f) : newPos, 0.5f).Ease(Ease.Linear);
    }

    /// <summary>A finger that was down when the ship died steers again once it is put down anew.</summary>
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
        Vector2 way = Transform.Position - lastSteerPos;
        if (lastSteerPos != Vector2.Zero && way != Vector2.Zero)
        {
            float turn = Angles.Delta(Transform.Rotation, Angles.Of(way) - 90);
            Transform.Rotation += turn * Math.Min(1, Time.Delta * steerSpeed);
        }
        lastSteerPos = Transform.Position;
    }
}
