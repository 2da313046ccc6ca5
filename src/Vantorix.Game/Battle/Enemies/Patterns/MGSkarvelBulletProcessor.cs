namespace Vantorix.Game;

/// <summary>
/// Passes values of a gun on to its bullets in addition to their damage. It keeps no state, so several guns may share
/// one.
/// </summary>
public abstract class MGSkarvelBulletProcessor : Component
{
    public abstract void Process(GameObject bullet, SkarvelBaseShot shot);
}

/// <summary>Gives the burning ground that a bullet carries the damage of its gun.</summary>
[Unused]
public sealed class MGBurningZoneProcessor : MGSkarvelBulletProcessor
{
    public override void Process(GameObject bullet, SkarvelBaseShot shot)
    {
        if (bullet.GetInChildren<MGBurningZone>(inactive: true) is { } ground)
            ground.dmgPerSec = shot.damage;
    }
}
