/*
 * Sets up a WideLaser that follows the ship and damages by share of maximum health, and keeps
 * track of the one that fires. Fire spawns it and Stop returns it to the pool, with the static
 * field linking the two.
 */
namespace Vantorix.Game;

/// <summary>The laser that an expert item adds to the ship.</summary>
static class PiercingLaser
{
    const string Template = "PiercingRay";
    const float BossDamageFactor = 0.1f;
    const float Width = 0.9f;

    /// <summary>The laser of the ship; null while it does not fire.</summary>
    static WideLaser? laser;

    public static void Register() =>
        Templates.Register(
            Template,
            static root =>
            {
                WideLaser template = root.Add<WideLaser>();
                template.Beam = BeamLooks.AddPiercingBeam(root);
                template.MuzzleEffect = ShipLooks.AddEffect(root, "Muzzle", "Ship/Muzzle", new(0, 0.6f));
                template.BossDamageFactor = BossDamageFactor;
                // With a width of 0.9 the hit radius is 0.45, so hits cover the full width of the
                // beam.
                template.CastRadiusPerWidth = 0.5f;
                template.HitExplosion = "BeamHit";
                template.ShouldScaleMuzzle = true;
                template.MuzzleSizePerWidth = 3;
                root.Add<FollowingEffect>();
            }
        );

    public static void Fire(float healthSharePerSecond)
    {
        // Ends the previous laser first, since the field can only hold one.
        Stop();
        Transform ship = PlayerShip.Instance.Transform;
        laser = Pools.Spawn<WideLaser>(Template, ship.Position);
        // Only the health share does damage: a share of 0.2 costs an enemy 20% of its maximum
        // health per second, but a boss 2%.
        laser.Fire(damagePerSecond: 0, Width, burnSeconds: 0, healthSharePerSecond);
        laser.GameObject.Get<FollowingEffect>()!.Target = ship;
        SoundManager.Instance.PlayEffect("charge");
    }

    public static void Stop()
    {
        // The laser may have become inactive or been destroyed elsewhere, in which case only the
        // field is cleared.
        if (laser is { GameObject.IsActive: true } && laser.Exists())
        {
            laser.StopFiring();
            Pools.Despawn(laser.GameObject);
        }
        laser = null;
    }
}
