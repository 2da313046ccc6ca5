using System.Numerics;

namespace Vantorix.Game;

/// <summary>Wiggling the ship sideways shakes goo off it.</summary>
public partial class PlayerController
{
    Vector2 lastPosition;
    float velocityX;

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
        if (velocityX * stepX >= 0)
        {
            velocityX = Math.Abs(stepX) > Math.Abs(velocityX) ? stepX : velocityX;
            return;
        }
        OnShake(Math.Abs(stepX - velocityX));
        velocityX = stepX;
    }

    public void OnShake(float power)
    {
        if (player.gooAmount <= 0)
            return;
        player.gooAmount -= Math.Clamp(Player.gooShakeMult * power, 0, Player.gooMaxShakeDec);
        if (player.gooAmount <= 0.01f)
            RemoveDebuff(PlayerDebuff.Corroded);
    }
}
