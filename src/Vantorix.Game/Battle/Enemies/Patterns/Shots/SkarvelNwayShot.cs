using System.Collections;

namespace Vantorix.Game;

/// <summary>Fans of a few ways, one line after another.</summary>
public class SkarvelNwayShot : SkarvelRoutineShot
{
    public int angleOffset;
    public int _WayNum = 5;
    public float _CenterAngle = 180, _BetweenAngle = 10, _NextLineDelay = 0.1f;

    protected override (bool, string) Numbers => (_BulletNum > 0 && _BulletSpeed > 0 && _WayNum > 0, "BulletNum or BulletSpeed or WayNum");

    protected override void Aim(float angle) => _CenterAngle = angle;

    protected override IEnumerator Pattern()
    {
        for (int i = 0, way = 0; i < _BulletNum; i++, way++)
        {
            if (way >= _WayNum)
            {
                way = 0;
                if (_NextLineDelay > 0)
                    yield return Pause(_NextLineDelay);
            }
            float center = useLocalAngle ? LocalAngle : Middle(_CenterAngle, _WayNum, _BetweenAngle);
            if (!Fire(_BulletSpeed, SkarvelUtil.GetShiftedAngle(way, center + angleOffset, _BetweenAngle)))
                yield break;
        }
    }
}

/// <summary>The same, at the ship.</summary>
public class SkarvelNwayLockOnShot : SkarvelNwayShot
{
    /// <summary>The gun turns along.</summary>
    public bool syncWeaponAim;

    protected override bool LocksOn => true;

    protected override void Aim(float angle)
    {
        base.Aim(angle);
        if (syncWeaponAim)
            Transform.Rotation = angle;
    }
}
