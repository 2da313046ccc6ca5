/*
 * Checks that SavedValues keeps the player's progress when its files are damaged, locked, blocked
 * or read by other programs. The class under test is static, so each test first moves it to a new
 * folder from TestProfile. Setting SavedValues.Folder loads from the disk again, as a new start of
 * the game would. ProfileLock is tested here too, because it guards the same folder.
 */
namespace Vantorix.Tests;

public class SavedValuesTests
{
    [Fact]
    public void Broken_preferences_file_is_kept_as_a_copy_and_the_game_goes_on()
    {
        string folder = TestProfile.CreateFolder();
        SavedValues.SetString("name", "Ada");
        SavedValues.SetFloat("volume", 0.1f);
        SavedValues.Save();
        // After a first save the folder holds a single file; an earlier save only appears with the
        // second one.
        string file = Assert.Single(Directory.GetFiles(folder));
        SavedValues.Folder = folder;
        Assert.Equal(("Ada", 0.1f), (SavedValues.GetString("name"), SavedValues.GetFloat("volume")));

        // Cutting off the last 50 characters imitates a write that was interrupted.
        string half = File.ReadAllText(file)[..^50];
        File.WriteAllText(file, half);
        SavedValues.Folder = folder;
        Assert.False(SavedValues.Has("name"));
        SavedValues.SetInt("level", 2);
        SavedValues.Save();
        // The broken text must survive the new save as the only other file in the folder, so that
        // it can still be examined.
        Assert.Equal(half, File.ReadAllText(Assert.Single(Directory.GetFiles(folder), f => f != file)));
        SavedValues.Folder = folder;
        Assert.Equal(2, SavedValues.GetInt("level"));
    }

    [Theory]
    [InlineData("a value changed", 14)]
    [InlineData("no text any more", 0)]
    public void Damaged_preferences_file_loses_only_the_latest_save(string what, int place)
    {
        string folder = TestProfile.CreateFolder();
        foreach (int level in (int[])[1234, 5678])
        {
            SavedValues.SetInt("level", level);
            SavedValues.Save();
        }
        string file = Path.Combine(folder, "preferences.json");
        byte[] text = File.ReadAllBytes(file);
        // Changes the lowest bit of one byte. The length stays the same, so a check of the size
        // alone would miss it.
        text[place] ^= 1;
        File.WriteAllBytes(file, text);
        SavedValues.Folder = folder;
        Assert.True(SavedValues.GetInt("level") == 1234, what);
        Assert.Equal(SaveReadResult.PreviousSave, SavedValues.ReadResult);

        // Load again, as if the game had been killed before the next save.
        SavedValues.Folder = folder;
        // Loading must not use up the earlier save: a second load without a save in between gives
        // the same value and the same result.
        Assert.Equal((1234, SaveReadResult.PreviousSave), (SavedValues.GetInt("level"), SavedValues.ReadResult));
        SavedValues.Save();
        SavedValues.Folder = folder;
        Assert.Equal((1234, SaveReadResult.Intact), (SavedValues.GetInt("level"), SavedValues.ReadResult));
    }

    [Fact]
    public void Game_goes_on_if_the_preferences_cannot_be_written_and_the_next_save_tries_again()
    {
        string folder = TestProfile.CreateFolder();
        // This only works while the folder is empty, so it has to come before anything is saved.
        Directory.Delete(folder);
        File.WriteAllText(folder, "a file in the folder's place");
        SavedValues.SetInt("level", 3);
        SavedValues.Save();
        // The value stays usable in memory although it could not be written.
        Assert.Equal((3, true), (SavedValues.GetInt("level"), SavedValues.CannotSave));
        Assert.True(ProfileLock.TryAcquire(folder));

        File.Delete(folder);
        // No value has been set since the failed save, so that save must not have marked the
        // values as written. The folder is missing as well and has to be created again.
        SavedValues.Save();
        SavedValues.Folder = folder;
        Assert.Equal(3, SavedValues.GetInt("level"));
    }

    /// <summary>Virus scanners read files like this, and Windows cannot rename a file while it is being read.</summary>
    [Fact]
    public void Preferences_are_saved_although_another_program_reads_the_file_for_a_moment()
    {
        string folder = TestProfile.CreateFolder();
        SavedValues.SetInt("level", 1);
        SavedValues.Save();
        // While this reader is open, Windows refuses to replace the file. Save has to outlast the
        // 100 ms until the timer closes it.
        FileStream reader = File.OpenRead(Path.Combine(folder, "preferences.json"));
        using Timer hasRead = new(_ => reader.Dispose(), null, 100, Timeout.Infinite);
        SavedValues.SetInt("level", 2);
        SavedValues.Save();
        Assert.False(SavedValues.CannotSave);
        SavedValues.Folder = folder;
        Assert.Equal((2, SaveReadResult.Intact), (SavedValues.GetInt("level"), SavedValues.ReadResult));
    }

    /// <summary>
    /// Backup programs lock files like this. Treated as a new player, the owner would soon overwrite all progress.
    /// </summary>
    [Fact]
    public void Progress_and_identity_are_kept_while_another_program_locks_the_files_for_a_moment()
    {
        string folder = TestProfile.CreateFolder();
        // Remembered before the second CreateFolder call, which brings a different identity.
        string who = CurrentPlayer.DeviceId;
        SavedValues.SetInt("level", 7);
        SavedValues.Save();
        TestProfile.CreateFolder();
        Assert.NotEqual(who, CurrentPlayer.DeviceId);
        static FileStream Hold(string file) => new(file, FileMode.Open, FileAccess.Read, FileShare.None);
        FileStream save = Hold(Path.Combine(folder, "preferences.json"));
        FileStream device = Hold(folder + ".device");
        using Timer first = new(_ => save.Dispose(), null, 100, Timeout.Infinite),
            second = new(_ => device.Dispose(), null, 300, Timeout.Infinite);
        // Starts loading while both files are still held. Giving up at once would look like a new
        // player with no progress.
        SavedValues.Folder = folder;
        Assert.Equal(
            (7, SaveReadResult.Intact, who),
            (SavedValues.GetInt("level"), SavedValues.ReadResult, CurrentPlayer.DeviceId)
        );
    }

    /// <summary>The files contain the secret that identifies the player to the server.</summary>
    [Fact]
    public void Preferences_files_are_accessible_only_to_their_owner()
    {
        string folder = TestProfile.CreateFolder();
        // Saves twice so that the file of the previous save exists and is checked as well.
        foreach (int level in (int[])[1, 2])
        {
            SavedValues.SetInt("level", level);
            SavedValues.Save();
        }
        Assert.All(
            Directory.GetFiles(folder),
            static file =>
                Assert.True(
                    OperatingSystem.IsWindows()
                        || File.GetUnixFileMode(file) == (UnixFileMode.UserRead | UnixFileMode.UserWrite),
                    file
                )
        );
    }

    [Fact]
    public void Second_game_with_the_same_profile_is_detected()
    {
        string folder = TestProfile.CreateFolder();
        Assert.True(ProfileLock.TryAcquire(folder));
        Assert.False(ProfileLock.TryAcquire(folder));
        // Release makes the folder available again within the same process, and the last call
        // leaves no lock behind.
        ProfileLock.Release();
        Assert.True(ProfileLock.TryAcquire(folder));
        ProfileLock.Release();
    }
}
