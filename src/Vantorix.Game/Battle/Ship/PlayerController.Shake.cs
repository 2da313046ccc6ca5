using System.Numerics;

namespace Vantorix.Game;

/// <summary>Wiggling the ship sideways shakes acid off it.</summary>
public partial class PlayerController
{
    Vector2 lastPosition;
    float fastestStepX;

    /// <summary>
    /// Measures each swing by its fastest step, because the ship slows down before it turns.
    /// </summary>
    protected override void PhysicsStep()
    {
        bool hasLastPosition = lastPosition.LengthSquared() >= 1e-10f;
        float stepX = hasLastPosition ? Transform.Position.X - lastPosition.X : 0;
        lastPosition = Transform.Position;
        // The ship only moves in updates, and there can be several physics steps between two of them.
        if (stepX == 0)
            return;
        bool isSameSwing = fastestStepX * stepX >= 0;
        if (isSameSwing)
        {
            if (Math.Abs(stepX) > Math.Abs(fastestStepX))
                fastestStepX = stepX;
            return;
        }
        ShakeOffAcid(Math.Abs(stepX - fastestStepX));
        fastestStepX = stepX;
    }

    public void ShakeOffAcid(float power)
    {
        if (Ship.Acid.Amount <= 0)
            return;
        Ship.Acid.Amount -= Math.Clamp(ShipAcid.ShakenOffPerSwing * power, 0, ShipAcid.MaxShakenOff);
        if (Ship.Acid.Amount <= 0.01f)
            RemoveDebuff(PlayerDebuff.Corroded);
    }
}
