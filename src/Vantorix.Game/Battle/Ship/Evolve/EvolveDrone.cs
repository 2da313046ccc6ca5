using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A small gunship sent out by an evolved ship. It flies from side to side, fires exploding shots at an enemy, and
/// returns when its time is up.
/// </summary>
public abstract partial class EvolveDrone : Component
{
    // Places in which a drone flies.
    public const int MiddlePlace = -1;
    public const int LeftPlace = 0;
    public const int RightPlace = 1;

    const float ArrivalDistance = 0.01f;

    /// <summary>Squared distance from the ship at which the drone has returned.</summary>
    const float ReturnedDistanceSquared = 0.1f;
    const float ScaleSeconds = 0.35f;

    /// <summary>Whether the drone is only shown in a menu, where it neither moves nor fires.</summary>
    public bool IsInMenu;

    /// <summary>Seconds until the drone returns to the ship.</summary>
    public float LifeSeconds = 7;

    public int PlaceIndex = MiddlePlace;
    public float MoveSpeed = 3;
    public float MaxOffsetX = 1;
    public float FlightY = -2;

    /// <summary>Whether the drone is flying; false while it is parked.</summary>
    public bool IsFlying;
    public bool IsReturning;
    public Vector2 TargetPosition;

    /// <summary>The parts that take the colours of the ship's skin.</summary>
    public SpriteRenderer[] SkinParts = [];

    float secondsToReturn;

    protected static PlayerShip Ship => PlayerShip.Instance;

    protected abstract int ShipSkin { get; }

    /// <summary>Lets the drone leave the ship, and sets its timers.</summary>
    public virtual void Spawn()
    {
        GameObject.SetActive(true);
        Tweens.StopAll(Transform);
        Transform.LocalScale = new Vector2(0.2f);
        Transform.TweenScale(1, ScaleSeconds).Ease(Ease.OutBack);
        if (IsInMenu)
            return;
        ApplySkin(-1);
        IsReturning = false;
        IsFlying = true;
        PickTargetPosition();
        IsTracking = true;
        secondsToReturn = LifeSeconds;
        ResetGunTimers();
    }

    /// <param name="forced">
    /// Whether to return in any case. Otherwise, the drones of ship 3 stay as long as it is evolved.
    /// </param>
    public virtual void ReturnToShip(bool forced)
    {
        if (!IsInMenu)
        {
            bool shouldStay = !forced && PlayerController.Instance.Weapons.Current.KeepsEvolveDrones;
            if (IsReturning || !GameObject.IsActive || shouldStay)
                return;
            IsReturning = true;
        }
        Tweens.StopAll(Transform);
        Transform.TweenScale(0.35f, ScaleSeconds).Ease(Ease.InQuad);
    }

    /// <summary>Applies a skin; -1 for the one that the ship has.</summary>
    public void ApplySkin(int skinIndex)
    {
        string? palette = ShipLooks.GetPalette(skinIndex < 0 ? ShipSkin : skinIndex);
        foreach (SpriteRenderer part in SkinParts)
            part.Sprite = Sprite.Load(part.Sprite!.Name, palette);
    }

    protected virtual void PickTargetPosition()
    {
        float center = PlaceIndex switch
        {
            RightPlace => 1.3f,
            LeftPlace => -1.3f,
            _ => 0,
        };
        TargetPosition = new Vector2(GameRandom.Range(-MaxOffsetX, MaxOffsetX) + center * MaxOffsetX, FlightY);
    }

    protected override void Update()
    {
        if (IsInMenu || Time.Delta <= 0)
            return;
        if (IsFlying && !IsReturning)
        {
            secondsToReturn -= Time.Delta;
            if (secondsToReturn <= 0)
                ReturnToShip(forced: false);
        }
        if (IsFlying)
            Fly();
        Aim();
        TurnGuns();
        FireWhenDue(Time.Delta);
    }

    void Fly()
    {
        if (IsReturning)
        {
            FlyToShip();
            return;
        }
        Transform.Position = Vector2.Lerp(Transform.Position, TargetPosition, Math.Min(1, Time.Delta * MoveSpeed));
        if (Vector2.Distance(Transform.Position, TargetPosition) < ArrivalDistance)
            PickTargetPosition();
    }

    void FlyToShip()
    {
        TargetPosition = Ship.Transform.Position;
        Vector2 toShip = TargetPosition - Transform.Position;
        float step = Time.Delta * MoveSpeed * 2;
        Transform.Position =
            toShip.Length() <= step ? TargetPosition : Transform.Position + Vector2.Normalize(toShip) * step;
        if (Vector2.DistanceSquared(Transform.Position, TargetPosition) < ReturnedDistanceSquared)
            Disappear();
    }

    public void Disappear()
    {
        IsReturning = false;
        IsFlying = false;
        GameObject.SetActive(false);
    }
}
