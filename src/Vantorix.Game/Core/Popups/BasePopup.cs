namespace Vantorix.Game;

/// <summary>
/// A panel over the screen. All open popups are on one stack, with a dimming backdrop below the top one. Popups run on
/// real time, so they work over a paused battle. A hidden popup is destroyed, so the next use starts afresh.
/// </summary>
public abstract partial class BasePopup : Component
{
    /// <summary>Runs once when the popup is completely visible.</summary>
    Action? onShown;

    /// <summary>Runs once when the popup is gone.</summary>
    Action? onHidden;

    /// <summary>Position and size of boxes before <see cref="ResetBox"/> was first called for them.</summary>
    readonly Dictionary<UIRect, (Vector2 Position, Vector2 Size)> originalBoxes = [];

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

    /// <summary>Whether the popup is open. This is already false while it disappears.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Whether the popup was opened above others, instead of closing them.</summary>
    public bool IsOverlay { get; private set; }

    static List<BasePopup> Stack => PopupManager.Instance.OpenPopups;

    /// <summary>Returns the position among the popups. Higher ones are in front.</summary>
    public int GetSortOrder() => Transform.SiblingIndex;

    /// <param name="newSortOrder">-1 leaves the popup where it is.</param>
    public void SetSortOrder(int newSortOrder)
    {
        if (newSortOrder != -1)
            Transform.SiblingIndex = newSortOrder;
    }

    /// <summary>
    /// Shows the popup above those that are already open. The same as <see cref="Show"/> without arguments, for popups
    /// that have a <c>Show()</c> of their own.
    /// </summary>
    public void ShowOnTop() => Show(overlay: true);

    /// <summary>Shows the popup. If it is already open, it only moves to the front.</summary>
    /// <param name="whenShown">Runs once the popup is completely visible.</param>
    /// <param name="overlay">Whether the other popups stay open below this one. Otherwise they close first.</param>
    /// <param name="whenHidden">Runs once the popup is gone again.</param>
    public void Show(Action? whenShown = null, bool overlay = true, Action? whenHidden = null)
    {
        if (IsShown)
        {
            ShowAgainInFront();
            return;
        }
        Action? interruptedCallback = CancelHiding();
        onShown = whenShown;
        onHidden = whenHidden;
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

    void ShowAgainInFront()
    {
        MoveToFront();
        PlayShowAnimation();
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

    void MoveToFront()
    {
        Stack.Remove(this);
        Stack.Add(this);
        Transform.SetAsLastSibling();
        RequestedField?.Focus();
    }

    /// <summary>Gives key presses to the field that was used last, or to the one that the popup asks for.</summary>
    internal void FocusInput()
    {
        InputField? lastFocused = InputField.LastFocused;
        bool isUsable = lastFocused is { IsActiveAndEnabled: true } && lastFocused.Transform.IsPartOf(Transform);
        InputField? field = isUsable ? lastFocused : RequestedField;
        field?.Refocus();
    }

    void PlaySoundAndShow()
    {
        if (!IsShown)
            return;
        SoundManager.Instance.PlayInterfaceSound(Sounds.PanelOpen, isOneShot: true);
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

    /// <summary>
    /// Gives a box the position and size from the template. Call it before you make room for the content, because a
    /// popup that is shown again while it closes still has the changes for the previous content.
    /// </summary>
    protected void ResetBox(UIRect box)
    {
        if (originalBoxes.TryAdd(box, (box.AnchoredPosition, box.SizeDelta)))
            return;
        box.AnchoredPosition = originalBoxes[box].Position;
        box.SizeDelta = originalBoxes[box].Size;
    }

    protected override void OnDestroy()
    {
        if (PopupManager.HasInstance)
            Stack.Remove(this);
    }

    /// <summary>Returns the length of the animation, in seconds of real time.</summary>
    public static float GetAnimationSeconds(string clip) => PopupAnimation.GetSeconds(clip);
}
