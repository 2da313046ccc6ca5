namespace Vantorix.Game;

/// <summary>Lets a boss send traps in place of some of its attacks, as opponents do in matches.</summary>
public sealed class BossTraps : Component
{
    const int AttacksBetweenTraps = 2;

    /// <summary>Chance that ship 10 blocks a trap with one of its skins.</summary>
    const float BlockChance = 0.65f;

    /// <summary>The traps that the boss can send. None is repeated before all of them have been used.</summary>
    public TrapType[] Traps = [];

    /// <summary>Traps to send before any is repeated.</summary>
    readonly List<TrapType> trapsLeft = [];
    int attacksUntilTrap = AttacksBetweenTraps;

    /// <summary>Returns true if a trap was sent in place of the next attack.</summary>
    public bool TryReplaceAttack()
    {
        if (attacksUntilTrap > 0)
        {
            attacksUntilTrap--;
            return false;
        }
        attacksUntilTrap = AttacksBetweenTraps;
        SendTrap();
        return true;
    }

    public void SendTrap()
    {
        if (trapsLeft.Count == 0)
            trapsLeft.AddRange(Traps);
        TrapType trap = GameRandom.Pick(trapsLeft);
        trapsLeft.Remove(trap);
        SoundManager.Instance.PlayEffect("warning");
        BossController boss = Get<BossController>()!;
        boss.Recoil?.Kick(from: 0.35f, to: 0, seconds: 0.5f);
        // With a certain skin, the ship may block the trap.
        if (TheShip.Controller is { Weapons.Current.CanOvercharge: true } ship && BlockChance >= GameRandom.Fraction)
        {
            BattleEffects.PlayImpact("ShieldHit", ship.Transform.Position);
            Pools
                .Spawn<RisingText>("Bosses/Common/RisingText", ship.Transform.Position)
                .RiseAndFade(Localize("boss_trap_blocked"), Color.FromHex("#9AE8FF"), 1.5f, 1);
            return;
        }
        TrapManager.Enable();
        if (!TrapManager.TryAvoidTrap())
            TrapManager.Instance?.Send(trap, boss);
    }
}
