using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The effects of expert items. Most raise a battle stat while the item is active; the others do something once.
/// </summary>
static class ExpertEffects
{
    const string BonusSourcePrefix = "EI_";
    const float MissileDamage = 60;
    const float FlameDamageFactor = 2;
    const int ShortenedEvolveWaits = 3;
    const float SecondsBeforePowerUp = 1;
    const float StrengthPerShip = 0.05f;
    const float StrengthPerPower = 0.15f;

    static readonly Vector2 AboveField = new(0, 3);
    static readonly Vector2 FieldCenter = new(0, 1.5f);

    static PlayerController Controller => PlayerController.Instance;
    static PlayerShip Ship => PlayerShip.Instance;
    static BattleManager Battle => BattleManager.Instance;

    /// <summary>The stat that an effect raises while its item is active.</summary>
    static readonly Dictionary<ExpertItemEffectId, Func<BattleManager, PlayerStat>> StatsByEffect = new()
    {
        [ExpertItemEffectId.AddDamagePercent] = static battle => battle.Stats.DamageBonus,
        [ExpertItemEffectId.StackDamagePercent] = static battle => battle.Stats.DamageBonus,
        [ExpertItemEffectId.AddDamagePercentPerWave] = static battle => battle.Stats.DamageBonusPerWave,
        [ExpertItemEffectId.AddLaserDamagePercent] = static battle => battle.Stats.LaserDamageBonus,
        [ExpertItemEffectId.AddHomingDamagePercent] = static battle => battle.Stats.HomingDamageBonus,
        [ExpertItemEffectId.AddShieldBreakChance] = static battle => battle.Stats.ShieldPiercingChance,
        [ExpertItemEffectId.AddHeadshotChance] = static battle => battle.Stats.InstantKillChance,
        [ExpertItemEffectId.AddEvasionChance] = static battle => battle.Stats.EvasionChance,
        [ExpertItemEffectId.AddCritChance] = static battle => battle.Stats.CriticalHitChance,
        [ExpertItemEffectId.AddCritDamagePercent] = static battle => battle.Stats.CriticalDamageBonus,
        [ExpertItemEffectId.AddThermalResistance] = static battle => battle.Stats.ThermalResistance,
        [ExpertItemEffectId.AddRuptureChance] = static battle => battle.Stats.WeakSpotChance,
        [ExpertItemEffectId.AvoidTrapChance] = static battle => battle.Stats.TrapAvoidChance,
        [ExpertItemEffectId.NoPowerLossChance] = static battle => battle.Stats.NoPowerLossChance,
        [ExpertItemEffectId.AddPowerUpDropChance] = static battle => battle.Stats.PowerUpDropBonus,
    };

    /// <summary>
    /// What the other effects do. An action gets the item, the value of the effect, and the enemy that was hit.
    /// </summary>
    static readonly Dictionary<ExpertItemEffectId, Action<ExpertItemRunner, float, Enemy?>> OneTimeActions = new()
    {
        [ExpertItemEffectId.EmpForSeconds] = static (item, seconds, enemy) =>
            MarkTarget(item, enemy)?.Guns.ApplyEmp(seconds),
        [ExpertItemEffectId.FreezeForSeconds] = static (item, seconds, enemy) =>
            MarkTarget(item, enemy)?.Flight?.Freeze(seconds),
        [ExpertItemEffectId.BurnForSeconds] = static (item, seconds, enemy) =>
            MarkTarget(item, enemy)?.Status.ApplyBurn(seconds),
        [ExpertItemEffectId.Headshot] = static (item, _, enemy) =>
        {
            if (enemy is { IsBossOrPart: false, IsMiniBoss: false })
                enemy.TakeHeadshot();
            else
                item.SkipCooldown();
        },
        [ExpertItemEffectId.SummonBestDrone] = static (_, _, _) =>
        {
            int weakestDrone = Math.Min(Battle.Drones.Left, Battle.Drones.Right);
            SummonDrone(GetUnusedDrones().FirstOrDefault(drone => drone > weakestDrone));
        },
        [ExpertItemEffectId.SummonRandomDrone] = static (_, _, _) =>
        {
            bool hasFreePlace = Battle.Drones.Left == 0 || Battle.Drones.Right == 0;
            if (hasFreePlace && GetUnusedDrones().ToArray() is { Length: > 0 } drones)
                SummonDrone(GameRandom.Pick(drones));
        },
        [ExpertItemEffectId.ActivateSuper] = static (_, _, _) => Controller.SuperMode.Start(secondsPassed: 0),
        [ExpertItemEffectId.RaiseWeaponPower] = static (_, _, _) => Controller.Power.Raise(1),
        [ExpertItemEffectId.ShortenEvolveWaits] = static (_, seconds, _) =>
            Ship.Evolution.Wait.ShortenNext(seconds, ShortenedEvolveWaits),
        [ExpertItemEffectId.KeepMinPower] = static (_, level, _) => Ship.PowerLoss.MinPower = (int)level,
        [ExpertItemEffectId.FullShield] = static (item, _, _) =>
            Ship.Shields.ActivateShip8Shield(item.DurationSeconds, forced: false),
        [ExpertItemEffectId.DropBonusShip] = static (_, _, _) => DropShip(),
        [ExpertItemEffectId.SwapShipToPower] = static (_, _, _) =>
            Battle.StartRoutine(DropPowerUpSoon(Battle.ExpertItems.LastDroppedPickup)),
        [ExpertItemEffectId.PointDefence] = static (item, _, _) =>
            PointDefence.Activate(Ship.Transform, item.DurationSeconds),
        [ExpertItemEffectId.IceColumn] = static (_, _, _) => IceColumn.Activate(Ship.Transform.Position.X),
        [ExpertItemEffectId.FlameColumn] = static (_, value, _) =>
            FlameColumn.Activate(Controller.Transform.Position.X, FlameDamageFactor * value * ShipStrength),
        [ExpertItemEffectId.SpinShield] = static (_, count, _) =>
            OrbitalShields.Activate(Controller.Transform, (int)count),
        [ExpertItemEffectId.FireMissileBarrage] = static (_, count, _) =>
            MissileBarrage.Fire(Controller, MissileDamage * ShipStrength, (int)count),
        [ExpertItemEffectId.FireLaser] = static (_, percent, _) => PiercingLaser.Fire(percent * 0.01f),
        [ExpertItemEffectId.EnableChronosphere] = static (_, _, _) => Ship.Chronosphere.IsReady = true,
    };

    /// <summary>Shows the item's icon over the enemy that it hits, if there is one.</summary>
    static Enemy? MarkTarget(ExpertItemRunner item, Enemy? enemy)
    {
        if (enemy != null)
            Battle.ExpertItems.ShowIcon(enemy.Transform.Position, item.Item.ItemId, 0.6f);
        return enemy;
    }

    /// <summary>Stops the item's effects that do not end by themselves.</summary>
    public static void StopLastingEffects(ExpertItemId item)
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
                Ship.Chronosphere.IsReady = false;
                break;
        }
    }

    /// <summary>
    /// Damage multiplier that grows with the number and the power level of the ship, from 1 for ship 1.
    /// </summary>
    static float ShipStrength =>
        (1 + StrengthPerShip * (Controller.CurrentShip - 1)) * (1 + StrengthPerPower * Controller.Power.Level);

    /// <summary>Returns the stat that the effect raises, or null if it does something else.</summary>
    public static PlayerStat? FindStat(ExpertItemEffectId effect) =>
        StatsByEffect.GetValueOrDefault(effect)?.Invoke(Battle);

    public static string GetBonusSource(ExpertItemEffectId effect) => BonusSourcePrefix + effect;

    public static void ApplyOnce(ExpertItemRunner item, ExpertItemEffectId effect, float value, Enemy? enemy) =>
        OneTimeActions.GetValueOrDefault(effect)?.Invoke(item, value, enemy);

    /// <summary>Returns the owned drones that are not in the battle, the best first.</summary>
    static IEnumerable<int> GetUnusedDrones() =>
        Enumerable
            .Range(1, GameNumbers.DroneCount)
            .Reverse()
            .Where(static drone =>
                drone != Battle.Drones.Left && drone != Battle.Drones.Right && Drones.IsOwned(drone)
            );

    static void SummonDrone(int drone)
    {
        if (drone > 0)
            DronePickup.AddDroneBesideShip(drone);
    }

    static void DropShip()
    {
        List<int> ships = Pickup.GetUnlockedShips(Battle.Mode.DropRules.DropsBorrowedShips);
        Pools.Spawn<Pickup>("Pickup", AboveField).SetType(Pickup.GetTypeForShip(GameRandom.Pick(ships)));
        Battle.ExpertItems.ShowIcon(AboveField, ExpertItemId.CarrierUplink, 0.8f);
    }

    /// <summary>Drops a power-up a moment after the player has let a ship pass.</summary>
    /// <param name="lastPickup">
    /// Null if there has been no pickup yet. Only the developers' panel can trigger the item that early.
    /// </param>
    static IEnumerator DropPowerUpSoon(Pickup? lastPickup)
    {
        yield return Wait.Seconds(SecondsBeforePowerUp);
        if (!lastPickup.Exists())
            yield break;
        Pools.Spawn<Pickup>("Pickup", FieldCenter).SetType(Pickup.PowerUp);
        Battle.ExpertItems.ShowIcon(FieldCenter, ExpertItemId.PowerConverter, 0.8f);
    }
}
