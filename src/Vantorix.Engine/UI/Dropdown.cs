using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Shows the selected option, and a list of all options when clicked.</summary>
public sealed class Dropdown : Control
{
    const float MaxVisibleRows = 7;

    /// <summary>Width of the frame around the list, in UI units.</summary>
    const float Frame = 8;

    /// <summary>Distance between the box and the list, in UI units.</summary>
    const float Gap = 4;

    /// <summary>Space at the left and right of an option, in UI units.</summary>
    const float TextMargin = 12;
    const float DefaultFontSize = 26;

    List<string> options = [];
    int value;
    Text? label;

    /// <summary>The open list, or null.</summary>
    GameObject? list;

    /// <summary>The dropdown whose list was opened last.</summary>
    static Dropdown? lastOpened;

    /// <summary>Raised with the index of the newly selected option.</summary>
    public Signal<int> Changed { get; } = new();

    public List<string> Options
    {
        get => options;
        set
        {
            options = value;
            Set(this.value, quietly: true);
        }
    }

    /// <summary>Index of the selected option.</summary>
    public int Value
    {
        get => value;
        set => Set(value, quietly: false);
    }

    /// <summary>Shows the selected option.</summary>
    public Text? Label
    {
        get => label;
        set
        {
            label = value;
            RefreshLabel();
        }
    }

    public Sprite? ListSprite { get; set; }
    public Color ListColor { get; set; } = new(0.09f, 0.1f, 0.24f, 0.98f);
    public Color ChosenColor { get; set; } = new(0.3f, 0.42f, 0.95f, 0.9f);

    public bool IsOpen => list.Exists();

    /// <summary>Sets the value without raising Changed.</summary>
    public void SetWithoutEvent(int value) => Set(value, quietly: true);

    void Set(int newValue, bool quietly)
    {
        newValue = Math.Clamp(newValue, 0, Math.Max(0, options.Count - 1));
        bool changed = newValue != value;
        value = newValue;
        RefreshLabel();
        if (changed && !quietly)
            Changed.Raise(value);
    }

    /// <summary>Updates the label. Call this after changing the list of options in place.</summary>
    public void RefreshLabel()
    {
        if (label.Exists())
            label.Value = value < options.Count ? options[value] : "";
    }

    protected internal override void Start()
    {
        if (!label.Exists())
            Label = GetInChildren<Text>(inactive: true);
        RefreshLabel();
    }

    protected internal override void OnPointerClick(PointerEvent pointer)
    {
        if (IsUsable)
            Open();
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        Close();
    }

    /// <summary>Closes the open list, if there is one. The back key does this before anything else.</summary>
    internal static bool CloseOpenList()
    {
        if (lastOpened is not { IsOpen: true })
            return false;
        lastOpened.Close();
        return true;
    }

    public void Close()
    {
        if (list.Exists())
            list.Destroy();
        list = null;
    }

    public void Open()
    {
        if (IsOpen || options.Count == 0)
            return;
        lastOpened = this;
        list = new GameObject("Dropdown List", parent: Transform.Root);
        list.Add<UIRect>().Stretch();
        list.Add<Canvas>().SortingLayer = "Overlay";
        // A click anywhere else closes the list.
        list.Add<Image>().Color = Color.Transparent;
        Button background = list.Add<Button>();
        background.Clicked.Add(Close);
        background.PressedScale = 1;

        float rowHeight = Rect.Size.Y;
        float height = rowHeight * Math.Min(MaxVisibleRows, options.Count) + 2 * Frame;
        Image panel = AddChild<Image>("Panel", list.Transform);
        panel.Sprite = ListSprite;
        panel.DrawMode = ImageDrawMode.Sliced;
        panel.Color = ListColor;
        panel.Rect.SizeDelta = new Vector2(Rect.Size.X, height);
        PlacePanel(panel.Rect, list.Transform, height);
        UIRect viewport = AddChild<UIRect>("Viewport", panel.Transform);
        viewport.Stretch(Frame, Frame, Frame, Frame);
        viewport.GameObject.Add<Mask>();
        AddOptions(viewport, rowHeight);
    }

    /// <summary>Places the list below the box, or above it if there is no room below.</summary>
    void PlacePanel(UIRect panel, Transform parent, float height)
    {
        Bounds box = Rect.WorldBounds;
        Vector2 bottom = parent.ToLocal(new Vector2(box.Center.X, box.Min.Y));
        Vector2 top = parent.ToLocal(new Vector2(box.Center.X, box.Max.Y));
        bool fitsBelow = bottom.Y - height > -UIRect.ScreenSize.Y / 2;
        panel.Pivot = new Vector2(0.5f, fitsBelow ? 1 : 0);
        panel.AnchoredPosition = fitsBelow ? bottom - new Vector2(0, Gap) : top + new Vector2(0, Gap);
    }

    /// <summary>Adds the options to the visible part of the list.</summary>
    void AddOptions(UIRect viewport, float rowHeight)
    {
        UIRect content = AddChild<UIRect>("Content", viewport.Transform);
        content.AnchorMin = Vector2.UnitY;
        content.AnchorMax = Vector2.One;
        content.Pivot = new Vector2(0.5f, 1);
        content.SizeDelta = new Vector2(0, rowHeight * options.Count);
        ScrollRect scroll = viewport.GameObject.Add<ScrollRect>();
        scroll.Content = content;
        for (int i = 0; i < options.Count; i++)
            AddRow(content, i, rowHeight);
        // Scroll the selected option to the middle.
        float scrolledRows = value - MaxVisibleRows / 2;
        float hiddenRows = Math.Max(1, options.Count - MaxVisibleRows);
        scroll.ScrollPosition = new Vector2(0, 1 - Math.Clamp(scrolledRows / hiddenRows, 0, 1));
    }

    void AddRow(UIRect content, int index, float height)
    {
        Image row = AddChild<Image>($"Option {index}", content.Transform);
        row.Rect.AnchorMin = Vector2.UnitY;
        row.Rect.AnchorMax = Vector2.One;
        row.Rect.Pivot = new Vector2(0.5f, 1);
        row.Rect.SizeDelta = new Vector2(0, height);
        row.Rect.AnchoredPosition = new Vector2(0, -height * index);
        row.Color = index == value ? ChosenColor : Color.Transparent;
        row.GameObject.Add<Button>()
            .Clicked.Add(() =>
            {
                Close();
                Value = index;
            });
        Text text = AddChild<Text>("Text", row.Transform);
        text.Rect.Stretch(left: TextMargin, right: TextMargin);
        text.Value = options[index];
        text.FontSize = label?.FontSize ?? DefaultFontSize;
        text.Alignment = label?.Alignment ?? Alignment.MiddleLeft;
    }

    static T AddChild<T>(string name, Transform parent)
        where T : Component, new()
    {
        T component = new GameObject(name, parent: parent).Add<T>();
        component.GetOrAdd<UIRect>();
        return component;
    }
}
