namespace Vantorix.Game;

/// <summary>Fixed values of this release.</summary>
public static class GameRelease
{
    /// <summary>The campaign level that unlocks matches against other players.</summary>
    public static int PvpUnlockLevel = 12;
    public static bool IsChineseVersion;

    /// <summary>
    /// Whether the first battle of a new player is the tutorial of matches instead of the campaign's.
    /// </summary>
    public static bool ShouldStartWithPvpTutorial;

    /// <summary>This game's number in announcements of sales, some of which are only for one kind of device.</summary>
    public static int DeviceKind = 1;
}
