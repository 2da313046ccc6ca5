namespace Vantorix.Tests;

public class SupportTests
{
    public SupportTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        Input.Backend = null;
    }

    [Fact]
    public void A_players_text_becomes_readable_step_by_step()
    {
        DecodeData.Set(GAMESTATE.LEVEL, 5);
        UpdateProfileBehaviour.instance.OnClaimGiftCode("A \"B\" \\ C", "token");
        World.Tick();
        UpdateProfileMessage told = UpdateProfileBehaviour.instance.Unsent.Single();
        string stored = Input.Clipboard = MGEncryptedData.GetDataString();
        MGSupportTest.Compress();
        Input.Clipboard += "\nsent from my desk\nthanks!";
        MGSupportTest.Decompress();
        Assert.Equal(stored, Input.Clipboard);
        MGSupportTest.ExtractUPC();
        Assert.Equal((told.m, told.v), System.Text.Json.JsonSerializer.Deserialize<UpdateProfileMessage[]>(Input.Clipboard)!.Select(static line => (line.m, line.v)).Single());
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
    public void The_support_menu_opens_to_its_code_tapped_without_a_pause()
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
    public void A_replaced_game_can_be_brought_back_and_forth()
    {
        DecodeData.Set(GAMESTATE.LEVEL, 30);
        SaveBackup.Keep();
        MGEncryptedData.DeleteAll(false);
        Assert.Equal(0, DecodeData.Get(GAMESTATE.LEVEL));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, DecodeData.Get(GAMESTATE.LEVEL));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(0, DecodeData.Get(GAMESTATE.LEVEL));
    }

    [Fact]
    public void An_unreadable_paste_costs_neither_the_game_nor_the_way_back()
    {
        DecodeData.Set(GAMESTATE.LEVEL, 30);
        Assert.True(SaveBackup.Replace("{}"));
        Assert.False(SaveBackup.Replace("no data"));
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, DecodeData.Get(GAMESTATE.LEVEL));
    }

    /// <summary>Refusing a new id must not put the present game in the place of the earlier one.</summary>
    [Fact]
    public void Only_a_new_game_that_begins_replaces_the_earlier_one()
    {
        DecodeData.Set(GAMESTATE.LEVEL, 30);
        SyncGameManager.CreateNewGame(null);
        new GameObject("Menu").Add<MGSecretManager>().OnClick_GenDeviceId();
        Assert.True(SaveBackup.Restore());
        Assert.Equal(30, DecodeData.Get(GAMESTATE.LEVEL));
    }

    [Fact]
    public void The_data_editor_finds_changes_takes_out_and_undoes()
    {
        MGEncryptedData.SetInt("BigGoldInt", 7);
        MGEncryptedData.SetFloat("goldPart", 1.5f);
        DecodeData.Set(GAMESTATE.GOLD, 100);
        MGDataEditor editor = DevWindow.Open<MGDataEditor>();
        Assert.Empty(editor.fields);
        editor.Search("GOLD");
        Assert.Equal(["BigGoldInt", "GoldDC", "goldPart"], editor.fields.Select(f => f.Key).Where(k => k is "BigGoldInt" or "GoldDC" or "goldPart"));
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

        static (int, float, int) Stored() => (MGEncryptedData.encData!.ints.GetValueOrDefault("BigGoldInt"), MGEncryptedData.GetFloat("goldPart"), DecodeData.Get(GAMESTATE.GOLD));
        MGDataEditorField Row(string key) => editor.fields.Find(f => f.Key == key)!;
    }

    /// <summary>The sheet covers all other popups: a question below it would leave no way out.</summary>
    [Fact]
    public void The_data_editor_asks_in_front_of_its_sheet_and_Escape_answers_no()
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
