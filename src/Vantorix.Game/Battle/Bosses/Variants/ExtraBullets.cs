using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// Adds bullets to a boss's special shots on higher difficulties: one more row on the second, two more directions on
/// the third. Shots with neither fire a fifth more bullets per step. The main shot stays the same, and all gaps stay
/// open.
/// </summary>
static class ExtraBullets
{
    const float IncreasePerStep = 0.2f;
    const float MaxFanAngle = 150;

    /// <summary>
    /// Angle in degrees below which neighbouring bullets form a wall. Such a fan is not widened, because it would close
    /// off the field.
    /// </summary>
    const float WallAngle = 10;

    public static void Give(MGBossController boss, int steps)
    {
        if (steps < 1 || boss.anim?.Data is not { } clips)
            return;
        HashSet<string> mainShots =
        [
            .. clips
                .States.Values.Where(static clip => clip.Name.EndsWith("_S0", StringComparison.Ordinal))
                .SelectMany(static clip => clip.Events)
                .Where(static clipEvent => clipEvent.Method == nameof(MGAnimEvent.OnFire))
                .Select(static clipEvent => clipEvent.Argument!),
        ];
        foreach (SkarvelBaseShot shot in boss.GetAllInChildren<SkarvelBaseShot>(inactive: true))
        {
            // Bullets that are objects of their own, such as bombs, homing shots and eggs, are numerous enough.
            if (!mainShots.Contains(shot.Name) && !shot._BulletTemplate.Contains('/'))
                AddBullets(shot, steps);
        }
    }

    static void AddBullets(SkarvelBaseShot shot, int steps)
    {
        int ways = FieldValue<int>(shot, "_WayNum");
        if (ways < 2 || shot._BulletNum < ways || shot is SkarvelSpiralNwayShot or SkarvelSpiralMultiNwayShot)
        {
            shot._BulletNum = (int)MathF.Round(shot._BulletNum * (1 + IncreasePerStep * steps));
            shot.betweenDelayMult /= 1 + IncreasePerStep * steps;
            return;
        }
        int rows = shot._BulletNum / ways;
        float angleBetween = FieldValue<float>(shot, "_BetweenAngle");
        bool hasFixedWidth = FieldValue<float>(shot, "_TotalAngle") > 0;
        bool isTooWide = (ways + 2) * angleBetween > MaxFanAngle;
        bool isWall = angleBetween is > 0 and < WallAngle;
        bool canWiden = !hasFixedWidth && !isTooWide && !isWall;
        MGBossVariant_ShotSetting setting = new();
        if (steps > 1 && canWiden)
        {
            setting.wayNum = ways + 2;
            setting.bulletNum = (ways + 2) * rows;
        }
        else
        {
            setting.bulletNum = ways * (rows + 1);
        }
        setting.ApplySettings(shot);
        // Keeps the total sideways shift of the rows. With more of them, they would fill the gaps of the first row
        // otherwise.
        if (shot is SkarvelOverTakeNwayShot fans)
            fans._ShiftAngle *= (rows - 1f) / Math.Max(1, shot._BulletNum / fans._WayNum - 1);
    }

    /// <summary>Returns a field's value, or the default if this kind of shot does not have the field.</summary>
    static T? FieldValue<T>(SkarvelBaseShot shot, string name) =>
        shot.GetType().GetField(name, BindingFlags.Public | BindingFlags.Instance)?.GetValue(shot) is T number
            ? number
            : default;
}
