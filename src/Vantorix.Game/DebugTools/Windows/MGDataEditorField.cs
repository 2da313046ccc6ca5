/*
 * Shows one entry as a label and an input field, and passes edits to the editor that owns the row.
 * Make builds an inactive row once; Show fills it each time the editor takes it from its spare
 * rows, so one row stands for different entries over time. Save goes through editor.Change, which
 * reads type and Key from the row.
 */
namespace Vantorix.Game;

/// <summary>A row of the editor: one entry of the save data.</summary>
sealed class MGDataEditorField : Component
{
    MGDataEditor editor = null!;

    public Text txtLabel = null!;
    public InputField inputField = null!;
    public FieldType type;

    public static MGDataEditorField Make(DevForm form, Transform list, MGDataEditor editor)
    {
        UIRect row = list.Add<UIRect>("Entry", Vector2.Zero, new Vector2(form.Width, form.RowHeight));
        MGDataEditorField field = row.GameObject.Add<MGDataEditorField>();
        field.editor = editor;
        field.txtLabel = form.AddText(
            row.Transform,
            "",
            new Vector2(-form.Width / 4, 0),
            new Vector2(form.Width / 2 - 12, form.RowHeight)
        );
        field.inputField = form.AddInputField(
            row.Transform,
            form.CenterAtRightEnd(0.5f),
            new Vector2(form.Width / 2, form.RowHeight)
        );
        // Subscribed here and not in Show, or a reused row would handle each edit several times.
        field.inputField.OnEndEdit.Add(field.OnEditEnd);
        row.GameObject.SetActive(false);
        return field;
    }

    public void Show(string key, string value, FieldType type)
    {
        this.type = type;
        inputField.ContentType = type switch
        {
            FieldType.ints => TypedContent.Integer,
            FieldType.floats => TypedContent.Decimal,
            _ => TypedContent.Any,
        };
        txtLabel.Value = Text.Escape(key);
        inputField.SetQuietly(value);
        Key = key;
        // Reused rows come in any order. Moving each to the end as it is shown gives the list the
        // editor's sorted order.
        Transform.SetAsLastSibling();
        GameObject.SetActive(true);
    }

    public string Key { get; private set; } = "";

    void OnEditEnd(string value)
    {
        Save(value);
        editor.OnFieldEditEnd(this);
    }

    /// <summary>Adds the edit. An empty value removes the entry; a value of the wrong type is refused.</summary>
    public void Save(string value)
    {
        if (!editor.Change(this, value == "" ? null : value))
            ToastManager.instance.Show($"{value} is not a valid number for this entry");
    }
}
