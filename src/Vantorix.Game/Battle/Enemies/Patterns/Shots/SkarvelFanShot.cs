using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Fires fans of several ways, one line after another. Derived classes decide where each line points.
/// </summary>
public abstract class SkarvelFanShot : SkarvelRoutineShot
{
    public int _WayNum = 5;
    public float _BetweenAngle = 5;
    public float _NextLineDelay = 0.1f;

    protected override (bool, string) RequiredNumbers =>
        (_BulletNum > 0 && _BulletSpeed > 0 && _WayNum > 0, "BulletNum or BulletSpeed or WayNum");

    /// <summary>Returns the centre angle of the line that contains this bullet.</summary>
    protected abstract float CenterOf(int bullet);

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
            if (!Fire(_BulletSpeed, SkarvelUtil.GetShiftedAngle(way, CenterOf(i), _BetweenAngle)))
                yield break;
        }
    }
}
