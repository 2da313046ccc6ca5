/*
 * Shows the entries whose key contains the filter text as rows, and collects edits in a draft
 * until the user confirms Save. Build creates the filter, the summary and the list, so it must run
 * before Search or RenderFields. RenderFields rebuilds the rows from the draft's preview. A row
 * hands its text back through Change and then becomes ifSelected, which OnClickEncode works on.
 * OnClickSave applies the draft and passes undo along, and Undo applies undo in turn.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Finds entries of the save data by part of their key, to change, add or remove them. Nothing is written before the
/// user confirms Save, and everything can be undone.
/// </summary>
sealed class MGDataEditor : DevWindow
{
    const int Batch = 10;
    /// <summary>
    /// The order counts, because the summary names only the first key that has a text. Each key
    /// must end in two characters that can be cut off: "Googleid" is shown as "Google".
    /// </summary>
    static readonly string[] AccountKeys = ["Facebookid", "Googleid", "GameCenterid", "Appleid"];

    VerticalLayout list = null!;
    InputField ifFilter = null!;
    Text owner = null!;
    readonly DataDraft draft = new();
    readonly DataDraft undo = new();

    /// <summary>
    /// Rows on display. A row is either here or in availFields: RenderField moves it here and Clear
    /// moves it back.
    /// </summary>
    public readonly List<MGDataEditorField> fields = [];
    public readonly List<MGDataEditorField> availFields = [];

    /// <summary>The row last edited.</summary>
    public MGDataEditorField? ifSelected;

    static MGEncryptedData Data => MGEncryptedData.encData!;

    protected override string Title => "Player's data";

    protected override void Build(Transform sheet)
    {
        float y = Top - 52;
        // Three buttons and two gaps of 4 fill the width. At a width of 308 each button is 100
        // wide, and the centres lie at -104, 0 and 104.
        float buttonWidth = (Form.Width - 8) / 3;
        Form.AddText(sheet, "Key contains", new Vector2(-Form.Width / 2 + 90, y), new Vector2(180, Form.RowHeight));
        ifFilter = Form.AddInputField(sheet, new Vector2(92, y), new Vector2(Form.Width - 186, Form.RowHeight));
        ifFilter.OnEndEdit.Add(_ => RenderFields());
        (string Name, Action OnClick)[][] buttons =
        [
            [("Add a number", OnAddInt), ("Add a fraction", OnAddFloat), ("Add a text", OnAddString)],
            [("Encode the last", OnClickEncode), ("Undo all", Undo), ("Save", AskToSave)],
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
        owner = Form.AddText(sheet, "", new Vector2(0, y - 44), new Vector2(Form.Width, Form.RowHeight));
        float bottom = -Height / 2 + 10;
        float top = y - 70;
        list = DevForm.AddList(sheet, new Vector2(0, (top + bottom) / 2), new Vector2(Form.Width, top - bottom));
    }

    /// <summary>Starts with an empty list. Rows appear with the first search.</summary>
    protected override void OnOpen()
    {
        // Both drafts start empty, so Undo reaches back no further than this opening.
        draft.Clear();
        undo.Clear();
        Clear();
    }

    public override void Close()
    {
        if (draft.IsEmpty)
            base.Close();
        else
            Ask("Close without saving these changes?", base.Close);
    }

    public void Search(string partOfKey)
    {
        ifFilter.SetQuietly(partOfKey);
        RenderFields();
    }

    public void RenderFields()
    {
        Clear();
        string partOfKey = ifFilter.Value;
        // An empty filter matches every key. Matching ignores case but sorting does not: "Zeta"
        // comes before "alpha".
        foreach (
            ((FieldType type, string key), string value) in draft
                .Preview()
                .Where(entry => entry.Key.Key.Contains(partOfKey, StringComparison.OrdinalIgnoreCase))
                .OrderBy(static entry => entry.Key.Key, StringComparer.Ordinal)
        )
            RenderField(key, value, type);
        // The id and the account come from Data, not from the preview, so unsaved edits of them do
        // not show here.
        string summary = $"{fields.Count} entries of {Data.strings.GetValueOrDefault(CurrentPlayer.IdKey)}";
        string? accountKey = Array.Find(
            AccountKeys,
            static key => !string.IsNullOrEmpty(Data.strings.GetValueOrDefault(key))
        );
        if (accountKey != null)
            summary += $", {accountKey[..^"id".Length]}";
        owner.Value = Text.Escape(summary);
    }

    void RenderField(string key, string value, FieldType type)
    {
        // Rows are made ten at a time and then reused. In a new window, 23 matches make 30 rows
        // and leave 7 spare.
        if (availFields.Count == 0)
        {
            for (int i = 0; i < Batch; i++)
                availFields.Add(MGDataEditorField.Make(Form, list.Transform, this));
        }
        MGDataEditorField row = availFields[0];
        availFields.RemoveAt(0);
        fields.Add(row);
        row.Show(key, value, type);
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

    /// <summary>
    /// A row calls this after each finished edit, even if its value was refused.
    /// </summary>
    public void OnFieldEditEnd(MGDataEditorField row) => ifSelected = row;

    /// <summary>Returns false if the text is not a valid value of the entry's type.</summary>
    public bool Change(MGDataEditorField row, string? value) => draft.Put(row.type, row.Key, value);

    /// <summary>
    /// Encodes the number in the selected row. The save data keeps important numbers as encoded texts.
    /// </summary>
    public void OnClickEncode()
    {
        // Nothing happens unless the row is still on display and its text is a whole number.
        if (
            ifSelected is { GameObject.Active: true } row
            && int.TryParse(row.inputField.Value, CultureInfo.InvariantCulture, out int value)
        )
        {
            string code = DecodeData.EncodeValue(value);
            row.inputField.Value = code;
            row.Save(code);
        }
    }

    public void OnAddInt() => Add(FieldType.ints, "0");

    public void OnAddFloat() => Add(FieldType.floats, "0");

    public void OnAddString() => Add(FieldType.strings, "");

    void Add(FieldType type, string value)
    {
        // The filter text becomes the new key. It must not exist in any table, whatever the type:
        // a number "gold" also blocks a text "gold". The comparison is exact, so "Gold" could
        // still be added.
        string key = ifFilter.Value;
        if (key == "" || draft.Preview().Keys.Any(entry => entry.Key == key))
            return;
        draft.Put(type, key, value);
        RenderFields();
    }

    void AskToSave()
    {
        if (draft.IsEmpty)
            ToastManager.instance.Show("Nothing was changed");
        else
            Ask("Write these changes into the player's data?", OnClickSave);
    }

    public void OnClickSave()
    {
        // Keep runs while the edits are still only in the draft. Apply must come before Save, or
        // the file would be written without them. This is the only call through which undo can
        // gain entries.
        SaveBackup.Keep();
        draft.Apply(undo);
        MGEncryptedData.Save(false);
    }

    /// <summary>Reverts all edits since the window was opened, saved or not.</summary>
    public void Undo()
    {
        draft.Clear();
        // If nothing was saved since the window was opened, dropping the draft is enough and no
        // write is needed.
        if (!undo.IsEmpty)
        {
            undo.Apply(new DataDraft());
            MGEncryptedData.Save(false);
        }
        RenderFields();
    }
}
