/*
 * Update tests each frame whether the ship is within Range, and SetSlowingShip turns a change of
 * that answer into an entry in the ship's SlowingWebs or its removal. A missing ship or OnDisable
 * also ends the slowing.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Slows down the ship's steering while the ship is near.</summary>
public class ShipSlower : Component
{
    public float ShipSpeedFactor = 0.7f;
    public float Range = 3;
    public float SquaredRange;
    public bool IsSlowingShip;
    public LineRenderer? LinkLine;

    PlayerController? slowedShip;

    /// <summary>
    /// Squared only here, so a Range changed while enabled counts from the next enabling.
    /// </summary>
    protected override void OnEnable() => SquaredRange = Range * Range;

    protected override void OnDisable() => SetSlowingShip(false);

    protected override void Update()
    {
        if (TheShip.Transform is not { } ship)
        {
            SetSlowingShip(false);
            return;
        }
        SetSlowingShip(Vector2.DistanceSquared(ship.Position, Transform.Position) < SquaredRange);
        if (IsSlowingShip)
            LinkLine?.SetPoints(ship.Position, Transform.Position);
    }

    public void SetSlowingShip(bool isOn)
    {
        if (isOn == IsSlowingShip)
            return;
        IsSlowingShip = isOn;
        LinkLine?.GameObject.SetActive(isOn);
        slowedShip?.Steering.SlowingWebs.Remove(this);
        slowedShip = isOn ? TheShip.Controller : null;
        slowedShip?.Steering.SlowingWebs.Add(this);
    }
}
