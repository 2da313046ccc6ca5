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
        // All stats depend on the level of the weapon.
        public Curve Damage = Curve.Constant(0);

        /// <summary>Chance of status effects in percent.</summary>
        public Curve EffectChance = Curve.Constant(0);

        /// <summary>In percent.</summary>
        public Curve Speed = Curve.Constant(0);

        /// <summary>In percent.</summary>
        public Curve Area = Curve.Constant(0);

        /// <summary>Short names of the stats that the weapon's details show, such as "ATK".</summary>
        public string[] ShownStats = [];

        public float GetStat(WeaponStat stat, int level)
        {
            Curve curve = stat switch
            {
                WeaponStat.Damage => Damage,
                WeaponStat.EffectChance => EffectChance,
                WeaponStat.Speed => Speed,
                _ => Area,
            };
            return curve.Evaluate(level);
        }
    }

    /// <summary>Starts with weapon 1.</summary>
    public List<UniverseXWeaponStats> Weapons = [];

    /// <summary>Damage by ship level.</summary>
    public Curve ShipDamageByLevel = Curve.Constant(10);

    /// <summary>Number of cards that the player can take before each wave.</summary>
    public Curve CardsByWave = Curve.Constant(0);
}
