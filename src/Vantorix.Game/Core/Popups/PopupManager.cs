namespace Vantorix.Game;

/// <summary>Holds all open popups over every scene: their stack, the backdrop under the top one, the line that hears the keys, and the way back.</summary>
[Priority(50)]
public partial class PopupManager : Component
{
    const string Template = "PopupManager", Folder = "PopUps/";
    const float Dimming = 0.72f, DimSeconds = 0.2f;

    static PopupManager? mInstance;

    public Canvas canvas = null!;

    /// <summary>Popups and the backdrop hang here.</summary>
    public Transform parent = null!;

    /// <summary>Dims what lies below and takes every tap.</summary>
    public Image transparent = null!;

    public bool usingDefaultTransparent = true;

    /// <summary>The last one is in front.</summary>
    public readonly List<BasePopup> popupStacks = [];

    /// <summary>A line of the scene that has given way to a popup.</summary>
    InputField? lineBelow;

    int defaultSortingOrder;

    /// <summary>Some popup fills the screen: the home screen below need not be drawn.</summary>
    public static event Action<bool>? ScreenCovered;

    /// <summary>Before everything closes, rewards that lie open are claimed here.</summary>
    public static event Action? ClosingAll;

    public static bool hasInstance => mInstance.IsAlive();

    public static PopupManager Instance => mInstance.IsAlive() ? mInstance : Make();

    /// <summary>Nothing lies over the screen, and no reward is on its way to the top bar: what comes by itself may come.</summary>
    public static bool IsScreenFree => Instance.popupStacks.Count == 0 && !(UIRewardAll.hasInstance && UIRewardAll.instance.HoldsTopBar);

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
    /// Whatever one types is heard: the front popup keeps its line after a refusal, a click beside it, or another popup that has closed. A line
    /// that nobody writes in gives way to what lies over it, for which Enter is meant.
    /// </summary>
    protected override void Update()
    {
        InputField? line = InputField.Focused;
        if (popupStacks.FindLast(static popup => popup.IsAlive()) is not { } front)
        {
            if (!line.IsAlive())
                lineBelow?.GoOn();
            lineBelow = null;
            return;
        }
        if (!front.IsShowed || Input.KeyHeld(Key.Escape))
            return;
        bool isCovered = BackRules.IsIgnored() || (UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen);
        if (!line.IsAlive())
        {
            if (!isCovered)
                front.HearKeys();
        }
        else if (!isCovered && line.Transform.IsBelow(front.Transform))
        {
            line.IsKept = true;
        }
        else if (line.IsWaiting)
        {
            if (!line.Transform.IsBelow(parent))
                lineBelow = line;
            line.Leave();
        }
    }

    /// <summary>An unknown template gives a bare popup and an error: callers need not test.</summary>
    public T CheckInstancePopupPrefab<T>() where T : BasePopup, new()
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

    public static T CreateNewInstance<T>() where T : BasePopup, new() => Instance.CheckInstancePopupPrefab<T>();

    /// <summary>Puts the backdrop under the front popup, or takes it away with the last one.</summary>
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
        Tween fade = transparent.TweenAlpha(dims ? Dimming : 0, DimSeconds).Unscaled();
        if (!dims)
            fade.OnComplete(() => transparent.GameObject.SetActive(false));
        ScreenCovered?.Invoke(popupStacks.Exists(p => p.IsShowed && p.requiresCanvasCam));
    }

    /// <summary>One step back: the front popup closes. True while any is still there, the closing one included.</summary>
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

    /// <summary>For a step back that would leave the screen: whatever lies over it goes first. False if nothing does.</summary>
    public bool CloseTop()
    {
        bool isCovered = popupStacks.Exists(static popup => popup.IsAlive());
        if (isCovered)
            SequenceHidePopup();
        return isCovered;
    }

    /// <summary>Closes one after another, the front one first, without answers; then calls back.</summary>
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

    /// <summary>Adverts go over everything.</summary>
    public void SetSortingOrder(int order) => canvas.Order = order;

    public void ResetOrder() => canvas.Order = defaultSortingOrder;
}
