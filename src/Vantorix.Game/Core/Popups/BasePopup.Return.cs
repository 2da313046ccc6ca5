namespace Vantorix.Game;

// The way back. A popup can lead to another popup or scene, and closes meanwhile. It returns when the player closes
// that popup or comes straight back from that scene.
//
// Example: the event list leads to an event, and the event to the shop. Each of them closes before the next one opens,
// and leaves it a "reopenPrevious". When the player closes the shop, it shows the event again, with the event's own
// "reopenPrevious". When the player closes that as well, the event list returns.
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
    /// Whether rewards are being shown. Their list is not on the stack, but counts as an open popup here.
    /// </summary>
    static bool AreRewardsPending => RewardPopup.HasInstance && RewardPopup.Instance.HasPendingRewards;

    /// <summary>
    /// Closes this popup and opens another popup or scene. If the player only closes that one or comes straight back,
    /// this popup returns as it was. If the player goes on from there, it does not.
    /// </summary>
    /// <param name="reopen">Shows this popup again.</param>
    internal void HideUntilReturn(Action open, Action reopen)
    {
        ClosedPopup closed = new(this, reopen);
        Hide(() => OpenWithReturn(open, closed.Return));
    }

    /// <summary>A popup that has closed for another one, with all that is needed to show it again as it was.</summary>
    sealed class ClosedPopup(BasePopup popup, Action reopen)
    {
        readonly Type type = popup.GetType();
        readonly PopupState state = new(popup);
        readonly Action? reopenPrevious = popup.reopenPrevious;

        readonly (BasePopup Popup, Action? Reopen)[] popupsBelow =
        [
            .. Stack.TakeWhile(other => other != popup).Select(static other => (other, other.Reopen)),
        ];

        public void Return()
        {
            ReopenPopupsBelow();
            reopen();
            if (Stack.LastOrDefault() is { } reopened && reopened.GetType() == type)
            {
                reopened.reopenPrevious = reopenPrevious;
                state.Restore(reopened);
            }
            else
            {
                // This popup has nothing to show any more, so return to the one that led to it.
                reopenPrevious?.Invoke();
            }
        }

        /// <summary>They only need that if another scene has destroyed them.</summary>
        void ReopenPopupsBelow()
        {
            foreach ((BasePopup below, Action? reopenBelow) in popupsBelow)
            {
                if (!below.Exists())
                    reopenBelow?.Invoke();
            }
        }
    }

    /// <summary>
    /// Closes a placeholder, such as the waiting screen, and passes its way back on to the popup that follows. If none
    /// follows, the popup that led here returns.
    /// </summary>
    protected void HideAndContinue(Action? next)
    {
        if (next == null || reopenPrevious is not { } reopenEarlier)
        {
            Hide(next);
            return;
        }
        Hide(() =>
        {
            bool hasOpened = OpenWithReturn(next, reopenEarlier);
            if (!hasOpened)
                reopenEarlier();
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
        return RememberReturn(previousTop, onReturn);
    }

    /// <summary>
    /// Leaves <paramref name="onReturn"/> to whatever has just opened. Returns false if that is nothing.
    /// </summary>
    /// <param name="previousTop">The top popup from before.</param>
    static bool RememberReturn(BasePopup? previousTop, Action onReturn)
    {
        if (LoadingOverlay.IsLoadingScene)
        {
            SceneHistory.StoreReturn(onReturn);
            return true;
        }
        BasePopup? top = Stack.LastOrDefault();
        if (top is { IsShown: false })
        {
            // Before another scene loads, all popups close one after the other. Look again when this one has closed.
            top.onHidden += () => RememberReturn(Stack.LastOrDefault(), onReturn);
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
}
