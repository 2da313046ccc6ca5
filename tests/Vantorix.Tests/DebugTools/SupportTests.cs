namespace Vantorix.Tests;

public class SupportTests
{
    public SupportTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        Input.Backend = null;
    }

    [Fact]
    public void Save_data_sent_by_a_player_can_be_decompressed_and_its_log_extracted()
    {
        DecodeData.Set(SaveKeys.LEVEL, 5);
        UpdateProfileBehaviour.instance.OnClaimGiftCode("A \"B\" \\ C", "token");
        World.Tick();
        UpdateProfileMessage told = UpdateProfileBehaviour.instance.Unsent.Single();
        string stored = Input.Clipboard = MGEncryptedData.GetDataString();
        MGSupportTest.Compress();
        Input.Clipboard += "\nsent from my desk\nthanks!";
        MGSupportTest.Decompress();
        Assert.Equal(stored, Input.Clipboard);
        MGSupportTest.ExtractUPC();
        Assert.Equal(
            (told.m, told.v),
            System
                .Text.Json.JsonSerializer.Deserialize<UpdateProfileMessage[]>(Input.Clipboard)!
                .Select(static line => (line.m, line.v))
                .Single()
        );
        Assert.Contains("{\\\"", Input.Clipboard);
        MGSupportTest.ExtractT();
        Assert.Contains($"\"t\":\"{DateTime.UnixEpoch.AddMilliseconds(told.t):MM'/'dd'/'yyyy}", Input.Clipboard);

        Input.Clipboard = "{\"a\":[{\"t\":1000,\"T\":5,\"v\":{\"t\":\"x\"}}]}";
        MGSupportTest.ExtractT();
        Assert.Equal("{\"a\":[{\"t\":\"01/01/1970 12:00:01.000\",\"T\":5,\"v\":{\"t\":\"x\"}}]}", Input.Clipboard);
        MGSupportTest.Decompress();
        Assert.StartsWith("{\"a\"", Input.Clipboard);
    }

    [Fact]
    public void Support_menu_opens_when_its_code_is_tapped_without_a_long_pause()
    {
        UISetting.Instance.Show();
        MGSecretManager menu = GameObject.FindFirst<MGSecretManager>()!;
        string code = SupportSettings.Current.Code;
        Assert.Matches("^[0-9]{14}$", code);
        Tap(code[..7], 0.1f);
        Tap("", 2.1f);
        Tap(code[7..], 0.1f);
        Assert.False(menu.isShown);
        Tap("", 2.1f);
        Tap(code, 1.5f);
        Assert.True(menu.isShown);

        void Tap(string digits, float pause)
        {
            foreach (char digit in digits.DefaultIfEmpty('-'))
            {
                if (digit != '-')
                    menu.OnTouchSensor(digit - '0');
                for (int i = 0; i < pause * 60; i++)
                    World.Tick();
            }
        }
    }

    [Fact]
    public void Replaced_save_and_current_save_can_be_swapped_back_and_forth()
    {
        DecodeData.Set(SaveKeys.LEVEL, 30);
        SaveBackup.Keep();
        MGEncryptedData.DeleteAll(false);
        Assert.Equal(0, DecodeData.Get(SaveKeys.LEVEL));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, DecodeData.Get(SaveKeys.LEVEL));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(0, DecodeData.Get(SaveKeys.LEVEL));
    }

    [Fact]
    public void Unreadable_pasted_save_changes_neither_the_current_save_nor_the_backup()
    {
        DecodeData.Set(SaveKeys.LEVEL, 30);
        Assert.True(SaveBackup.Replace("{}"));
        Assert.False(SaveBackup.Replace("no data"));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, DecodeData.Get(SaveKeys.LEVEL));
    }

    /// <summary>Declining a new device id must not overwrite the backup with the current save.</summary>
    [Fact]
    public void Backup_is_replaced_only_when_a_new_game_actually_begins()
    {
        DecodeData.Set(SaveKeys.LEVEL, 30);
        SyncGameManager.CreateNewGame(null);
        new GameObject("Menu").Add<MGSecretManager>().OnClick_GenDeviceId();
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, DecodeData.Get(SaveKeys.LEVEL));
    }

    [Fact]
    public void Data_editor_finds_values_and_can_change_them_or_remove_them_or_undo_that()
    {
        MGEncryptedData.SetInt("BigGoldInt", 7);
        MGEncryptedData.SetFloat("goldPart", 1.5f);
        DecodeData.Set(SaveKeys.GOLD, 100);
        MGDataEditor editor = DevWindow.Open<MGDataEditor>();
        Assert.Empty(editor.fields);
        editor.Search("GOLD");
        Assert.Equal(
            ["BigGoldInt", "GoldDC", "goldPart"],
            editor.fields.Select(f => f.Key).Where(k => k is "BigGoldInt" or "GoldDC" or "goldPart")
        );
        Row("BigGoldInt").Save("");
        Row("goldPart").Save("2.25");
        Row("goldPart").Save("many");
        Row("GoldDC").inputField.Value = "5000";
        editor.ifSelected = Row("GoldDC");
        editor.OnClickEncode();
        Assert.Equal((7, 1.5f, 100), Stored());
        editor.OnClickSave();
        Assert.Equal((0, 2.25f, 5000), Stored());
        editor.Undo();
        Assert.Equal((7, 1.5f, 100), Stored());

        static (int, float, int) Stored() =>
            (
                MGEncryptedData.encData!.ints.GetValueOrDefault("BigGoldInt"),
                MGEncryptedData.GetFloat("goldPart"),
                DecodeData.Get(SaveKeys.GOLD)
            );
        MGDataEditorField Row(string key) => editor.fields.Find(f => f.Key == key)!;
    }

    /// <summary>The editor covers all other popups, so a question behind it could not be answered.</summary>
    [Fact]
    public void Question_of_the_data_editor_appears_in_front_of_it_and_Escape_answers_no()
    {
        MGEncryptedData.SetInt("BigGoldInt", 7);
        MGDataEditor editor = DevWindow.Open<MGDataEditor>();
        editor.Search("BigGold");
        editor.fields[0].Save("8");
        editor.Close();
        Assert.True(PopupManager.Instance.canvas.Order > editor.Get<Canvas>()!.Order);
        IBackStep back = editor;
        Assert.True(back.GoBack());
        Assert.False(DialogConfirm.Instance.IsShowed);
        Assert.True(editor.GameObject.Active);
        editor.Undo();
        Assert.True(back.GoBack());
        Assert.False(editor.GameObject.Active);
    }
}
