namespace Vantorix.Game;

/// <summary>One player's record in a match, the same on every machine.</summary>
public partial class PvPPlayerData
{
    public int life;
}
