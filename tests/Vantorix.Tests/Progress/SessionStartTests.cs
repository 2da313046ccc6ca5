/*
 * Checks what the start of a session does to saved progress: first equipment for a new player and
 * conversion of older saves. Begin stands for one program start, and tests call it twice where a
 * second start must change nothing more.
 */
namespace Vantorix.Tests;

public class SessionStartTests : GameTest
{
    /// <summary>
    /// The runner must exist before the progress is prepared.
    /// </summary>
    static void Begin()
    {
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
    }

    [Fact]
    public void New_player_starts_with_three_ships_and_one_pair_of_wings()
    {
        Begin();
        Assert.Equal(
            [1, 1, 1, 0],
            Enumerable.Range(1, 4).Select(static ship => ProtectedData.Get("SpaceShipDC" + ship))
        );
        Assert.Equal(
            (1, true, 3),
            (EquippedLooks.GetWing(), PlayerHangar.IsWingOwned(1), PlayerHangar.GetBestUnmergedShip())
        );
        World.Quit();
        // The default of -1 tells a stored 0 from a missing value.
        Assert.Equal(0, SaveData.GetInt("session", -1));
    }

    /// <summary>
    /// Only level 172 with stars moves on. Level 171 stays, even with stars stored for 172.
    /// </summary>
    [Theory]
    [InlineData(172, 3, 173)]
    [InlineData(172, 0, 172)]
    [InlineData(171, 3, 171)]
    public void Player_who_had_finished_the_old_campaign_can_go_on_to_the_next_level(int level, int stars, int now)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        ProtectedData.Set(SaveKeys.LevelStars + 172, stars);
        Begin();
        // A second start must not advance the player again, to 174.
        Begin();
        Assert.Equal(now, ProtectedData.Get(SaveKeys.CampaignLevel));
    }

    /// <summary>Otherwise, players who have won it could not go on in a version with more levels.</summary>
    [Fact]
    public void Last_level_is_known_to_later_versions() =>
        Assert.Contains(SaveMigrations.LastLevels, static last => last.Level == GameNumbers.CampaignLevelCount);

    [Fact]
    public void Ship_upgrades_from_an_old_save_file_are_converted_only_once()
    {
        ProtectedData.Set("PowerUpShipDC5", 25);
        ProtectedData.Set("LimitPowerDC5", 7);
        Begin();
        // Stands for progress made after the conversion. A repeated conversion would overwrite the
        // 12.
        ProtectedData.Set("PowerUpShipDC25", 12);
        Begin();
        Assert.Equal((12, 8), (ProtectedData.Get("PowerUpShipDC25"), ProtectedData.Get("LimitPowerDC25")));
    }
}
