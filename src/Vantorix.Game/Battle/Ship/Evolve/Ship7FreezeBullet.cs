/*
 * Marks the bullet as freezing and starts a trail at each freezing gun of ship 7's weapon, one
 * frame before the base class moves the shot to the target.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>The evolved shot of ship 7: two trails meet at the target, and whatever it hits freezes.</summary>
public class Ship7FreezeBullet : JumpBullet
{
    public float FreezeSeconds = 2;
    public ParticleSystem? LeftTrail;
    public ParticleSystem? RightTrail;

    protected override void StartTrails()
    {
        Freezing.AddTo(Bullet, FreezeSeconds);
        Ship7Weapon weapon = PlayerController.Instance.Weapons.Get<Ship7Weapon>();
        StartTrail(LeftTrail, weapon.LeftFreezingGun);
        StartTrail(RightTrail, weapon.RightFreezingGun);
    }

    static void StartTrail(ParticleSystem? trail, Transform? gun)
    {
        if (trail == null)
            return;
        if (gun != null)
            trail.Transform.Position = gun.Position;
        trail.Play();
    }

    protected override void MoveTrailsToTarget()
    {
        // Placing the trails at the guns left them with a local offset. Clearing it puts each on
        // its parent, not that far beside it.
        if (LeftTrail != null)
            LeftTrail.Transform.LocalPosition = Vector2.Zero;
        if (RightTrail != null)
            RightTrail.Transform.LocalPosition = Vector2.Zero;
    }
}
