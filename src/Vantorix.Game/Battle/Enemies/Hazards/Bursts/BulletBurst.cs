namespace Vantorix.Game;

/// <summary>The burst of a bullet, which fires a shot of its own and disappears.</summary>
public class BulletBurst : Component
{
    public BaseShot Shot = null!;
    public float OriginalBulletSpeed;

    /// <summary>Object that the burst leaves behind; empty for none.</summary>
    public string RemainsTemplate = "";

    public void Explode(float speedFactor)
    {
        if (OriginalBulletSpeed == 0)
            OriginalBulletSpeed = Shot.BulletSpeed;
        Shot.BulletSpeed = OriginalBulletSpeed * speedFactor;
        Shot.FireShot();
        if (RemainsTemplate != "")
            Pools.Spawn(RemainsTemplate, Transform.Position);
        PatternPool.Release(GameObject);
    }
}
