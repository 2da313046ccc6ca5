namespace Vantorix.Game;

/// <summary>
/// A panel over the screen. All open popups are on one stack, with a dimming backdrop below the top one. Popups run on
/// real time, so they work over a paused battle. A hidden popup is destroyed, so the next use starts afresh.
/// </summary>
public abstract partial class BasePopup : Component
{
    Action? onHidden;
    Action? onShown;

    /// <summary>Reopens the popup that led to this one.</summary>
    Action? reopenPrevious;

    internal bool ReturnsToPopup => reopenPrevious != null;

    /// <summary>Whether the popup covers the whole screen, so that nothing below it needs to be drawn.</summary>
    public bool IsFullScreen;

    /// <summary>Whether the shared backdrop dims the screen. Off for popups with a backdrop of their own.</summary>
    public bool ShouldDimScreen = true;

    /// <summary>A name from <see cref="PopupAnimation"/>. With an empty one, the popup appears at once.</summary>
    public string ShowAnimation = PopupAnimation.Open;

    /// <summary>A name from <see cref="PopupAnimation"/>. With an empty one, the popup disappears at once.</summary>
    public string HideAnimation = PopupAnimation.Close;

    /// <summary>The part that is animated: the child "Panel", or the whole popup.</summary>
    public Transform? AnimatedPart;

    /// <summary>
    /// The field that the popup asks the player to fill in, if any. It takes key presses from the first moment.
    /// </summary>
    protected virtual InputField? RequestedField => null;

    public bool IsShown { get; private set; }
    public bool IsOverlay { get; private set; }

    /// <summary>
    /// Reopens this popup when the player returns from another scene, to which a popup above it has led. Null for most
    /// popups, which do not need to return.
    /// </summary>
    protected virtual Action? Reopen => null;

    /// <summary>Returns the position among the popups. Higher ones are in front.</summary>
    public int GetSortOrder() => Transform.SiblingIndex;

    /// <param name="newSortOrder">-1 leaves the popup where it is.</param>
    public void SetSortOrder(int newSortOrder)
    {
        if (newSortOrder != -1)
            Transform.SiblingIndex = newSortOrder;
    }

    static List<BasePopup> Stack => PopupManager.Instance.OpenPopups;

    /// <summary>
    /// Shows the popup above those that are already open. The same as <see cref="Show"/> without arguments, for popups
    /// that have a <c>Show()</c> of their own.
    /// </summary>
    public void ShowOnTop() => Show(null, true, null);

    /// <summary>
    /// Shows the popup. Without <paramref name="overlay"/>, all others close first. A popup that is already open only
    /// moves to the front.
    /// </summary>
    public void Show(Action? showCompletedCallback = null, bool overlay = true, Action? hideCompletedCallback = null)
    {
        if (IsShown)
        {
            ShowAgainInFront();
            return;
        }
        Action? interruptedCallback = CancelHiding();
        onShown = showCompletedCallback;
        onHidden = hideCompletedCallback;
        IsOverlay = overlay;
        IsShown = true;
        float delay = overlay ? 0 : HideAllOthers();
        MoveToFront();
        if (delay > 0)
        {
            PopupAnimation.MakeInvisible(this);
            CallLater(PlaySoundAndShow, delay, unscaled: true);
        }
        else
        {
            PlaySoundAndShow();
        }
        interruptedCallback?.Invoke();
    }

    /// <summary>
    /// Cancels the closing of a popup that is shown again meanwhile. Returns the callback for the end of the closing,
    /// which must still run.
    /// </summary>
    Action? CancelHiding()
    {
        if (!IsCallPending(nameof(FinishHiding)))
            return null;
        CancelCalls(nameof(FinishHiding));
        return onHidden;
    }

    void MoveToFront()
    {
        Stack.Remove(this);
        Stack.Add(this);
        Transform.SetAsLastSibling();
        RequestedField?.FocusAndSelect();
    }

    /// <summary>Gives key presses to the field that was used last, or to the one that the popup asks for.</summary>
    internal void FocusInput()
    {
        InputField? lastFocused = InputField.LastFocused;
        bool isUsable = lastFocused is { IsActiveAndEnabled: true } && lastFocused.Transform.IsPartOf(Transform);
        InputField? field = isUsable ? lastFocused : RequestedField;
        field?.Refocus();
    }

    /// <summary>Closes all other popups at the same time. Returns the seconds until the last one is gone.</summary>
    float HideAllOthers()
    {
        float longest = 0;
        BasePopup[] others = [.. Enumerable.Reverse(Stack).Where(popup => popup != this)];
        foreach (BasePopup popup in others)
        {
            longest = Math.Max(longest, GetAnimationSeconds(popup.HideAnimation));
            popup.Hide();
        }
        return longest;
    }

    void PlaySoundAndShow()
    {
        if (!IsShown)
            return;
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.PanelOpen, isOneShot: true);
        PlayShowAnimation();
    }

    void ShowAgainInFront()
    {
        MoveToFront();
        PlayShowAnimation();
    }

    void PlayShowAnimation()
    {
        float length = PopupAnimation.Play(ShowAnimation, this);
        CancelCalls(nameof(FinishShowing));
        if (length > 0)
            CallLater(nameof(FinishShowing), length, unscaled: true);
        else
            FinishShowing();
        PopupManager.Instance.RefreshBackdrop();
    }

    void FinishShowing()
    {
        Action? done = onShown;
        onShown = null;
        done?.Invoke();
    }

    /// <summary>Called by the back key and close buttons. Dialogs override it to answer "no".</summary>
    public virtual void Hide() => StartHiding();

    /// <summary>
    /// Closes without an answer, then calls back. A second call without a callback does not replace that of the first.
    /// </summary>
    public void Hide(Action? hideCompletedCallback)
    {
        if (IsShown || hideCompletedCallback != null)
            onHidden = hideCompletedCallback;
        // The callback decides what follows, so the previous popup does not return.
        if (hideCompletedCallback != null)
            reopenPrevious = null;
        StartHiding();
    }

    /// <summary>
    /// Closes this popup and opens another popup or scene. If the player only closes that one or comes straight back,
    /// this popup returns as it was. If the player goes on from there, it does not.
    /// </summary>
    /// <param name="reopen">Shows this popup again.</param>
    internal void HideUntilReturn(Action open, Action reopen)
    {
        PopupState state = new(this);
        Action? showPrevious = reopenPrevious;
        (BasePopup Popup, Action? Reopen)[] popupsBelow =
        [
            .. Stack.TakeWhile(popup => popup != this).Select(static popup => (popup, popup.Reopen)),
        ];
        Hide(() => OpenWithReturn(open, Return));

        void Return()
        {
            foreach ((BasePopup popup, Action? reopenBelow) in popupsBelow)
            {
                if (!popup.IsAlive())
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

    static bool AreRewardsPending => RewardPopup.HasInstance && RewardPopup.Instance.HasPendingRewards;

    void StartHiding()
    {
        if (!IsShown)
            return;
        IsShown = false;
        PlayHideAnimation();
    }

    /// <summary>Closes this popup as one of many. If it is already closing, its own callback runs first.</summary>
    internal void HideThen(Action next)
    {
        if (IsShown)
            Hide(next);
        else
            onHidden += next;
    }

    public void OnCloseClick() => Hide();

    void PlayHideAnimation()
    {
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.PanelClose, isOneShot: true);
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

    protected override void OnDestroy()
    {
        if (PopupManager.HasInstance)
            Stack.Remove(this);
    }

    /// <summary>Returns the length of the animation, in seconds of real time.</summary>
    public static float GetAnimationSeconds(string clip) => PopupAnimation.GetSeconds(clip);
}
