using System.Text.Json;

namespace Vantorix.Tests;

public class BootTests
{
    readonly StartupLanguageLoader loader;

    public BootTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        loader = new GameObject("Loader").Add<StartupLanguageLoader>();
    }

    sealed class Service : Component, IStartupLoad
    {
        public Signal LoadDoneEvent { get; } = new();
    }

    Service[] Services(int count)
    {
        Service[] made = [.. Enumerable.Range(0, count).Select(i => new GameObject($"Service {i}").Add<Service>())];
        loader.managers.AddRange(made);
        return made;
    }

    static void Seconds(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
            World.Tick();
    }

    /// <summary>Each of these once ended the game at every start.</summary>
    [Theory]
    [InlineData(MGEncryptedData.CRYPTO_DATA_KEY, null)]
    [InlineData("LatestTime", "3155378975999999999")]
    [InlineData(GAMESTATE.TIME_WEEKLYQUEST, "9223372036854775807")]
    public void One_damaged_value_does_not_end_the_start(string key, string? value)
    {
        DecodeData.Set(GAMESTATE.LEVEL, 20);
        if (key == GAMESTATE.TIME_WEEKLYQUEST)
            MGEncryptedData.SetString(key, value);
        World.Tick();
        Prefs.Save();
        string folder = Prefs.Folder, file = Path.Combine(folder, "preferences.json");
        Dictionary<string, string?> stored = JsonSerializer.Deserialize<Dictionary<string, string?>>(File.ReadAllText(file))!;
        if (key != GAMESTATE.TIME_WEEKLYQUEST)
            stored[key] = value;
        File.WriteAllText(file, JsonSerializer.Serialize(stored));

        World.Reset();
        Prefs.Folder = folder;
        GameStart.Begin(null, new Dictionary<string, string>());
        for (int frame = 0; frame < 1800 && Scenes.Active is "" or "First" or "FirstScene" or "LoadStart"; frame++)
            World.Tick();
        Assert.Contains(Scenes.Active, (string[])["Home", "Level"]);
        World.Reset();
    }

    [Fact]
    public void Who_mistypes_a_scene_is_not_left_before_an_empty_window()
    {
        GameStart.Begin("Nowhere", new Dictionary<string, string>());
        Assert.Equal((true, true), (World.IsQuitting, GameStart.HasFailed));
        GameStart.HasFailed = false;
        World.Reset();
    }

    [Fact]
    public void The_start_goes_on_without_a_service_that_never_answers()
    {
        Services(1);
        Seconds(14.5f);
        Assert.False(StartupLanguageLoader.isReleased);
        Seconds(1);
        Assert.True(StartupLanguageLoader.isReleased);
    }

    [Fact]
    public void The_slowest_service_is_not_waited_for()
    {
        Service[] services = Services(5);
        Seconds(0.5f);
        foreach (Service service in services[..3])
            service.LoadDoneEvent.Raise();
        Assert.False(StartupLanguageLoader.isReleased);
        services[4].LoadDoneEvent.Raise();
        Assert.True(StartupLanguageLoader.isReleased);
    }
}
