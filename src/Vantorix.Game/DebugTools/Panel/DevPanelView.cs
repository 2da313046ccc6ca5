namespace Vantorix.Game;

/// <summary>When a group of the panel is visible.</summary>
enum GroupVisibility
{
    Always,
    OnlyInMenu,
    OnlyInBattle,
}

/// <summary>
/// The user interface of the developer panel: a tab at the edge of the screen, and the drawer that it opens.
/// </summary>
sealed class DevPanelView
{
    const float Height = 880;
    const float Top = -130;
    static readonly DevForm Form = new(width: 380, rowHeight: 38, fontSize: 19);
    static readonly Vector2 UpperLeft = new(0, 1);

    readonly (GroupVisibility Visibility, DevGroup Group)[] groups;
    readonly ControlGroup drawer;
    readonly Button tab;
    readonly DevGroupList groupList;

    public bool IsShown { get; private set; }

    public DevPanelView(GameObject panel, (GroupVisibility Visibility, DevGroup Group)[] groups)
    {
        this.groups = groups;
        Canvas canvas = panel.Add<Canvas>();
        canvas.SortingLayer = "Popups";
        canvas.Order = 1000;
        Image background = DevForm.AddBox(
            panel.Transform,
            "Drawer",
            Vector2.Zero,
            new Vector2(Form.Width + 20, Height),
            DevForm.BackgroundColor
        );
        background.Rect.Anchor = background.Rect.Pivot = UpperLeft;
        background.Rect.AnchoredPosition = new Vector2(0, Top);
        drawer = background.GameObject.Add<ControlGroup>();
        groupList = new(
            Form,
            background.Transform,
            Vector2.Zero,
            new Vector2(Form.Width, Height - 16),
            groups.Select(static row => row.Group)
        );
        tab = Form.AddButton(
            panel.Transform,
            "DEV",
            Vector2.Zero,
            new Vector2(64, 32),
            static () => DevPanel.Instance?.TogglePanel()
        );
        UIRect tabRect = tab.Get<UIRect>()!;
        tabRect.Anchor = tabRect.Pivot = UpperLeft;
        tabRect.AnchoredPosition = new Vector2(0, Top + 36);
        tab.GameObject.Add<ControlGroup>().Alpha = 0.6f;
    }

    /// <param name="alpha">The opacity of the drawer, so that it does not hide the battle.</param>
    public void SetShown(bool on, float alpha)
    {
        IsShown = on;
        drawer.Alpha = alpha;
        drawer.GameObject.SetActive(on);
    }

    /// <summary>Shows or hides the tab. Some scenes do not need the panel.</summary>
    public void SetTabShown(bool on) => tab.GameObject.SetActive(on);

    public void ShowGroups(bool showMenu, bool showBattle)
    {
        foreach ((GroupVisibility visibility, DevGroup group) in groups)
            group.SetShown(
                visibility switch
                {
                    GroupVisibility.OnlyInMenu => showMenu,
                    GroupVisibility.OnlyInBattle => showBattle,
                    _ => true,
                }
            );
    }

    public void Refresh()
    {
        if (IsShown)
            groupList.Refresh();
    }
}
