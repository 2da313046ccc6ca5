namespace Vantorix.Game;

/// <summary>Passes more of a gun's values on to its bullets than their damage. It keeps nothing of them, so many guns may share one.</summary>
public abstract class MGSkarvelBulletProcessor : Component
{
    public abstract void Process(GameObject bullet, SkarvelBaseShot shot);
}

/// <summary>Burning ground that a bullet carries along burns with the damage of the gun.</summary>
[Spare]
public sealed class MGBurningZoneProcessor : MGSkarvelBulletProcessor
{
    public override void Process(GameObject bullet, SkarvelBaseShot shot)
    {
        if (bullet.GetInChildren<MGBurningZone>(inactive: true) is { } ground)
            ground.dmgPerSec = shot.damage;
    }
}
