namespace Vantorix.Game;

/// <summary>
/// Manages all open popups, over every scene: their stack, the backdrop below the top one, the focused input field, and
/// the steps of the back key.
/// </summary>
[Priority(50)]
public partial class PopupManager : Component
{
    const string Template = "PopupManager";
    const string Folder = "PopUps/";
    const float BackdropAlpha = 0.72f;
    const float DimSeconds = 0.2f;

    static PopupManager? mInstance;

    public Canvas canvas = null!;

    /// <summary>The parent of the popups and the backdrop.</summary>
    public Transform parent = null!;

    /// <summary>The backdrop. It dims everything below and blocks clicks on it.</summary>
    public Image transparent = null!;

    public bool usingDefaultTransparent = true;

    /// <summary>The last one is in front.</summary>
    public readonly List<BasePopup> popupStacks = [];

    /// <summary>An input field of the scene that has lost the focus to a popup.</summary>
    InputField? sceneField;

    int defaultSortingOrder;

    /// <summary>Raised with whether a popup fills the screen. The home screen below need not be drawn then.</summary>
    public static event Action<bool>? ScreenCovered;

    /// <summary>Raised before all popups close, so that open rewards are claimed.</summary>
    public static event Action? ClosingAll;

    public static bool hasInstance => mInstance.IsAlive();

    public static PopupManager Instance => mInstance.IsAlive() ? mInstance : Make();

    /// <summary>
    /// Whether nothing covers the screen and no reward is flying to the top bar, so that something may open by itself.
    /// </summary>
    public static bool IsScreenFree =>
        Instance.popupStacks.Count == 0 && !(UIRewardAll.hasInstance && UIRewardAll.instance.HasPendingRewards);

    static PopupManager Make()
    {
        GameObject root = Templates.Create(Template, active: false);
        root.Name = $"[{Template}]";
        root.Persist();
        root.SetActive(true);
        return mInstance = root.Get<PopupManager>()!;
    }

    protected override void Wake()
    {
        mInstance = this;
        defaultSortingOrder = canvas.Order;
        transparent.Color = transparent.Color.WithAlpha(0);
        transparent.GameObject.SetActive(false);
    }

    /// <summary>
    /// Keeps the focus in the right input field. The front popup's field keeps it after an error, a click beside it or
    /// the end of another popup. A field that nobody types in loses it to a popup above, so that Enter goes there.
    /// </summary>
    protected override void Update()
    {
        InputField? focused = InputField.Focused;
        if (popupStacks.FindLast(static popup => popup.IsAlive()) is not { } front)
        {
            if (!focused.IsAlive())
                sceneField?.Refocus();
            sceneField = null;
            return;
        }
        if (!front.IsShowed || Input.KeyHeld(Key.Escape))
            return;
        bool isCovered = BackRules.IsIgnored() || (UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen);
        if (!focused.IsAlive())
        {
            if (!isCovered)
                front.FocusInput();
        }
        else if (!isCovered && focused.Transform.IsBelow(front.Transform))
        {
            focused.IsFocusedByWindow = true;
        }
        else if (focused.IsUntouched)
        {
            if (!focused.Transform.IsBelow(parent))
                sceneField = focused;
            focused.Leave();
        }
    }

    /// <summary>
    /// Creates a popup from its template. If that is missing, it logs an error and returns an empty popup, so that
    /// callers need no check.
    /// </summary>
    public T CheckInstancePopupPrefab<T>()
        where T : BasePopup, new()
    {
        string name = typeof(T).Name;
        if (!Templates.Exists(Folder + name))
        {
            Log.Error("Missing popup: " + name);
            GameObject bare = new(name, parent: parent);
            bare.Add<UIRect>();
            return bare.Add<T>();
        }
        return Templates.Create(Folder + name, parent: parent).GetOrAdd<T>();
    }

    public static T CreateNewInstance<T>()
        where T : BasePopup, new() => Instance.CheckInstancePopupPrefab<T>();

    /// <summary>Puts the backdrop below the front popup, or fades it out after the last one.</summary>
    public void RefreshBackdrop()
    {
        BasePopup? top = popupStacks.FindLast(p => p.IsShowed && p.dims);
        bool dims = top != null && usingDefaultTransparent;
        if (dims)
        {
            transparent.GameObject.SetActive(true);
            transparent.Transform.SetAsFirstSibling();
            transparent.Transform.SiblingIndex = top!.Transform.SiblingIndex - 1;
        }
        transparent.TakesTaps = dims;
        Tweens.KillAll(transparent);
        Tween fade = transparent.TweenAlpha(dims ? BackdropAlpha : 0, DimSeconds).Unscaled();
        if (!dims)
            fade.OnComplete(() => transparent.GameObject.SetActive(false));
        ScreenCovered?.Invoke(popupStacks.Exists(p => p.IsShowed && p.requiresCanvasCam));
    }

    /// <summary>
    /// Closes the front popup. Returns whether any popup is left, including one that is still closing.
    /// </summary>
    public bool SequenceHidePopup()
    {
        popupStacks.RemoveAll(static p => !p.IsAlive());
        if (popupStacks.Count > 0)
            popupStacks[^1].Hide();
        else
            RefreshBackdrop();
        Log.Info("popupStacks.Count " + popupStacks.Count);
        return popupStacks.Count > 0;
    }

    /// <summary>
    /// Closes the front popup before a step back would leave the screen. Returns false if there was none.
    /// </summary>
    public bool CloseTop()
    {
        bool hasPopup = popupStacks.Exists(static popup => popup.IsAlive());
        if (hasPopup)
            SequenceHidePopup();
        return hasPopup;
    }

    /// <summary>
    /// Closes all popups one after the other, the front one first, without answering their questions. Then calls back.
    /// </summary>
    public void HideAllPopup(Action? callBack = null)
    {
        ClosingAll?.Invoke();
        HideNext(callBack);
    }

    void HideNext(Action? callBack)
    {
        popupStacks.RemoveAll(static p => !p.IsAlive());
        if (popupStacks.Count == 0)
            callBack?.Invoke();
        else
            popupStacks[^1].HideThen(() => HideNext(callBack));
    }

    /// <summary>
    /// Moves all popups above or below other canvases. Developer windows use it to ask questions on top of everything.
    /// </summary>
    public void SetSortingOrder(int order) => canvas.Order = order;

    public void ResetOrder() => canvas.Order = defaultSortingOrder;
}
