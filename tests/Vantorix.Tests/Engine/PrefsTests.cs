namespace Vantorix.Tests;

public class PrefsTests
{
    [Fact]
    public void A_broken_file_is_kept_aside_and_play_goes_on()
    {
        string folder = TestProfile.Fresh();
        Prefs.SetString("name", "Ada");
        Prefs.SetFloat("volume", 0.1f);
        Prefs.Save();
        string file = Assert.Single(Directory.GetFiles(folder));
        Prefs.Folder = folder;
        Assert.Equal(("Ada", 0.1f), (Prefs.GetString("name"), Prefs.GetFloat("volume")));

        string half = File.ReadAllText(file)[..^5];
        File.WriteAllText(file, half);
        Prefs.Folder = folder;
        Assert.False(Prefs.Has("name"));
        Prefs.SetInt("level", 2);
        Prefs.Save();
        Assert.Equal(half, File.ReadAllText(Assert.Single(Directory.GetFiles(folder), f => f != file)));
        Prefs.Folder = folder;
        Assert.Equal(2, Prefs.GetInt("level"));
    }
}
