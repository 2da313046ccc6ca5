/*
 * Checks that the game starts despite damaged saved values and quits with an error if the start
 * scene is unknown. Each entry of Damages spoils a stored value, after which the world is reset
 * and the game started again from the same folder.
 */
using System.Text.Json.Nodes;

namespace Vantorix.Tests;

public class BootTests : GameTest
{
    /// <summary>What would crash the game at every start if it were not handled.</summary>
    static readonly Dictionary<string, Action> Damages = new()
    {
        ["no save"] = static () => ChangePreferences(SaveData.StoreKey, null),
        ["a time at the end of all calendars"] = static () => ChangePreferences("LatestTime", "3155378975999999999"),
        ["a week that never ends"] = static () =>
        {
            // This is the largest 64-bit integer, so adding to it overflows, and it exceeds the
            // ticks that a DateTime can hold.
            SaveData.SetString(SaveKeys.HuntEnd, "9223372036854775807");
            Save();
        },
    };

    public static TheoryData<string> DamageNames => [.. Damages.Keys];

    static void ChangePreferences(string key, string? value)
    {
        // Saving first ensures that the file exists. The edit is made on disk, so another save
        // before the restart could undo it.
        Save();
        string file = Path.Combine(SavedValues.Folder, "preferences.json");
        JsonNode stored = JsonNode.Parse(File.ReadAllText(file))!;
        stored[key] = value;
        File.WriteAllText(file, stored.ToJsonString());
    }

    static void Save()
    {
        World.RunFrame();
        SavedValues.Save();
    }

    [Theory]
    [MemberData(nameof(DamageNames))]
    public void Game_starts_despite_a_damaged_value_in_the_save_file(string damage)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        Damages[damage]();
        // The folder is carried across the reset, so that the new start reads the damaged file.
        string folder = SavedValues.Folder;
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
}
