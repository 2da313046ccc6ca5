namespace Vantorix.Game;

/// <summary>What is open or running now. Other parts of the screen wait or hide meanwhile.</summary>
public static class OpenScreens
{
    public static bool IsHomeOpen;
    public static bool IsModeIntroductionRunning;
    public static bool IsWheelOpen;
    public static bool IsFrozenGiftOpen;
    public static bool IsRatingOpen;
    public static bool IsFusingStones;
    public static bool IsResultWheelSpinning;
    public static bool IsSoundPaused;

    /// <summary>
    /// Whether the bonus after a battle is neither claimed nor ignored yet. An ignored one makes the next one better.
    /// </summary>
    public static bool IsBonusOfferOpen;

    /// <summary>
    /// Whether the player is asked to restart the game, because the server has newer progress. The tutorial waits.
    /// </summary>
    public static bool IsRestartPopupOpen;

    /// <summary>Whether the player has clicked "Start" in the last seconds.</summary>
    public static bool IsBattleStarting;
    public static bool CanOpenShop = true;

    /// <summary>
    /// Whether the game is waiting for a server. The back key and some buttons are ignored meanwhile.
    /// </summary>
    public static bool IsWaitingForServer;
}
