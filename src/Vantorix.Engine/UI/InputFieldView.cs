using System.Numerics;

namespace Vantorix.Engine;

/// <summary>The visible parts of an input field: text, hint, caret and selection. Long text scrolls sideways.</summary>
sealed class InputFieldView
{
    const float Margin = 14;

    readonly InputField field;
    readonly UIRect window;
    readonly Image caret,
        selection;
    double caretMoveTime;
    float scrollOffset;

    public InputFieldView(InputField field)
    {
        this.field = field;
        window = Part<Mask>("Window", field.Transform).GetOrAdd<UIRect>();
        window.Stretch(Margin, Margin, 4, 4);
        selection = Part<Image>("Selection", window.Transform);
        selection.Color = new Color(0.35f, 0.62f, 1, 0.45f);
        Hint = AddText("Hint", new Color(0.75f, 0.8f, 0.92f, 0.5f));
        Label = AddText("Text", Color.White);
        Label.Rich = false;
        caret = Part<Image>("Caret", window.Transform);
        caret.Sprite ??= Sprite.White;
        selection.TakesTaps = caret.TakesTaps = false;
        selection.GameObject.SetActive(false);
        caret.GameObject.SetActive(false);
    }

    public Text Label { get; }
    public Text Hint { get; }

    /// <summary>Returns the part with this name from the template, or creates it.</summary>
    static T Part<T>(string name, Transform parent)
        where T : Component, new() =>
        (parent.Find(name)?.GameObject ?? new GameObject(name, parent: parent)).GetOrAdd<T>();

    Text AddText(string name, Color color)
    {
        bool own = window.Transform.Find(name) != null;
        Text text = Part<Text>(name, window.Transform);
        if (own)
            return text;
        text.Color = color;
        text.Anchor = TextAnchor.MiddleLeft;
        text.Wraps = false;
        text.Rect.Stretch();
        return text;
    }

    public void Refresh()
    {
        TextEditor editor = field.Editor;
        Label.Value = field.ContentType == TypedContent.Password ? new string('•', editor.Value.Length) : editor.Value;
        Hint.FontSize = Label.FontSize;
        Hint.Anchor = Label.Anchor;
        Hint.Enabled = editor.Value.Length == 0;
        caretMoveTime = Time.UnscaledNow;
        PlaceCaret(editor);
    }

    void PlaceCaret(TextEditor editor)
    {
        TextLayout layout = Label.Layout;
        float room = window.Size.X;
        float at = layout.CaretAt(editor.Caret);
        float left = layout.Left;
        float spare = layout.Width + 4 - room;
        scrollOffset =
            field.IsFocused && spare > 0
                ? Math.Clamp(Math.Clamp(scrollOffset, at - room + 4, at), left, left + spare)
                : 0;
        Label.Rect.AnchoredPosition = new Vector2(-scrollOffset, 0);
        PlaceBar(caret, at - scrollOffset, 2.5f, field.IsFocused);
        float from = layout.CaretAt(editor.SelectionStart);
        float to = layout.CaretAt(editor.SelectionEnd);
        PlaceBar(
            selection,
            Math.Min(from, to) - scrollOffset,
            MathF.Abs(to - from),
            field.IsFocused && editor.HasSelection
        );
    }

    void PlaceBar(Image bar, float at, float width, bool shown)
    {
        bar.GameObject.SetActive(shown);
        bar.Rect.Anchor = new Vector2(0, 0.5f);
        bar.Rect.Pivot = new Vector2(0, 0.5f);
        bar.Rect.SizeDelta = new Vector2(width, Label.FontSize * 1.2f);
        bar.Rect.AnchoredPosition = new Vector2(at, 0);
    }

    public void Blink() => caret.Enabled = (Time.UnscaledNow - caretMoveTime) % 1 < 0.55;

    public int CharacterAt(Vector2 view)
    {
        Vector2 at = window.Transform.ToLocal(Canvas.ToWorld(window.Transform, view));
        return Label.Layout.CharacterAt(at.X - window.Low.X + scrollOffset);
    }
}
