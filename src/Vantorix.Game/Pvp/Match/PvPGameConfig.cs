namespace Vantorix.Game;

/// <summary>A match between players, as the lobby sets it up.</summary>
public partial class PvPGameConfig
{
    public PVPType pvpType;

    /// <summary>In units of <see cref="betType"/>; 0 for none.</summary>
    public int bet;

    public BetType betType;
    public int[] roomFilters = [];
    public int roomFilterIndex;

    /// <summary>Of a private room.</summary>
    public string password = "";

    public int maxPlayer;

    /// <summary>Seconds between the arrival of all players and the battle.</summary>
    public int roomDelayTime;

    public int isClan;
}
