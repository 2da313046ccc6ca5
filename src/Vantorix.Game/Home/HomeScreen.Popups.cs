using System.Collections;

namespace Vantorix.Game;

// Whether a popup may open by itself on the home screen. At most one does so per visit, and the daily gift goes first.
public partial class HomeScreen
{
    /// <summary>Whether the lucky wheel or the matrix is drawing a prize on the home screen.</summary>
    public bool IsDrawingPrize;

    /// <summary>Whether a chest is being opened on the home screen.</summary>
    public bool IsChestOpening;

    /// <summary>
    /// Whether the day has begun without showing a gift or another reward, so that something else may open by itself.
    /// </summary>
    bool hasDayBegunQuietly;

    /// <summary>Whether nothing is open on the home screen, so that something else may appear.</summary>
    public bool IsIdle =>
        PopupManager.IsScreenFree && Announcement is not { IsShown: true } && !OpenScreens.IsModeIntroductionRunning;

    /// <summary>
    /// Whether nothing is open, there is no input, and the game is not waiting for a server. Otherwise a popup that opens
    /// by itself could take a click that was meant for a button, or be blocked.
    /// </summary>
    public bool IsReadyForPopup => IsIdle && Input.IsIdle && !BackRules.IsWaiting();

    /// <summary>Whether a popup may open by itself now.</summary>
    public bool CanAutoOpen => hasDayBegunQuietly && IsReadyForPopup;

    /// <summary>
    /// Calls back when a popup may open by itself, or once the player has opened something. In the second case, the
    /// chance is gone, so the callback has to check <see cref="CanAutoOpen"/>.
    /// </summary>
    public void RunWhenReadyForPopup(float delay, Action open) => StartRoutine(OpenWhenReady(delay, open));

    IEnumerator OpenWhenReady(float delay, Action open)
    {
        yield return Wait.RealSeconds(delay);
        yield return Wait.Until(() => !IsIdle || IsDailyGiftHandled && IsReadyForPopup);
        open();
    }
}
