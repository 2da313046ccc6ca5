using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// Adds bullets to a boss's special attacks on higher difficulties. For example, a fan fires five bullets in different
/// directions (its ways), and does so three times in a row (its lines). On the second difficulty it has a fourth line,
/// and on the third seven ways. Shots of other shapes fire a fifth more bullets per step. The main attack stays the
/// same, and all gaps stay open.
/// </summary>
static class ExtraBullets
{
    const float IncreasePerStep = 0.2f;
    const int ExtraWays = 2;
    const float MaxFanAngle = 150;

    /// <summary>
    /// Angle in degrees below which neighbouring bullets form a wall. Such a fan is not widened, because it would close
    /// off the field.
    /// </summary>
    const float WallAngle = 10;

    // Fields of shots that fire fans. They are looked up by name, because these shots have no common base class.
    const string WayCountField = nameof(BaseFanShot.WayCount);
    const string AngleBetweenWaysField = nameof(BaseFanShot.DegreesBetweenWays);
    const string FanWidthField = nameof(SwayingFanBurstShot.FanWidthDegrees);

    /// <param name="steps">How much harder the difficulty is than the lowest one.</param>
    public static void AddTo(BossController boss, int steps)
    {
        if (steps < 1 || boss.BodyAnimator?.Data is not { } clips)
            return;
        HashSet<string> mainAttackShots = FindMainAttackShotNames(clips);
        foreach (BaseShot shot in boss.GetAllInChildren<BaseShot>(inactive: true))
        {
            // Bullets that are objects of their own, such as bombs, homing shots and eggs, are numerous enough.
            bool firesObjects = shot.BulletTemplate.Contains('/');
            if (!mainAttackShots.Contains(shot.Name) && !firesObjects)
                AddBullets(shot, steps);
        }
    }

    /// <summary>Returns what the clips of the main attacks fire, which are "P0_S0", "P1_S0" and so on.</summary>
    static HashSet<string> FindMainAttackShotNames(AnimationData clips)
    {
        HashSet<string> names = [];
        foreach (AnimationState clip in clips.States.Values)
        {
            if (!clip.Name.EndsWith("_S0", StringComparison.Ordinal))
                continue;
            foreach (AnimationEvent clipEvent in clip.Events)
            {
                if (clipEvent.Method == nameof(BossEventReceiver.OnFire))
                    names.Add(clipEvent.Argument!);
            }
        }
        return names;
    }

    static void AddBullets(BaseShot shot, int steps)
    {
        int ways = GetFieldValue<int>(shot, WayCountField);
        bool isFan = ways >= 2 && shot.BulletCount >= ways && shot is not (SpiralFanShot or MultiArmSpiralFanShot);
        // This fan is fired all at once, so another line would fly on top of the first.
        bool hasSingleLine = shot is SwayingFanBurstShot;
        if (!isFan)
            FireFaster(shot, steps);
        else if (hasSingleLine || (steps > 1 && CanWiden(shot, ways)))
            AddWays(shot, ways);
        else
            AddLine(shot, ways);
    }

    /// <summary>Fires more bullets in the same time.</summary>
    static void FireFaster(BaseShot shot, int steps)
    {
        float increase = 1 + IncreasePerStep * steps;
        shot.BulletCount = (int)MathF.Round(shot.BulletCount * increase);
        shot.DelayFactor /= increase;
    }

    static void AddWays(BaseShot shot, int ways)
    {
        int lines = shot.BulletCount / ways;
        shot.BulletCount = (ways + ExtraWays) * lines;
        shot.GetType().GetField(WayCountField)!.SetValue(shot, ways + ExtraWays);
    }

    static void AddLine(BaseShot shot, int ways)
    {
        int lines = shot.BulletCount / ways;
        shot.BulletCount = ways * (lines + 1);
        // In this fan, each line is shifted to the side. The last one must not be shifted further than before, or the
        // lines would fill the gaps of the first.
        if (shot is OvertakingFanShot fan)
            fan.DegreesShiftedPerLine *= (lines - 1f) / lines;
    }

    /// <summary>Whether the fan can get more ways and still leave room for the ship.</summary>
    static bool CanWiden(BaseShot shot, int ways)
    {
        float angleBetween = GetFieldValue<float>(shot, AngleBetweenWaysField);
        bool hasFixedWidth = GetFieldValue<float>(shot, FanWidthField) > 0;
        bool isTooWide = (ways + ExtraWays) * angleBetween > MaxFanAngle;
        bool isWall = angleBetween is > 0 and < WallAngle;
        return !hasFixedWidth && !isTooWide && !isWall;
    }

    /// <summary>Returns a field's value, or the default if this kind of shot does not have the field.</summary>
    static T? GetFieldValue<T>(BaseShot shot, string name)
    {
        FieldInfo? field = shot.GetType().GetField(name);
        return field?.GetValue(shot) is T value ? value : default;
    }
}
