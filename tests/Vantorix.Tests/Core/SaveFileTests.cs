using System.Text.Json.Nodes;

namespace Vantorix.Tests;

public class SaveFileTests
{
    public SaveFileTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        RunFrames(1);
    }

    static void RunFrames(int frames)
    {
        for (int i = 0; i < frames; i++)
            World.Tick();
    }

    static string Blob => Prefs.GetString(MGEncryptedData.CRYPTO_DATA_KEY);

    [Fact]
    public void Values_of_all_types_are_restored_after_a_restart()
    {
        MGEncryptedData.SetInt("int", -7);
        MGEncryptedData.SetFloat("float", 0.1f);
        MGEncryptedData.SetString("text", "Zażółć 漢字 \"\n");
        MGEncryptedData.SetDouble("double", Math.PI);
        MGEncryptedData.SetBool("bool", true);
        DecodeData.Set(SaveKeys.GOLD, 2_000_000_000);
        RunFrames(1);
        TestProfile.Restart();
        Assert.Equal(
            (-7, 0.1f, "Zażółć 漢字 \"\n", Math.PI, true, 2_000_000_000),
            (
                MGEncryptedData.GetInt("int"),
                MGEncryptedData.GetFloat("float"),
                MGEncryptedData.GetString("text"),
                MGEncryptedData.GetDouble("double"),
                MGEncryptedData.GetBool("bool"),
                DecodeData.Get(SaveKeys.GOLD)
            )
        );
    }

    [Fact]
    public void Decrypted_save_consists_of_six_random_digits_and_three_tables()
    {
        MGEncryptedData.GetInt("asked for only", 5);
        MGEncryptedData.Save(false);
        RunFrames(1);
        string first = Blob;
        string plain = MGCryptography.Decrypt(first)!;
        Assert.InRange(int.Parse(plain[..6]), 100000, 999998);
        JsonObject store = JsonNode.Parse(plain[6..])!.AsObject();
        Assert.Equal(["floats", "ints", "strings"], store.Select(m => m.Key));
        Assert.Equal(5, (int)store["ints"]!["asked for only"]!);
        MGEncryptedData.Save(false);
        RunFrames(1);
        Assert.NotEqual(first, Blob);
    }

    [Fact]
    public void Many_saves_cause_one_write_at_once_and_one_more_a_second_later()
    {
        RunFrames(130);
        List<string> written = [];
        for (int frame = 0; frame < 80; frame++)
        {
            for (int i = 0; frame == 0 && i < 10; i++)
                MGEncryptedData.SetInt("n", i);
            string before = Blob;
            World.Tick();
            if (Blob != before)
                written.Add($"{(frame + 1) / 60} s");
        }
        Assert.Equal(["0 s", "1 s"], written);
    }

    [Fact]
    public void Save_is_not_written_during_a_battle_but_is_written_when_the_game_quits()
    {
        string before = Blob;
        new GameObject("Battle").Add<UIGameplay>().Enabled = false;
        GameManager.state = GameManager.State.Playing;
        try
        {
            DecodeData.Set(SaveKeys.CRYSTAl, 12);
            RunFrames(2);
            Assert.Equal(before, Blob);
            World.Quit();
        }
        finally
        {
            GameManager.state = GameManager.State.StartGame;
        }
        TestProfile.Restart();
        Assert.Equal(12, DecodeData.Get(SaveKeys.CRYSTAl));
    }

    [Fact]
    public void Changes_made_while_the_game_is_paused_are_saved_during_the_pause()
    {
        MGEncryptedData.Save(false);
        TimeScale.Request("test", 0);
        MGEncryptedData.SetInt("sound", 1);
        RunFrames(70);
        TestProfile.Restart();
        Assert.Equal(1, MGEncryptedData.GetInt("sound"));
    }

    [Theory]
    [InlineData("damaged")]
    [InlineData("not a store")]
    public void Unreadable_save_is_kept_as_a_copy(string how)
    {
        string lost =
            how == "damaged" ? "!" + new string('x', 200) : MGCryptography.Encrypt("123456" + new string('{', 200));
        Prefs.SetString(MGEncryptedData.CRYPTO_DATA_KEY, lost);
        Prefs.Save();
        TestProfile.Restart();
        MGEncryptedData.SetInt("new", 1);
        RunFrames(1);
        TestProfile.Restart();
        Assert.Equal((1, lost), (MGEncryptedData.GetInt("new"), Prefs.GetString("encData3Unreadable1")));
    }

    /// <summary>The preferences file is valid, but the encrypted save in it is not.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    [InlineData(200)]
    public void Damaged_save_is_restored_from_the_previous_preferences_file(int length)
    {
        MGEncryptedData.SetInt("won", 5);
        MGEncryptedData.WriteBeforeQuit();
        World.Reset();
        string folder = Prefs.Folder;
        string file = Path.Combine(folder, "preferences.json");
        File.Copy(file, Path.Combine(folder, "preferences.earlier.json"), overwrite: true);
        File.WriteAllText(file, $$"""{ "encData3": "{{new string('!', length)}}" }""");
        // Start twice, as if the first start had been killed at once.
        for (int start = 0; start < 2; start++)
        {
            TestProfile.Restart();
            Assert.Equal((5, PrefsReadResult.Earlier), (MGEncryptedData.GetInt("won"), MGEncryptedData.LoadResult));
        }
    }

    [Fact]
    public void Save_that_was_reset_on_purpose_is_not_restored_from_the_previous_preferences_file()
    {
        MGEncryptedData.SetInt("won", 5);
        MGEncryptedData.WriteBeforeQuit();
        MGEncryptedData.ResetToEncrypt();
        TestProfile.Restart();
        Assert.Equal(0, MGEncryptedData.GetInt("won"));
    }

    [Fact]
    public void Encoded_values_keep_their_full_range_and_negative_ones_are_read_as_zero()
    {
        foreach (int value in (int[])[0, 1, 306_783_378, 306_783_379, int.MaxValue])
            Assert.Equal(value, DecodeData.DecodeValue(DecodeData.EncodeValue(value)));
        DecodeData.Set("LevelDC", -5);
        Assert.Equal(0, DecodeData.Get("LevelDC", 3));
        MGEncryptedData.SetString("LevelDC", "no digits");
        Assert.Equal(3, DecodeData.Get("LevelDC", 3));
        MGEncryptedData.DeleteKey("LevelDC");
        Assert.Equal((4, ""), (DecodeData.Get("LevelDC", 4), MGEncryptedData.GetString("LevelDC")));
    }

    [Fact]
    public void Changing_the_crystals_also_updates_the_stored_copy_of_the_server_value()
    {
        ProfileCacheConfig config = UpdateProfileBehaviour.config;
        DecodeData.Set(SaveKeys.CRYSTAl, 100);
        config.sOW = true;
        config.sHW = false;
        try
        {
            DecodeData.Set(SaveKeys.CRYSTAl, 40);
            Assert.Equal(
                (40, 40),
                (DecodeData.Get(SaveKeys.CRYSTAl), DecodeData.Get(DecodeData.PFON + SaveKeys.CRYSTAl))
            );
            DecodeData.Set(SaveKeys.CRYSTAl, 120);
            Assert.Equal((120, 120), (DecodeData.Get(SaveKeys.CRYSTAl), DecodeData.Profile_Get(SaveKeys.CRYSTAl, 1)));
        }
        finally
        {
            config.sOW = false;
            config.sHW = true;
        }
    }
}
