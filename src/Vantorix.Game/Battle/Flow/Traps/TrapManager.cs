using System.Collections;

namespace Vantorix.Game;

/// <summary>Sends traps into a battle at random intervals, never the same type twice in a row.</summary>
public partial class TrapManager : Component
{
    public static TrapManager? instance;

    TrapType currentTrap = TrapType.TrapExploseArena;

    protected override void Wake() => instance = this;

    protected override void OnDestroy() => instance = null;

    protected override void Start()
    {
        if (TrapSchedule.Of(GameManager.Instance) is { } schedule)
            StartRoutine(Follow(schedule));
    }

    IEnumerator Follow(TrapSchedule schedule)
    {
        while (!LevelManager.instanceExists || LevelManager.Instance.countWave <= schedule.LastWave)
        {
            yield return Wait.Seconds(Rng.Range(schedule.Soonest, schedule.Latest));
            yield return Wait.Until(static () => GameManager.state == GameManager.State.Playing);
            IEnumerable<TrapType> types = BattleTrap.All.Take(schedule.Kinds).Select(static trap => trap.Type);
            currentTrap = Rng.Pick([.. types.Where(type => type != currentTrap)]);
            SendWithWarning(currentTrap);
        }
    }

    /// <summary>Sends a trap with a warning sound, unless it is avoided.</summary>
    /// <inheritdoc cref="BattleTrap.Send"/>
    public void SendWithWarning(TrapType type, Component? caller = null)
    {
        if (LevelDifficultController.SkipsHazard || CheckTrapAvoid())
            return;
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_DANGER);
        Send(type, caller);
    }

    /// <inheritdoc cref="BattleTrap.Send"/>
    public void Send(TrapType type, Component? caller = null) =>
        BattleTrap.All.First(trap => trap.Type == type).Send(this, caller);

    /// <summary>Returns whether an expert item cancels the trap, and shows its effect if so.</summary>
    public static bool CheckTrapAvoid()
    {
        if (!GameManager.Instance.mod_TrapAvoidChance.Check(1))
            return false;
        if (Player.instanceExists)
            GameManager.Instance.PlayEIPopUpEffect(
                Player.Instance.Transform.Position,
                ExpertItemId.TrapDefender,
                0.8f,
                null
            );
        return true;
    }
}
