/*
 * Launches bullets one by one along the gun's own rotation or towards the target, each with homing
 * steering, until the count is reached or no bullet is available.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires bullets that follow the ship.</summary>
public class SkarvelHomingShot : SkarvelRoutineShot
{
    public float angleOffset;
    public float _BetweenDelay = 0.1f;
    public float _HomingAngleSpeed = 20;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0, "BulletNum or BulletSpeed");

    protected override IEnumerator Pattern()
    {
        for (int i = 0; i < _BulletNum; i++)
        {
            if (i > 0 && _BetweenDelay > 0)
                yield return Pause(_BetweenDelay);
            // Looked up again for each bullet, because the target can disappear during a pause.
            Transform? target = FindTarget();
            float angle = useLocalAngle ? LocalAngle : SkarvelUtil.GetZAngleFromTwoPositions(Transform, target);
            if (!Fire(_BulletSpeed, angle + angleOffset, BulletSteering.Homing(target, _HomingAngleSpeed * homingMult)))
                yield break;
        }
    }
}
