/*
 * Marks its bullet as freezing and plays the trail before the jump, then recentres the trail once
 * the base class has moved the shot.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Fired by ship 11's ice drone.</summary>
public class Ship11FreezeBullet : JumpBullet
{
    public float FreezeSeconds = 2;
    public ParticleSystem? Trail;

    protected override void StartTrails()
    {
        Freezing.AddTo(Bullet, FreezeSeconds);
        Trail?.Play();
    }

    protected override void MoveTrailsToTarget()
    {
        if (Trail != null)
            Trail.Transform.LocalPosition = Vector2.Zero;
    }
}
