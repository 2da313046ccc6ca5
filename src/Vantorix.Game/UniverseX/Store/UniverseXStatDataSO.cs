namespace Vantorix.Game;

/// <summary>What the eleven weapons and the ship are worth by their levels, and which waves bring new skills.</summary>
public sealed class UniverseXStatDataSO
{
    public sealed class WeaponData
    {
        /// <summary>By weapon level: attack, chance of effects, speed, area. The last three are percent.</summary>
        public Curve Attack = Curve.Constant(0), Hit = Curve.Constant(0), Speed = Curve.Constant(0), Area = Curve.Constant(0);

        /// <summary>Which of the four its card shows.</summary>
        public string[] statNames = [];

        public float GetStats(int index, int level) => (index switch { 0 => Attack, 1 => Hit, 2 => Speed, _ => Area }).At(level);
    }

    /// <summary>From weapon 1.</summary>
    public List<WeaponData> weaponDatas = [];

    /// <summary>By ship level.</summary>
    public Curve shipPower = Curve.Constant(10);

    /// <summary>By wave: how many cards may be taken before it. Whole numbers.</summary>
    public Curve skillPoint = Curve.Constant(0);
}
