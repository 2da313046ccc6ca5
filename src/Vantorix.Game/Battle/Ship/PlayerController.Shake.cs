using System.Numerics;

namespace Vantorix.Game;

/// <summary>Wiggling the ship sideways shakes goo off it.</summary>
public partial class PlayerController
{
    Vector2 lastPosition;
    float fastestStepX;

    /// <summary>
    /// Measures a swing by its fastest step, because the ship slows down before it turns. Physics steps between two
    /// updates see no movement and are skipped.
    /// </summary>
    protected override void PhysicsStep()
    {
        float stepX = lastPosition.LengthSquared() >= 1e-10f ? Transform.Position.X - lastPosition.X : 0;
        lastPosition = Transform.Position;
        if (stepX == 0)
            return;
        if (fastestStepX * stepX >= 0)
        {
            fastestStepX = Math.Abs(stepX) > Math.Abs(fastestStepX) ? stepX : fastestStepX;
            return;
        }
        ShakeOffGoo(Math.Abs(stepX - fastestStepX));
        fastestStepX = stepX;
    }

    public void ShakeOffGoo(float power)
    {
        if (Ship.GooAmount <= 0)
            return;
        Ship.GooAmount -= Math.Clamp(PlayerShip.GooShakenOffPerSwing * power, 0, PlayerShip.MaxGooShakenOff);
        if (Ship.GooAmount <= 0.01f)
            RemoveDebuff(PlayerDebuff.Corroded);
    }
}
