using System.Numerics;

namespace Vantorix.Engine;

/// <summary>The visible parts of an input field: text, hint, caret and selection. Long text scrolls sideways.</summary>
sealed class InputFieldView
{
    /// <summary>Space at the left and right of the text, in UI units.</summary>
    const float Margin = 14;

    /// <summary>Space above and below the text, in UI units.</summary>
    const float VerticalMargin = 4;
    const float CaretWidth = 2.5f;

    /// <summary>Height of the caret and the selection, relative to the font size.</summary>
    const float BarHeight = 1.2f;

    /// <summary>Room for the caret behind the last character.</summary>
    const float CaretRoom = 4;

    /// <summary>The caret blinks once a second, and is visible for this long.</summary>
    const double BlinkVisibleSeconds = 0.55;

    readonly InputField field;
    readonly UIRect viewport;
    readonly Image caret;
    readonly Image selection;

    /// <summary>When the caret was last moved. It is always visible just after that.</summary>
    double caretMoveTime;

    /// <summary>How far the text is scrolled to the left, in UI units.</summary>
    float scrollOffset;

    public InputFieldView(InputField field)
    {
        this.field = field;
        viewport = FindOrAddPart<Mask>("Viewport", field.Transform).GetOrAdd<UIRect>();
        viewport.Stretch(Margin, Margin, VerticalMargin, VerticalMargin);
        selection = FindOrAddPart<Image>("Selection", viewport.Transform);
        selection.Color = new Color(0.35f, 0.62f, 1, 0.45f);
        Hint = AddText("Hint", new Color(0.75f, 0.8f, 0.92f, 0.5f));
        Label = AddText("Text", Color.White);
        Label.ReadsTags = false;
        caret = FindOrAddPart<Image>("Caret", viewport.Transform);
        caret.Sprite ??= Sprite.WhitePixel;
        selection.ReceivesClicks = caret.ReceivesClicks = false;
        selection.GameObject.SetActive(false);
        caret.GameObject.SetActive(false);
    }

    public Text Label { get; }
    public Text Hint { get; }

    /// <summary>Returns the part with this name from the template, or creates it.</summary>
    static T FindOrAddPart<T>(string name, Transform parent)
        where T : Component, new() =>
        (parent.Find(name)?.GameObject ?? new GameObject(name, parent: parent)).GetOrAdd<T>();

    Text AddText(string name, Color color)
    {
        bool isFromTemplate = viewport.Transform.Find(name) != null;
        Text text = FindOrAddPart<Text>(name, viewport.Transform);
        if (isFromTemplate)
            return text;
        text.Color = color;
        text.Alignment = Alignment.MiddleLeft;
        text.Wraps = false;
        text.Rect.Stretch();
        return text;
    }

    /// <summary>Shows the text, the caret and the selection as they are now.</summary>
    public void Refresh()
    {
        TextEditor editor = field.Editor;
        bool isPassword = field.ContentType == ContentType.Password;
        Label.Value = isPassword ? new string('•', editor.Value.Length) : editor.Value;
        Hint.FontSize = Label.FontSize;
        Hint.Alignment = Label.Alignment;
        Hint.Enabled = editor.Value.Length == 0;
        caretMoveTime = Time.UnscaledNow;
        ScrollToCaret(editor);
        PlaceCaretAndSelection(editor);
    }

    /// <summary>Scrolls just far enough to show the caret, but not beyond the ends of the text.</summary>
    void ScrollToCaret(TextEditor editor)
    {
        TextLayout layout = Label.Layout;
        float visibleWidth = viewport.Size.X;
        float hiddenWidth = layout.Width + CaretRoom - visibleWidth;
        if (field.IsFocused && hiddenWidth > 0)
        {
            float caretX = layout.GetCaretX(editor.Caret);
            scrollOffset = Math.Clamp(scrollOffset, caretX - visibleWidth + CaretRoom, caretX);
            scrollOffset = Math.Clamp(scrollOffset, layout.Left, layout.Left + hiddenWidth);
        }
        else
        {
            scrollOffset = 0;
        }
        Label.Rect.AnchoredPosition = new Vector2(-scrollOffset, 0);
    }

    void PlaceCaretAndSelection(TextEditor editor)
    {
        TextLayout layout = Label.Layout;
        PlaceBar(caret, layout.GetCaretX(editor.Caret) - scrollOffset, CaretWidth, field.IsFocused);
        float from = layout.GetCaretX(editor.SelectionStart);
        float to = layout.GetCaretX(editor.SelectionEnd);
        bool showsSelection = field.IsFocused && editor.HasSelection;
        PlaceBar(selection, Math.Min(from, to) - scrollOffset, MathF.Abs(to - from), showsSelection);
    }

    /// <summary>Places the caret or the selection.</summary>
    void PlaceBar(Image bar, float x, float width, bool isShown)
    {
        bar.GameObject.SetActive(isShown);
        bar.Rect.Anchor = new Vector2(0, 0.5f);
        bar.Rect.Pivot = new Vector2(0, 0.5f);
        bar.Rect.SizeDelta = new Vector2(width, Label.FontSize * BarHeight);
        bar.Rect.AnchoredPosition = new Vector2(x, 0);
    }

    public void Blink() => caret.Enabled = (Time.UnscaledNow - caretMoveTime) % 1 < BlinkVisibleSeconds;

    /// <summary>Returns the index of the character nearest to a position in the view.</summary>
    public int FindNearestCharacter(Vector2 position)
    {
        Vector2 local = viewport.Transform.ToLocal(Canvas.ToWorld(viewport.Transform, position));
        return Label.Layout.FindNearestCharacter(local.X - viewport.LowerLeft.X + scrollOffset);
    }
}
