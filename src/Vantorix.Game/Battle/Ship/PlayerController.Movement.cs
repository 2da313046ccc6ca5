using System.Numerics;

namespace Vantorix.Game;

/// <summary>Steering: the ship follows the finger's motion one to one, from wherever it is, and never leaves the field.</summary>
public partial class PlayerController
{
    /// <summary>World units a second under full keyboard steering, and how fast that speed is reached.</summary>
    const float KeySpeed = 8.5f, KeyAcceleration = 70;

    public bool canMove = true;
    public bool canMoveY = true;

    /// <summary>The ship turns its nose toward its movement.</summary>
    public bool isSteerable;
    public float steerSpeed = 9;

    /// <summary>A relative drag is in progress.</summary>
    public bool checkTouch;
    public float spdMult = 1;

    /// <summary>A boss's web links that hold the ship now.</summary>
    public List<MGWebber> webbers = [];

    Vector2 lastSteerPos, lastTouch, keyVelocity;
    bool checkPoint;
    PointerEvent? eventData;

    public bool CheckTouch => checkTouch;

    static bool isSteering => GameManager.Instance.countMove is 1 or 2;

    public void TouchMove()
    {
        if (!isSteering)
            return;
        if (ItemManager.isDrag)
        {
            if (Input.PointerUp && !Input.PointerDown)
                DropHeroMine();
        }
        else if (!ItemManager.isPause && GameManager.state is GameManager.State.Playing or GameManager.State.WaitWin)
        {
            CheckShowItem();
            SteerByKeys();
        }
    }

    public void CheckShowItem()
    {
        Vector2 touch = Vector2.Zero;
        if (Input.PointerDown)
        {
            checkTouch = !Input.IsOverUI;
            touch = PointerInWorld();
            // The finger may be on one of them.
            if (checkTouch)
                GameManager.Instance.hud?.ShowBoosters(false);
        }
        else if (Input.PointerHeld)
        {
            touch = PointerInWorld();
            if (checkTouch)
                Move(touch - lastTouch);
        }
        else if (Input.PointerUp)
        {
            checkTouch = false;
            GameManager.Instance.hud?.ShowBoosters(true);
        }
        lastTouch = touch;
    }

    void SteerByKeys()
    {
        Vector2 wanted = Input.Steering * KeySpeed;
        Vector2 change = wanted - keyVelocity;
        float most = KeyAcceleration * Time.Delta;
        keyVelocity = change.Length() <= most ? wanted : keyVelocity + Vector2.Normalize(change) * most;
        if (keyVelocity != Vector2.Zero)
            Move(keyVelocity * Time.Delta);
    }

    static Vector2 PointerInWorld() => Camera.Main.ToWorld(Input.Pointer);

    /// <summary>Moves the ship by a world-space step, as far as its afflictions let it.</summary>
    public void Move(Vector2 direction)
    {
        if (!canMove || stunDur > 0)
            return;
        spdMult = SteeringSpeed();
        foreach (MGWebber web in webbers)
            spdMult *= web.speedMult;
        if (HasDebuff(PlayerDebuff.Disoriented))
            direction = -direction;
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

    public void SetDefaut() => checkPoint = false;

    protected override void OnPointerDown(PointerEvent pointer)
    {
        if (!ItemManager.isDrag || ItemManager.isPause || !GameManager.isPlaying)
            return;
        eventData = pointer;
        checkPoint = true;
    }

    /// <summary>The release itself is seen by <see cref="TouchMove"/>, which drops the mine.</summary>
    protected override void OnPointerUp(PointerEvent pointer)
    {
        if (ItemManager.isDrag)
            checkPoint = checkTouch = false;
        else
            DropHeroMine();
    }

    void DropHeroMine()
    {
        if (UIGameplay.instance is not { numBulletCircle: > 0 } screen)
            return;
        Pools.Spawn("HeroMine", Transform.Position);
        screen.UpdateBulletCircle();
    }

    void PlaceAtTouch()
    {
        if (!checkPoint || !ItemManager.isDrag || eventData == null)
            return;
        Vector2 at = PointerInWorld();
        Transform.Position = ItemManager.isBottom ? at + new Vector2(0, 0.8f) : at;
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
