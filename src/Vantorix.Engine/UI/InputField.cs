using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// A single-line text field for any language. Enter submits, whereas Escape or a click elsewhere only ends the editing.
/// Tab leads to the next field with the same parent.
/// </summary>
public sealed partial class InputField : Control, IDraggable
{
    /// <summary>
    /// What players have typed but not sent, by <see cref="DraftKey"/>. A field keeps its text here when it disappears
    /// or is used for another purpose.
    /// </summary>
    static readonly Dictionary<string, string> Drafts = [];

    readonly TextEditor editor = new();
    readonly KeyRepeat repeat = new();
    InputFieldView? view;

    /// <summary>The text when editing began. Escape returns to it.</summary>
    string valueAtStart = "";

    /// <summary>The frame in which the field was focused.</summary>
    int focusFrame;

    FocusCause focusCause;

    static InputField() => World.OnReset(Drafts.Clear);

    public InputField() => PressedScale = 1;

    /// <summary>The field that receives keyboard input, or null.</summary>
    public static InputField? Focused { get; private set; }

    public static InputField? LastFocused { get; private set; }

    public Signal<string> Changed { get; } = new();

    /// <summary>Raised once whenever editing ends, whatever the cause.</summary>
    public Signal<string> EditingEnded { get; } = new();

    public Signal<string> Submitted { get; } = new();

    public string Value
    {
        get => editor.Value;
        set
        {
            string oldValue = editor.Value;
            bool wasUntouched = IsUntouched;
            editor.Set(value ?? "");
            if (wasUntouched)
                valueAtStart = editor.Value;
            View.Refresh();
            if (oldValue != editor.Value)
                Changed.Raise(editor.Value);
        }
    }

    /// <summary>Sets the value without raising Changed.</summary>
    public void SetWithoutEvent(string value)
    {
        editor.Set(value);
        View.Refresh();
    }

    public ContentType ContentType
    {
        get => editor.ContentType;
        set
        {
            editor.ContentType = value;
            View.Refresh();
        }
    }

    /// <summary>
    /// Whether the field holds free text, not a name or a code. Such a field does not select its whole text when
    /// focused, and Escape does not undo changes.
    /// </summary>
    public bool IsFreeText { get; set; }

    /// <summary>
    /// What the text is for, such as a message to a certain player. Setting it replaces the text by the draft for this
    /// purpose, if there is one.
    /// </summary>
    public string? DraftKey
    {
        get;
        set
        {
            SaveDraft();
            field = value;
            Value = Drafts.GetValueOrDefault(value ?? "", "");
        }
    }

    public int MaxLength
    {
        get => editor.MaxLength;
        set => editor.MaxLength = value;
    }

    /// <summary>Shown while the field is empty.</summary>
    public string Hint
    {
        get => View.Hint.Value;
        set => View.Hint.Value = value;
    }

    /// <summary>Translation key of the hint.</summary>
    public string? HintKey
    {
        get => View.Hint.Key;
        set => View.Hint.Key = value;
    }

    /// <summary>The displayed text, for setting its style. The hint takes over its font size and alignment.</summary>
    public Text Label => View.Label;

    public bool IsFocused => Focused == this;

    internal TextEditor Editor => editor;

    InputFieldView View => view ??= new InputFieldView(this);

    protected internal override void Wake() => View.Refresh();

    protected internal override void OnDisable()
    {
        base.OnDisable();
        // While a scene unloads, nobody needs to know that editing has ended.
        if (Scenes.IsUnloading && IsFocused)
            Focused = null;
        EndEditing();
        SaveDraft();
    }

    /// <summary>Keeps the text for the next field with the same purpose.</summary>
    void SaveDraft()
    {
        if (DraftKey != null)
            Drafts[DraftKey] = Value;
    }

    /// <summary>
    /// Call this when a text has been sent. Clears its draft and all fields with the same purpose, except if the player
    /// has changed the text since then.
    /// </summary>
    public void ClearSentText(string sentText)
    {
        IEnumerable<InputField> fieldsWithText = GameObject
            .FindAll<InputField>()
            .Where(field => field.DraftKey == DraftKey && field.Value.Trim() == sentText);
        foreach (InputField field in fieldsWithText.ToArray())
            field.Value = "";
        if (Drafts.GetValueOrDefault(DraftKey ?? "", "").Trim() == sentText)
            Drafts.Remove(DraftKey ?? "");
    }

    /// <summary>Why the field is focused.</summary>
    enum FocusCause
    {
        /// <summary>The player has clicked it.</summary>
        Click,

        /// <summary>Some code has focused it, for example because a screen has opened.</summary>
        Code,

        /// <summary>Its window keeps it focused all the time, also after a click.</summary>
        Window,
    }

    /// <summary>
    /// Called by a window that keeps this field focused all the time. There is no editing to end then, so Escape goes
    /// to the window unless it undoes a change.
    /// </summary>
    public void MarkAsKeptFocused() => focusCause = FocusCause.Window;

    /// <summary>
    /// From now on, the field does not count as focused by itself, unless its window keeps it focused.
    /// </summary>
    void MarkAsUsed()
    {
        if (focusCause == FocusCause.Code)
            focusCause = FocusCause.Click;
    }

    /// <summary>
    /// Whether the player has not used the field yet: it was focused without a click, and its text is still the same.
    /// </summary>
    public bool IsUntouched => focusCause != FocusCause.Click && editor.Value == valueAtStart;

    /// <summary>
    /// Focuses the field without a click. Unless it is for free text, all of its text is selected, so that typing
    /// replaces it. Until the player changes something, Escape goes to the screen.
    /// </summary>
    public void Focus()
    {
        Refocus();
        if (!IsUntouched || IsFreeText)
            return;
        editor.SelectAll();
        View.Refresh();
    }

    /// <summary>Returns the focus to the field, with the caret where it was.</summary>
    public void Refocus()
    {
        if (IsFocused || !IsActiveAndEnabled || !IsUsable)
            return;
        Focused?.EndEditing();
        Focused = LastFocused = this;
        focusCause = FocusCause.Code;
        focusFrame = Time.Frame;
        valueAtStart = editor.Value;
        repeat.Reset();
        View.Refresh();
    }

    /// <summary>Ends editing and keeps the text.</summary>
    public void EndEditing() => EndEditing(usesKey: true);

    /// <param name="usesKey">Whether the key that ended the editing must have no other effect.</param>
    void EndEditing(bool usesKey)
    {
        if (!IsFocused)
            return;
        Focused = null;
        MarkAsUsed();
        if (usesKey)
            Input.EndTyping();
        View.Refresh();
        EditingEnded.Raise(editor.Value);
    }

    /// <summary>
    /// Ends editing when the player clicks outside the field. A field that is still waiting for input keeps its focus.
    /// </summary>
    internal static void EndEditingOnClickOutside(Transform? clicked)
    {
        if (Focused.Exists() && !Focused.IsUntouched && clicked?.IsPartOf(Focused.Transform) != true)
            Focused.EndEditing();
    }

    protected internal override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (!IsUsable)
            return;
        bool wasFocused = IsFocused;
        if (!wasFocused)
            Focus();
        MarkAsUsed();
        // The first click selects the whole text, so the caret only moves with the next one.
        if (wasFocused || IsFreeText || editor.Value.Length == 0)
            editor.MoveTo(View.FindNearestCharacter(pointer.Position), Input.IsKeyHeldAnywhere(Key.Shift));
        View.Refresh();
    }

    public void OnPress(PointerEvent pointer) { }

    /// <summary>Dragging along the text selects it.</summary>
    public bool AcceptsDrag(Vector2 direction) => IsFocused && MathF.Abs(direction.X) > MathF.Abs(direction.Y);

    public void OnDragBegin(PointerEvent pointer) =>
        editor.MoveTo(View.FindNearestCharacter(pointer.PressPosition), selecting: false);

    public void OnDrag(PointerEvent pointer)
    {
        editor.MoveTo(View.FindNearestCharacter(pointer.Position), selecting: true);
        View.Refresh();
    }

    /// <summary>A control that is dragged does not receive OnPointerUp by itself.</summary>
    public void OnDragEnd(PointerEvent pointer) => OnPointerUp(pointer);

    public bool OnWheel(Vector2 notches) => false;
}
