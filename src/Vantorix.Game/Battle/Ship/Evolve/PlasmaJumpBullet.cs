namespace Vantorix.Game;

/// <summary>Fired by ship 3's drones and ship 11's fire drone. Its trail stays at the muzzle.</summary>
public class PlasmaJumpBullet : JumpBullet
{
    public ParticleSystem? Trail;

    protected override void StartTrails() => Trail?.Play();
}
