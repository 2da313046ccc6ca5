using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The effects of expert items. Most raise a battle statistic while the item is active; the others do something once.
/// </summary>
static class ExpertEffects
{
    const string Source = "EI_";
    const float MissileDamage = 30;
    const float StrengthPerShip = 0.05f;
    const float StrengthPerPower = 0.15f;

    static readonly Vector2 AboveField = new(0, 3);
    static readonly Vector2 MiddleOfField = new(0, 1.5f);

    static PlayerController Ship => PlayerController.Instance;
    static Player ActivePlayer => Player.Instance;
    static GameManager Battle => GameManager.Instance;

    static readonly Dictionary<ExpertItem_EffectId, Func<GameManager, PlayerStatModifier>> StatModifiers = new()
    {
        [ExpertItem_EffectId.AddDamagePerc] = static battle => battle.mod_Damage,
        [ExpertItem_EffectId.AddDamagePercStack] = static battle => battle.mod_Damage,
        [ExpertItem_EffectId.AddDamagePercMultWave] = static battle => battle.mod_DamageMultWave,
        [ExpertItem_EffectId.SetLaserDmgPerc] = static battle => battle.mod_DamageBeam,
        [ExpertItem_EffectId.SetHomingDmgPerc] = static battle => battle.mod_DamageHoming,
        [ExpertItem_EffectId.AddShieldBreakChance] = static battle => battle.mod_ShieldBreakChance,
        [ExpertItem_EffectId.AddHeadshotChance] = static battle => battle.mod_Headshot,
        [ExpertItem_EffectId.AddEvasionPerc] = static battle => battle.mod_Evasion,
        [ExpertItem_EffectId.AddCritChance] = static battle => battle.mod_CritRate,
        [ExpertItem_EffectId.AddCritDmgPerc] = static battle => battle.mod_CritMult,
        [ExpertItem_EffectId.AddThermalResist] = static battle => battle.mod_ThermalResist,
        [ExpertItem_EffectId.AddRuptureChance] = static battle => battle.mod_RuptureChance,
        [ExpertItem_EffectId.AvoidTrapChance] = static battle => battle.mod_TrapAvoidChance,
        [ExpertItem_EffectId.NoPowerLossChance] = static battle => battle.mod_NoPowerLossChance,
        [ExpertItem_EffectId.AddPowerChance] = static battle => battle.mod_AddPowerChance,
    };

    static readonly Dictionary<ExpertItem_EffectId, Action<ExpertItemHUDSlot, float, Enemy?>> Actions = new()
    {
        [ExpertItem_EffectId.EMPInSecs] = static (slot, seconds, enemy) =>
            MarkTarget(slot, enemy)?.GotHitByEMP(seconds),
        [ExpertItem_EffectId.FreezeInSecs] = static (slot, seconds, enemy) =>
            MarkTarget(slot, enemy)?.eFly?.BeFrozen(seconds),
        [ExpertItem_EffectId.BurnInSecs] = static (slot, seconds, enemy) =>
            MarkTarget(slot, enemy)?.ApplyBurned(seconds, 0),
        [ExpertItem_EffectId.Headshot] = static (slot, _, enemy) =>
        {
            if (enemy is { boss: false, enemyOld: false })
                enemy.TakeHeadshot();
            else
                slot.SkipCooldown();
        },
        [ExpertItem_EffectId.SummonBestDrone] = static (_, _, _) =>
        {
            int weakestDrone = Math.Min(Battle.miniLeft, Battle.miniRight);
            Summon(FreeDrones().FirstOrDefault(drone => drone > weakestDrone));
        },
        [ExpertItem_EffectId.SummonRandomDrone] = static (_, _, _) =>
        {
            bool hasFreePlace = Battle.miniLeft == 0 || Battle.miniRight == 0;
            if (hasFreePlace && FreeDrones().ToArray() is { Length: > 0 } drones)
                Summon(Rng.Pick(drones));
        },
        [ExpertItem_EffectId.ActivateSuper] = static (_, _, _) => ActivePlayer.SuperPower(0),
        [ExpertItem_EffectId.AddLevelBull] = static (_, _, _) => Ship.LevelBullUp(1),
        [ExpertItem_EffectId.RapidEvolve] = static (_, seconds, _) => ActivePlayer.SetEvolveCooldownMod(-seconds, 3),
        [ExpertItem_EffectId.KeepMinPower] = static (_, level, _) => ActivePlayer.pvpMinDownBull = (int)level,
        [ExpertItem_EffectId.FullShield] = static (slot, _, _) => ActivePlayer.ActivateShield(slot.Duration, false),
        [ExpertItem_EffectId.DropBonusShip] = static (_, _, _) => DropShip(),
        [ExpertItem_EffectId.SwapShipToPower] = static (_, _, _) =>
            Battle.StartRoutine(SwapShipToPower(Battle.lastBonusDropped)),
        [ExpertItem_EffectId.PointDefence] = static (slot, _, _) => ActivePlayer.ActivatePointDefence(slot.Duration),
        [ExpertItem_EffectId.IceColumn] = static (_, _, _) => ActivePlayer.ActivateIceColumn(),
        [ExpertItem_EffectId.FlameColumn] = static (_, value, _) =>
            MGFlameColumn.Activate(Ship.Transform.Position.X, 2 * value * Strength),
        [ExpertItem_EffectId.SpinShield] = static (_, count, _) => OrbitalShields.Activate(Ship.Transform, (int)count),
        [ExpertItem_EffectId.FireMissileBarrage] = static (_, count, _) =>
            Ship.FireMissileBarrage(
                2 * MissileDamage * Strength,
                (int)count,
                0.05f,
                Sprite.Load("bullets/missile-3"),
                "MissileBarrageExplosion",
                "SmokeTrail",
                true
            ),
        [ExpertItem_EffectId.FireLaserDPS] = static (_, percent, _) => PiercingLaser.Fire(percent * 0.01f),
        [ExpertItem_EffectId.EnableChronosphere] = static (_, _, _) => ActivePlayer.isChronoProtected = true,
    };

    /// <summary>Shows the item's icon over the enemy that it hits, if there is one.</summary>
    static Enemy? MarkTarget(ExpertItemHUDSlot slot, Enemy? enemy)
    {
        if (enemy != null)
            Battle.PlayEIPopUpEffect(enemy.mTransform.Position, slot.eItem.itemId, 0.6f, null);
        return enemy;
    }

    /// <summary>Stops the item's effects that do not end by themselves.</summary>
    public static void End(ExpertItemId item)
    {
        switch (item)
        {
            case ExpertItemId.DeathRay:
                PiercingLaser.Stop();
                break;
            case ExpertItemId.PhoenixRise:
                OrbitalShields.Stop();
                break;
            case ExpertItemId.Chronoshpere:
                ActivePlayer.isChronoProtected = false;
                break;
        }
    }

    /// <summary>Damage multiplier that grows with the number and the power level of the ship.</summary>
    static float Strength => (1 + StrengthPerShip * Ship.typeBull) * (1 + StrengthPerPower * Ship.levelBull);

    /// <summary>Returns the statistic that the effect raises, or null if it does something else.</summary>
    public static PlayerStatModifier? Modifier(ExpertItem_EffectId effect) =>
        StatModifiers.GetValueOrDefault(effect)?.Invoke(Battle);

    public static string ModifierKeyOf(ExpertItem_EffectId effect) => Source + effect;

    public static void RunAction(ExpertItemHUDSlot slot, ExpertItem_EffectId effect, float value, Enemy? enemy) =>
        Actions.GetValueOrDefault(effect)?.Invoke(slot, value, enemy);

    /// <summary>Returns the owned drones that are not in the battle, the best first.</summary>
    static IEnumerable<int> FreeDrones() =>
        Enumerable
            .Range(1, GameNumbers.MAX_DRONE)
            .Reverse()
            .Where(static drone =>
                drone != Battle.miniLeft && drone != Battle.miniRight && ItemManager.GetMiniShip(drone) > 0
            );

    static void Summon(int drone)
    {
        if (drone > 0)
            BonusMiniController.ShowDrone(drone - 1);
    }

    static void DropShip()
    {
        if (ItemManager.isSpecialSkin || ItemManager.isSpecialDrone)
            return;
        GameManager.DropShipBonus(AboveField);
        Battle.PlayEIPopUpEffect(AboveField, ExpertItemId.CarrierUplink, 0.8f, null);
    }

    static IEnumerator SwapShipToPower(BonusController? lastPickup)
    {
        yield return Wait.Seconds(1);
        if (!lastPickup.IsAlive())
            yield break;
        Pools.Spawn<BonusController>("Bonus", MiddleOfField).SetType(BonusController.BULLET_ITEM_INDEX);
        Battle.PlayEIPopUpEffect(MiddleOfField, ExpertItemId.PowerConverter, 0.8f, null);
    }
}
