using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Fires fans of bullets, one after another. The bullets of a fan form a line, and each of them flies its own way.
/// Derived classes decide where each line points.
/// </summary>
public abstract class BaseFanShot : PatternShot
{
    public int WayCount = 5;
    public float DegreesBetweenWays = 5;
    public float SecondsBetweenLines = 0.1f;

    protected override bool HasRequiredSettings => BulletCount > 0 && BulletSpeed > 0 && WayCount > 0;

    /// <summary>
    /// Returns the angle of the first way in the line that contains this bullet. That way is in the middle of the fan,
    /// or next to the middle.
    /// </summary>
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
            float firstWayAngle = GetLineCenterAngle(i);
            if (!Fire(BulletSpeed, PatternHelpers.GetWayAngle(way, firstWayAngle, DegreesBetweenWays)))
                yield break;
        }
    }
}
