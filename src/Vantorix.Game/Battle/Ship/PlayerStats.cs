namespace Vantorix.Game;

/// <summary>The battle stats of the player, which expert items and other sources raise.</summary>
public sealed class PlayerStats
{
    public readonly PlayerStat DamageBonus = new();
    public readonly PlayerStat DamageBonusPerWave = new();
    public readonly PlayerStat LaserDamageBonus = new();
    public readonly PlayerStat HomingDamageBonus = new();
    public readonly PlayerStat ShieldPiercingChance = new();
    public readonly PlayerStat InstantKillChance = new();
    public readonly PlayerStat EvasionChance = new();
    public readonly PlayerStat CriticalHitChance = new();
    public readonly PlayerStat CriticalDamageBonus = new();
    public readonly PlayerStat ThermalResistance = new();
    public readonly PlayerStat WeakSpotChance = new();
    public readonly PlayerStat TrapAvoidChance = new();
    public readonly PlayerStat NoPowerLossChance = new();
    public readonly PlayerStat PowerUpDropBonus = new();

    /// <summary>
    /// Damage factor from the ship's expert rank. It is set after the equipped items have been applied.
    /// </summary>
    public float ExpertRankFactor = 1;

    /// <summary>The ship for which <see cref="pieceBonus"/> was calculated.</summary>
    int pieceBonusShip;
    float pieceBonus;

    /// <summary>
    /// Returns the damage bonus from the ship's pieces. It is stored, because every hit needs it, and the pieces cannot
    /// change during a battle.
    /// </summary>
    public float GetPieceBonus(int ship)
    {
        if (pieceBonusShip != ship)
        {
            pieceBonusShip = ship;
            pieceBonus = Inventory.GetSkinPiecesDamageBonus(ship);
        }
        return pieceBonus;
    }

    /// <summary>Applies the technologies that raise a stat.</summary>
    public void AddTechBonuses()
    {
        float chance = TechProgress.GetStrength(TechId.CriticalRate) * 0.002f;
        WeakSpotChance.AddBonus("TL_Rupture", chance, replace: true);
        // The same interval as with the item that finds weak spots. If every bullet had the chance, even a tiny one
        // would be enough, and players would be better off without the item.
        WeakSpotChance.RollInterval =
            ExpertItemCatalog.FindInfo(ExpertItemId.CriticalSensor)?.SecondsBetweenRolls.GetForRarity(0) ?? 0;
    }
}
