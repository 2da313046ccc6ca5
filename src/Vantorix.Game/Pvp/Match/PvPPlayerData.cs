namespace Vantorix.Game;

/// <summary>One player's record in a match, the same on every machine.</summary>
public partial class PvPPlayerData
{
    public int life;

    /// <summary>The ship's number, its skin, evolve level and costume.</summary>
    public int ownedShip, shipSkill, evolveLevel, shipCostume;
    public int goldenShip;
}
