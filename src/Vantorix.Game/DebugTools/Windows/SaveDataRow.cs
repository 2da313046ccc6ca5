/*
 * Shows one entry of the save data and turns edits of it into changes of the editor's draft.
 * Create builds an inactive row once, and ShowEntry gives it a new entry whenever the editor
 * reuses it. Table and Key must match what is on display, because TryChangeEntry reads them from
 * the row to decide where the value goes.
 */
namespace Vantorix.Game;

/// <summary>A row of the editor: one entry of the save data.</summary>
sealed class SaveDataRow : Component
{
    SaveDataEditor editor = null!;

    public Text KeyText = null!;
    public InputField ValueField = null!;
    public SaveTable Table;

    public string Key { get; private set; } = "";

    public static SaveDataRow Create(DevForm form, Transform list, SaveDataEditor editor)
    {
        UIRect rect = list.AddPart<UIRect>("Entry", Vector2.Zero, new Vector2(form.Width, form.RowHeight));
        SaveDataRow row = rect.GameObject.Add<SaveDataRow>();
        row.editor = editor;
        row.KeyText = form.AddText(
            rect.Transform,
            "",
            new Vector2(-form.Width / 4, 0),
            new Vector2(form.Width / 2 - 12, form.RowHeight)
        );
        row.ValueField = form.AddInputField(
            rect.Transform,
            form.GetCenterAtRightEnd(0.5f),
            new Vector2(form.Width / 2, form.RowHeight)
        );
        row.ValueField.EditingEnded.Add(row.OnEdited);
        rect.GameObject.SetActive(false);
        return row;
    }

    public void ShowEntry(string key, string value, SaveTable table)
    {
        Table = table;
        // This only sets up the input field. Whether a value fits the table is decided later, when
        // the draft parses it.
        ValueField.ContentType = table switch
        {
            SaveTable.Ints => ContentType.Integer,
            SaveTable.Floats => ContentType.Decimal,
            _ => ContentType.Any,
        };
        KeyText.Value = Text.Escape(key);
        ValueField.SetWithoutEvent(value);
        Key = key;
        Transform.SetAsLastSibling();
        GameObject.SetActive(true);
    }

    void OnEdited(string value)
    {
        // The row becomes the last edited one even if the draft refuses the value.
        DraftChange(value);
        editor.OnRowEdited(this);
    }

    /// <summary>
    /// Adds the edit to the editor's draft. An empty value removes the entry; a text instead of a number is refused.
    /// </summary>
    public void DraftChange(string value)
    {
        // A refused value leaves the draft as it was, while the field keeps the text. If "7" was
        // accepted for an integer and "1.5" follows, the draft still holds "7".
        if (!editor.TryChangeEntry(this, value == "" ? null : value))
            ToastManager.Instance.Show($"{value} is not a valid number for this entry");
    }
}
