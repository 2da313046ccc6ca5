namespace Vantorix.Game;

public enum WeaponStat
{
    Attack,
    Hit,
    Speed,
    Area,
}

/// <summary>Stats of the eleven weapons and the ship by level, and the waves that bring new skills.</summary>
public sealed class UniverseXStatDataSO
{
    public sealed class WeaponData
    {
        /// <summary>
        /// By weapon level: damage, chance of status effects, speed and area. The last three are in percent.
        /// </summary>
        public Curve Attack = Curve.Constant(0);
        public Curve Hit = Curve.Constant(0);
        public Curve Speed = Curve.Constant(0);
        public Curve Area = Curve.Constant(0);

        /// <summary>Names of the stats that the weapon's details show.</summary>
        public string[] statNames = [];

        public float GetStats(WeaponStat stat, int level)
        {
            Curve curve = stat switch
            {
                WeaponStat.Attack => Attack,
                WeaponStat.Hit => Hit,
                WeaponStat.Speed => Speed,
                _ => Area,
            };
            return curve.At(level);
        }
    }

    /// <summary>Starts with weapon 1.</summary>
    public List<WeaponData> weaponDatas = [];

    /// <summary>Damage by ship level.</summary>
    public Curve shipPower = Curve.Constant(10);

    /// <summary>By wave: number of cards that the player can take before it. Whole numbers.</summary>
    public Curve skillPoint = Curve.Constant(0);
}
