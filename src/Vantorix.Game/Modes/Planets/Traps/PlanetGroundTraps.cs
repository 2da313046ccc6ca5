using System.Collections;

namespace Vantorix.Game;

/// <summary>Sends traps from the ground of a planet: marks a few random places, which fire a moment later.</summary>
public sealed class PlanetGroundTraps : Component
{
    /// <summary>
    /// Templates of the trap and its warning. The trap needs a shot pattern, a <see cref="ShotOnEnable"/> and a <see
    /// cref="DelayedPoolReturn"/>.
    /// </summary>
    public string TrapTemplate = "";
    public string WarningTemplate = "";
    public Vector2[] TrapPoints = [];
    public float FirstDelay;
    public float TrapInterval;
    public float WarningSeconds;

    /// <summary>
    /// Number of traps at a time. If it is random, it comes from <see cref="TrapCountRange"/>, whose upper end is
    /// exclusive.
    /// </summary>
    public int TrapCount;
    public bool HasRandomTrapCount;
    public int[] TrapCountRange = [0, 0];

    /// <summary>
    /// Whether traps pause: during a boss fight and the summoning before it, in the bullet circle mini-game, and while
    /// gifts rain down.
    /// </summary>
    internal static bool IsPaused =>
        BattleManager.State != BattleManager.BattleState.Playing
        || BattleScreen.Instance is { MinesLeft: > 0 }
        || GameObject.FindFirst<BossSummoner>() != null
        || GameObject.FindFirst<BossVariant>() != null
        || GameObject.FindFirst<HellLord>() != null
        || GameObject.FindFirst<FallingGifts>() != null;

    protected override void Start() => StartRoutine(SendTraps());

    IEnumerator SendTraps()
    {
        yield return Wait.Seconds(FirstDelay);
        while (true)
        {
            yield return Wait.Seconds(TrapInterval);
            if (IsPaused || TrapManager.TryAvoidTrap())
                continue;
            List<GameObject> notices = [.. ChoosePoints().Select(point => PatternPool.Spawn(WarningTemplate, point))];
            if (notices.Count > 0)
                SoundManager.Instance.PlayEffect(
                    "warning",
                    0.5f,
                    side: notices.Average(static notice => SoundManager.PanOf(notice.Transform.Position))
                );
            yield return Wait.Seconds(WarningSeconds);
            notices.ForEach(ReplaceWithTrap);
        }
    }

    void ReplaceWithTrap(GameObject notice)
    {
        PatternPool.Spawn(TrapTemplate, notice.Transform.Position);
        PatternPool.Release(notice);
    }

    /// <summary>Returns random points, all of them different.</summary>
    IEnumerable<Vector2> ChoosePoints()
    {
        if (HasRandomTrapCount)
            TrapCount = GameRandom.Range(TrapCountRange[0], TrapCountRange[1]);
        return TrapPoints.OrderBy(static _ => GameRandom.Range(0f, 1f)).Take(TrapCount);
    }
}
