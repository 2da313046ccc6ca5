namespace Vantorix.Engine;

// What the keys do while the field is focused.
public sealed partial class InputField
{
    protected internal override void Update()
    {
        // Keys pressed in the frame that moved the focus here were meant for the previous field.
        if (!IsFocused || focusFrame == Time.Frame)
            return;
        EditByKeyboard();
        View.Blink();
        if (Input.WasKeyPressedAnywhere(Key.Enter) && !EnterInsertsSpace)
            Submit();
        else if (Input.WasKeyPressedAnywhere(Key.Escape))
            Cancel();
        else if (Input.WasKeyPressedAnywhere(Key.Tab) && !Input.IsKeyHeldAnywhere(Key.Alt))
            FindNextField().Focus();
    }

    /// <summary>
    /// In free text that Enter does not submit, many players press it for a new line. They get a space instead.
    /// </summary>
    bool EnterInsertsSpace => IsFreeText && Submitted.Count == 0;

    /// <summary>Inserts what has been typed in this frame, and carries out the editing key, if any.</summary>
    void EditByKeyboard()
    {
        string oldValue = editor.Value;
        int oldCaret = editor.Caret;
        int oldAnchor = editor.SelectionAnchor;
        if (Input.TypedText.Length > 0 && !IsControlHeld)
            editor.Insert(Input.TypedText);
        if (Input.WasKeyPressedAnywhere(Key.Enter) && EnterInsertsSpace)
            editor.Insert(" ");
        Key key = repeat.ReadKey();
        if (key != Key.None)
            HandleEditingKey(key);
        if (oldValue != editor.Value || oldCaret != editor.Caret || oldAnchor != editor.SelectionAnchor)
            View.Refresh();
        if (oldValue != editor.Value)
            Changed.Raise(editor.Value);
    }

    /// <summary>
    /// Returns the next field, or the previous one with Shift. This does not wrap around: pressing Tab once too often
    /// must not lead to typing a password into the first field.
    /// </summary>
    InputField FindNextField()
    {
        if (Transform.Parent == null)
            return this;
        List<InputField> fields = Transform
            .Parent.GameObject.GetAllInChildren<InputField>()
            .FindAll(field => field == this || field.IsUsable);
        int step = Input.IsKeyHeldAnywhere(Key.Shift) ? -1 : 1;
        int index = fields.IndexOf(this) + step;
        return fields[Math.Clamp(index, 0, fields.Count - 1)];
    }

    static bool IsControlHeld => Input.IsKeyHeldAnywhere(Key.Control) && !Input.IsKeyHeldAnywhere(Key.Alt);

    void Submit()
    {
        EndEditing();
        Submitted.Raise(editor.Value);
    }

    /// <summary>
    /// Handles Escape. If there is something to undo or to end, the key has no other effect. Otherwise it also reaches
    /// the window, which it usually closes.
    /// </summary>
    void Cancel()
    {
        // Escape does not change free text. If the window keeps the field focused, there is no editing to end, either.
        bool isKeyForWindow = IsUntouched || IsFreeText && focusCause == FocusCause.Window;
        if (!IsFreeText)
            Value = valueAtStart;
        EndEditing(usesKey: !isKeyForWindow);
    }

    /// <summary>Carries out an editing key, alone or with Control.</summary>
    void HandleEditingKey(Key key)
    {
        bool selecting = Input.IsKeyHeldAnywhere(Key.Shift);
        bool isControlHeld = IsControlHeld;
        int stepToRight = Label.Layout.IsRightToLeft ? -1 : 1;
        switch (key)
        {
            case Key.Left:
                editor.MoveCaret(-stepToRight, selecting, word: isControlHeld);
                break;
            case Key.Right:
                editor.MoveCaret(stepToRight, selecting, word: isControlHeld);
                break;
            case Key.Home or Key.Up:
                editor.MoveTo(0, selecting);
                break;
            case Key.End or Key.Down:
                editor.MoveTo(editor.Value.Length, selecting);
                break;
            case Key.Backspace:
                editor.Erase(direction: -1, word: isControlHeld);
                break;
            case Key.Delete:
                editor.Erase(direction: 1, word: isControlHeld);
                break;
            case Key.A when isControlHeld:
                editor.SelectAll();
                break;
            case Key.C when isControlHeld:
                Copy();
                break;
            case Key.X when isControlHeld && Copy():
                // With a selection, the direction does not matter.
                editor.Erase(direction: 1, word: false);
                break;
            case Key.V when isControlHeld:
                editor.Insert(Input.Clipboard);
                break;
        }
    }

    /// <summary>Copies the selection. Returns false if there is none, or if it is a password.</summary>
    bool Copy()
    {
        if (!editor.HasSelection || ContentType == ContentType.Password)
            return false;
        Input.Clipboard = editor.SelectedText;
        return true;
    }
}
