/*
 * Builds the developer drawer and its tab under one home object and decides what is visible. The
 * constructor creates both; afterwards Show switches the drawer, ShowTab the tab and ShowParts the
 * groups inside the drawer. A press on the tab does not call Show directly but asks MGDebugHotkey
 * to toggle. IsShown gates Refresh, so the rows of a hidden drawer are not updated.
 */
namespace Vantorix.Game;

/// <summary>When a group of the panel is visible.</summary>
enum DebugPart
{
    Always,
    Menu,
    Battle,
}

/// <summary>
/// The user interface of the developer panel: a tab at the edge of the screen, and the drawer that it opens.
/// </summary>
sealed class DebugPanel
{
    const float Height = 880;
    const float Top = -130;
    static readonly DevForm Form = new(width: 380, rowHeight: 38, fontSize: 19);
    static readonly Vector2 UpperLeft = new(0, 1);

    readonly (DebugPart Part, DevGroup Group)[] parts;
    readonly CanvasGroup drawer;
    readonly Button tab;
    readonly Action refreshRows;

    public bool IsShown { get; private set; }

    public DebugPanel(GameObject home, (DebugPart Part, DevGroup Group)[] parts)
    {
        this.parts = parts;
        Canvas canvas = home.Add<Canvas>();
        canvas.SortingLayer = "Popups";
        canvas.Order = 1000;
        Image back = DevForm.AddBox(
            home.Transform,
            "Drawer",
            Vector2.Zero,
            new Vector2(Form.Width + 20, Height),
            DevForm.Back
        );
        back.Rect.Anchor = back.Rect.Pivot = UpperLeft;
        back.Rect.AnchoredPosition = new Vector2(0, Top);
        drawer = back.GameObject.Add<CanvasGroup>();
        refreshRows = Form.AddGroups(
            back.Transform,
            Vector2.Zero,
            new Vector2(Form.Width, Height - 16),
            parts.Select(static p => p.Group)
        );
        tab = Form.AddButton(
            home.Transform,
            "DEV",
            Vector2.Zero,
            new Vector2(64, 32),
            static () => MGDebugHotkey.instance?.ToggleDebug()
        );
        UIRect place = tab.Get<UIRect>()!;
        place.Anchor = place.Pivot = UpperLeft;
        // The tab's top is at -130 + 36 = -94. It is 32 high, so it ends at -126, 4 units above
        // the drawer.
        place.AnchoredPosition = new Vector2(0, Top + 36);
        tab.GameObject.Add<CanvasGroup>().Alpha = 0.6f;
    }

    /// <summary>
    /// The constructor does not set the drawer's active state, so IsShown is sure to match it only
    /// after a first call.
    /// </summary>
    public void Show(bool on, float alpha)
    {
        IsShown = on;
        drawer.Alpha = alpha;
        drawer.GameObject.SetActive(on);
    }

    /// <summary>Shows or hides the tab, for screens on which the panel is not needed.</summary>
    public void ShowTab(bool on) => tab.GameObject.SetActive(on);

    public void ShowParts(bool menu, bool battle)
    {
        // A group that is neither Always nor Menu follows the battle flag.
        foreach ((DebugPart part, DevGroup group) in parts)
            group.SetShown(part == DebugPart.Always || (part == DebugPart.Menu ? menu : battle));
    }

    public void Refresh()
    {
        if (IsShown)
            refreshRows();
    }
}
