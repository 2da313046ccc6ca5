namespace Vantorix.Tests;

public class SupportTests : GameTest
{
    [Fact]
    public void Average_frame_rate_leaves_out_pauses()
    {
        FrameRateCounter counter = new GameObject("Counter").Add<FrameRateCounter>();
        GameSpeed.Request("test", 0);
        World.RunFrame();
        Thread.Sleep(1000);
        World.RunFrame();
        GameSpeed.Release("test");
        RunFrames(30);
        Assert.Equal(30, counter.FramesSinceReset);
        Assert.True(counter.AverageFrameRate > 30, $"{counter.AverageFrameRate} frames per second");
    }

    [Fact]
    public void Save_data_sent_by_a_player_can_be_decompressed_and_its_log_extracted()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        ProfileChangeLog.Instance.LogGiftCode("A \"B\" \\ C", "token");
        World.RunFrame();
        ProfileChange told = ProfileChangeLog.Instance.PendingChanges.Single();
        string stored = Input.Clipboard = SaveData.ToText();
        SupportDecoder.Compress();
        Input.Clipboard += "\nsent from my desk\nthanks!";
        SupportDecoder.Decompress();
        Assert.Equal(stored, Input.Clipboard);
        SupportDecoder.ExtractProfileLog();
        Assert.Equal(
            (told.Kind, told.DetailsJson),
            System
                .Text.Json.JsonSerializer.Deserialize<ProfileChange[]>(Input.Clipboard)!
                .Select(static line => (line.Kind, line.DetailsJson))
                .Single()
        );
        Assert.Contains("{\\\"", Input.Clipboard);
        SupportDecoder.ConvertTimestamps();
        Assert.Contains($"\"t\":\"{DateTime.UnixEpoch.AddMilliseconds(told.Time):MM'/'dd'/'yyyy}", Input.Clipboard);

        Input.Clipboard = "{\"a\":[{\"t\":1000,\"T\":5,\"v\":{\"t\":\"x\"}}]}";
        SupportDecoder.ConvertTimestamps();
        Assert.Equal("{\"a\":[{\"t\":\"01/01/1970 12:00:01.000\",\"T\":5,\"v\":{\"t\":\"x\"}}]}", Input.Clipboard);
        SupportDecoder.Decompress();
        Assert.StartsWith("{\"a\"", Input.Clipboard);
    }

    [Fact]
    public void Support_menu_opens_when_its_code_is_tapped_without_a_long_pause()
    {
        SettingsPopup.Instance.Show();
        SupportMenu menu = GameObject.FindFirst<SupportMenu>()!;
        string code = SupportSettings.Current.Code;
        Assert.Matches("^[0-9]{14}$", code);
        Tap(code[..7], 0.1f);
        Tap("", 2.1f);
        Tap(code[7..], 0.1f);
        Assert.False(menu.IsShown);
        Tap("", 2.1f);
        Tap(code, 1.5f);
        Assert.True(menu.IsShown);

        void Tap(string digits, float pause)
        {
            foreach (char digit in digits.DefaultIfEmpty('-'))
            {
                if (digit != '-')
                    menu.TypeDigit(digit - '0');
                for (int i = 0; i < pause * 60; i++)
                    World.RunFrame();
            }
        }
    }

    [Fact]
    public void Replaced_save_and_current_save_can_be_swapped_back_and_forth()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        SaveBackup.StoreBackup();
        SaveData.DeleteAll(false);
        Assert.Equal(0, ProtectedData.Get(SaveKeys.CampaignLevel));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, ProtectedData.Get(SaveKeys.CampaignLevel));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(0, ProtectedData.Get(SaveKeys.CampaignLevel));
    }

    [Fact]
    public void Unreadable_pasted_save_changes_neither_the_current_save_nor_the_backup()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        Assert.True(SaveBackup.Replace("{}"));
        Assert.False(SaveBackup.Replace("no data"));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, ProtectedData.Get(SaveKeys.CampaignLevel));
    }

    /// <summary>Declining a new device id must not overwrite the backup with the current save.</summary>
    [Fact]
    public void Backup_is_replaced_only_when_a_new_game_actually_begins()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        ProgressSync.StartNewGame(null);
        new GameObject("Menu").Add<SupportMenu>().ClickNewDeviceId();
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, ProtectedData.Get(SaveKeys.CampaignLevel));
    }

    [Fact]
    public void Data_editor_finds_values_and_can_change_them_or_remove_them_or_undo_that()
    {
        SaveData.SetInt("BigGoldInt", 7);
        SaveData.SetFloat("goldPart", 1.5f);
        ProtectedData.Set(SaveKeys.Gold, 100);
        SaveDataEditor editor = DevWindow.Open<SaveDataEditor>();
        Assert.Empty(editor.ShownRows);
        editor.Search("GOLD");
        Assert.Equal(
            ["BigGoldInt", "GoldDC", "goldPart"],
            editor.ShownRows.Select(f => f.Key).Where(k => k is "BigGoldInt" or "GoldDC" or "goldPart")
        );
        Row("BigGoldInt").DraftChange("");
        Row("goldPart").DraftChange("2.25");
        Row("goldPart").DraftChange("many");
        Row("GoldDC").ValueField.Value = "5000";
        editor.LastEditedRow = Row("GoldDC");
        editor.EncodeLastEdited();
        Assert.Equal((7, 1.5f, 100), Stored());
        editor.SaveChanges();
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
        editor.Close();
        Assert.True(PopupManager.Instance.Canvas.Order > editor.Get<Canvas>()!.Order);
        IBackStep back = editor;
        Assert.True(back.GoBack());
        Assert.False(ConfirmPopup.Instance.IsShown);
        Assert.True(editor.GameObject.IsActive);
        editor.UndoAll();
        Assert.True(back.GoBack());
        Assert.False(editor.GameObject.IsActive);
    }
}
