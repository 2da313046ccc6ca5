using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// What a higher difficulty adds to a boss's special shots: one more line on the second, two more ways on the third, and what has
/// neither grows denser by a fifth each time. The main shot, between them, stays as it is, and every gap stays open.
/// </summary>
static class MoreBullets
{
    const float Each = 0.2f, Widest = 150;

    /// <summary>Ways as close as these are a wall: made wider, it would shut the field.</summary>
    const float Wall = 10;

    public static void Give(MGBossController boss, int steps)
    {
        if (steps < 1 || boss.anim?.Data is not { } clips)
            return;
        HashSet<string> plain = [.. clips.States.Values.Where(static clip => clip.Name.EndsWith("_S0", StringComparison.Ordinal)).SelectMany(static clip => clip.Events)
            .Where(static said => said.Method == nameof(MGAnimEvent.OnFire)).Select(static said => said.Argument!)];
        foreach (SkarvelBaseShot shot in boss.GetAllInChildren<SkarvelBaseShot>(inactive: true))
        {
            // Whole objects burst, hunt or hatch: there are enough of them.
            if (!plain.Contains(shot.Name) && !shot._BulletTemplate.Contains('/'))
                Grow(shot, steps);
        }
    }

    static void Grow(SkarvelBaseShot shot, int steps)
    {
        int ways = Number<int>(shot, "_WayNum");
        if (ways < 2 || shot._BulletNum < ways || shot is SkarvelSpiralNwayShot or SkarvelSpiralMultiNwayShot)
        {
            shot._BulletNum = (int)MathF.Round(shot._BulletNum * (1 + Each * steps));
            shot.betweenDelayMult /= 1 + Each * steps;
            return;
        }
        int lines = shot._BulletNum / ways;
        float between = Number<float>(shot, "_BetweenAngle");
        bool isWide = Number<float>(shot, "_TotalAngle") > 0 || (ways + 2) * between > Widest || between is > 0 and < Wall;
        MGBossVariant_ShotSetting more = new();
        if (steps == 1 || isWide)
            more.bulletNum = ways * (lines + 1);
        else
            (more.wayNum, more.bulletNum) = (ways + 2, (ways + 2) * lines);
        more.ApplySettings(shot);
        // Lines that move aside would fill the gaps of the first with one more of them.
        if (shot is SkarvelOverTakeNwayShot fans)
            fans._ShiftAngle *= (lines - 1f) / Math.Max(1, shot._BulletNum / fans._WayNum - 1);
    }

    /// <summary>Only some kinds have it.</summary>
    static T? Number<T>(SkarvelBaseShot shot, string name) => shot.GetType().GetField(name, BindingFlags.Public | BindingFlags.Instance)?.GetValue(shot) is T number ? number : default;
}
