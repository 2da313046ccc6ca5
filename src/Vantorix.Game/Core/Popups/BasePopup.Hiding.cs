namespace Vantorix.Game;

// How a popup closes. There are three ways:
// - The player closes it: Hide(). Dialogs override it to answer "no".
// - Its own code closes it and decides what follows: Hide(whenHidden).
// - The popup manager closes all popups, one after the other: HideInTurn(next).
public abstract partial class BasePopup
{
    /// <summary>Closes the popup as the player does, by the back key or a close button.</summary>
    public virtual void Hide() => StartHiding();

    public void OnCloseClick() => Hide();

    /// <summary>Closes the popup without an answer.</summary>
    /// <param name="whenHidden">
    /// Runs once the popup is gone, and decides what follows. It replaces the callback passed to <see cref="Show"/>. If
    /// the popup is already closing, null keeps the callback that was passed first.
    /// </param>
    public void Hide(Action? whenHidden)
    {
        bool isAlreadyClosing = !IsShown;
        if (!isAlreadyClosing || whenHidden != null)
            onHidden = whenHidden;
        // The callback decides what follows, so the previous popup does not return.
        if (whenHidden != null)
            reopenPrevious = null;
        StartHiding();
    }

    /// <summary>Closes the popup without an answer. The popup that led to this one does not return.</summary>
    protected void HideWithoutReturn() => Hide(static () => { });

    /// <summary>Closes this popup as one of many. If it is already closing, its own callback runs first.</summary>
    internal void HideInTurn(Action next)
    {
        bool isAlreadyClosing = !IsShown;
        if (isAlreadyClosing)
            onHidden += next;
        else
            Hide(next);
    }

    void StartHiding()
    {
        if (!IsShown)
            return;
        IsShown = false;
        SoundManager.Instance.PlayInterfaceSound(Sounds.PanelClose, isOneShot: true);
        CancelCalls(nameof(FinishShowing));
        PopupManager.Instance.RefreshBackdrop();
        float length = PopupAnimation.Play(HideAnimation, this);
        if (length > 0)
            CallLater(FinishHiding, length, unscaled: true);
        else
            FinishHiding();
    }

    void FinishHiding()
    {
        Stack.Remove(this);
        Action? done = onHidden;
        onHidden = null;
        GameObject.DestroyNow();
        PopupManager.Instance.ResetSortingOrder();
        done?.Invoke();
        if (!LoadingOverlay.IsLoadingScene && !AreRewardsPending)
            reopenPrevious?.Invoke();
    }
}
