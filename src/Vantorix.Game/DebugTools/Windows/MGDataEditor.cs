using System.Globalization;

namespace Vantorix.Game;

/// <summary>Which table of the store holds an entry.</summary>
public enum FieldType { floats = 0, ints = 1, strings = 2 }

/// <summary>
/// Finds entries of the player's data by a part of their key, to be changed, added or taken out. Nothing reaches the disk
/// before it is saved, which asks first, and all of it can be undone.
/// </summary>
sealed class MGDataEditor : DevWindow
{
    const int Batch = 10;
    static readonly string[] AccountKeys = ["Facebookid", "Googleid", "GameCenterid", "Appleid"];

    readonly record struct FieldData(string Key, string Value, FieldType Type);

    VerticalLayout list = null!;
    InputField ifFilter = null!;
    Text owner = null!;
    string before = "";

    public readonly List<MGDataEditorField> fields = [], availFields = [];

    /// <summary>The row last edited.</summary>
    public MGDataEditorField? ifSelected;

    static MGEncryptedData Data => MGEncryptedData.encData!;

    protected override string Title => "Player's data";

    protected override void Build(Transform sheet)
    {
        float y = Top - 52, third = (Form.Width - 8) / 3;
        Form.AddText(sheet, "Key contains", new Vector2(-Form.Width / 2 + 90, y), new Vector2(180, Form.RowHeight));
        ifFilter = Form.AddField(sheet, new Vector2(92, y), new Vector2(Form.Width - 186, Form.RowHeight));
        ifFilter.OnEndEdit.Add(_ => RenderFields());
        (string, Action)[][] buttons =
        [
            [("Add a number", OnAddInt), ("Add a fraction", OnAddFloat), ("Add a text", OnAddString)],
            [("Encode the last", OnClickEncode), ("Undo all", Undo), ("Save", AskToSave)],
        ];
        foreach ((string, Action)[] row in buttons)
        {
            y -= 48;
            for (int i = 0; i < row.Length; i++)
                Form.AddButton(sheet, row[i].Item1, new Vector2((i - 1) * (third + 4), y), new Vector2(third, Form.RowHeight), row[i].Item2);
        }
        owner = Form.AddText(sheet, "", new Vector2(0, y - 44), new Vector2(Form.Width, Form.RowHeight));
        float bottom = -Height / 2 + 10, top = y - 70;
        list = DevForm.AddColumn(sheet, new Vector2(0, (top + bottom) / 2), new Vector2(Form.Width, top - bottom));
    }

    /// <summary>Rows appear once something is searched for.</summary>
    protected override void OnOpen()
    {
        before = MGEncryptedData.GetDataString();
        Clear();
    }

    public void Search(string partOfKey)
    {
        ifFilter.SetQuietly(partOfKey);
        RenderFields();
    }

    public void RenderFields()
    {
        Clear();
        string wanted = ifFilter.Value;
        IEnumerable<FieldData> found = Data.ints.Select(static e => new FieldData(e.Key, e.Value.ToString(CultureInfo.InvariantCulture), FieldType.ints))
            .Concat(Data.floats.Select(static e => new FieldData(e.Key, e.Value.ToString("R", CultureInfo.InvariantCulture), FieldType.floats)))
            .Concat(Data.strings.Select(static e => new FieldData(e.Key, e.Value, FieldType.strings)));
        foreach (FieldData entry in found.Where(e => e.Key.Contains(wanted, StringComparison.OrdinalIgnoreCase)).OrderBy(static e => e.Key, StringComparer.Ordinal))
            RenderField(entry);
        int account = Array.FindIndex(AccountKeys, static key => !string.IsNullOrEmpty(Data.strings.GetValueOrDefault(key)));
        owner.Value = Text.Escape($"{fields.Count} entries of {Data.strings.GetValueOrDefault("currentID")}" + (account < 0 ? "" : $", {AccountKeys[account][..^2]}"));
    }

    void RenderField(FieldData entry)
    {
        if (availFields.Count == 0)
        {
            for (int i = 0; i < Batch; i++)
                availFields.Add(MGDataEditorField.Make(Form, list.Transform, this));
        }
        MGDataEditorField row = availFields[0];
        availFields.RemoveAt(0);
        fields.Add(row);
        row.Show(entry.Key, entry.Value, entry.Type);
    }

    void Clear()
    {
        for (int i = fields.Count - 1; i >= 0; i--)
        {
            fields[i].GameObject.SetActive(false);
            availFields.Add(fields[i]);
        }
        fields.Clear();
    }

    public void OnFieldEditEnd(MGDataEditorField row) => ifSelected = row;

    /// <summary>The store keeps the numbers that matter in a form of their own, as texts.</summary>
    public void OnClickEncode()
    {
        if (ifSelected is { GameObject.Active: true } row && int.TryParse(row.inputField.Value, CultureInfo.InvariantCulture, out int value))
            row.Save(row.inputField.Value = DecodeData.EncodeValue(value));
    }

    public void OnAddInt() => Add(key => MGEncryptedData.SetInt(key, 0, skipSaveGap: true));

    public void OnAddFloat() => Add(key => MGEncryptedData.SetFloat(key, 0, skipSaveGap: true));

    public void OnAddString() => Add(key => MGEncryptedData.SetString(key, "", skipSaveGap: true));

    void Add(Action<string> put)
    {
        string key = ifFilter.Value;
        if (key == "" || MGEncryptedData.HasKey(key))
            return;
        put(key);
        RenderFields();
    }

    void AskToSave() => DialogConfirm.Instance.Show("Write these changes into the player's data?", OnClickSave, static () => { });

    public void OnClickSave()
    {
        SaveBackup.Keep(before);
        MGEncryptedData.Save(false);
    }

    public void Undo()
    {
        MGEncryptedData.SetDataString(before);
        RenderFields();
    }
}
