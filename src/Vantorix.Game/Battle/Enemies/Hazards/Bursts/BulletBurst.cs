namespace Vantorix.Game;

/// <summary>The burst of a bullet, which fires a shot of its own and disappears.</summary>
public class BulletBurst : Component
{
    public BaseShot Shot = null!;
    public float OriginalBulletSpeed;

    public void Explode(float speedFactor)
    {
        if (OriginalBulletSpeed == 0)
            OriginalBulletSpeed = Shot.BulletSpeed;
        Shot.BulletSpeed = OriginalBulletSpeed * speedFactor;
        Shot.FireShot();
        PatternPool.Release(GameObject);
    }
}
