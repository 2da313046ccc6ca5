using System.Numerics;

namespace Vantorix.Game;

/// <summary>Wiggling the ship sideways shakes goo off it.</summary>
public partial class PlayerController
{
    Vector2 lastPosition;
    float velocityX;

    protected override void PhysicsStep()
    {
        float before = velocityX;
        if (lastPosition.LengthSquared() >= 1e-10f)
            velocityX = Transform.Position.X - lastPosition.X;
        lastPosition = Transform.Position;
        if (before * velocityX < 0)
            OnShake(Math.Abs(velocityX - before));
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
