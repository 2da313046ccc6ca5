/*
 * Drives the debug setup screen in a headless game: a test opens the scene, writes text into its
 * fields, saves or starts the game, and then reads the player data or the active scene. Open runs
 * a frame after loading the scene, before it looks for the DebugSetup object. The tests read
 * results from ProtectedData and not from the fields, so they show what reached the saved game.
 */
namespace Vantorix.Tests;

public class DebugSetupViewTests : GameTest
{
    static DebugSetup Open()
    {
        Scenes.Load("DebugSetup");
        World.RunFrame();
        return GameObject.FindFirst<DebugSetup>()!;
    }

    /// <summary>
    /// Returns the numbers from 1 to most, both included, whose stored value is above zero.
    /// </summary>
    static int[] Owned(int most, Func<int, int> read) =>
        [.. Enumerable.Range(1, most).Where(number => read(number) > 0)];

    [Fact]
    public void Saved_values_are_applied_to_the_player()
    {
        DebugSetup setup = Open();
        Assert.True(setup.LoggingSwitch.IsOn);
        // Wing 11 is owned before saving, and the field names just 12. Both are owned afterwards,
        // so saving adds wings without taking away earlier ones.
        DebugSetup.WriteWing(11, 1);
        setup.GoldField.Value = "1234";
        setup.LevelField.Value = "4";
        setup.ShipsField.Value = "1, 3";
        setup.WingsField.Value = "12";
        setup.EventLevelField.Value = "0";
        setup.SaveSettings();

        Assert.Equal("SAVED", setup.SaveStatus);
        // Unlocking level 4 gives stars to the levels before it, 1 to 3, and sets the highest boss
        // level seen to 1.
        Assert.Equal((1234, 1), (ProtectedData.Get(SaveKeys.Gold), ProtectedData.Get(SaveKeys.HighestBossLevelSeen)));
        Assert.Equal([1, 2, 3], Owned(10, static level => ProtectedData.Get(SaveKeys.LevelStars + level)));
        Assert.Equal([1, 3], Owned(14, static ship => ProtectedData.Get(Ships.GetOwnedKey(ship))));
        Assert.Equal([11, 12], Owned(17, static wing => PlayerHangar.IsWingOwned(wing) ? 1 : 0));
        Assert.Equal(1, ProtectedData.Get("Level" + EventRuns.BigEventName));
    }

    /// <summary>
    /// A negative number, one beyond the range of int, and a list, which the ships field accepts
    /// but the gold field does not.
    /// </summary>
    [Theory]
    [InlineData("-5")]
    [InlineData("99999999999")]
    [InlineData("1,2")]
    public void Invalid_number_in_one_field_prevents_saving_all_of_them(string gold)
    {
        DebugSetup setup = Open();
        setup.GoldField.Value = gold;
        setup.CrystalField.Value = "77";
        setup.SaveSettings();
        Assert.StartsWith("NOT SAVED", setup.SaveStatus);
        Assert.Equal(0, ProtectedData.Get(SaveKeys.Crystals));
    }

    [Fact]
    public void Unsaved_changes_delay_the_start_until_it_is_confirmed()
    {
        DebugSetup setup = Open();
        setup.MarkUnsaved();
        setup.StartGame();
        World.RunFrame();
        Assert.Equal("DebugSetup", Scenes.ActiveName);
        setup.StartGameAsSaved();
        World.RunFrame();
        Assert.Equal("Startup", Scenes.ActiveName);
    }

    [Fact]
    public void Chosen_battle_is_kept_after_a_restart_and_can_be_started()
    {
        Open();
        DevBattle.Stored = new DevBattle
        {
            Level = 7,
            Ship = 3,
            Power = 5,
        };
        SaveData.Save();
        World.RunFrame();
        TestProfile.Restart();
        Open().Fight();
        RunFrames(5);
        // Power 5 in the stored battle becomes level 4 in play, where levels count from zero. The
        // ship number stays 3.
        Assert.Equal(
            ("Campaign", 7, 3, 4),
            (
                Scenes.ActiveName,
                CurrentBattle.Level,
                PlayerController.Instance.CurrentShip,
                PlayerController.Instance.Power.Level
            )
        );
    }
}
