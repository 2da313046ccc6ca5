using System.Collections;

namespace Vantorix.Game;

/// <summary>Sends traps into a battle at random intervals, never the same type twice in a row.</summary>
public partial class TrapManager : Component
{
    public static TrapManager? Instance;

    /// <summary>The last trap, which cannot come again. At first, this keeps explosions from beginning.</summary>
    TrapType lastTrapType = TrapType.TrapExploseArena;

    /// <summary>Adds the traps to the battle, unless they are there already.</summary>
    public static void Enable()
    {
        if (!Instance.Exists())
            new GameObject("Traps").Add<TrapManager>();
    }

    protected override void Wake() => Instance = this;

    protected override void OnDestroy() => Instance = null;

    protected override void Start()
    {
        if (BattleManager.Instance.Mode.Traps is { } schedule)
            StartRoutine(FollowSchedule(schedule));
    }

    IEnumerator FollowSchedule(TrapSchedule schedule)
    {
        while (!LevelManager.HasInstance || LevelManager.Instance.WaveNumber <= schedule.LastWave)
        {
            yield return Wait.Seconds(GameRandom.Range(schedule.MinInterval, schedule.MaxInterval));
            yield return Wait.Until(static () => BattleManager.State == BattleState.Playing);
            IEnumerable<TrapType> types = BattleTrap.All.Take(schedule.KindCount).Select(static trap => trap.Type);
            lastTrapType = GameRandom.Pick([.. types.Where(type => type != lastTrapType)]);
            TrySendWithWarning(lastTrapType);
        }
    }

    /// <summary>
    /// Sends a trap with a warning sound, unless an expert item avoids it. For players who keep losing the level, some
    /// traps are left out, too.
    /// </summary>
    /// <inheritdoc cref="BattleTrap.Send"/>
    public void TrySendWithWarning(TrapType type, Component? caller = null)
    {
        if (LosingStreakHelp.ShouldSkipHazard || TryAvoidTrap())
            return;
        SoundManager.Instance.PlayEffect(Sounds.Danger);
        Send(type, caller);
    }

    /// <inheritdoc cref="BattleTrap.Send"/>
    public void Send(TrapType type, Component? caller = null) =>
        BattleTrap.All.First(trap => trap.Type == type).Send(this, caller);

    /// <summary>Returns whether an expert item cancels the trap, and shows its effect if so.</summary>
    public static bool TryAvoidTrap()
    {
        if (!BattleManager.Instance.Stats.TrapAvoidChance.RollChance(factor: 1))
            return false;
        if (PlayerShip.HasInstance)
            BattleManager.Instance.ExpertItems.ShowIcon(
                PlayerShip.Instance.Transform.Position,
                ExpertItemId.TrapDefender,
                scale: 0.8f
            );
        return true;
    }
}
