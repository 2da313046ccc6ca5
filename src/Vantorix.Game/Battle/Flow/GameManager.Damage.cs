namespace Vantorix.Game;

/// <summary>What a player's hit gains on its way into an enemy or a rock.</summary>
public partial class GameManager
{
    /// <summary>Raised by the expert rank of the flown ship once the equipped items are applied.</summary>
    public float expertItemEquipDmgMult = 1;

    /// <summary>By weapon index: extra factors on bosses and on other enemies.</summary>
    static readonly Dictionary<int, (float Boss, float Other)> ShipExtras = new()
    {
        [6] = (PlayerController.ship7dmgMultBossExtra, PlayerController.ship7dmgMultEnemyExtra),
        [8] = (PlayerController.ship9dmgMultBossExtra, 1),
        [9] = (PlayerController.ship10dmgMultBossExtra, 1),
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
        dmg *= SkinFactor(ship) * EvolveFactor(ship.player) * PowerController.AgainstBoss;
        if (ship.typeBull == 9 && ship.pvpLevelBullExtra > 0 && ItemManager.SkinOf(10) == 5)
            dmg *= 1 + PlayerController.extraPowerMult[Math.Min(ship.pvpLevelBullExtra, PlayerController.extraPowerMult.Length - 1)];
        float percent = PilotManager.ShipDamage + TechManager.GetTechStat(TechID.SHIP_DAMAGE);
        return dmg * (1 + percent * 0.01f + (UIGameplay.instance?.perDmgGoldenShip ?? 0));
    }

    float RuptureFactor(Enemy enemy)
    {
        if (mod_RuptureChance.Check(1))
            enemy.ApplyRuptured(PlayerController.ruptureDur);
        return enemy.isRuptured ? PlayerController.ruptureDmgMult * (1 + TechManager.GetTechStat(TechID.CRITICAL_DAMAGE) / 100) : 1;
    }

    /// <summary>Ship 5 is weighed here, for its laser strikes too often to be weighed when it is fired.</summary>
    static float TargetFactor(PlayerController ship, Enemy enemy)
    {
        if (ship.typeBull == 4)
        {
            bool isGreat = enemy.boss || enemy.enemyOld;
            return (isGreat ? PlayerController.bull5_powerDmgMult_boss[ship.tableLevel] : PlayerController.DMGMULT_5) * PlayerController.RemoteFactor(5);
        }
        return ShipExtras.TryGetValue(ship.typeBull, out (float Boss, float Other) extra) ? enemy.boss ? extra.Boss : extra.Other : 1;
    }

    /// <summary>The first ten ships gain from collected pieces in their first looks, from their pilot in two others.</summary>
    static float SkinFactor(PlayerController ship)
    {
        if (ship.typeBull > 9)
            return 1;
        return ship.GetCurrentShipSkin() switch
        {
            0 or 1 => 1 + Instance.BonusOfPieces(ship.typeBull + 1),
            3 or 5 => 1 + Math.Max(0, PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_SHIP_PVP]) * 0.01f,
            _ => 1,
        };
    }

    (int Ship, float Bonus) ofPieces;

    /// <summary>Asked at every hit; in battle no pieces are collected.</summary>
    float BonusOfPieces(int ship)
    {
        if (ofPieces.Ship != ship)
            ofPieces = (ship, Inventory.GetDamagePerPiece(ship));
        return ofPieces.Bonus;
    }

    static float EvolveFactor(Player ship) => ship.evolveLevel != 3 ? 1
        : ship.IsEvolving ? PlayerController.EVOLVE_L3_ACTIVE_DMGMULT : PlayerController.EVOLVE_L3_PASSIVE_DMGMULT;
}
