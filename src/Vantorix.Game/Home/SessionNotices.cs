namespace Vantorix.Game;

/// <summary>
/// What the player has been shown since the start of the game, so that nothing is announced too often.
/// </summary>
public static class SessionNotices
{
    public static bool HasShownShipOnSale;
    public static bool HasShownFirstPurchaseOffer;
    public static bool IsFirstVipLevelGranted;
    public static int SkippedEndlessWheels;
    public static int HomeVisitCount;

    /// <summary>The name of a mode that has been unlocked but not announced yet.</summary>
    public static string ModeToAnnounce = "";

    /// <summary>
    /// 1 for each reminder that was clicked since the start of the game. Index 0 is for free items, 2 for the spin, and
    /// 4 for achievements.
    /// </summary>
    public static readonly int[] ClickedReminders = new int[5];
    public static bool HasAnnouncedOnlineFriends;
    public static int LoadingScreenCount;
}
