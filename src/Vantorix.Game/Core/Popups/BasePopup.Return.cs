namespace Vantorix.Game;

// The way back. A popup can lead to another popup or scene, and closes meanwhile. It returns when the player closes
// that popup or comes straight back from that scene.
public abstract partial class BasePopup
{
    /// <summary>Reopens the popup that led to this one. Null if none did.</summary>
    Action? reopenPrevious;

    internal bool ReturnsToPopup => reopenPrevious != null;

    /// <summary>
    /// Reopens this popup when the player returns from another scene, to which a popup above it has led. Null for most
    /// popups, which do not need to return.
    /// </summary>
    protected virtual Action? Reopen => null;

    /// <summary>
    /// Closes this popup and opens another popup or scene. If the player only closes that one or comes straight back,
    /// this popup returns as it was. If the player goes on from there, it does not.
    /// </summary>
    /// <param name="reopen">Shows this popup again.</param>
    internal void HideUntilReturn(Action open, Action reopen)
    {
        PopupState state = new(this);
        // Hide forgets the way back, so keep it for the popup that returns.
        Action? showPrevious = reopenPrevious;
        (BasePopup Popup, Action? Reopen)[] popupsBelow =
        [
            .. Stack.TakeWhile(popup => popup != this).Select(static popup => (popup, popup.Reopen)),
        ];
        Hide(() => OpenWithReturn(open, Return));

        void Return()
        {
            // Another scene has destroyed the popups below this one.
            foreach ((BasePopup popup, Action? reopenBelow) in popupsBelow)
            {
                if (!popup.Exists())
                    reopenBelow?.Invoke();
            }
            reopen();
            if (Stack.LastOrDefault() is { } reopened && reopened.GetType() == GetType())
            {
                reopened.reopenPrevious = showPrevious;
                state.Restore(reopened);
            }
            else
            {
                // This popup has nothing to show any more, so return to the one that led to it.
                showPrevious?.Invoke();
            }
        }
    }

    /// <summary>
    /// Closes a placeholder, such as the waiting screen, and passes its way back on to the popup that follows. If none
    /// follows, the popup that led here returns.
    /// </summary>
    protected void HideAndContinue(Action? next)
    {
        Action? showPrevious = reopenPrevious;
        if (next == null || showPrevious == null)
        {
            Hide(next);
            return;
        }
        Hide(() =>
        {
            if (!OpenWithReturn(next, showPrevious))
                showPrevious();
        });
    }

    /// <summary>
    /// Opens a popup or a scene, and calls <paramref name="onReturn"/> when the player comes back from it. Returns
    /// false if nothing has opened.
    /// </summary>
    static bool OpenWithReturn(Action open, Action onReturn)
    {
        BasePopup? previousTop = Stack.LastOrDefault();
        open();
        if (LoadingOverlay.IsLoadingScene)
        {
            SceneHistory.StoreReturn(onReturn);
            return true;
        }
        BasePopup? top = Stack.LastOrDefault();
        if (top is { IsShown: false })
        {
            // Before another scene loads, all popups close one after the other. Look again when this one has closed.
            top.onHidden += () => OpenWithReturn(static () => { }, onReturn);
            return true;
        }
        if (top != null && top != previousTop)
        {
            top.reopenPrevious = () =>
            {
                if (Stack.LastOrDefault() == previousTop)
                    onReturn();
            };
            return true;
        }
        return AreRewardsPending;
    }

    /// <summary>
    /// Whether rewards are being shown. Their list is not on the stack, but counts as an open popup here.
    /// </summary>
    static bool AreRewardsPending => RewardPopup.HasInstance && RewardPopup.Instance.HasPendingRewards;
}
