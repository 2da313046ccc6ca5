namespace Vantorix.Game;

/// <summary>
/// Passes more values of a gun on to its bullets than their damage. It keeps no state, so several guns may share one.
/// </summary>
public abstract class BulletProcessor : Component
{
    public abstract void Process(GameObject bullet, BaseShot shot);
}

/// <summary>Gives the burning ground that a bullet carries the damage of its gun.</summary>
[AvailableForTemplates]
public sealed class BurningZoneProcessor : BulletProcessor
{
    public override void Process(GameObject bullet, BaseShot shot)
    {
        if (bullet.GetInChildren<BurningZone>(inactive: true) is { } ground)
            ground.DamagePerSecond = shot.Damage;
    }
}
