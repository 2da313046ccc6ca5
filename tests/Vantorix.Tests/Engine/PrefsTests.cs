/*
 * Checks that saved preferences survive damaged, locked or unwritable files. Each test starts with
 * a fresh profile from TestProfile and works on the static Prefs. Assigning Prefs.Folder reads the
 * files again, which stands for restarting the game, so values checked after it come from the disk
 * and not from memory.
 */
namespace Vantorix.Tests;

public class PrefsTests
{
    [Fact]
    public void Broken_preferences_file_is_kept_as_a_copy_and_the_game_goes_on()
    {
        string folder = TestProfile.CreatePlayer();
        Prefs.SetString("name", "Ada");
        Prefs.SetFloat("volume", 0.1f);
        Prefs.Save();
        string file = Assert.Single(Directory.GetFiles(folder));
        Prefs.Folder = folder;
        Assert.Equal(("Ada", 0.1f), (Prefs.GetString("name"), Prefs.GetFloat("volume")));

        // Only one save has been made, so there is no earlier one to fall back on and the values
        // are gone.
        string half = File.ReadAllText(file)[..^50];
        File.WriteAllText(file, half);
        Prefs.Folder = folder;
        Assert.False(Prefs.Has("name"));
        Prefs.SetInt("level", 2);
        Prefs.Save();
        // Exactly one other file may exist, and it must hold the broken text unchanged, even after
        // a new save.
        Assert.Equal(half, File.ReadAllText(Assert.Single(Directory.GetFiles(folder), f => f != file)));
        Prefs.Folder = folder;
        Assert.Equal(2, Prefs.GetInt("level"));
    }

    [Theory]
    [InlineData("a value changed", 14)]
    [InlineData("no text any more", 0)]
    public void Damaged_preferences_file_loses_only_the_latest_save(string what, int place)
    {
        string folder = TestProfile.CreatePlayer();
        // Two saves are needed: 5678 gets damaged and 1234 is the earlier save that must come
        // back.
        foreach (int level in (int[])[1234, 5678])
        {
            Prefs.SetInt("level", level);
            Prefs.Save();
        }
        string file = Path.Combine(folder, "preferences.json");
        byte[] text = File.ReadAllBytes(file);
        // Flips one bit, so the file keeps its length and only its content can give the damage
        // away.
        text[place] ^= 1;
        File.WriteAllBytes(file, text);
        Prefs.Folder = folder;
        Assert.True(Prefs.GetInt("level") == 1234, what);
        Assert.Equal(PrefsReadResult.Earlier, Prefs.ReadResult);

        // Load again, as if the game had been killed before the next save.
        Prefs.Folder = folder;
        Assert.Equal((1234, PrefsReadResult.Earlier), (Prefs.GetInt("level"), Prefs.ReadResult));
        // Saving the recovered values makes the main file sound again, so the next load no longer
        // reports an earlier save.
        Prefs.Save();
        Prefs.Folder = folder;
        Assert.Equal((1234, PrefsReadResult.Sound), (Prefs.GetInt("level"), Prefs.ReadResult));
    }

    [Fact]
    public void Game_goes_on_if_the_preferences_cannot_be_written()
    {
        string folder = TestProfile.CreatePlayer();
        Directory.CreateDirectory(Path.GetDirectoryName(folder)!);
        // With a file at this path, no folder can be created there and nothing can be written
        // inside it.
        File.WriteAllText(folder, "a file in the folder's place");
        Prefs.SetInt("level", 3);
        Prefs.Save();
        Assert.Equal((3, true), (Prefs.GetInt("level"), Prefs.CannotSave));
        // A profile that cannot be written must not be mistaken for one that another game is
        // using.
        Assert.True(ProfileLock.TryTake(folder));
    }

    /// <summary>Virus scanners read files like this, and Windows cannot rename a file while it is being read.</summary>
    [Fact]
    public void Preferences_are_saved_although_another_program_reads_the_file_for_a_moment()
    {
        string folder = TestProfile.CreatePlayer();
        Prefs.SetInt("level", 1);
        Prefs.Save();
        // OpenRead lets others read but not write. The timer closes the file after 100 ms, so Save
        // has to keep trying for at least that long where the open file blocks it.
        FileStream reader = File.OpenRead(Path.Combine(folder, "preferences.json"));
        using Timer hasRead = new(_ => reader.Dispose(), null, 100, Timeout.Infinite);
        Prefs.SetInt("level", 2);
        Prefs.Save();
        Assert.False(Prefs.CannotSave);
        Prefs.Folder = folder;
        Assert.Equal((2, PrefsReadResult.Sound), (Prefs.GetInt("level"), Prefs.ReadResult));
    }

    /// <summary>
    /// Backup programs lock files like this. Treated as a new player, the owner would soon overwrite all progress.
    /// </summary>
    [Fact]
    public void Progress_and_identity_are_kept_while_another_program_locks_the_files_for_a_moment()
    {
        string folder = TestProfile.CreatePlayer();
        string who = CurrentPlayer.DeviceId;
        Prefs.SetInt("level", 7);
        Prefs.Save();
        // Switches to another player, so that the identity compared at the end must have been read
        // again from the first profile.
        TestProfile.CreatePlayer();
        Assert.NotEqual(who, CurrentPlayer.DeviceId);
        // FileShare.None keeps others from opening the file even for reading, where the system
        // enforces it.
        static FileStream Hold(string file) => new(file, FileMode.Open, FileAccess.Read, FileShare.None);
        FileStream save = Hold(Path.Combine(folder, "preferences.json"));
        // The device file lies next to the profile folder, not inside it. It is released at 300 ms
        // and the preferences at 100 ms, so both reads have to wait.
        FileStream device = Hold(folder + ".device");
        using Timer first = new(_ => save.Dispose(), null, 100, Timeout.Infinite),
            second = new(_ => device.Dispose(), null, 300, Timeout.Infinite);
        Prefs.Folder = folder;
        Assert.Equal(
            (7, PrefsReadResult.Sound, who),
            (Prefs.GetInt("level"), Prefs.ReadResult, CurrentPlayer.DeviceId)
        );
    }

    /// <summary>The files contain the secret that identifies the player to the server.</summary>
    [Fact]
    public void Preferences_files_are_accessible_only_to_their_owner()
    {
        string folder = TestProfile.CreatePlayer();
        // The second save also leaves a file with the earlier one, and its permissions are checked
        // too.
        foreach (int level in (int[])[1, 2])
        {
            Prefs.SetInt("level", level);
            Prefs.Save();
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

    sealed class FullDisk : StringWriter
    {
        public override void WriteLine(string? line) => throw new IOException("No space left on device");
    }

    [Fact]
    public void Logging_an_error_does_not_throw_if_the_log_itself_cannot_be_written()
    {
        TextWriter console = Console.Error;
        bool isHeard = Log.ToConsole;
        string folder = TestProfile.CreatePlayer();
        // A directory in the place of the log file makes opening it fail, while FullDisk makes the
        // console fail.
        Directory.CreateDirectory(Path.Combine(folder, "server.log"));
        try
        {
            Console.SetError(new FullDisk());
            Log.ToConsole = true;
            Log.Error("The preferences could not be written.");
            new Vantorix.Server.ServerLog(folder).WriteAndPrint("The state could not be read.");
        }
        finally
        {
            // The console and the flag belong to the whole process and would otherwise stay
            // changed for other tests.
            Console.SetError(console);
            Log.ToConsole = isHeard;
        }
    }

    [Fact]
    public void Second_game_with_the_same_profile_is_detected()
    {
        string folder = TestProfile.CreatePlayer();
        Assert.True(ProfileLock.TryTake(folder));
        // The lock refuses a second taker even within the same process, which lets one test play
        // both games.
        Assert.False(ProfileLock.TryTake(folder));
        ProfileLock.Release();
        Assert.True(ProfileLock.TryTake(folder));
        ProfileLock.Release();
    }
}
