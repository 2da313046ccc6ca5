namespace Vantorix.Game;

/// <summary>
/// The player's bonuses on the damage of a hit, apart from those that already apply when a shot is fired.
/// </summary>
public static class HitDamage
{
    // An enemy whose weak spot was hit takes more damage for a moment.
    const float WeakSpotSeconds = 1;
    const float WeakSpotDamageFactor = 2;

    // Damage factors of a ship with evolve stage 3: always, and while it is evolved.
    const float Evolve3PassiveDamageFactor = 1.07f;
    const float Evolve3ActiveDamageFactor = 1.2f;

    /// <summary>Returns the damage of a hit with these bonuses.</summary>
    /// <param name="enemy">The enemy that was hit; null for a rock.</param>
    public static float ApplyBonuses(float damage, DamageType damageType, Enemy? enemy = null)
    {
        PlayerStats stats = BattleManager.Instance.Stats;
        PlayerController controller = PlayerController.Instance;
        damage *= stats.ExpertRankFactor * controller.Damage.TeamFactor;
        damage *= 1 + stats.DamageBonus.Total;
        damage *= 1 + stats.DamageBonusPerWave.Total * LevelManager.CurrentOrNextWave;
        damage *= GetTypeFactor(stats, damageType);
        if (enemy != null)
        {
            if (stats.WeakSpotChance.RollChance(1))
                enemy.Status.OpenWeakSpot(WeakSpotSeconds);
            damage *= GetWeakSpotFactor(enemy) * controller.Weapons.Current.GetFactorAgainst(enemy);
        }
        damage *= GetSkinFactor(controller) * GetEvolveFactor(controller.Ship) * BossMasteryBonus.DamageFactor;
        damage *= GetOverchargeFactor(controller);
        float percent = PilotManager.ShipDamageBonus + TechProgress.GetStrength(TechId.ShipDamage);
        return damage * (1 + percent * 0.01f + (BattleScreen.Instance?.GoldenForm.DamageBonus ?? 0));
    }

    static float GetTypeFactor(PlayerStats stats, DamageType damageType) =>
        damageType switch
        {
            DamageType.Homing => 1 + stats.HomingDamageBonus.Total,
            DamageType.Laser => 1 + stats.LaserDamageBonus.Total,
            _ => 1,
        };

    static float GetWeakSpotFactor(Enemy enemy) =>
        enemy.Status.HasOpenWeakSpot
            ? WeakSpotDamageFactor * (1 + TechProgress.GetStrength(TechId.CriticalDamage) / 100)
            : 1;

    static float GetOverchargeFactor(PlayerController controller) =>
        controller.Weapons.Current.CanOvercharge && controller.Power.LevelsBeyondCap > 0
            ? Ship10Weapon.GetExtraPowerFactor(controller.Power.LevelsBeyondCap)
            : 1;

    /// <summary>
    /// Returns the factor for the ship's skin. For the first ten ships, the basic look and skin 1 gain from collected
    /// pieces, and skins 3 and 5 from the pilot.
    /// </summary>
    static float GetSkinFactor(PlayerController controller)
    {
        if (Ships.IsMerged(controller.CurrentShip))
            return 1;
        return controller.GetCurrentShipSkin() switch
        {
            0 or 1 => 1 + BattleManager.Instance.Stats.GetPieceBonus(controller.CurrentShip),
            3 or 5 => 1 + Math.Max(0, PilotManager.Instance.SkillBonuses[(int)PilotSkill.ShipMatchDamage]) * 0.01f,
            _ => 1,
        };
    }

    static float GetEvolveFactor(PlayerShip ship)
    {
        if (ship.EvolveStage != 3)
            return 1;
        return ship.IsEvolved ? Evolve3ActiveDamageFactor : Evolve3PassiveDamageFactor;
    }
}
