/*
 * Turns its object by speed degrees per second at any frame rate.
 */
namespace Vantorix.Game;

/// <summary>Turns an aura.</summary>
public sealed class MGSpinSlowly : Component
{
    public float speed = 40;

    protected override void Update() => Transform.LocalRotation += speed * Time.Delta;
}
