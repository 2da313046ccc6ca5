using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Fires fans of several ways, one line after another. Derived classes decide where each line points.
/// </summary>
public abstract class BaseFanShot : PatternShot
{
    public int WayCount = 5;
    public float DegreesBetweenWays = 5;
    public float SecondsBetweenLines = 0.1f;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0 && WayCount > 0;

    /// <summary>Returns the centre angle of the line that contains this bullet.</summary>
    protected abstract float GetLineCenterAngle(int bullet);

    protected override IEnumerator RunPattern()
    {
        for (int i = 0, way = 0; i < BulletCount; i++, way++)
        {
            if (way >= WayCount)
            {
                way = 0;
                if (SecondsBetweenLines > 0)
                    yield return Pause(SecondsBetweenLines);
            }
            if (!Fire(BulletSpeed, PatternHelpers.GetWayAngle(way, GetLineCenterAngle(i), DegreesBetweenWays)))
                yield break;
        }
    }
}
