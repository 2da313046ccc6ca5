/*
 * Builds interface controls as extension methods on their parent's transform. Add creates a child
 * object, sizes and places it, and returns the requested component; the other methods start from
 * it, mostly by way of AddImage. A control's behaviour sits on the same object as its background
 * image, and its moving or visible pieces are children of that object. Handlers and values beyond
 * the parameters, such as a slider's range, are left to the caller.
 */
namespace Vantorix.Game;

/// <summary>
/// Ready-made controls for screens that are built in code. Positions are those of a control's centre, relative to its
/// parent's.
/// </summary>
static class GalleryParts
{
    public static readonly Color Dim = Color.Hex("#AEB8DC");

    public static T Add<T>(this Transform parent, string name, Vector2 at, Vector2 size)
        where T : Component, new()
    {
        GameObject part = new(name, parent: parent);
        UIRect rect = part.Add<UIRect>();
        rect.SizeDelta = size;
        rect.AnchoredPosition = at;
        // T may be UIRect itself, as for the lane of a slider. The object has that component by
        // now, so it is fetched rather than added again.
        return part.GetOrAdd<T>();
    }

    /// <summary>
    /// The sprite's path also becomes the name of the new object.
    /// </summary>
    public static Image AddImage(
        this Transform parent,
        string sprite,
        Vector2 at,
        Vector2 size,
        ImageKind kind = ImageKind.Sliced
    )
    {
        Image image = parent.Add<Image>(sprite, at, size);
        image.Sprite = Sprite.Load(sprite);
        image.Kind = kind;
        return image;
    }

    public static Text AddText(
        this Transform parent,
        string words,
        Vector2 at,
        Vector2 size,
        float fontSize = 26,
        TextAnchor anchor = TextAnchor.MiddleCenter
    )
    {
        Text text = parent.Add<Text>("Text", at, size);
        text.Value = words;
        text.FontSize = fontSize;
        text.Anchor = anchor;
        return text;
    }

    /// <summary>
    /// The words serve twice, as the label and as the object's name, which replaces the sprite path
    /// set by AddImage. The label is a child 32 narrower and 16 lower than the button: a button of
    /// 200 by 60 leaves 168 by 44 for the text.
    /// </summary>
    public static Button AddButton(
        this Transform parent,
        string words,
        Vector2 at,
        Vector2 size,
        Action click,
        string sprite = "ui/button-primary"
    )
    {
        Image image = parent.AddImage(sprite, at, size);
        image.Name = words;
        Text text = image.Transform.AddText(words, Vector2.Zero, size - new Vector2(32, 16), 28);
        text.FontWeight = FontWeight.Bold;
        text.AutoSize = true;
        text.Outline = Color.Hex("#0A0F2C90");
        Button button = image.GameObject.Add<Button>();
        button.OnClick.Add(click);
        return button;
    }

    public static Toggle AddToggle(this Transform parent, string on, string off, Vector2 at, Vector2 size)
    {
        Toggle toggle = parent.Add<Toggle>("Toggle", at, size);
        // The toggle's own image is transparent, so what is seen comes from the two marks, each as
        // large as the toggle.
        toggle.GameObject.Add<Image>().Color = Color.Clear;
        toggle.OnMark = Mark(on);
        toggle.OffMark = Mark(off);
        return toggle;

        GameObject Mark(string sprite) =>
            toggle.Transform.AddImage(sprite, Vector2.Zero, size, ImageKind.Simple).GameObject;
    }

    /// <summary>
    /// Only the width is chosen by the caller. The height follows from the track's sprite: a sprite
    /// 0.3 high gives a track 30 high.
    /// </summary>
    public static Slider AddSlider(this Transform parent, Vector2 at, float width)
    {
        Image track = parent.AddImage(
            "ui/slider-track",
            at,
            new Vector2(width, Sprite.Load("ui/slider-track").Size.Y * 100)
        );
        Image fill = track.Transform.AddImage("ui/bar-fill-blue", Vector2.Zero, Vector2.Zero);
        fill.Rect.Stretch(3, 3, 3, 3);
        // The knob is a child of this inset lane and not of the track, so its travel is measured
        // against the lane, while the fill spans nearly the whole track. The zero sizes passed
        // here are placeholders, replaced by Stretch or SetNativeSize.
        UIRect lane = track.Transform.Add<UIRect>("Lane", Vector2.Zero, Vector2.Zero);
        lane.Stretch(14, 14);
        Image knob = lane.Transform.AddImage("ui/slider-knob", Vector2.Zero, Vector2.Zero, ImageKind.Simple);
        knob.SetNativeSize();
        Slider slider = track.GameObject.Add<Slider>();
        slider.FillRect = fill.Rect;
        slider.Handle = knob.Rect;
        return slider;
    }

    public static InputField AddInput(this Transform parent, string hint, Vector2 at, Vector2 size)
    {
        InputField field = parent.AddImage("ui/panel-inset", at, size).GameObject.Add<InputField>();
        field.Hint = hint;
        return field;
    }

    /// <summary>Adds a scrollable column that grows with its content.</summary>
    public static (ScrollRect Scroll, T Column) AddList<T>(this Transform parent, Vector2 at, Vector2 size)
        where T : LayoutGroup, new()
    {
        Image back = parent.AddImage("ui/panel-inset", at, size);
        UIRect window = back.Transform.Add<UIRect>("Window", Vector2.Zero, Vector2.Zero);
        window.Stretch(8, 8, 8, 8);
        window.GameObject.Add<Mask>();
        T column = window.Transform.Add<T>("Content", Vector2.Zero, Vector2.Zero);
        // Both anchors lie on the window's top edge, from its left corner to its right, so the
        // column is as wide as the window. With the pivot at the top centre, a column that gets
        // taller extends downwards and its first entry stays in place.
        column.Rect.AnchorMin = Vector2.UnitY;
        column.Rect.AnchorMax = Vector2.One;
        column.Rect.Pivot = new Vector2(0.5f, 1);
        column.Rect.AnchoredPosition = Vector2.Zero;
        column.GameObject.Add<ContentFitter>();
        ScrollRect scroll = back.GameObject.Add<ScrollRect>();
        scroll.Content = column.Rect;
        return (scroll, column);
    }
}
