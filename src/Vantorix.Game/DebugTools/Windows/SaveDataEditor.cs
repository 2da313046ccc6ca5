using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Finds entries of the save data by part of their key, to change, add or remove them. Nothing is written before the
/// user confirms Save, and everything can be undone.
/// </summary>
sealed class SaveDataEditor : DevWindow
{
    const int RowsPerBatch = 10;
    static readonly (string Key, string Name)[] Accounts =
    [
        ("Facebookid", "Facebook"),
        ("Googleid", "Google"),
        ("GameCenterid", "GameCenter"),
        ("Appleid", "Apple"),
    ];

    VerticalLayout list = null!;
    InputField filterField = null!;
    Text summaryText = null!;
    readonly SaveDataDraft draft = new();
    readonly SaveDataDraft undo = new();

    public readonly List<SaveDataRow> ShownRows = [];
    public readonly List<SaveDataRow> SpareRows = [];

    public SaveDataRow? LastEditedRow;

    static SaveData Data => SaveData.OpenStore!;

    protected override string Title => "Player's data";

    protected override void Build(Transform sheet)
    {
        float y = Top - 52;
        float buttonWidth = (Form.Width - 8) / 3;
        Form.AddText(sheet, "Key contains", new Vector2(-Form.Width / 2 + 90, y), new Vector2(180, Form.RowHeight));
        filterField = Form.AddInputField(sheet, new Vector2(92, y), new Vector2(Form.Width - 186, Form.RowHeight));
        filterField.EditingEnded.Add(_ => ShowMatchingEntries());
        (string Name, Action OnClick)[][] buttons =
        [
            [("Add a number", AddInteger), ("Add a fraction", AddFraction), ("Add a text", AddText)],
            [("Encode the last", EncodeLastEdited), ("Undo all", UndoAll), ("Save", AskToSave)],
        ];
        foreach ((string Name, Action OnClick)[] row in buttons)
        {
            y -= 48;
            for (int i = 0; i < row.Length; i++)
                Form.AddButton(
                    sheet,
                    row[i].Name,
                    new Vector2((i - 1) * (buttonWidth + 4), y),
                    new Vector2(buttonWidth, Form.RowHeight),
                    row[i].OnClick
                );
        }
        summaryText = Form.AddText(sheet, "", new Vector2(0, y - 44), new Vector2(Form.Width, Form.RowHeight));
        float bottom = -Height / 2 + 10;
        float top = y - 70;
        list = DevForm.AddScrollList(sheet, new Vector2(0, (top + bottom) / 2), new Vector2(Form.Width, top - bottom));
    }

    /// <summary>Starts with an empty list. Rows appear with the first search.</summary>
    protected override void OnOpen()
    {
        draft.Clear();
        undo.Clear();
        ClearRows();
    }

    public override void Close()
    {
        if (draft.IsEmpty)
            base.Close();
        else
            AskInFront("Close without saving these changes?", base.Close);
    }

    public void Search(string partOfKey)
    {
        filterField.SetWithoutEvent(partOfKey);
        ShowMatchingEntries();
    }

    public void ShowMatchingEntries()
    {
        ClearRows();
        string partOfKey = filterField.Value;
        Dictionary<(SaveTable Type, string Key), string> entries = draft.Preview();
        IEnumerable<(SaveTable Type, string Key)> matches = entries
            .Keys.Where(entry => entry.Key.Contains(partOfKey, StringComparison.OrdinalIgnoreCase))
            .OrderBy(static entry => entry.Key, StringComparer.Ordinal);
        foreach ((SaveTable type, string key) in matches)
            ShowEntry(key, entries[(type, key)], type);
        ShowSummary();
    }

    /// <summary>Shows the number of entries, the player's id, and the first linked account.</summary>
    void ShowSummary()
    {
        string summary = $"{ShownRows.Count} entries of {Data.TextByKey.GetValueOrDefault(CurrentPlayer.IdKey)}";
        foreach ((string key, string name) in Accounts)
        {
            bool isLinked = !string.IsNullOrEmpty(Data.TextByKey.GetValueOrDefault(key));
            if (isLinked)
            {
                summary += $", {name}";
                break;
            }
        }
        summaryText.Value = Text.Escape(summary);
    }

    void ShowEntry(string key, string value, SaveTable type)
    {
        if (SpareRows.Count == 0)
        {
            for (int i = 0; i < RowsPerBatch; i++)
                SpareRows.Add(SaveDataRow.Create(Form, list.Transform, this));
        }
        SaveDataRow row = SpareRows[0];
        SpareRows.RemoveAt(0);
        ShownRows.Add(row);
        row.ShowEntry(key, value, type);
    }

    void ClearRows()
    {
        for (int i = ShownRows.Count - 1; i >= 0; i--)
        {
            ShownRows[i].GameObject.SetActive(false);
            SpareRows.Add(ShownRows[i]);
        }
        ShownRows.Clear();
    }

    public void OnRowEdited(SaveDataRow row) => LastEditedRow = row;

    /// <summary>Returns false if the text is not a valid value of the entry's type.</summary>
    public bool TryChangeEntry(SaveDataRow row, string? value) => draft.TryPut(row.Table, row.Key, value);

    /// <summary>
    /// Encodes the number in the selected row. The save data keeps important numbers as encoded texts.
    /// </summary>
    public void EncodeLastEdited()
    {
        if (LastEditedRow is not { GameObject.IsActive: true } row)
            return;
        if (!int.TryParse(row.ValueField.Value, CultureInfo.InvariantCulture, out int value))
            return;
        string code = ProtectedData.EncodeValue(value);
        row.ValueField.Value = code;
        row.DraftChange(code);
    }

    public void AddInteger() => AddEntry(SaveTable.Ints, "0");

    public void AddFraction() => AddEntry(SaveTable.Floats, "0");

    public void AddText() => AddEntry(SaveTable.Strings, "");

    void AddEntry(SaveTable type, string value)
    {
        string key = filterField.Value;
        if (key == "" || draft.Preview().Keys.Any(entry => entry.Key == key))
            return;
        draft.TryPut(type, key, value);
        ShowMatchingEntries();
    }

    void AskToSave()
    {
        if (draft.IsEmpty)
            ToastManager.Instance.Show("Nothing was changed");
        else
            AskInFront("Write these changes into the player's data?", SaveChanges);
    }

    public void SaveChanges()
    {
        SaveBackup.StoreBackup();
        draft.Apply(undo);
        SaveData.Save();
    }

    /// <summary>Reverts all edits since the window was opened, saved or not.</summary>
    public void UndoAll()
    {
        draft.Clear();
        if (!undo.IsEmpty)
        {
            undo.Apply(new SaveDataDraft());
            SaveData.Save();
        }
        ShowMatchingEntries();
    }
}
