/*
 * Checks the save data editor: searching, drafting, saving, undoing and closing. Drafts stay in
 * the rows until SaveChanges writes them, and UndoAll brings back the earlier values even after
 * that.
 */
namespace Vantorix.Tests;

public class SaveDataEditorTests : GameTest
{
    [Fact]
    public void Data_editor_finds_values_and_can_change_them_or_remove_them_or_undo_that()
    {
        SaveData.SetInt("BigGoldInt", 7);
        SaveData.SetFloat("goldPart", 1.5f);
        ProtectedData.Set(SaveKeys.Gold, 100);
        SaveDataEditor editor = DevWindow.Open<SaveDataEditor>();
        // No rows are shown until something is searched for.
        Assert.Empty(editor.ShownRows);
        editor.Search("GOLD");
        Assert.Equal(
            ["BigGoldInt", "GoldDC", "goldPart"],
            editor.ShownRows.Select(f => f.Key).Where(k => k is "BigGoldInt" or "GoldDC" or "goldPart")
        );
        Row("BigGoldInt").DraftChange("");
        Row("goldPart").DraftChange("2.25");
        // Not a number, so the earlier draft of 2.25 stays in force.
        Row("goldPart").DraftChange("many");
        Row("GoldDC").ValueField.Value = "5000";
        editor.LastEditedRow = Row("GoldDC");
        // The gold value is stored in a protected form. This turns the plain 5000 typed into the
        // field into that form, so that ProtectedData can read it after saving.
        editor.EncodeLastEdited();
        Assert.Equal((7, 1.5f, 100), Stored());
        editor.SaveChanges();
        // The empty draft removed its key, which Stored reports as 0.
        Assert.Equal((0, 2.25f, 5000), Stored());
        editor.UndoAll();
        Assert.Equal((7, 1.5f, 100), Stored());

        static (int, float, int) Stored() =>
            (
                SaveData.OpenStore!.IntByKey.GetValueOrDefault("BigGoldInt"),
                SaveData.GetFloat("goldPart"),
                ProtectedData.Get(SaveKeys.Gold)
            );
        SaveDataRow Row(string key) => editor.ShownRows.Find(f => f.Key == key)!;
    }

    /// <summary>The editor covers all other popups, so a question behind it could not be answered.</summary>
    [Fact]
    public void Question_of_the_data_editor_appears_in_front_of_it_and_Escape_answers_no()
    {
        SaveData.SetInt("BigGoldInt", 7);
        SaveDataEditor editor = DevWindow.Open<SaveDataEditor>();
        editor.Search("BigGold");
        editor.ShownRows[0].DraftChange("8");
        // With a draft still unsaved, closing asks a question first.
        editor.Close();
        Assert.True(PopupManager.Instance.Canvas.Order > editor.Get<Canvas>()!.Order);
        IBackStep back = editor;
        // The first step back answers the question and leaves the editor open. After the undo
        // below there is nothing to ask, so the next step closes it.
        Assert.True(back.GoBack());
        Assert.False(ConfirmPopup.Instance.IsShown);
        Assert.True(editor.GameObject.IsActive);
        editor.UndoAll();
        Assert.True(back.GoBack());
        Assert.False(editor.GameObject.IsActive);
    }
}
