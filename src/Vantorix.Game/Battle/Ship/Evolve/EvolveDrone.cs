using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A small gunship sent out by an evolved ship. It flies from side to side, fires exploding shots at an enemy, and
/// returns when its time is up.
/// </summary>
public abstract partial class EvolveDrone : Component
{
    /// <summary>The part of the field in which a drone flies.</summary>
    public enum FlightPlace
    {
        Middle,
        Left,
        Right,
    }

    enum FlightState
    {
        Parked,
        Flying,
        Returning,
    }

    /// <summary>Distance of the left and the right place from the middle, as a factor of the drone's range.</summary>
    const float SidePlaceFactor = 1.3f;

    const float ArrivalDistance = 0.01f;

    /// <summary>Squared distance from the ship at which the drone has returned.</summary>
    const float ReturnedDistanceSquared = 0.1f;
    const float ScaleSeconds = 0.35f;

    /// <summary>Whether the drone is only shown in a menu, where it neither moves nor fires.</summary>
    public bool IsInMenu;

    /// <summary>Seconds until the drone returns to the ship.</summary>
    public float LifeSeconds = 7;

    public FlightPlace Place;
    public float MoveSpeed = 3;

    /// <summary>How far the drone flies to each side of its place.</summary>
    public float MaxOffsetX = 1;
    public float FlightY = -2;
    public Vector2 TargetPosition;

    /// <summary>The parts that take the colours of the ship's skin.</summary>
    public SpriteRenderer[] SkinParts = [];

    FlightState state;
    float secondsToReturn;

    /// <summary>Whether the drone is away from the ship, even if it is already on its way back.</summary>
    public bool IsOut => state != FlightState.Parked;

    protected static PlayerShip Ship => PlayerShip.Instance;

    /// <summary>The skin of the ship to which the drone belongs.</summary>
    protected abstract int SkinOfShip { get; }

    /// <summary>Lets the drone leave the ship, and sets its timers. In a menu, it only appears.</summary>
    public void Spawn()
    {
        GameObject.SetActive(true);
        Tweens.StopAll(Transform);
        Transform.LocalScale = new Vector2(0.2f);
        Transform.TweenScale(1, ScaleSeconds).Ease(Ease.OutBack);
        if (IsInMenu)
            return;
        ApplySkinOfShip();
        state = FlightState.Flying;
        PickTargetPosition();
        secondsToReturn = LifeSeconds;
        ResetGunTimers();
    }

    /// <param name="forced">
    /// Whether to return in any case. Otherwise, the drones of ship 3 stay as long as it is evolved.
    /// </param>
    public void ReturnToShip(bool forced)
    {
        bool shouldStay = !forced && PlayerController.Instance.Weapons.Current.KeepsEvolveDrones;
        if (state == FlightState.Returning || !GameObject.IsActive || shouldStay)
            return;
        state = FlightState.Returning;
        Shrink();
    }

    public void Shrink()
    {
        Tweens.StopAll(Transform);
        Transform.TweenScale(0.35f, ScaleSeconds).Ease(Ease.InQuad);
    }

    public void ApplySkinOfShip() => ApplySkin(SkinOfShip);

    public void ApplySkin(int skin)
    {
        string? palette = ShipLooks.GetPalette(skin);
        foreach (SpriteRenderer part in SkinParts)
            part.Sprite = Sprite.Load(part.Sprite!.Name, palette);
    }

    protected virtual void PickTargetPosition()
    {
        float center = Place switch
        {
            FlightPlace.Right => SidePlaceFactor,
            FlightPlace.Left => -SidePlaceFactor,
            _ => 0,
        };
        TargetPosition = new Vector2(GameRandom.Range(-MaxOffsetX, MaxOffsetX) + center * MaxOffsetX, FlightY);
    }

    protected override void Update()
    {
        if (IsInMenu || Time.Delta <= 0)
            return;
        if (state == FlightState.Flying)
        {
            secondsToReturn -= Time.Delta;
            if (secondsToReturn <= 0)
                ReturnToShip(forced: false);
        }
        if (state == FlightState.Flying)
            FlyAround();
        else if (state == FlightState.Returning)
            FlyToShip();
        Aim();
        if (state == FlightState.Flying)
            FireWhenDue(Time.Delta);
    }

    void FlyAround()
    {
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
            Park();
    }

    void Park()
    {
        state = FlightState.Parked;
        GameObject.SetActive(false);
    }
}
