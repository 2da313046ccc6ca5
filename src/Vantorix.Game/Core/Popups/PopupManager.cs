namespace Vantorix.Game;

/// <summary>
/// Manages all open popups, over every scene: their stack, the backdrop below the front one, the focused input field,
/// and the steps of the back key.
/// </summary>
[Priority(50)]
public partial class PopupManager : Component
{
    const string Template = "PopupManager";
    const string Folder = "Popups/";
    const float BackdropAlpha = 0.72f;
    const float DimSeconds = 0.2f;

    static PopupManager? existingInstance;

    public Canvas Canvas = null!;

    /// <summary>The parent of the popups and the backdrop.</summary>
    public Transform PopupParent = null!;

    /// <summary>The backdrop. It dims everything below and blocks clicks on it.</summary>
    public Image Backdrop = null!;

    public bool HasBackdrop = true;

    /// <summary>All popups that are open or still closing. The last one is in front.</summary>
    public readonly List<BasePopup> OpenPopups = [];

    /// <summary>An input field of the scene that has lost the focus to a popup.</summary>
    InputField? sceneField;

    int defaultSortingOrder;

    /// <summary>Raised with whether a popup fills the screen. The home screen below need not be drawn then.</summary>
    public static event Action<bool>? ScreenCovered;

    /// <summary>Raised before all popups close, so that open rewards are claimed.</summary>
    public static event Action? ClosingAll;

    public static bool HasInstance => existingInstance.Exists();

    public static PopupManager Instance => existingInstance.Exists() ? existingInstance : CreateInstance();

    /// <summary>
    /// Whether nothing covers the screen and no reward is flying to the top bar, so that something may open by itself.
    /// </summary>
    public static bool IsScreenFree =>
        Instance.OpenPopups.Count == 0 && !(RewardPopup.HasInstance && RewardPopup.Instance.HasPendingRewards);

    static PopupManager CreateInstance()
    {
        GameObject root = Templates.Create(Template, active: false);
        root.Name = $"[{Template}]";
        root.KeepAcrossScenes();
        root.SetActive(true);
        return existingInstance = root.Get<PopupManager>()!;
    }

    protected override void Wake()
    {
        existingInstance = this;
        defaultSortingOrder = Canvas.Order;
        Backdrop.Color = Backdrop.Color.WithAlpha(0);
        Backdrop.GameObject.SetActive(false);
    }

    /// <summary>Keeps the focus in the right input field.</summary>
    protected override void Update()
    {
        if (OpenPopups.FindLast(static popup => popup.Exists()) is { } front)
            KeepFocusIn(front);
        else
            ReturnFocusToScene();
    }

    void ReturnFocusToScene()
    {
        if (!InputField.Focused.Exists())
            sceneField?.Refocus();
        sceneField = null;
    }

    /// <summary>
    /// The front popup's field keeps the focus after an error, a click beside it or the end of another popup. A field
    /// below the popup loses the focus if nobody types in it, so that Enter goes to the popup.
    /// </summary>
    void KeepFocusIn(BasePopup front)
    {
        if (!front.IsShown || Input.IsKeyHeld(Key.Escape))
            return;
        // The loading screen and the list of rewards are no popups, but can cover one.
        bool isCovered = BackRules.IsWaiting() || (RewardPopup.HasInstance && RewardPopup.Instance.IsOpen);
        InputField? focused = InputField.Focused;
        if (!focused.Exists())
        {
            if (!isCovered)
                front.FocusInput();
            return;
        }
        bool isRightField = !isCovered && focused.Transform.IsPartOf(front.Transform);
        if (isRightField)
        {
            // Escape then closes the popup, instead of only ending the editing.
            focused.MarkAsKeptFocused();
        }
        else if (focused.IsUntouched)
        {
            TakeFocusFrom(focused);
        }
    }

    void TakeFocusFrom(InputField coveredField)
    {
        if (!coveredField.Transform.IsPartOf(PopupParent))
            sceneField = coveredField;
        coveredField.EndEditing();
    }

    /// <summary>
    /// Creates a popup from its template. If that is missing, it logs an error and returns an empty popup, so that
    /// callers need no check.
    /// </summary>
    public T CreateFromTemplate<T>()
        where T : BasePopup, new()
    {
        string name = typeof(T).Name;
        if (!Templates.Exists(Folder + name))
        {
            Log.Error("Missing popup: " + name);
            GameObject bare = new(name, parent: PopupParent);
            bare.Add<UIRect>();
            return bare.Add<T>();
        }
        return Templates.Create(Folder + name, parent: PopupParent).GetOrAdd<T>();
    }

    public static T CreatePopup<T>()
        where T : BasePopup, new() => Instance.CreateFromTemplate<T>();

    /// <summary>Puts the backdrop below the front popup, or fades it out after the last one.</summary>
    public void RefreshBackdrop()
    {
        BasePopup? front = OpenPopups.FindLast(static popup => popup.IsShown && popup.ShouldDimScreen);
        bool isDimmed = front != null && HasBackdrop;
        if (isDimmed)
        {
            Backdrop.GameObject.SetActive(true);
            // The index below the popup is only right if the backdrop was below it before, so it goes to the bottom
            // first.
            Backdrop.Transform.SetAsFirstSibling();
            Backdrop.Transform.SiblingIndex = front!.Transform.SiblingIndex - 1;
        }
        Backdrop.ReceivesClicks = isDimmed;
        Tweens.StopAll(Backdrop);
        Tween fade = Backdrop.TweenAlpha(isDimmed ? BackdropAlpha : 0, DimSeconds).RunWhilePaused();
        if (!isDimmed)
            fade.OnComplete(() => Backdrop.GameObject.SetActive(false));
        ScreenCovered?.Invoke(OpenPopups.Exists(static popup => popup.IsShown && popup.IsFullScreen));
    }

    /// <summary>
    /// Closes the front popup. Returns whether any popup is left, including one that is still closing.
    /// </summary>
    public bool HideTopPopup()
    {
        OpenPopups.RemoveAll(static popup => !popup.Exists());
        if (OpenPopups.Count > 0)
            OpenPopups[^1].Hide();
        else
            RefreshBackdrop();
        Log.Info("Open popups: " + OpenPopups.Count);
        return OpenPopups.Count > 0;
    }

    /// <summary>
    /// Closes the front popup before a step back would leave the screen. Returns false if there was none.
    /// </summary>
    public bool TryHideTopPopup()
    {
        bool hasPopup = OpenPopups.Exists(static popup => popup.Exists());
        if (hasPopup)
            HideTopPopup();
        return hasPopup;
    }

    /// <summary>
    /// Closes all popups one after the other, the front one first, without answering their questions. Then calls back.
    /// </summary>
    public void HideAllPopups(Action? whenHidden = null)
    {
        ClosingAll?.Invoke();
        HideNextPopup(whenHidden);
    }

    void HideNextPopup(Action? whenHidden)
    {
        OpenPopups.RemoveAll(static popup => !popup.Exists());
        if (OpenPopups.Count == 0)
            whenHidden?.Invoke();
        else
            OpenPopups[^1].HideInTurn(() => HideNextPopup(whenHidden));
    }

    /// <summary>
    /// Moves all popups above or below other canvases. Developer windows use it to ask questions on top of everything.
    /// </summary>
    public void SetSortingOrder(int order) => Canvas.Order = order;

    public void ResetSortingOrder() => Canvas.Order = defaultSortingOrder;
}
