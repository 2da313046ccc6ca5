/*
 * Drives the MGDebugSetup screen from opening to saving or starting a game, and checks the stored
 * values through DecodeData. The class has no base class that prepares the game, so its helpers do
 * that in a fixed order: OpenAsNewPlayer creates a player and opens the data, then Open registers
 * the game, loads the scene and runs a tick. After a restart a test calls Open alone, because a
 * new player would not have the saved battle.
 */
namespace Vantorix.Tests;

public class SetupScreenTests
{
    static MGDebugSetup Open()
    {
        GameStart.Register();
        Scenes.Load("DebugSetup");
        World.Tick();
        return GameObject.FindFirst<MGDebugSetup>()!;
    }

    static MGDebugSetup OpenAsNewPlayer()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        return Open();
    }

    /// <summary>
    /// Lists the numbers from 1 to most that have a stored value above zero.
    /// </summary>
    static int[] Owned(int most, Func<int, int> read) =>
        [.. Enumerable.Range(1, most).Where(number => read(number) > 0)];

    [Fact]
    public void Saved_values_are_applied_to_the_player()
    {
        MGDebugSetup setup = OpenAsNewPlayer();
        Assert.True(setup.tLogging.IsOn);
        // Wing 11 is set directly and is not in the field below, yet it must survive saving next
        // to wing 12.
        MGDebugSetup.SetSuperWing(11, 1);
        setup.ifGold.Value = "1234";
        setup.ifLevelUnlock.Value = "4";
        setup.ifGunUnlocks.Value = "1, 3";
        setup.ifWingUnlocks.Value = "12";
        setup.ifEventLevel.Value = "0";
        setup.OnSave();

        Assert.Equal("SAVED", setup.txtOutput);
        Assert.Equal((1234, 1), (DecodeData.Get("GoldDC"), DecodeData.Get("LevelBossSeeDC")));
        // An unlocked level 4 means that levels 1 to 3 count as passed.
        Assert.Equal([1, 2, 3], Owned(10, static level => DecodeData.Get("PassCampaignDC" + level)));
        Assert.Equal([1, 3], Owned(14, static ship => DecodeData.Get("SpaceShipDC" + ship)));
        Assert.Equal([11, 12], Owned(17, ItemManager.GetSuperWing));
        // An event level of 0 in the field is stored as 1.
        Assert.Equal(1, DecodeData.Get("Level" + GAMESTATE.nameEvent));
    }

    [Theory]
    [InlineData("-5")]
    [InlineData("99999999999")]
    [InlineData("1,2")]
    public void Invalid_number_in_one_field_prevents_saving_all_of_them(string gold)
    {
        MGDebugSetup setup = OpenAsNewPlayer();
        setup.ifGold.Value = gold;
        setup.ifCrystal.Value = "77";
        setup.OnSave();
        Assert.StartsWith("NOT SAVED", setup.txtOutput);
        // The valid 77 crystals are not stored either, so the fields are checked before the first
        // value is written.
        Assert.Equal(0, DecodeData.Get("TotalCrystalDC"));
    }

    [Fact]
    public void Unsaved_changes_delay_the_start_until_it_is_confirmed()
    {
        MGDebugSetup setup = OpenAsNewPlayer();
        // Reporting an edit is enough to mark the screen as unsaved, even with an empty text.
        setup.OnEdit("");
        // The argument false asks for confirmation when there are unsaved changes, and true starts
        // regardless.
        setup.LoadNextScene(false);
        World.Tick();
        Assert.Equal("DebugSetup", Scenes.Active);
        setup.LoadNextScene(true);
        World.Tick();
        Assert.Equal("LoadStart", Scenes.Active);
    }

    [Fact]
    public void Chosen_battle_is_kept_after_a_restart_and_can_be_started()
    {
        OpenAsNewPlayer();
        DevBattle.Stored = new DevBattle
        {
            Level = 7,
            Ship = 3,
            Power = 5,
        };
        MGEncryptedData.Save(false);
        World.Tick();
        // After the restart the battle has to come from the saved data.
        TestProfile.Restart();
        Open().Fight();
        for (int i = 0; i < 5; i++)
            World.Tick();
        // Ship 3 and power 5 become 2 and 4, because both fields count from zero in play.
        Assert.Equal(
            ("Level", 7, 2, 4),
            (
                Scenes.Active,
                GameManager.levelScene,
                PlayerController.Instance.typeBull,
                PlayerController.Instance.levelBull
            )
        );
    }
}
