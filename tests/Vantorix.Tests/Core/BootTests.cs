using System.Text.Json;

namespace Vantorix.Tests;

public class BootTests : GameTest
{
    readonly StartupLoader loader;

    public BootTests() => loader = new GameObject("Loader").Add<StartupLoader>();

    sealed class Service : Component, IStartupLoad
    {
        public Signal LoadFinished { get; } = new();
    }

    Service[] Services(int count)
    {
        Service[] made = [.. Enumerable.Range(0, count).Select(i => new GameObject($"Service {i}").Add<Service>())];
        loader.Managers.AddRange(made);
        return made;
    }

    /// <summary>Stored values that would crash the game at every start if they were not handled.</summary>
    [Theory]
    [InlineData(SaveData.StoreKey, null)]
    [InlineData("LatestTime", "3155378975999999999")]
    [InlineData(SaveKeys.HuntEnd, "9223372036854775807")]
    public void Game_starts_despite_a_damaged_value_in_the_save_file(string key, string? value)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        if (key == SaveKeys.HuntEnd)
            SaveData.SetString(key, value);
        World.RunFrame();
        SavedValues.Save();
        string folder = SavedValues.Folder;
        string file = Path.Combine(folder, "preferences.json");
        Dictionary<string, string?> stored = JsonSerializer.Deserialize<Dictionary<string, string?>>(
            File.ReadAllText(file)
        )!;
        if (key != SaveKeys.HuntEnd)
            stored[key] = value;
        File.WriteAllText(file, JsonSerializer.Serialize(stored));

        World.Reset();
        SavedValues.Folder = folder;
        GameStart.Begin(null, new Dictionary<string, string>());
        RunUntil(static () => Scenes.ActiveName is "Home" or "Campaign");
    }

    [Fact]
    public void Unknown_start_scene_quits_the_game_with_an_error()
    {
        GameStart.Begin("Nowhere", new Dictionary<string, string>());
        Assert.Equal((true, true), (World.IsQuitting, GameStart.HasFailed));
    }

    [Fact]
    public void Startup_continues_after_15_seconds_without_a_service_that_never_answers()
    {
        Services(1);
        Run(14.5f);
        Assert.False(StartupLoader.IsReleased);
        Run(1);
        Assert.True(StartupLoader.IsReleased);
    }

    [Fact]
    public void Startup_does_not_wait_for_the_slowest_service()
    {
        Service[] services = Services(5);
        Run(0.5f);
        foreach (Service service in services[..3])
            service.LoadFinished.Raise();
        Assert.False(StartupLoader.IsReleased);
        services[4].LoadFinished.Raise();
        Assert.True(StartupLoader.IsReleased);
    }
}
