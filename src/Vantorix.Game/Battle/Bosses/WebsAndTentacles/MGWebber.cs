/*
 * Update compares squared distances each frame and hands the result to SetLink, which acts only on
 * a change: it shows or hides the line and enters this component in the controller's webbers or
 * takes it out.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Slows down the ship's steering while the ship is near.</summary>
public class MGWebber : Component
{
    public float speedMult = 0.7f;
    public float range = 3;
    public float rangeSqr;
    public bool isLinked;
    public LineRenderer? lrLink;

    PlayerController? held;

    protected override void OnEnable() => rangeSqr = range * range;

    protected override void OnDisable() => SetLink(false);

    protected override void Update()
    {
        Transform? ship = TheShip.Transform;
        SetLink(ship is not null && Vector2.DistanceSquared(ship.Position, Transform.Position) < rangeSqr);
        if (isLinked && ship is not null)
            lrLink?.SetPoints(ship.Position, Transform.Position);
    }

    public void SetLink(bool isOn)
    {
        if (isOn == isLinked)
            return;
        isLinked = isOn;
        lrLink?.GameObject.SetActive(isOn);
        // The controller joined earlier is the one to leave, even if TheShip.Controller has
        // changed since.
        held?.webbers.Remove(this);
        held = isOn ? TheShip.Controller : null;
        held?.webbers.Add(this);
    }
}
