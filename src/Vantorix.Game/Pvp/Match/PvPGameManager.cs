namespace Vantorix.Game;

public partial class PvPGameManager : GameManager
{
    /// <summary>The local player's data in the current match. Never null, even outside a match.</summary>
    public static PvPPlayerData playerData = new();
    public static PVPDifficultyHandler? pvpDifficultyHandler;
    public static PVPStartHPController? pvpStartHPController;
}
