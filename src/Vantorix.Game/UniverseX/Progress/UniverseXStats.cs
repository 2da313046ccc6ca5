namespace Vantorix.Game;

public enum WeaponStat
{
    Damage,
    EffectChance,
    Speed,
    Area,
}

/// <summary>Stats of the eleven weapons and the ship by level, and the waves that bring new skills.</summary>
public sealed class UniverseXStats
{
    public sealed class UniverseXWeaponStats
    {
        /// <summary>
        /// By weapon level: damage, chance of status effects, speed and area. The last three are in percent.
        /// </summary>
        public Curve Damage = Curve.Constant(0);
        public Curve EffectChance = Curve.Constant(0);
        public Curve Speed = Curve.Constant(0);
        public Curve Area = Curve.Constant(0);

        /// <summary>Names of the stats that the weapon's details show.</summary>
        public string[] ShownStats = [];

        public float StatAt(WeaponStat stat, int level)
        {
            Curve curve = stat switch
            {
                WeaponStat.Damage => Damage,
                WeaponStat.EffectChance => EffectChance,
                WeaponStat.Speed => Speed,
                _ => Area,
            };
            return curve.At(level);
        }
    }

    /// <summary>Starts with weapon 1.</summary>
    public List<UniverseXWeaponStats> Weapons = [];

    /// <summary>Damage by ship level.</summary>
    public Curve ShipDamageByLevel = Curve.Constant(10);

    /// <summary>By wave: number of cards that the player can take before it. Whole numbers.</summary>
    public Curve CardsByWave = Curve.Constant(0);
}
