namespace Vantorix.Game;

/// <summary>
/// The player's bonuses on the damage of a hit, apart from those that already apply when a shot is fired.
/// </summary>
public partial class BattleManager
{
    /// <summary>Factor from the ship's expert rank. It is set after the equipped items have been applied.</summary>
    public float ExpertRankDamageFactor = 1;

    /// <summary>Extra factors against bosses and other enemies, by ship index.</summary>
    static readonly Dictionary<int, (float Boss, float Other)> ExtraTargetFactors = new()
    {
        [ShipIndex.Ship7] = (PlayerController.Ship7BossDamageFactor, PlayerController.Ship7EnemyDamageFactor),
        [ShipIndex.Ship9] = (PlayerController.Ship9BossDamageFactor, 1),
        [ShipIndex.Ship10] = (PlayerController.Ship10BossDamageFactor, 1),
    };

    /// <summary>The ship for which <see cref="pieceBonus"/> was calculated.</summary>
    int pieceBonusShip;

    /// <summary>
    /// Bonus from the ship's pieces. Stored because every hit needs it, and the pieces cannot change during a battle.
    /// </summary>
    float pieceBonus;

    /// <summary>Returns the damage of a hit with these bonuses.</summary>
    /// <param name="enemy">The enemy that was hit; null for a rock.</param>
    public static float DamageWithBonuses(float damage, DamageType damageType, Enemy? enemy = null)
    {
        BattleManager battle = Instance;
        PlayerController controller = PlayerController.Instance;
        damage *= battle.ExpertRankDamageFactor * controller.Damage.TeamFactor;
        damage *= 1 + battle.DamageBonus.Total;
        damage *= 1 + battle.DamageBonusPerWave.Total * (LevelManager.GetWaveIndex() + 1);
        if (damageType == DamageType.Homing)
            damage *= 1 + battle.HomingDamageBonus.Total;
        else if (damageType == DamageType.Laser)
            damage *= 1 + battle.LaserDamageBonus.Total;
        if (enemy != null)
            damage *= battle.WeakSpotFactor(enemy) * TargetFactor(controller, enemy);
        damage *= SkinFactor(controller) * EvolveFactor(controller.Ship) * PowerDisplay.BossDamageFactor;
        if (controller.IsShip10WithSkin5 && controller.Power.ExtraLevels > 0)
        {
            int extraLevel = Math.Min(
                controller.Power.ExtraLevels,
                PlayerController.ExtraPowerDamageBonuses.Length - 1
            );
            damage *= 1 + PlayerController.ExtraPowerDamageBonuses[extraLevel];
        }
        float percent = PilotManager.ShipDamageBonus + TechProgress.StrengthOf(TechId.ShipDamage);
        return damage * (1 + percent * 0.01f + (BattleScreen.Instance?.GoldenShip.DamageBonus ?? 0));
    }

    float WeakSpotFactor(Enemy enemy)
    {
        if (WeakSpotChance.RollChance(1))
            enemy.Status.OpenWeakSpot(PlayerController.WeakSpotSeconds);
        return enemy.Status.HasOpenWeakSpot
            ? PlayerController.WeakSpotDamageFactor * (1 + TechProgress.StrengthOf(TechId.CriticalDamage) / 100)
            : 1;
    }

    /// <summary>
    /// Returns the factor for this target. Ship 5 has a factor of its own. It cannot be applied when the ship fires,
    /// because its laser hits all the time.
    /// </summary>
    static float TargetFactor(PlayerController controller, Enemy enemy)
    {
        if (controller.CurrentShipIndex == ShipIndex.Ship5)
        {
            bool isAnyBoss = enemy.IsBossOrPart || enemy.IsMiniBoss;
            float factor = isAnyBoss
                ? PlayerController.Ship5BossPowerFactors[controller.Power.TableLevel]
                : PlayerController.Ship5EnemyDamageFactor;
            return factor * ShotDamage.ServerFactor(5);
        }
        if (!ExtraTargetFactors.TryGetValue(controller.CurrentShipIndex, out (float Boss, float Other) extra))
            return 1;
        return enemy.IsBossOrPart ? extra.Boss : extra.Other;
    }

    /// <summary>
    /// Returns the factor for the ship's skin. For the first ten ships, skins 0 and 1 gain from collected pieces, and
    /// skins 3 and 5 from the pilot.
    /// </summary>
    static float SkinFactor(PlayerController controller)
    {
        if (controller.CurrentShipIndex > ShipIndex.Ship10)
            return 1;
        return controller.GetCurrentShipSkin() switch
        {
            0 or 1 => 1 + Instance.BonusOfPieces(controller.CurrentShipIndex + 1),
            3 or 5 => 1 + Math.Max(0, PilotManager.Instance.SkillBonuses[(int)PilotSkill.ShipMatchDamage]) * 0.01f,
            _ => 1,
        };
    }

    float BonusOfPieces(int ship)
    {
        if (pieceBonusShip != ship)
        {
            pieceBonusShip = ship;
            pieceBonus = Inventory.GetSkinPiecesDamageBonus(ship);
        }
        return pieceBonus;
    }

    static float EvolveFactor(PlayerShip ship)
    {
        if (ship.EvolveStage != 3)
            return 1;
        return ship.IsEvolved
            ? PlayerController.Evolve3ActiveDamageFactor
            : PlayerController.Evolve3PassiveDamageFactor;
    }
}
