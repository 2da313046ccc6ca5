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

    /// <summary>The numbers of the top bar's reminders that were clicked since the start of the game.</summary>
    public static readonly List<int> ClickedReminders = [];
    public static bool HasAnnouncedOnlineFriends;
    public static int LoadingScreenCount;
}
