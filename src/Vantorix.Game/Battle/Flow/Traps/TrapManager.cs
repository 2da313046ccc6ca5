using System.Collections;

namespace Vantorix.Game;

/// <summary>Sends traps into the last levels of the campaign: one every so often, never the same kind twice in a row.</summary>
public partial class TrapManager : Component
{
    const int BossEvery = 4, EasyLevels = 145;
    const float Soonest = 15, Latest = 30;

    public static TrapManager? instance;

    TrapType currentTrap = TrapType.TrapExploseArena;

    protected override void Wake() => instance = this;

    protected override void OnDestroy() => instance = null;

    /// <summary>A boss needs no help.</summary>
    protected override void Start()
    {
        if (GameManager.Instance.isCampaign && GameManager.levelScene > EasyLevels && GameManager.levelScene % BossEvery != 0)
            StartRoutine(Schedule(Math.Min(GameManager.levelScene - EasyLevels, BattleTrap.All.Count)));
    }

    IEnumerator Schedule(int kinds)
    {
        while (true)
        {
            yield return Wait.Seconds(Rng.Range(Soonest, Latest));
            yield return Wait.Until(static () => GameManager.state == GameManager.State.Playing);
            currentTrap = Rng.Pick([.. BattleTrap.All.Take(kinds).Select(static trap => trap.Type).Where(type => type != currentTrap)]);
            if (CheckTrapAvoid())
                continue;
            SoundManager.Instance.PlaySoundFx(GAMESTATE.SOUND_DANGER);
            Send(currentTrap);
        }
    }

    public void Send(TrapType type) => BattleTrap.All.First(trap => trap.Type == type).Send(this);

    /// <summary>An expert item may call a trap off, and says so.</summary>
    public static bool CheckTrapAvoid()
    {
        if (!GameManager.Instance.mod_TrapAvoidChance.Check(1))
            return false;
        if (Player.instanceExists)
            GameManager.Instance.PlayEIPopUpEffect(Player.Instance.Transform.Position, ExpertItemId.TrapDefender, 0.8f, null);
        return true;
    }
}
