namespace Vantorix.Game;

/// <summary>
/// A panel over the screen. All open popups are on one stack, with a dimming backdrop below the top one. Popups run on
/// real time, so they work over a paused battle. A hidden popup is destroyed, so the next use starts afresh.
/// </summary>
public abstract partial class BasePopup : Component
{
    Action? hideCompletedCallback;
    Action? showCompletedCallback;

    /// <summary>Reopens the popup that led to this one.</summary>
    Action? back;

    internal bool ReturnsToPopup => back != null;

    /// <summary>Whether the popup covers the whole screen, so that nothing below it needs to be drawn.</summary>
    public bool requiresCanvasCam;

    /// <summary>Whether the shared backdrop dims the screen. Off for popups with a backdrop of their own.</summary>
    public bool dims = true;

    /// <summary>
    /// Animations for showing and hiding: names of <see cref="PopupClip"/>. Without one, the popup appears or
    /// disappears at once.
    /// </summary>
    public string showAnimationClip = PopupClip.Open;
    public string hideAnimationClip = PopupClip.Close;

    /// <summary>The part that is animated: the child "Panel", or the whole popup.</summary>
    public Transform? panel;

    /// <summary>
    /// The field that the popup asks the player to fill in, if any. It takes key presses from the first moment.
    /// </summary>
    protected virtual InputField? RequestedField => null;

    public bool IsShowed { get; private set; }
    public bool overlay { get; private set; }

    /// <summary>
    /// Reopens this popup when the player returns from another scene, to which a popup above it has led. Null for most
    /// popups, which do not need to return.
    /// </summary>
    protected virtual Action? Reopen => null;

    /// <summary>Returns the position among the popups. Higher ones are in front.</summary>
    public int SortOrder() => Transform.SiblingIndex;

    public void ChangeSortOrder(int newSortOrder)
    {
        if (newSortOrder != -1)
            Transform.SiblingIndex = newSortOrder;
    }

    static List<BasePopup> Stack => PopupManager.Instance.popupStacks;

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
        if (IsShowed)
        {
            Reshow();
            return;
        }
        Action? interruptedCallback = CancelHiding();
        this.showCompletedCallback = showCompletedCallback;
        this.hideCompletedCallback = hideCompletedCallback;
        this.overlay = overlay;
        IsShowed = true;
        float delay = overlay ? 0 : ForceHideAllCurrent();
        MoveToFront();
        if (delay > 0)
        {
            PopupClip.MakeInvisible(this);
            Invoke(AnimateShow, delay, unscaled: true);
        }
        else
        {
            AnimateShow();
        }
        interruptedCallback?.Invoke();
    }

    /// <summary>
    /// Cancels the closing of a popup that is shown again meanwhile. Returns the callback for the end of the closing,
    /// which must still run.
    /// </summary>
    Action? CancelHiding()
    {
        if (!IsInvoking(nameof(Destroy)))
            return null;
        CancelInvoke(nameof(Destroy));
        return hideCompletedCallback;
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
        bool isUsable = lastFocused is { IsActiveAndEnabled: true } && lastFocused.Transform.IsBelow(Transform);
        InputField? field = isUsable ? lastFocused : RequestedField;
        field?.Refocus();
    }

    /// <summary>Closes all other popups at the same time. Returns the seconds until the last one is gone.</summary>
    float ForceHideAllCurrent()
    {
        float longest = 0;
        foreach (BasePopup popup in Enumerable.Reverse(Stack).Where(p => p != this).ToArray())
        {
            longest = Math.Max(longest, GetAnimationClipDuration(popup.hideAnimationClip));
            popup.Hide();
        }
        return longest;
    }

    void AnimateShow()
    {
        if (!IsShowed)
            return;
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_OPENFORM, isOneShot: true);
        PlayShowClip();
    }

    void Reshow()
    {
        MoveToFront();
        PlayShowClip();
    }

    void PlayShowClip()
    {
        float length = PopupClip.Play(showAnimationClip, this);
        CancelInvoke(nameof(OnShowFinish));
        if (length > 0)
            Invoke(nameof(OnShowFinish), length, unscaled: true);
        else
            OnShowFinish();
        PopupManager.Instance.RefreshBackdrop();
    }

    void OnShowFinish()
    {
        Action? done = showCompletedCallback;
        showCompletedCallback = null;
        done?.Invoke();
    }

    /// <summary>Called by the back key and close buttons. Dialogs override it to answer "no".</summary>
    public virtual void Hide() => StartHiding();

    /// <summary>
    /// Closes without an answer, then calls back. A second call without a callback does not replace that of the first.
    /// </summary>
    public void Hide(Action? hideCompletedCallback)
    {
        if (IsShowed || hideCompletedCallback != null)
            this.hideCompletedCallback = hideCompletedCallback;
        if (hideCompletedCallback != null)
            back = null;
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
        Action? showPrevious = back;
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
                reopened.back = showPrevious;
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
        Action? showPrevious = back;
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
        if (WaitScene.isLoading)
        {
            SceneHistory.Store(onReturn);
            return true;
        }
        BasePopup? top = Stack.LastOrDefault();
        if (top is { IsShowed: false })
        {
            // Before another scene loads, all popups close one after the other. Look again when this one has closed.
            top.hideCompletedCallback += () => OpenWithReturn(static () => { }, onReturn);
            return true;
        }
        if (top != null && top != previousTop)
        {
            top.back = () =>
            {
                if (Stack.LastOrDefault() == previousTop)
                    onReturn();
            };
            return true;
        }
        return UIRewardAll.hasInstance && UIRewardAll.instance.HasPendingRewards;
    }

    void StartHiding()
    {
        if (!IsShowed)
            return;
        IsShowed = false;
        AnimateHide();
    }

    /// <summary>Closes this popup as one of many. If it is already closing, its own callback runs first.</summary>
    internal void HideThen(Action next)
    {
        if (IsShowed)
            Hide(next);
        else
            hideCompletedCallback += next;
    }

    public void OnCloseClick() => Hide();

    void AnimateHide()
    {
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_CLOSEFORM, isOneShot: true);
        CancelInvoke(nameof(OnShowFinish));
        PopupManager.Instance.RefreshBackdrop();
        float length = PopupClip.Play(hideAnimationClip, this);
        if (length > 0)
            Invoke(Destroy, length, unscaled: true);
        else
            Destroy();
    }

    void Destroy()
    {
        Stack.Remove(this);
        Action? done = hideCompletedCallback;
        hideCompletedCallback = null;
        GameObject.DestroyNow();
        PopupManager.Instance.ResetOrder();
        done?.Invoke();
        if (!WaitScene.isLoading && !(UIRewardAll.hasInstance && UIRewardAll.instance.HasPendingRewards))
            back?.Invoke();
    }

    protected override void OnDestroy()
    {
        if (PopupManager.hasInstance)
            Stack.Remove(this);
    }

    /// <summary>Returns the length of the animation, in seconds of real time.</summary>
    public static float GetAnimationClipDuration(string clip) => PopupClip.Length(clip);
}
