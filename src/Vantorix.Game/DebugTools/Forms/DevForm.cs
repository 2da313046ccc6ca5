namespace Vantorix.Game;

/// <summary>Controls with a plain dark look for developer forms, and collapsible groups of rows.</summary>
sealed class DevForm(float width, float rowHeight, float fontSize)
{
    public float Width => width;
    public float RowHeight => rowHeight;

    public static readonly Color Back = Color.Hex("#0A0E1C");
    public static readonly Color Part = Color.Hex("#253052");
    public static readonly Color TextColor = Color.Hex("#DDE5FF");
    public static readonly Color Accent = Color.Hex("#4C8DFF");

    public static Image AddBox(Transform parent, string name, Vector2 at, Vector2 size, Color color)
    {
        Image box = parent.Add<Image>(name, at, size);
        box.Sprite = Sprite.White;
        box.Color = color;
        return box;
    }

    public Text AddText(
        Transform parent,
        string words,
        Vector2 at,
        Vector2 size,
        TextAnchor anchor = TextAnchor.MiddleLeft
    )
    {
        Text text = parent.AddText(words, at, size, fontSize, anchor);
        text.Color = TextColor;
        return text;
    }

    /// <summary>Returns the centre of a control that takes up the given share of a row, at its right end.</summary>
    public Vector2 RightPart(float share) => new(width * (1 - share) / 2, 0);

    public void AddLabel(Transform row, string words)
    {
        Text text = AddText(row, words, new Vector2(-width * 0.29f, 0), new Vector2(width * 0.4f, rowHeight));
        text.AutoSize = true;
        text.MinSize = 12;
    }

    public Button AddButton(Transform parent, string words, Vector2 at, Vector2 size, Action does)
    {
        Image box = AddBox(parent, words, at, size, Part);
        Text text = AddText(box.Transform, words, Vector2.Zero, size - new Vector2(10, 4), TextAnchor.MiddleCenter);
        text.AutoSize = true;
        text.MinSize = 12;
        Button button = box.GameObject.Add<Button>();
        button.OnClick.Add(does);
        return button;
    }

    public Toggle AddSwitch(Transform parent, Vector2 at)
    {
        Vector2 size = new(56, 26);
        Image lane = AddBox(parent, "Switch", at, size, Part);
        Toggle toggle = lane.GameObject.Add<Toggle>();
        toggle.OffMark = AddBox(
            lane.Transform,
            "Off",
            new Vector2(-15, 0),
            new Vector2(22, 20),
            Color.Hex("#7C88AC")
        ).GameObject;
        Image on = AddBox(lane.Transform, "On", Vector2.Zero, size, Accent);
        AddBox(on.Transform, "Knob", new Vector2(15, 0), new Vector2(22, 20), Color.White);
        toggle.OnMark = on.GameObject;
        return toggle;
    }

    public Slider AddSlider(Transform parent, Vector2 at, float width)
    {
        Image touch = AddBox(parent, "Slider", at, new Vector2(width, rowHeight), Color.Clear);
        Image lane = AddBox(touch.Transform, "Lane", Vector2.Zero, new Vector2(width - 16, 6), Part);
        Image fill = AddBox(lane.Transform, "Fill", Vector2.Zero, Vector2.Zero, Accent);
        fill.Rect.Stretch();
        Image knob = AddBox(lane.Transform, "Knob", Vector2.Zero, new Vector2(14, 24), Color.White);
        Slider slider = touch.GameObject.Add<Slider>();
        slider.FillRect = fill.Rect;
        slider.Handle = knob.Rect;
        return slider;
    }

    public Dropdown AddChoice(Transform parent, Vector2 at, Vector2 size, List<string> options)
    {
        Image box = AddBox(parent, "Choice", at, size, Part);
        Dropdown choice = box.GameObject.Add<Dropdown>();
        choice.Label = AddText(box.Transform, "", new Vector2(-8, 0), size - new Vector2(32, 0));
        choice.Options = options;
        AddText(box.Transform, "▾", new Vector2(size.X / 2 - 16, 0), new Vector2(20, size.Y), TextAnchor.MiddleCenter);
        return choice;
    }

    public InputField AddField(Transform parent, Vector2 at, Vector2 size)
    {
        InputField field = AddBox(parent, "Field", at, size, Part).GameObject.Add<InputField>();
        field.Label.FontSize = fontSize;
        return field;
    }

    /// <summary>Adds a scrollable column that grows with its rows.</summary>
    public static VerticalLayout AddColumn(Transform parent, Vector2 at, Vector2 size)
    {
        UIRect window = parent.Add<UIRect>("Window", at, size);
        window.GameObject.Add<Image>().Color = Color.Clear;
        window.GameObject.Add<Mask>();
        VerticalLayout column = window.Transform.Add<VerticalLayout>("Content", Vector2.Zero, Vector2.Zero);
        column.Rect.AnchorMin = Vector2.UnitY;
        column.Rect.AnchorMax = Vector2.One;
        column.Rect.Pivot = new Vector2(0.5f, 1);
        column.Rect.AnchoredPosition = Vector2.Zero;
        column.Spacing = 4;
        column.ChildAlign = TextAnchor.UpperCenter;
        column.GameObject.Add<ContentFitter>();
        window.GameObject.Add<ScrollRect>().Content = column.Rect;
        return column;
    }

    /// <summary>Adds a column with a header for each group. Returns a callback that updates the visible rows.</summary>
    public Action AddGroups(Transform parent, Vector2 at, Vector2 size, IEnumerable<DevGroup> groups)
    {
        VerticalLayout column = AddColumn(parent, at, size);
        List<(GameObject Row, Action Mirror)> live = [];
        foreach (DevGroup group in groups)
            AddGroup(column.Transform, group, live);
        return () =>
        {
            foreach ((GameObject row, Action mirror) in live)
            {
                if (row.Active)
                    mirror();
            }
        };
    }

    void AddGroup(Transform column, DevGroup group, List<(GameObject, Action)> live)
    {
        List<GameObject> rows = [];
        Button header = AddButton(column, group.Name, Vector2.Zero, new Vector2(width, rowHeight), () => { });
        header.Get<Image>()!.Color = Color.Hex("#15203F");
        header.PressedScale = 1;
        header.GetInChildren<Text>()!.FontWeight = FontWeight.Bold;
        Text arrow = AddText(
            header.Transform,
            "",
            new Vector2(-width / 2 + 18, 0),
            new Vector2(24, rowHeight),
            TextAnchor.MiddleCenter
        );
        foreach (DevControl control in group.Controls)
        {
            UIRect row = column.Add<UIRect>(control.Name, Vector2.Zero, new Vector2(width, rowHeight));
            if (control.Build(this, row.Transform) is { } mirror)
                live.Add((row.GameObject, mirror));
            rows.Add(row.GameObject);
        }
        group.Header = header.GameObject;
        group.Rows = rows;
        header.OnClick.Set(() => Show(group.IsFolded));
        Show(!group.IsFolded);

        void Show(bool on)
        {
            group.IsFolded = !on;
            rows.ForEach(row => row.SetActive(on));
            arrow.Value = on ? "▾" : "▸";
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
        if (Header is not { } header || header.ActiveSelf == on)
            return;
        header.SetActive(on);
        Rows.ForEach(row => row.SetActive(on && !IsFolded));
    }
}
