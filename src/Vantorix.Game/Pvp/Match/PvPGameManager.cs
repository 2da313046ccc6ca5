namespace Vantorix.Game;

public partial class PvPGameManager : GameManager
{
    /// <summary>The local player's record. It lives as long as the process.</summary>
    public static PvPPlayerData playerData = new();
    public static PVPDifficultyHandler? pvpDifficultyHandler;
    public static PVPStartHPController? pvpStartHPController;
}
