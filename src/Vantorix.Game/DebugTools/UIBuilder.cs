/*
 * Builds screen controls in layers: AddPart makes a named child object with a UIRect, AddImage and
 * AddText put a picture or a label on such a child, and the larger controls combine these and add
 * the component that gives them behaviour. Each method extends Transform, so the result of one
 * call can be the parent of the next. A part created with zero size gets its real extent from a
 * later step, such as Stretch or ResizeToSprite, so that step must not be dropped.
 */
namespace Vantorix.Game;

/// <summary>
/// Adds images, texts and controls to screens that are built in code, such as galleries. Positions are those of a
/// control's centre, relative to its parent's.
/// </summary>
static class UIBuilder
{
    public static readonly Color DimColor = Color.FromHex("#AEB8DC");

    public static T AddPart<T>(this Transform parent, string name, Vector2 position, Vector2 size)
        where T : Component, new()
    {
        GameObject part = new(name, parent: parent);
        UIRect rect = part.Add<UIRect>();
        rect.SizeDelta = size;
        rect.AnchoredPosition = position;
        // T can be UIRect itself, as for the knob range of a slider. It is then already on the
        // object, so GetOrAdd returns it instead of adding a second one.
        return part.GetOrAdd<T>();
    }

    public static Image AddImage(
        this Transform parent,
        string sprite,
        Vector2 position,
        Vector2 size,
        ImageDrawMode drawMode = ImageDrawMode.Sliced
    )
    {
        Image image = parent.AddPart<Image>(sprite, position, size);
        image.Sprite = Sprite.Load(sprite);
        image.DrawMode = drawMode;
        return image;
    }

    public static Text AddText(
        this Transform parent,
        string text,
        Vector2 position,
        Vector2 size,
        float fontSize = 26,
        Alignment alignment = Alignment.MiddleCenter
    )
    {
        Text label = parent.AddPart<Text>("Text", position, size);
        label.Value = text;
        label.FontSize = fontSize;
        label.Alignment = alignment;
        return label;
    }

    public static Button AddButton(
        this Transform parent,
        string text,
        Vector2 position,
        Vector2 size,
        Action onClick,
        string sprite = "ui/button-primary"
    )
    {
        Image image = parent.AddImage(sprite, position, size);
        // AddImage has named the object after its sprite, which many buttons share. The caption
        // tells them apart.
        image.Name = text;
        // The label leaves 16 units free at the left and right and 8 above and below: a button of
        // 200 × 60 gets a label of 168 × 44.
        Text label = image.Transform.AddText(text, Vector2.Zero, size - new Vector2(32, 16), 28);
        label.FontWeight = FontWeight.Bold;
        label.AutoSize = true;
        label.Outline = Color.FromHex("#0A0F2C90");
        Button button = image.GameObject.Add<Button>();
        button.Clicked.Add(onClick);
        return button;
    }

    public static Toggle AddToggle(
        this Transform parent,
        string onSprite,
        string offSprite,
        Vector2 position,
        Vector2 size
    )
    {
        Toggle toggle = parent.AddPart<Toggle>("Toggle", position, size);
        // The toggle's own image stays invisible. What the player sees are the two marks, which
        // are children of the same size.
        toggle.GameObject.Add<Image>().Color = Color.Transparent;
        toggle.OnMark = AddMark(onSprite);
        toggle.OffMark = AddMark(offSprite);
        return toggle;

        GameObject AddMark(string sprite) =>
            toggle.Transform.AddImage(sprite, Vector2.Zero, size, ImageDrawMode.Simple).GameObject;
    }

    public static Slider AddSlider(this Transform parent, Vector2 position, float width)
    {
        // The width is free, but the height follows from the sprite: its size in world units times
        // the pixels per unit.
        Image track = parent.AddImage(
            "ui/slider-track",
            position,
            new Vector2(width, Sprite.Load("ui/slider-track").Size.Y * Camera.PixelsPerUnit)
        );
        Image fill = track.Transform.AddImage("ui/bar-fill-blue", Vector2.Zero, Vector2.Zero);
        fill.Rect.Stretch(3, 3, 3, 3);
        // The knob is a child of this narrower rect and not of the track, so its travel ends 14
        // units before the track's edges.
        UIRect knobRange = track.Transform.AddPart<UIRect>("KnobRange", Vector2.Zero, Vector2.Zero);
        knobRange.Stretch(14, 14);
        Image knob = knobRange.Transform.AddImage("ui/slider-knob", Vector2.Zero, Vector2.Zero, ImageDrawMode.Simple);
        knob.ResizeToSprite();
        Slider slider = track.GameObject.Add<Slider>();
        slider.FillRect = fill.Rect;
        slider.Handle = knob.Rect;
        return slider;
    }

    public static InputField AddInputField(this Transform parent, string hint, Vector2 position, Vector2 size)
    {
        InputField field = parent.AddImage("ui/panel-inset", position, size).GameObject.Add<InputField>();
        field.Hint = hint;
        return field;
    }

    /// <summary>Adds a scrollable column that grows with its content.</summary>
    public static (ScrollRect Scroll, T Column) AddList<T>(this Transform parent, Vector2 position, Vector2 size)
        where T : LayoutGroup, new()
    {
        Image background = parent.AddImage("ui/panel-inset", position, size);
        // The mask sits on an inner window, not on the background, so that scrolled content is cut
        // off 8 units inside the panel and its border stays visible.
        UIRect window = background.Transform.AddPart<UIRect>("Window", Vector2.Zero, Vector2.Zero);
        window.Stretch(8, 8, 8, 8);
        window.GameObject.Add<Mask>();
        T column = window.Transform.AddPart<T>("Content", Vector2.Zero, Vector2.Zero);
        // Both anchors lie on the window's top edge, from the left corner to the right one, and
        // the pivot is at the top centre. The column thus keeps the window's width, and when the
        // fitter changes its height, it grows downwards from the top.
        column.Rect.AnchorMin = Vector2.UnitY;
        column.Rect.AnchorMax = Vector2.One;
        column.Rect.Pivot = new Vector2(0.5f, 1);
        column.Rect.AnchoredPosition = Vector2.Zero;
        column.GameObject.Add<ContentFitter>();
        ScrollRect scroll = background.GameObject.Add<ScrollRect>();
        scroll.Content = column.Rect;
        return (scroll, column);
    }
}
