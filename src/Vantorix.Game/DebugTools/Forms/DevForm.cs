/*
 * Builds each control from tinted boxes and texts, and attaches the component that makes it work.
 * AddBox and AddText are the base of the other methods, so colours and font size are decided in
 * one place. Positions are offsets from the centre of the parent: x runs from minus half to plus
 * half of the row's width. The form keeps no list of what it creates; callers hold on to the
 * returned components and connect them to their data.
 */
namespace Vantorix.Game;

/// <summary>Creates controls with a plain dark look for developers.</summary>
/// <param name="width">Width of a row.</param>
sealed class DevForm(float width, float rowHeight, float fontSize)
{
    /// <summary>Labels that are too long are written in smaller letters, down to this size.</summary>
    const float MinFontSize = 12;

    public float Width => width;
    public float RowHeight => rowHeight;

    public static readonly Color BackgroundColor = Color.FromHex("#0A0E1C");
    public static readonly Color ControlColor = Color.FromHex("#253052");
    public static readonly Color TextColor = Color.FromHex("#DDE5FF");
    public static readonly Color AccentColor = Color.FromHex("#4C8DFF");
    static readonly Color HeaderColor = Color.FromHex("#15203F");
    static readonly Color OffColor = Color.FromHex("#7C88AC");

    static readonly Vector2 SwitchSize = new(56, 26);
    static readonly Vector2 SwitchKnobSize = new(22, 20);
    static readonly Vector2 SliderKnobSize = new(14, 24);

    /// <summary>
    /// A white sprite takes on exactly the given colour. The method is static, as it needs neither
    /// the row size nor the font size.
    /// </summary>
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
        Alignment alignment = Alignment.MiddleLeft
    )
    {
        Text label = parent.AddText(text, position, size, fontSize, alignment);
        label.Color = TextColor;
        return label;
    }

    /// <summary>Adds a text that becomes smaller if it does not fit.</summary>
    void AddFittedText(Transform parent, string text, Vector2 position, Vector2 size, Alignment alignment)
    {
        Text label = AddText(parent, text, position, size, alignment);
        // The text shrinks from the form's font size to MinFontSize at the least, so a form with a
        // smaller font than that needs a look at this limit.
        label.AutoSize = true;
        label.MinSize = MinFontSize;
    }

    /// <summary>Returns the centre of a control that takes up the given share of a row, at its right end.</summary>
    public Vector2 GetCenterAtRightEnd(float share) => new(width * (1 - share) / 2, 0);

    /// <summary>Adds the name of a row at its left end.</summary>
    public void AddLabel(Transform row, string text)
    {
        // Together with the margin, the label ends at 41% of the row, just before a control that
        // takes up 58% at the right end.
        const float Share = 0.4f;
        const float Margin = 0.01f;
        float left = width * (Margin - 0.5f);
        Vector2 size = new(width * Share, rowHeight);
        // The position is a centre, so half the label's width is added to its left edge. In a row
        // of 400, the edge is at -196 and the centre at -196 + 80 = -116.
        AddFittedText(row, text, new Vector2(left + size.X / 2, 0), size, Alignment.MiddleLeft);
    }

    public Button AddButton(Transform parent, string text, Vector2 position, Vector2 size, Action onClick)
    {
        Vector2 margin = new(10, 4);
        // The box is also the object of the button, so callers can reach its image through the
        // button, as AddGroupHeader does to change the colour.
        Image box = AddBox(parent, text, position, size, ControlColor);
        AddFittedText(box.Transform, text, Vector2.Zero, size - margin, Alignment.MiddleCenter);
        Button button = box.GameObject.Add<Button>();
        button.Clicked.Add(onClick);
        return button;
    }

    /// <summary>Adds the header of a group, as wide as a row.</summary>
    /// <param name="arrow">Shows whether the group is folded.</param>
    public Button AddGroupHeader(Transform column, string name, out Text arrow)
    {
        // The click does nothing yet. The caller adds the folding, because it needs the arrow that
        // this method hands out.
        Button header = AddButton(column, name, Vector2.Zero, new Vector2(width, rowHeight), static () => { });
        header.Get<Image>()!.Color = HeaderColor;
        // A scale of 1 keeps the wide header at its full size while it is pressed.
        header.PressedScale = 1;
        // Must run before the arrow is added: at this point the name is the only text in the
        // header, so the search cannot find the wrong one.
        header.GetInChildren<Text>()!.FontWeight = FontWeight.Bold;
        // Left empty here; DevGroup writes the symbol whenever it folds or unfolds.
        arrow = AddText(
            header.Transform,
            "",
            new Vector2(-width / 2 + 18, 0),
            new Vector2(24, rowHeight),
            Alignment.MiddleCenter
        );
        return header;
    }

    public Toggle AddSwitch(Transform parent, Vector2 position)
    {
        // The knob is 15 to the left of the centre when off and 15 to the right when on. With half
        // its width of 11, it ends at 26 and so stays 2 inside the track, whose half is 28.
        Vector2 knobPosition = new(15, 0);
        Image track = AddBox(parent, "Switch", position, SwitchSize, ControlColor);
        Toggle toggle = track.GameObject.Add<Toggle>();
        toggle.OffMark = AddBox(track.Transform, "Off", -knobPosition, SwitchKnobSize, OffColor).GameObject;
        // The mark for "on" is as large as the track and covers it with the accent colour. Its
        // knob is a child, so both appear and disappear together.
        Image on = AddBox(track.Transform, "On", Vector2.Zero, SwitchSize, AccentColor);
        AddBox(on.Transform, "Knob", knobPosition, SwitchKnobSize, Color.White);
        toggle.OnMark = on.GameObject;
        return toggle;
    }

    public Slider AddSlider(Transform parent, Vector2 position, float width)
    {
        // The knob can be touched anywhere in the row, not only on the thin track.
        Image touchArea = AddBox(parent, "Slider", position, new Vector2(width, rowHeight), Color.Transparent);
        // Here width is the parameter of this method, not the width of the form. The track is 8
        // shorter on each side, so a knob with half a width of 7 stays inside the touch area at
        // both ends.
        Vector2 trackSize = new(width - 16, 6);
        Image track = AddBox(touchArea.Transform, "Track", Vector2.Zero, trackSize, ControlColor);
        Image fill = AddBox(track.Transform, "Fill", Vector2.Zero, Vector2.Zero, AccentColor);
        // The fill has no size of its own. It is stretched over its parent, the track, and then
        // handed to the slider as FillRect.
        fill.Rect.Stretch();
        Image knob = AddBox(track.Transform, "Knob", Vector2.Zero, SliderKnobSize, Color.White);
        Slider slider = touchArea.GameObject.Add<Slider>();
        slider.FillRect = fill.Rect;
        slider.Handle = knob.Rect;
        return slider;
    }

    public Dropdown AddDropdown(Transform parent, Vector2 position, Vector2 size, List<string> options)
    {
        const float ArrowWidth = 32;
        Image box = AddBox(parent, "Choice", position, size, ControlColor);
        Dropdown dropdown = box.GameObject.Add<Dropdown>();
        // Starts out empty, since the text depends on the chosen option. Moving it by -8 leaves a
        // margin of 8 on the left and puts the rest of the space on the arrow's side.
        dropdown.Label = AddText(box.Transform, "", new Vector2(-8, 0), size - new Vector2(ArrowWidth, 0));
        dropdown.Options = options;
        AddText(
            box.Transform,
            "▾",
            new Vector2((size.X - ArrowWidth) / 2, 0),
            new Vector2(20, size.Y),
            Alignment.MiddleCenter
        );
        return dropdown;
    }

    public InputField AddInputField(Transform parent, Vector2 position, Vector2 size)
    {
        InputField field = AddBox(parent, "Field", position, size, ControlColor).GameObject.Add<InputField>();
        // The field creates its own label, which does not pass through AddText, so the form's font
        // size is set here.
        field.Label.FontSize = fontSize;
        return field;
    }

    /// <summary>Adds a scrollable column that grows with its rows.</summary>
    public static VerticalLayout AddScrollList(Transform parent, Vector2 position, Vector2 size)
    {
        UIRect viewport = parent.AddPart<UIRect>("Viewport", position, size);
        viewport.GameObject.Add<Image>().Color = Color.Transparent;
        // Cuts off the rows that lie outside the viewport while the column is scrolled.
        viewport.GameObject.Add<Mask>();
        VerticalLayout column = viewport.Transform.AddPart<VerticalLayout>("Content", Vector2.Zero, Vector2.Zero);
        // Both anchors lie on the top edge, from the left corner to the right, so the column is as
        // wide as the viewport. With the pivot at its top as well, it grows downwards when rows
        // are added and the first row stays in place.
        column.Rect.AnchorMin = Vector2.UnitY;
        column.Rect.AnchorMax = Vector2.One;
        column.Rect.Pivot = new Vector2(0.5f, 1);
        column.Rect.AnchoredPosition = Vector2.Zero;
        column.Spacing = 4;
        column.ChildAlignment = Alignment.UpperCenter;
        // Fits the height to the rows, so callers can add rows without working out a size.
        column.GameObject.Add<ContentFitter>();
        viewport.GameObject.Add<ScrollRect>().Content = column.Rect;
        return column;
    }
}
