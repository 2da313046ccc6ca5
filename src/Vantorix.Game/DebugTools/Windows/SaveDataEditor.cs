using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Finds entries of the save data by part of their key, to change, add or remove them. Nothing is written before the
/// user confirms Save, and everything can be undone.
/// </summary>
sealed class SaveDataEditor : DevWindow
{
    const int RowsPerBatch = 10;

    /// <summary>Distance between two rows at the top of the window.</summary>
    const float RowDistance = 48;

    const float ButtonGap = 4;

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

    /// <summary>Edits that are not saved yet.</summary>
    readonly SaveDataDraft draft = new();

    /// <summary>What the saved entries contained before. It is a draft, too: to undo everything, apply it.</summary>
    readonly SaveDataDraft originals = new();

    public readonly List<SaveDataRow> ShownRows = [];
    public readonly List<SaveDataRow> SpareRows = [];

    public SaveDataRow? LastEditedRow;

    static SaveData Data => SaveData.OpenStore!;

    protected override string Title => "Player's data";

    protected override void Build(Transform sheet)
    {
        float y = Top - 52;
        AddFilter(sheet, y);
        AddButtons(
            sheet,
            y - RowDistance,
            ("Add a number", AddInteger),
            ("Add a fraction", AddFraction),
            ("Add a text", AddText)
        );
        AddButtons(
            sheet,
            y - 2 * RowDistance,
            ("Encode the last", EncodeLastEdited),
            ("Undo all", UndoAll),
            ("Save", AskToSave)
        );
        float summaryY = y - 3 * RowDistance + 4;
        summaryText = Form.AddText(sheet, "", new Vector2(0, summaryY), new Vector2(Form.Width, Form.RowHeight));
        float top = summaryY - 26;
        float bottom = -Height / 2 + 10;
        list = DevForm.AddScrollList(sheet, new Vector2(0, (top + bottom) / 2), new Vector2(Form.Width, top - bottom));
    }

    void AddFilter(Transform sheet, float y)
    {
        const float LabelWidth = 180;
        const float Gap = 6;
        Vector2 labelSize = new(LabelWidth, Form.RowHeight);
        Vector2 fieldSize = new(Form.Width - LabelWidth - Gap, Form.RowHeight);
        Form.AddText(sheet, "Key contains", new Vector2((labelSize.X - Form.Width) / 2, y), labelSize);
        filterField = Form.AddInputField(sheet, new Vector2((Form.Width - fieldSize.X) / 2, y), fieldSize);
        filterField.EditingEnded.Add(_ => ShowMatchingEntries());
    }

    /// <summary>Adds three buttons side by side.</summary>
    static void AddButtons(Transform sheet, float y, params (string Name, Action OnClick)[] buttons)
    {
        Vector2 size = new((Form.Width - 2 * ButtonGap) / 3, Form.RowHeight);
        for (int i = 0; i < buttons.Length; i++)
        {
            float x = (i - 1) * (size.X + ButtonGap);
            Form.AddButton(sheet, buttons[i].Name, new Vector2(x, y), size, buttons[i].OnClick);
        }
    }

    /// <summary>Starts with an empty list. Rows appear with the first search.</summary>
    protected override void OnOpen()
    {
        draft.Clear();
        originals.Clear();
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
        Dictionary<(SaveTable Table, string Key), string> entries = draft.Preview();
        IEnumerable<(SaveTable Table, string Key)> matches = entries
            .Keys.Where(entry => entry.Key.Contains(partOfKey, StringComparison.OrdinalIgnoreCase))
            .OrderBy(static entry => entry.Key, StringComparer.Ordinal);
        foreach ((SaveTable table, string key) in matches)
            ShowEntry(key, entries[(table, key)], table);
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

    void ShowEntry(string key, string value, SaveTable table)
    {
        if (SpareRows.Count == 0)
        {
            for (int i = 0; i < RowsPerBatch; i++)
                SpareRows.Add(SaveDataRow.Create(Form, list.Transform, this));
        }
        SaveDataRow row = SpareRows[0];
        SpareRows.RemoveAt(0);
        ShownRows.Add(row);
        row.ShowEntry(key, value, table);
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

    /// <summary>Adds an edit to the draft. Returns false if the entry cannot have this value.</summary>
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

    void AddEntry(SaveTable table, string value)
    {
        string key = filterField.Value;
        if (key == "" || draft.Preview().Keys.Any(entry => entry.Key == key))
            return;
        draft.TryPut(table, key, value);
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
        draft.Apply(originals);
        SaveData.Save();
    }

    /// <summary>Reverts all edits since the window was opened, saved or not.</summary>
    public void UndoAll()
    {
        draft.Clear();
        if (!originals.IsEmpty)
        {
            originals.Apply();
            SaveData.Save();
        }
        ShowMatchingEntries();
    }
}
