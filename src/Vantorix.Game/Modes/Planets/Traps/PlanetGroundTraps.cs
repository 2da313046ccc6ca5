using System.Collections;

namespace Vantorix.Game;

/// <summary>Sends traps from the ground of a planet: marks a few random places, which fire a moment later.</summary>
public sealed class PlanetGroundTraps : Component
{
    /// <summary>
    /// Template of the trap. It needs a shot pattern, a <see cref="ShotOnEnable"/> and a <see
    /// cref="DelayedPoolReturn"/>.
    /// </summary>
    public string TrapTemplate = "";

    /// <summary>Template of the mark that warns of a trap.</summary>
    public string WarningTemplate = "";

    public Vector2[] TrapPoints = [];
    public float FirstDelay;
    public float TrapInterval;
    public float WarningSeconds;

    /// <summary>The highest number of traps at a time. The lowest one is 1.</summary>
    public int MaxTraps = 1;

    /// <summary>
    /// Whether traps pause: during a boss fight and the summoning before it, in the mine game, and while gifts rain
    /// down.
    /// </summary>
    internal static bool IsPaused =>
        BattleManager.State != BattleState.Playing
        || MineCounter.MinesLeft > 0
        || GameObject.FindFirst<BossSummoner>() != null
        || GameObject.FindFirst<BossVariant>() != null
        || GameObject.FindFirst<HellLord>() != null
        || GameObject.FindFirst<FallingTreasure>() != null;

    protected override void Start() => StartRoutine(SendTraps());

    IEnumerator SendTraps()
    {
        yield return Wait.Seconds(FirstDelay);
        while (true)
        {
            yield return Wait.Seconds(TrapInterval);
            if (IsPaused || TrapManager.TryAvoidTrap())
                continue;
            List<GameObject> warnings = [.. ChoosePoints().Select(point => PatternPool.Spawn(WarningTemplate, point))];
            if (warnings.Count > 0)
                PlayWarningSound(warnings);
            yield return Wait.Seconds(WarningSeconds);
            warnings.ForEach(ReplaceWithTrap);
        }
    }

    static void PlayWarningSound(List<GameObject> warnings)
    {
        float side = warnings.Average(static warning => SoundManager.GetSide(warning.Transform.Position));
        SoundManager.Instance.PlayEffect("warning", 0.5f, side: side);
    }

    void ReplaceWithTrap(GameObject warning)
    {
        PatternPool.Spawn(TrapTemplate, warning.Transform.Position);
        PatternPool.Release(warning);
    }

    /// <summary>Returns a random number of random points, all of them different.</summary>
    IEnumerable<Vector2> ChoosePoints()
    {
        int trapCount = GameRandom.Range(1, MaxTraps + 1);
        return TrapPoints.OrderBy(static _ => GameRandom.Range(0f, 1f)).Take(trapCount);
    }
}
