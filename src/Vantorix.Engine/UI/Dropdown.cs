using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Shows the selected option, and a list of all options when tapped.</summary>
public sealed class Dropdown : Selectable
{
    const float MaxVisibleRows = 7;
    const float Frame = 8;

    List<string> options = [];
    int value;
    Text? label;
    GameObject? list;
    static Dropdown? open;

    public Signal<int> OnChanged { get; } = new();

    public List<string> Options
    {
        get => options;
        set
        {
            options = value;
            Set(this.value, quietly: true);
        }
    }

    public int Value
    {
        get => value;
        set => Set(value, quietly: false);
    }

    public Text? Label
    {
        get => label;
        set
        {
            label = value;
            Show();
        }
    }

    public Sprite? ListSprite { get; set; }
    public Color ListColor { get; set; } = new(0.09f, 0.1f, 0.24f, 0.98f);
    public Color ChosenColor { get; set; } = new(0.3f, 0.42f, 0.95f, 0.9f);

    public bool IsOpen => list.IsAlive();

    public void SetQuietly(int to) => Set(to, quietly: true);

    void Set(int to, bool quietly)
    {
        to = Math.Clamp(to, 0, Math.Max(0, options.Count - 1));
        bool changed = to != value;
        value = to;
        Show();
        if (changed && !quietly)
            OnChanged.Raise(value);
    }

    /// <summary>Updates the label. Call this after changing the list of options in place.</summary>
    public void Show()
    {
        if (label.IsAlive())
            label.Value = value < options.Count ? options[value] : "";
    }

    protected internal override void Start()
    {
        if (!label.IsAlive())
            Label = GetInChildren<Text>(inactive: true);
        Show();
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
    internal static bool CloseOpen()
    {
        if (open is not { IsOpen: true })
            return false;
        open.Close();
        return true;
    }

    public void Close()
    {
        if (list.IsAlive())
            list.Destroy();
        list = null;
    }

    public void Open()
    {
        if (IsOpen || options.Count == 0)
            return;
        open = this;
        list = new GameObject("Dropdown List", parent: Transform.Root);
        list.Add<UIRect>().Stretch();
        list.Add<Canvas>().SortingLayer = "Overlay";
        Image blocker = list.Add<Image>();
        blocker.Color = Color.Clear;
        list.Add<Button>().OnClick.Add(Close);
        list.Get<Button>()!.PressedScale = 1;

        float row = Rect.Size.Y;
        float height = row * Math.Min(MaxVisibleRows, options.Count) + 2 * Frame;
        Image panel = AddChild<Image>("Panel", list.Transform);
        panel.Sprite = ListSprite;
        panel.Kind = ImageKind.Sliced;
        panel.Color = ListColor;
        panel.Rect.SizeDelta = new Vector2(Rect.Size.X, height);
        Bounds own = Rect.WorldBounds;
        Vector2 below = list.Transform.ToLocal(new Vector2(own.Center.X, own.Min.Y));
        Vector2 above = list.Transform.ToLocal(new Vector2(own.Center.X, own.Max.Y));
        bool fits = below.Y - height > -UIRect.ScreenSize.Y / 2;
        panel.Rect.Pivot = new Vector2(0.5f, fits ? 1 : 0);
        panel.Rect.AnchoredPosition = fits ? below - new Vector2(0, 4) : above + new Vector2(0, 4);
        UIRect window = AddChild<UIRect>("Window", panel.Transform);
        window.Stretch(Frame, Frame, Frame, Frame);
        window.GameObject.Add<Mask>();
        Fill(window, row);
    }

    void Fill(UIRect window, float row)
    {
        UIRect content = AddChild<UIRect>("Content", window.Transform);
        content.AnchorMin = Vector2.UnitY;
        content.AnchorMax = Vector2.One;
        content.Pivot = new Vector2(0.5f, 1);
        content.SizeDelta = new Vector2(0, row * options.Count);
        ScrollRect scroll = window.GameObject.Add<ScrollRect>();
        scroll.Content = content;
        for (int i = 0; i < options.Count; i++)
            AddRow(content, i, row);
        scroll.NormalizedPosition = new Vector2(
            0,
            1 - Math.Clamp((value - MaxVisibleRows / 2) / Math.Max(1, options.Count - MaxVisibleRows), 0, 1)
        );
    }

    void AddRow(UIRect content, int index, float height)
    {
        Image row = AddChild<Image>($"Option {index}", content.Transform);
        row.Rect.AnchorMin = Vector2.UnitY;
        row.Rect.AnchorMax = Vector2.One;
        row.Rect.Pivot = new Vector2(0.5f, 1);
        row.Rect.SizeDelta = new Vector2(0, height);
        row.Rect.AnchoredPosition = new Vector2(0, -height * index);
        row.Color = index == value ? ChosenColor : Color.Clear;
        row.GameObject.Add<Button>()
            .OnClick.Add(() =>
            {
                Close();
                Value = index;
            });
        Text text = AddChild<Text>("Text", row.Transform);
        text.Rect.Stretch(12, 12);
        text.Value = options[index];
        text.FontSize = label?.FontSize ?? 26;
        text.Anchor = label?.Anchor ?? TextAnchor.MiddleLeft;
    }

    static T AddChild<T>(string name, Transform parent)
        where T : Component, new()
    {
        T part = new GameObject(name, parent: parent).Add<T>();
        part.GetOrAdd<UIRect>();
        return part;
    }
}
