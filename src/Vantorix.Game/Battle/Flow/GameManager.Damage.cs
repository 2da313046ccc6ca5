namespace Vantorix.Game;

/// <summary>Factors on the player's damage at the moment of a hit on an enemy or a rock.</summary>
public partial class GameManager
{
    /// <summary>
    /// Damage factor from the flown ship's expert rank, set after the equipped items have been applied.
    /// </summary>
    public float expertItemEquipDmgMult = 1;

    /// <summary>Extra factors against bosses and other enemies, by ship index.</summary>
    static readonly Dictionary<int, (float Boss, float Other)> ExtraTargetFactors = new()
    {
        [ShipIndex.Ship7] = (PlayerController.ship7dmgMultBossExtra, PlayerController.ship7dmgMultEnemyExtra),
        [ShipIndex.Ship9] = (PlayerController.ship9dmgMultBossExtra, 1),
        [ShipIndex.Ship10] = (PlayerController.ship10dmgMultBossExtra, 1),
    };

    public static float ApplyDmgMults(float dmg, DamageType dmgType, Enemy? enemy = null, Stone? stone = null)
    {
        GameManager battle = Instance;
        PlayerController ship = PlayerController.Instance;
        dmg *= battle.expertItemEquipDmgMult * ship.damageMult;
        dmg *= 1 + battle.mod_Damage.total;
        dmg *= 1 + battle.mod_DamageMultWave.total * (LevelManager.GetWaveIndex() + 1);
        if (dmgType == DamageType.Homing)
            dmg *= 1 + battle.mod_DamageHoming.total;
        else if (dmgType == DamageType.Beam)
            dmg *= 1 + battle.mod_DamageBeam.total;
        if (enemy != null)
            dmg *= battle.RuptureFactor(enemy) * TargetFactor(ship, enemy);
        dmg *= SkinFactor(ship) * EvolveFactor(ship.player) * PowerController.BossDamageFactor;
        if (ship.isShip10WithSkin5 && ship.pvpLevelBullExtra > 0)
        {
            int extraLevel = Math.Min(ship.pvpLevelBullExtra, PlayerController.extraPowerMult.Length - 1);
            dmg *= 1 + PlayerController.extraPowerMult[extraLevel];
        }
        float percent = PilotManager.ShipDamage + TechManager.GetTechStat(TechID.SHIP_DAMAGE);
        return dmg * (1 + percent * 0.01f + (UIGameplay.instance?.perDmgGoldenShip ?? 0));
    }

    float RuptureFactor(Enemy enemy)
    {
        if (mod_RuptureChance.Check(1))
            enemy.ApplyRuptured(PlayerController.ruptureDur);
        return enemy.isRuptured
            ? PlayerController.ruptureDmgMult * (1 + TechManager.GetTechStat(TechID.CRITICAL_DAMAGE) / 100)
            : 1;
    }

    /// <summary>
    /// Returns the factor for this target. Ship 5 is handled here instead of when it fires, because its laser hits too
    /// often for that.
    /// </summary>
    static float TargetFactor(PlayerController ship, Enemy enemy)
    {
        if (ship.typeBull == ShipIndex.Ship5)
        {
            bool isAnyBoss = enemy.boss || enemy.enemyOld;
            float factor = isAnyBoss
                ? PlayerController.bull5_powerDmgMult_boss[ship.tableLevel]
                : PlayerController.DMGMULT_5;
            return factor * PlayerController.RemoteFactor(5);
        }
        if (!ExtraTargetFactors.TryGetValue(ship.typeBull, out (float Boss, float Other) extra))
            return 1;
        return enemy.boss ? extra.Boss : extra.Other;
    }

    /// <summary>
    /// Returns the factor for the ship's skin. For the first ten ships, skins 0 and 1 gain from collected pieces, and
    /// skins 3 and 5 from the pilot.
    /// </summary>
    static float SkinFactor(PlayerController ship)
    {
        if (ship.typeBull > ShipIndex.Ship10)
            return 1;
        return ship.GetCurrentShipSkin() switch
        {
            0 or 1 => 1 + Instance.BonusOfPieces(ship.typeBull + 1),
            3 or 5 => 1 + Math.Max(0, PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_SHIP_PVP]) * 0.01f,
            _ => 1,
        };
    }

    (int Ship, float Bonus) pieceBonus;

    /// <summary>
    /// Cached because it is read on every hit, and the number of pieces cannot change during a battle.
    /// </summary>
    float BonusOfPieces(int ship)
    {
        if (pieceBonus.Ship != ship)
            pieceBonus = (ship, Inventory.GetDamagePerPiece(ship));
        return pieceBonus.Bonus;
    }

    static float EvolveFactor(Player ship)
    {
        if (ship.evolveLevel != 3)
            return 1;
        return ship.IsEvolving ? PlayerController.EVOLVE_L3_ACTIVE_DMGMULT : PlayerController.EVOLVE_L3_PASSIVE_DMGMULT;
    }
}
