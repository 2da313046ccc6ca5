using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// A line that the player writes, in any language. Enter submits; a tap elsewhere or Escape only ends the editing. Tab leads to the next one
/// beside it.
/// </summary>
public sealed class InputField : Selectable, IDragged
{
    static readonly Dictionary<string, string> Begun = [];

    readonly TextEditor editor = new();
    readonly KeyRepeat repeat = new();
    InputFieldView? view;
    string valueAtStart = "";
    int focusedAt;
    bool isOffered;

    static InputField() => World.OnReset(Begun.Clear);

    public InputField() => PressedScale = 1;

    /// <summary>The one that hears the keys.</summary>
    public static InputField? Focused { get; private set; }

    /// <summary>The one that heard them last.</summary>
    public static InputField? Last { get; private set; }

    public Signal<string> OnChanged { get; } = new();

    /// <summary>Raised once at the end of each editing, however it ended.</summary>
    public Signal<string> OnEndEdit { get; } = new();

    public Signal<string> OnSubmit { get; } = new();

    public string Value
    {
        get => editor.Value;
        set
        {
            string before = editor.Value;
            bool waits = IsWaiting;
            editor.Set(value ?? "");
            if (waits)
                valueAtStart = editor.Value;
            View.Refresh();
            if (before != editor.Value)
                OnChanged.Raise(editor.Value);
        }
    }

    /// <summary>Sets it without telling anybody.</summary>
    public void SetQuietly(string value)
    {
        editor.Set(value);
        View.Refresh();
    }

    public TypedContent ContentType
    {
        get => editor.ContentType;
        set
        {
            editor.ContentType = value;
            View.Refresh();
        }
    }

    /// <summary>Words that one goes on writing, not a name or a code: nothing marks them as a whole, and Escape takes none of them away.</summary>
    public bool IsProse { get; set; }

    /// <summary>Whom or what its words are for. What was begun waits there, whatever becomes of the window, and goes to nobody else.</summary>
    public string? Purpose
    {
        get;
        set
        {
            Remember();
            field = value;
            Value = Begun.GetValueOrDefault(value ?? "", "");
        }
    }

    /// <summary>Its window gives it the keys by itself. So there is no editing to end: Escape is the window's, unless it takes something back.</summary>
    public bool IsKept { get; set; }

    public int MaxLength { get => editor.MaxLength; set => editor.MaxLength = value; }

    /// <summary>Shown while the field is empty.</summary>
    public string Hint
    {
        get => View.Hint.Value;
        set => View.Hint.Value = value;
    }

    /// <summary>The hint's key among the translated texts.</summary>
    public string? HintKey
    {
        get => View.Hint.Key;
        set => View.Hint.Key = value;
    }

    /// <summary>Looks of the written text; the hint follows it.</summary>
    public Text Label => View.Label;

    public bool IsFocused => Focused == this;

    internal TextEditor Editor => editor;

    InputFieldView View => view ??= new InputFieldView(this);

    protected internal override void Wake() => View.Refresh();

    protected internal override void OnDisable()
    {
        base.OnDisable();
        if (Scenes.IsUnloading && IsFocused)
            Focused = null;
        Leave();
        Remember();
    }

    void Remember()
    {
        if (Purpose != null)
            Begun[Purpose] = Value;
    }

    /// <summary>These words have reached whom they were for, and wait there no more, though the window may be gone, or open anew. Who has written on keeps them.</summary>
    public void Clear(string words)
    {
        foreach (InputField line in GameObject.FindAll<InputField>().Where(line => line.Purpose == Purpose && line.Value.Trim() == words).ToArray())
            line.Value = "";
        if (Begun.GetValueOrDefault(Purpose ?? "", "").Trim() == words)
            Begun.Remove(Purpose ?? "");
    }

    /// <summary>It hears the keys without a tap, and the next word takes the place of what stands there. Until one writes, Escape is still the screen's.</summary>
    public void Offer()
    {
        GoOn();
        if (!IsWaiting || IsProse)
            return;
        editor.SelectAll();
        View.Refresh();
    }

    /// <summary>For who gives the keys back: one writes on where one was.</summary>
    public void GoOn()
    {
        if (IsFocused || !IsActiveAndEnabled || !IsUsable)
            return;
        Focused?.Leave();
        Focused = Last = this;
        (isOffered, IsKept) = (true, false);
        focusedAt = Time.Frame;
        valueAtStart = editor.Value;
        repeat.Forget();
        View.Refresh();
    }

    /// <summary>Ends the editing and keeps what was written.</summary>
    public void Leave() => Leave(true);

    void Leave(bool usesKey)
    {
        if (!IsFocused)
            return;
        Focused = null;
        isOffered = false;
        if (usesKey)
            Input.EndTyping();
        View.Refresh();
        OnEndEdit.Raise(editor.Value);
    }

    /// <summary>Nobody has begun to write what it is there for.</summary>
    public bool IsWaiting => (isOffered || IsKept) && editor.Value == valueAtStart;

    /// <summary>A tap that is not meant for the field ends the editing; one that still waits for its first word goes on waiting.</summary>
    internal static void LeaveUnless(Transform? touched)
    {
        if (Focused.IsAlive() && !Focused.IsWaiting && touched?.IsBelow(Focused.Transform) != true)
            Focused.Leave();
    }

    protected internal override void Update()
    {
        // What was struck in the moment that led here was meant for the field before.
        if (!IsFocused || focusedAt == Time.Frame)
            return;
        string before = editor.Value;
        (int caret, int anchor) = (editor.Caret, editor.Anchor);
        if (Input.Typed.Length > 0 && !IsCommand)
            editor.Insert(Input.Typed);
        // Where it sends nothing, many strike it for a new line.
        bool isSpace = Input.RawDown(Key.Enter) && IsProse && OnSubmit.Count == 0;
        if (isSpace)
            editor.Insert(" ");
        if (repeat.Next() is var key and not Key.None)
            Edit(key);
        if (before != editor.Value || caret != editor.Caret || anchor != editor.Anchor)
            View.Refresh();
        if (before != editor.Value)
            OnChanged.Raise(editor.Value);
        View.Blink();
        if (Input.RawDown(Key.Enter) && !isSpace)
            Submit();
        else if (Input.RawDown(Key.Escape))
            Cancel();
        else if (Input.RawDown(Key.Tab) && !Input.RawHeld(Key.Alt))
            Next().Offer();
    }

    /// <summary>With Shift, the one before. The last one is an end: who is led there and strikes Tab all the same writes no secret into the first.</summary>
    InputField Next()
    {
        List<InputField> lines = Transform.Parent?.GameObject.GetAllInChildren<InputField>().FindAll(line => line == this || line.IsUsable) ?? [this];
        return lines[Math.Clamp(lines.IndexOf(this) + (Input.RawHeld(Key.Shift) ? -1 : 1), 0, lines.Count - 1)];
    }

    static bool IsCommand => Input.RawHeld(Key.Control) && !Input.RawHeld(Key.Alt);

    void Submit()
    {
        Leave();
        OnSubmit.Raise(editor.Value);
    }

    void Cancel()
    {
        bool usesKey = !IsWaiting && !(IsKept && IsProse);
        if (!IsProse)
            Value = valueAtStart;
        Leave(usesKey);
    }

    void Edit(Key key)
    {
        bool selecting = Input.RawHeld(Key.Shift), command = IsCommand;
        int right = Label.Layout.IsRightToLeft ? -1 : 1;
        switch (key)
        {
            case Key.Left: editor.Step(-right, selecting, command); break;
            case Key.Right: editor.Step(right, selecting, command); break;
            case Key.Home or Key.Up: editor.MoveTo(0, selecting); break;
            case Key.End or Key.Down: editor.MoveTo(editor.Value.Length, selecting); break;
            case Key.Backspace: editor.Erase(-1, command); break;
            case Key.Delete: editor.Erase(1, command); break;
            case Key.A when command: editor.SelectAll(); break;
            case Key.C when command: Copy(); break;
            case Key.X when command && Copy(): editor.Erase(1, false); break;
            case Key.V when command: editor.Insert(Input.Clipboard); break;
        }
    }

    /// <summary>A masked text stays secret.</summary>
    bool Copy()
    {
        if (!editor.HasSelection || ContentType == TypedContent.Password)
            return false;
        Input.Clipboard = editor.Selected;
        return true;
    }

    protected internal override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (!IsUsable)
            return;
        bool first = !IsFocused;
        if (first)
            Offer();
        isOffered = false;
        if (!first || IsProse || editor.Value.Length == 0)
            editor.MoveTo(View.CharacterAt(pointer.Position), Input.RawHeld(Key.Shift));
        View.Refresh();
    }

    public void OnTouch(PointerEvent pointer) { }

    /// <summary>Pulling across the words selects them.</summary>
    public bool Accepts(Vector2 way) => IsFocused && MathF.Abs(way.X) > MathF.Abs(way.Y);

    public void OnDragBegin(PointerEvent pointer) => editor.MoveTo(View.CharacterAt(pointer.PressedAt), false);

    public void OnDrag(PointerEvent pointer)
    {
        editor.MoveTo(View.CharacterAt(pointer.Position), true);
        View.Refresh();
    }

    public void OnDragEnd(PointerEvent pointer) => base.OnPointerUp(pointer);

    public bool OnWheel(Vector2 notches) => false;
}
