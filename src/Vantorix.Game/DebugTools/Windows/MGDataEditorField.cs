using System.Globalization;

namespace Vantorix.Game;

/// <summary>One entry of the player's data.</summary>
sealed class MGDataEditorField : Component
{
    MGDataEditor editor = null!;

    public Text txtLabel = null!;
    public InputField inputField = null!;
    public FieldType type;

    static MGEncryptedData Data => MGEncryptedData.encData!;

    public static MGDataEditorField Make(DevForm form, Transform list, MGDataEditor editor)
    {
        UIRect row = list.Add<UIRect>("Entry", Vector2.Zero, new Vector2(form.Width, form.RowHeight));
        MGDataEditorField made = row.GameObject.Add<MGDataEditorField>();
        made.editor = editor;
        made.txtLabel = form.AddText(row.Transform, "", new Vector2(-form.Width / 4, 0), new Vector2(form.Width / 2 - 12, form.RowHeight));
        made.inputField = form.AddField(row.Transform, form.RightPart(0.5f), new Vector2(form.Width / 2, form.RowHeight));
        made.inputField.OnEndEdit.Add(made.OnEditEnd);
        row.GameObject.SetActive(false);
        return made;
    }

    public void Show(string key, string value, FieldType type)
    {
        this.type = type;
        inputField.ContentType = type switch { FieldType.ints => TypedContent.Integer, FieldType.floats => TypedContent.Decimal, _ => TypedContent.Any };
        txtLabel.Value = Text.Escape(key);
        inputField.SetQuietly(value);
        Key = key;
        Transform.SetAsLastSibling();
        GameObject.SetActive(true);
    }

    public string Key { get; private set; } = "";

    void OnEditEnd(string value)
    {
        Save(value);
        editor.OnFieldEditEnd(this);
    }

    /// <summary>An empty value takes the entry out; one of another kind is refused.</summary>
    public void Save(string value)
    {
        DecodeData.Forget(Key);
        bool isFine = type switch
        {
            _ when value == "" => TakeOut(),
            FieldType.ints => int.TryParse(value, CultureInfo.InvariantCulture, out int whole) && Put(Data.ints, whole),
            FieldType.floats => float.TryParse(value, CultureInfo.InvariantCulture, out float number) && Put(Data.floats, number),
            _ => Put(Data.strings, value),
        };
        if (!isFine)
            ToastManager.instance.Show($"{value} is no number of that kind");
    }

    bool TakeOut() => type switch
    {
        FieldType.ints => Data.ints.Remove(Key),
        FieldType.floats => Data.floats.Remove(Key),
        _ => Data.strings.Remove(Key),
    } || true;

    bool Put<T>(Dictionary<string, T> table, T value)
    {
        table[Key] = value;
        return true;
    }
}
