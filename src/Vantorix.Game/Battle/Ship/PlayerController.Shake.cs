using System.Numerics;

namespace Vantorix.Game;

/// <summary>Wiggling the ship sideways shakes goo off it.</summary>
public partial class PlayerController
{
    Vector2 lastPosition;
    float velocityX;

    /// <summary>A swing counts by its fastest moment: a hand slows down before it turns. Between two updates the ship stands still for a step.</summary>
    protected override void PhysicsStep()
    {
        float now = lastPosition.LengthSquared() >= 1e-10f ? Transform.Position.X - lastPosition.X : 0;
        lastPosition = Transform.Position;
        if (now == 0)
            return;
        if (velocityX * now >= 0)
        {
            velocityX = Math.Abs(now) > Math.Abs(velocityX) ? now : velocityX;
            return;
        }
        OnShake(Math.Abs(now - velocityX));
        velocityX = now;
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
