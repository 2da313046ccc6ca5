namespace Vantorix.Game;

/// <summary>
/// A panel over the screen. All open ones lie on one stack with a dimming backdrop under the top one. It lives on
/// real time, so it works over a paused battle, and it is destroyed when it is hidden: the next use starts afresh.
/// </summary>
public abstract partial class BasePopup : Component
{
    Action? hideCompletedCallback, showCompletedCallback;

    /// <summary>Shows the popup again that gave way to it.</summary>
    Action? back;

    internal bool LeadsBack => back != null;

    /// <summary>Covers the whole screen: what lies below need not be drawn.</summary>
    public bool requiresCanvasCam;

    /// <summary>Off: it brings its own backdrop, which comes and goes with it.</summary>
    public bool dims = true;

    /// <summary>How it comes and goes: names of <see cref="PopupClip"/>. Without one it is there, or gone, at once.</summary>
    public string showAnimationClip = PopupClip.Open, hideAnimationClip = PopupClip.Close;

    /// <summary>The part that moves: the child "Panel", or the whole popup.</summary>
    public Transform? panel;

    /// <summary>What it is there to be told, if anything: that hears the keys from the first moment on.</summary>
    protected virtual InputField? Asks => null;

    public bool IsShowed { get; private set; }
    public bool overlay { get; private set; }

    /// <summary>Shows it anew for who comes back from another scene, to which a popup over it has led. Most need not be there.</summary>
    protected virtual Action? Again => null;

    /// <summary>Its place among the popups: higher is further in front.</summary>
    public int SortOrder() => Transform.SiblingIndex;

    public void ChangeSortOrder(int newSortOrder)
    {
        if (newSortOrder != -1)
            Transform.SiblingIndex = newSortOrder;
    }

    static List<BasePopup> Stack => PopupManager.Instance.popupStacks;

    /// <summary>Without <paramref name="overlay"/> all others close first. A popup that is shown already only comes to the front.</summary>
    public void Show(Action? showCompletedCallback = null, bool overlay = true, Action? hideCompletedCallback = null)
    {
        if (IsShowed)
        {
            Reshow();
            return;
        }
        Action? interrupted = CallOffHiding();
        (this.showCompletedCallback, this.hideCompletedCallback, this.overlay) = (showCompletedCallback, hideCompletedCallback, overlay);
        IsShowed = true;
        float wait = overlay ? 0 : ForceHideAllCurrent();
        ToFront();
        if (wait > 0)
        {
            PopupClip.Hold(this);
            Invoke(AnimateShow, wait, unscaled: true);
        }
        else
        {
            AnimateShow();
        }
        interrupted?.Invoke();
    }

    /// <summary>Asked for again on its way out, it stays. What was to follow its end is returned and must not be lost.</summary>
    Action? CallOffHiding()
    {
        if (!IsInvoking(nameof(Destroy)))
            return null;
        CancelInvoke(nameof(Destroy));
        return hideCompletedCallback;
    }

    void ToFront()
    {
        Stack.Remove(this);
        Stack.Add(this);
        Transform.SetAsLastSibling();
        Asks?.Offer();
    }

    /// <summary>The line in which one wrote last hears the keys, or the one that it asks for.</summary>
    internal void HearKeys() => (InputField.Last is { IsActiveAndEnabled: true } last && last.Transform.IsBelow(Transform) ? last : Asks)?.GoOn();

    /// <summary>All go together; the new one waits for the slowest.</summary>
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
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_OPENFORM, isOneShot: true);
        PlayShowClip();
    }

    void Reshow()
    {
        ToFront();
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

    /// <summary>What the back key and close buttons do. Dialogs answer "no" here.</summary>
    public virtual void Hide()
    {
        if (!IsShowed)
            return;
        IsShowed = false;
        AnimateHide();
    }

    /// <summary>Closes without an answer and then calls back. A second tap that brings nothing new takes nothing from the first.</summary>
    public void Hide(Action? hideCompletedCallback)
    {
        if (IsShowed || hideCompletedCallback != null)
            this.hideCompletedCallback = hideCompletedCallback;
        if (hideCompletedCallback != null)
            back = null;
        HidePlainly();
    }

    /// <summary>
    /// Gives way to where it leads, be it another popup or another scene. Who only closes that one, or comes straight back, finds it again as he
    /// had left it; who goes on from there does not.
    /// </summary>
    /// <param name="again">Shows it anew.</param>
    internal void HideFor(Action open, Action again)
    {
        PopupPlace place = new(this);
        Action? before = back;
        (BasePopup Popup, Action? Again)[] below = [.. Stack.TakeWhile(popup => popup != this).Select(static popup => (popup, popup.Again))];
        Hide(() => Lead(open, () =>
        {
            foreach ((BasePopup popup, Action? show) in below)
            {
                if (!popup.IsAlive())
                    show?.Invoke();
            }
            again();
            if (Stack.LastOrDefault() is { } shown && shown.GetType() == GetType())
            {
                shown.back = before;
                place.Restore(shown);
            }
            else
            {
                // It is over meanwhile: what had led there is not.
                before?.Invoke();
            }
        }));
    }

    /// <summary>For who only holds the place of what comes: the way back is that one's. If nothing comes, what gave way is there again.</summary>
    protected void HideForNext(Action? next)
    {
        Action? before = back;
        Hide(next == null || before == null ? next : () =>
        {
            if (!Lead(next, before))
                before();
        });
    }

    /// <summary>False if nothing has opened.</summary>
    static bool Lead(Action open, Action again)
    {
        BasePopup? below = Stack.LastOrDefault();
        open();
        if (WaitScene.isLoading)
            WayBack.Keep(again);
        else if (Stack.LastOrDefault() is { IsShowed: false } closing)
            // Before another scene comes, all close, one after the other.
            closing.hideCompletedCallback += () => Lead(static () => { }, again);
        else if (Stack.LastOrDefault() is { } opened && opened != below)
            opened.back = () =>
            {
                if (Stack.LastOrDefault() == below)
                    again();
            };
        else
            return UIRewardAll.hasInstance && UIRewardAll.instance.HoldsTopBar;
        return true;
    }

    void HidePlainly()
    {
        if (!IsShowed)
            return;
        IsShowed = false;
        AnimateHide();
    }

    /// <summary>As part of closing everything: what a popup on its way out still has to do is done first.</summary>
    internal void HideThen(Action next)
    {
        if (IsShowed)
            Hide(next);
        else
            hideCompletedCallback += next;
    }

    /// <summary>For close buttons.</summary>
    public void OnCloseClick() => Hide();

    void AnimateHide()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLOSEFORM, isOneShot: true);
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
        if (!WaitScene.isLoading && !(UIRewardAll.hasInstance && UIRewardAll.instance.HoldsTopBar))
            back?.Invoke();
    }

    protected override void OnDestroy()
    {
        if (PopupManager.hasInstance)
            Stack.Remove(this);
    }

    /// <summary>In seconds of real time.</summary>
    public static float GetAnimationClipDuration(string clip) => PopupClip.Length(clip);
}
