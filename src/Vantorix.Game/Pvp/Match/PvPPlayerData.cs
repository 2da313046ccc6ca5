namespace Vantorix.Game;

/// <summary>A player's data in a match.</summary>
public partial class PvPPlayerData
{
    public int life;
}
