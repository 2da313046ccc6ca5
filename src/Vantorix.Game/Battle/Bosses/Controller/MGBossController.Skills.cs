namespace Vantorix.Game;

// Lets some bosses send traps, as opponents do in matches.
public partial class MGBossController
{
    const int ShotsBetweenTraps = 2;

    /// <summary>Traps that the boss can send. None is repeated before all of them have been used.</summary>
    public TrapType[] traps = [];

    readonly List<TrapType> trapsLeft = [];
    int shotsUntilTrap = ShotsBetweenTraps;

    /// <summary>Returns true if a trap was sent in place of the next shot.</summary>
    bool TrySendTrap()
    {
        if (traps.Length == 0)
            return false;
        if (shotsUntilTrap > 0)
        {
            shotsUntilTrap--;
            return false;
        }
        shotsUntilTrap = ShotsBetweenTraps;
        UsePvpSkill();
        return true;
    }

    public void UsePvpSkill()
    {
        if (trapsLeft.Count == 0)
            trapsLeft.AddRange(traps);
        TrapType trap = Rng.Pick(trapsLeft);
        trapsLeft.Remove(trap);
        SoundManager.Instance.PlaySoundFx("warning");
        ShakeOnce(0.35f, 0, 0.5f);
        if (TheShip.Player is { bossPvpAtkBlockChance: > 0 } ship && ship.bossPvpAtkBlockChance >= Rng.Value)
        {
            BattleEffects.Impact("EffHitShield", ship.Transform.Position);
            Pools
                .Spawn<MGFloatUpText>("Bosses/Common/FloatUpText", ship.Transform.Position)
                .Float(Localize("boss_trap_blocked"), Color.Hex("#9AE8FF"), 1.5f, 1);
            return;
        }
        Battle?.EnableTraps();
        if (!TrapManager.CheckTrapAvoid())
            TrapManager.instance?.Send(trap, this);
    }
}
