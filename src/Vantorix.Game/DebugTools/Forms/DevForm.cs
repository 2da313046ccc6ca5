namespace Vantorix.Game;

/// <summary>Controls with a plain dark look for developer forms, and collapsible groups of rows.</summary>
sealed class DevForm(float width, float rowHeight, float fontSize)
{
    public float Width => width;
    public float RowHeight => rowHeight;

    public static readonly Color BackgroundColor = Color.FromHex("#0A0E1C");
    public static readonly Color ControlColor = Color.FromHex("#253052");
    public static readonly Color TextColor = Color.FromHex("#DDE5FF");
    public static readonly Color AccentColor = Color.FromHex("#4C8DFF");

    public static Image AddBox(Transform parent, string name, Vector2 position, Vector2 size, Color color)
    {
        Image box = parent.AddPart<Image>(name, position, size);
        box.Sprite = Sprite.WhitePixel;
        box.Color = color;
        return box;
    }

    public Text AddText(
        Transform parent,
        string text,
        Vector2 position,
        Vector2 size,
        Alignment anchor = Alignment.MiddleLeft
    )
    {
        Text label = parent.AddText(text, position, size, fontSize, anchor);
        label.Color = TextColor;
        return label;
    }

    /// <summary>Returns the centre of a control that takes up the given share of a row, at its right end.</summary>
    public Vector2 GetCenterAtRightEnd(float share) => new(width * (1 - share) / 2, 0);

    public void AddLabel(Transform row, string text)
    {
        Text label = AddText(row, text, new Vector2(-width * 0.29f, 0), new Vector2(width * 0.4f, rowHeight));
        label.AutoSize = true;
        label.MinSize = 12;
    }

    public Button AddButton(Transform parent, string text, Vector2 position, Vector2 size, Action onClick)
    {
        Image box = AddBox(parent, text, position, size, ControlColor);
        Text label = AddText(box.Transform, text, Vector2.Zero, size - new Vector2(10, 4), Alignment.MiddleCenter);
        label.AutoSize = true;
        label.MinSize = 12;
        Button button = box.GameObject.Add<Button>();
        button.Clicked.Add(onClick);
        return button;
    }

    public Toggle AddSwitch(Transform parent, Vector2 position)
    {
        Vector2 size = new(56, 26);
        Image track = AddBox(parent, "Switch", position, size, ControlColor);
        Toggle toggle = track.GameObject.Add<Toggle>();
        toggle.OffMark = AddBox(
            track.Transform,
            "Off",
            new Vector2(-15, 0),
            new Vector2(22, 20),
            Color.FromHex("#7C88AC")
        ).GameObject;
        Image on = AddBox(track.Transform, "On", Vector2.Zero, size, AccentColor);
        AddBox(on.Transform, "Knob", new Vector2(15, 0), new Vector2(22, 20), Color.White);
        toggle.OnMark = on.GameObject;
        return toggle;
    }

    public Slider AddSlider(Transform parent, Vector2 position, float width)
    {
        Image touchArea = AddBox(parent, "Slider", position, new Vector2(width, rowHeight), Color.Transparent);
        Image track = AddBox(touchArea.Transform, "Lane", Vector2.Zero, new Vector2(width - 16, 6), ControlColor);
        Image fill = AddBox(track.Transform, "Fill", Vector2.Zero, Vector2.Zero, AccentColor);
        fill.Rect.Stretch();
        Image knob = AddBox(track.Transform, "Knob", Vector2.Zero, new Vector2(14, 24), Color.White);
        Slider slider = touchArea.GameObject.Add<Slider>();
        slider.FillRect = fill.Rect;
        slider.Handle = knob.Rect;
        return slider;
    }

    public Dropdown AddDropdown(Transform parent, Vector2 position, Vector2 size, List<string> options)
    {
        Image box = AddBox(parent, "Choice", position, size, ControlColor);
        Dropdown dropdown = box.GameObject.Add<Dropdown>();
        dropdown.Label = AddText(box.Transform, "", new Vector2(-8, 0), size - new Vector2(32, 0));
        dropdown.Options = options;
        AddText(box.Transform, "▾", new Vector2(size.X / 2 - 16, 0), new Vector2(20, size.Y), Alignment.MiddleCenter);
        return dropdown;
    }

    public InputField AddInputField(Transform parent, Vector2 position, Vector2 size)
    {
        InputField field = AddBox(parent, "Field", position, size, ControlColor).GameObject.Add<InputField>();
        field.Label.FontSize = fontSize;
        return field;
    }

    /// <summary>Adds a scrollable column that grows with its rows.</summary>
    public static VerticalLayout AddScrollList(Transform parent, Vector2 position, Vector2 size)
    {
        UIRect window = parent.AddPart<UIRect>("Window", position, size);
        window.GameObject.Add<Image>().Color = Color.Transparent;
        window.GameObject.Add<Mask>();
        VerticalLayout column = window.Transform.AddPart<VerticalLayout>("Content", Vector2.Zero, Vector2.Zero);
        column.Rect.AnchorMin = Vector2.UnitY;
        column.Rect.AnchorMax = Vector2.One;
        column.Rect.Pivot = new Vector2(0.5f, 1);
        column.Rect.AnchoredPosition = Vector2.Zero;
        column.Spacing = 4;
        column.ChildAlignment = Alignment.UpperCenter;
        column.GameObject.Add<ContentFitter>();
        window.GameObject.Add<ScrollRect>().Content = column.Rect;
        return column;
    }

    /// <summary>Adds a column with a header for each group. Returns a callback that updates the visible rows.</summary>
    public Action AddGroups(Transform parent, Vector2 position, Vector2 size, IEnumerable<DevGroup> groups)
    {
        VerticalLayout column = AddScrollList(parent, position, size);
        List<(GameObject Row, Action Refresh)> refreshers = [];
        foreach (DevGroup group in groups)
            AddGroup(column.Transform, group, refreshers);
        return () =>
        {
            foreach ((GameObject row, Action refresh) in refreshers)
            {
                if (row.IsActive)
                    refresh();
            }
        };
    }

    void AddGroup(Transform column, DevGroup group, List<(GameObject, Action)> refreshers)
    {
        List<GameObject> rows = [];
        Button header = AddButton(column, group.Name, Vector2.Zero, new Vector2(width, rowHeight), () => { });
        header.Get<Image>()!.Color = Color.FromHex("#15203F");
        header.PressedScale = 1;
        header.GetInChildren<Text>()!.FontWeight = FontWeight.Bold;
        Text arrow = AddText(
            header.Transform,
            "",
            new Vector2(-width / 2 + 18, 0),
            new Vector2(24, rowHeight),
            Alignment.MiddleCenter
        );
        foreach (DevControl control in group.Controls)
        {
            UIRect row = column.AddPart<UIRect>(control.Name, Vector2.Zero, new Vector2(width, rowHeight));
            if (control.Build(this, row.Transform) is { } refresh)
                refreshers.Add((row.GameObject, refresh));
            rows.Add(row.GameObject);
        }
        group.Header = header.GameObject;
        group.Rows = rows;
        header.Clicked.SetOnlyListener(() => Fold(!group.IsFolded));
        Fold(group.IsFolded);

        void Fold(bool isFolded)
        {
            group.IsFolded = isFolded;
            rows.ForEach(row => row.SetActive(!isFolded));
            arrow.Value = isFolded ? "▸" : "▾";
        }
    }
}

/// <summary>A titled group of rows.</summary>
sealed class DevGroup(string name, DevControl[] controls, bool isFolded = false)
{
    public string Name { get; } = name;
    public DevControl[] Controls { get; } = controls;
    public bool IsFolded { get; set; } = isFolded;

    public GameObject? Header { get; set; }
    public List<GameObject> Rows { get; set; } = [];

    /// <summary>Shows or hides the whole group. It stays folded or unfolded as before.</summary>
    public void SetShown(bool on)
    {
        if (Header is not { } header || header.IsActiveSelf == on)
            return;
        header.SetActive(on);
        Rows.ForEach(row => row.SetActive(on && !IsFolded));
    }
}
