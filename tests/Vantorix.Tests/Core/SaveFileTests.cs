/*
 * Tests how the game's values reach the disk and come back. SaveData and ProtectedData share one
 * encrypted text, which SavedValues keeps under StoreKey in the preferences file. The tests change
 * values, let frames pass so that they are written, and call TestProfile.Restart to read them as a
 * new start would. Others spoil the text, the file or the folder in between and check what is
 * rescued.
 */
namespace Vantorix.Tests;

public class SaveFileTests : GameTest
{
    public SaveFileTests() => RunFrames(1);

    /// <summary>
    /// The stored text in its encrypted form. Comparing it before and after a frame shows whether a
    /// save took place.
    /// </summary>
    static string Blob => SavedValues.GetString(SaveData.StoreKey);

    [Fact]
    public void Values_of_all_types_are_restored_after_a_restart()
    {
        SaveData.SetInt("int", -7);
        SaveData.SetFloat("float", 0.1f);
        SaveData.SetString("text", "Zażółć 漢字 \"\n");
        SaveData.SetDouble("double", Math.PI);
        SaveData.SetBool("bool", true);
        // Close to the upper limit of an int, so an encoding that overflows would show here.
        ProtectedData.Set(SaveKeys.Gold, 2_000_000_000);
        // Changes are stored in a frame, not in the setters, so one has to pass before the
        // restart.
        RunFrames(1);
        TestProfile.Restart();
        Assert.Equal(
            (-7, 0.1f, "Zażółć 漢字 \"\n", Math.PI, true, 2_000_000_000),
            (
                SaveData.GetInt("int"),
                SaveData.GetFloat("float"),
                SaveData.GetString("text"),
                SaveData.GetDouble("double"),
                SaveData.GetBool("bool"),
                ProtectedData.Get(SaveKeys.Gold)
            )
        );
    }

    /// <summary>If the key, the cipher or the encoding of numbers changes, all players lose their progress.</summary>
    [Fact]
    public void Save_that_players_have_on_their_disks_can_be_read()
    {
        // A fixed text instead of one encrypted here: a change made alike to encryption and
        // decryption would pass a round trip but fail on this.
        SavedValues.SetString(
            SaveData.StoreKey,
            "EB4Xr3WfcScjm3KOx4/EoVjhObTdGs7TiIMY1GB4BRX/GWxOu9JcyJr3TilhcTSe4XexUd+A8iGcaONyInIlfysG"
                + "SHBA7V83tbl7hlpUJmvp8Cog+V9imnLMbTTi3+MW"
        );
        SavedValues.Save();
        TestProfile.Restart();
        Assert.Equal((4711, 1), (ProtectedData.Get(SaveKeys.Gold), SaveData.GetInt("SoundEnabled")));
    }

    [Fact]
    public void Many_saves_cause_one_write_at_once_and_one_more_a_second_later()
    {
        // More than two seconds at 60 frames each, so that no earlier write delays the first one
        // below.
        RunFrames(130);
        List<string> written = [];
        for (int frame = 0; frame < 80; frame++)
        {
            // All ten changes fall into the first frame.
            for (int i = 0; frame == 0 && i < 10; i++)
                SaveData.SetInt("n", i);
            string before = Blob;
            World.RunFrame();
            // Whole seconds by integer division: the first frame gives 1 / 60 = 0, and frames 59
            // to 79 give 1. A third write would add another entry.
            if (Blob != before)
                written.Add($"{(frame + 1) / 60} s");
        }
        Assert.Equal(["0 s", "1 s"], written);
    }

    [Fact]
    public void Failed_write_is_repeated_until_the_disk_works_again()
    {
        string folder = SavedValues.Folder;
        TestServer.RunUntil(static () => !SaveData.HasUnwrittenChanges);
        Directory.Delete(folder, recursive: true);
        // A file under the folder's name makes writing fail, since no folder can be created there.
        File.WriteAllText(folder, "a file in the folder's place");
        SaveData.SetInt("n", 7);
        TestServer.RunUntil(static () => SavedValues.CannotSave);
        // The message about the failure stores something, too. The game must try again without such a reason.
        Run(5);
        TestServer.RunUntil(static () => !SaveData.HasUnwrittenChanges);
        File.Delete(folder);
        // Long enough for the next attempt to come round without a new change to set it off.
        Run(35);
        TestServer.RunUntil(static () => !SavedValues.CannotSave);
        TestProfile.Restart();
        Assert.Equal(7, SaveData.GetInt("n"));
    }

    [Fact]
    public void Save_is_not_written_during_a_battle_but_is_written_when_the_game_quits()
    {
        string before = Blob;
        // The battle screen only has to exist; disabled, it does not run a battle of its own.
        new GameObject("Battle").Add<BattleScreen>().Enabled = false;
        BattleManager.State = BattleState.Playing;
        ProtectedData.Set(SaveKeys.Crystals, 12);
        RunFrames(2);
        Assert.Equal(before, Blob);
        // Quitting must write even though the battle still counts as being played.
        World.Quit();
        TestProfile.Restart();
        Assert.Equal(12, ProtectedData.Get(SaveKeys.Crystals));
    }

    [Fact]
    public void Changes_made_while_the_game_is_paused_are_saved_during_the_pause()
    {
        SaveData.Save();
        GameSpeed.Request("test", 0);
        SaveData.SetInt("sound", 1);
        // A little over a second of frames at game speed 0, so the delay between two writes must
        // not be counted in scaled time.
        RunFrames(70);
        TestProfile.Restart();
        Assert.Equal(1, SaveData.GetInt("sound"));
    }

    [Theory]
    [InlineData("damaged")]
    [InlineData("not a store")]
    public void Unreadable_save_is_kept_as_a_copy(string damage)
    {
        // The first text cannot be decrypted at all. The second decrypts without trouble, but what
        // comes out is not a store of values.
        string lost =
            damage == "damaged" ? "!" + new string('x', 200) : SaveEncryption.Encrypt("123456" + new string('{', 200));
        SavedValues.SetString(SaveData.StoreKey, lost);
        SavedValues.Save();
        TestProfile.Restart();
        // Saving something new replaces the unreadable text under its key; the copy has to outlast
        // that and a further restart.
        SaveData.SetInt("new", 1);
        RunFrames(1);
        TestProfile.Restart();
        Assert.Equal((1, lost), (SaveData.GetInt("new"), SavedValues.GetString("encData3Unreadable1")));
    }

    /// <summary>The preferences file is valid, but the encrypted save in it is not.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    [InlineData(200)]
    public void Damaged_save_is_restored_from_the_previous_preferences_file(int length)
    {
        SaveData.SetInt("won", 5);
        SaveData.WriteBeforeQuit();
        World.Reset();
        string folder = SavedValues.Folder;
        string file = Path.Combine(folder, "preferences.json");
        // The good save becomes the previous file before the current one is overwritten with a bad
        // save.
        File.Copy(file, Path.Combine(folder, "preferences.earlier.json"), overwrite: true);
        File.WriteAllText(file, $$"""{ "encData3": "{{new string('!', length)}}" }""");
        // Start twice, as if the first start had been killed at once.
        for (int start = 0; start < 2; start++)
        {
            TestProfile.Restart();
            // The second start must find the same value and report the same source, so the first
            // may not use up the previous file.
            Assert.Equal((5, SaveReadResult.PreviousSave), (SaveData.GetInt("won"), SaveData.LoadResult));
        }
    }

    [Fact]
    public void Save_that_was_reset_on_purpose_is_not_restored_from_the_previous_preferences_file()
    {
        SaveData.SetInt("won", 5);
        SaveData.WriteBeforeQuit();
        // The save just written may still lie in the previous file. An empty save made on purpose
        // must not be taken for a damaged one.
        SaveData.DeleteAndSaveAtOnce();
        TestProfile.Restart();
        Assert.Equal(0, SaveData.GetInt("won"));
    }

    [Fact]
    public void Encoded_values_keep_their_full_range_and_negative_ones_are_read_as_zero()
    {
        foreach (int value in (int[])[0, 1, 306_783_378, 306_783_379, int.MaxValue])
            Assert.Equal(value, ProtectedData.DecodeValue(ProtectedData.EncodeValue(value)));
        // A negative value is stored but read as 0, not as the default of 3. The default is for
        // text without digits or a missing key.
        ProtectedData.Set("LevelDC", -5);
        Assert.Equal(0, ProtectedData.Get("LevelDC", 3));
        // Both classes use the same key, so this overwrites the encoded number.
        SaveData.SetString("LevelDC", "no digits");
        Assert.Equal(3, ProtectedData.Get("LevelDC", 3));
        SaveData.DeleteKey("LevelDC");
        Assert.Equal((4, ""), (ProtectedData.Get("LevelDC", 4), SaveData.GetString("LevelDC")));
    }

    [Fact]
    public void Changing_the_crystals_also_updates_the_stored_copy_of_the_server_value()
    {
        PlayerRules config = OperatorRules.Current;
        // Set before the server may correct values, so the two steps below start from 100 and try
        // a decrease to 40 and an increase to 120.
        ProtectedData.Set(SaveKeys.Crystals, 100);
        config.CanServerCorrect = true;
        config.ShouldReplaceLocalValues = false;
        try
        {
            ProtectedData.Set(SaveKeys.Crystals, 40);
            Assert.Equal(
                (40, 40),
                (
                    ProtectedData.Get(SaveKeys.Crystals),
                    ProtectedData.Get(ProtectedData.ServerCopyPrefix + SaveKeys.Crystals)
                )
            );
            ProtectedData.Set(SaveKeys.Crystals, 120);
            Assert.Equal(
                (120, 120),
                (ProtectedData.Get(SaveKeys.Crystals), ProtectedData.GetServerCopyOrOwn(SaveKeys.Crystals))
            );
        }
        finally
        {
            // The rules are a shared object, so they are put back even if a check fails.
            config.CanServerCorrect = false;
            config.ShouldReplaceLocalValues = true;
        }
    }
}
