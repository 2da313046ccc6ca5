/*
 * Checks what the game offers once the last campaign level is won: the next level with missing
 * stars, the map's focus, the quest for a mode of the day and the loading screen. Tests that need
 * a finished campaign call WinLastLevel, which plays the real battle scene, and then change saved
 * stars or the current level. The quest tests write the day count or campaign level and read the
 * mode of the day again after each change.
 */
namespace Vantorix.Tests;

public sealed class CampaignEndTests : GameTest
{
    /// <summary>
    /// The test framework creates a new instance for each test, so every test here begins with a
    /// player set up at the last level.
    /// </summary>
    public CampaignEndTests() => TypicalPlayers.SetUpPlayer(GameNumbers.CampaignLevelCount);

    [Fact]
    public void After_the_last_level_the_next_goal_is_the_first_of_the_levels_with_the_fewest_stars()
    {
        int part = MilestoneTable.All.CampaignPassParts.Count - 1;
        int row = MilestoneTable.All.CampaignPassParts[part].Levels.Count - 1;
        // Both flags are checked before the win, so that the change after it is known to come from
        // the battle.
        Assert.Equal((false, false), (CampaignEnd.IsReached, MilestoneRewards.IsCampaignLevelWon(part, row)));
        WinLastLevel();
        Assert.Equal(
            (true, true, GameNumbers.CampaignLevelCount),
            (
                CampaignEnd.IsReached,
                MilestoneRewards.IsCampaignLevelWon(part, row),
                AchievementManager.CampaignLevelsWon
            )
        );
        // Levels 1 to 4 get three stars and the others two. The fewest is two, and level 5 is the
        // first to have it.
        for (int level = 1; level <= GameNumbers.CampaignLevelCount; level++)
            ProtectedData.Set(SaveKeys.LevelStars + level, level < 5 ? 3 : 2);
        Assert.Equal(5, CampaignEnd.NextLevelWithMissingStars);
        // One star is now the fewest, so level 90 comes before level 5 although it stands later in
        // the campaign.
        ProtectedData.Set(SaveKeys.LevelStars + 90, 1);
        Assert.Equal(90, CampaignEnd.NextLevelWithMissingStars);
        for (int level = 1; level <= GameNumbers.CampaignLevelCount; level++)
            ProtectedData.Set(SaveKeys.LevelStars + level, 3);
        // Zero is no level number. It means that no star is missing.
        Assert.Equal(0, CampaignEnd.NextLevelWithMissingStars);
    }

    [Fact]
    public void Continuing_after_a_battle_leads_to_the_next_missing_star_once_the_campaign_is_won()
    {
        WinLastLevel();
        CurrentBattle.Level = 7;
        Scenes.Load("Campaign");
        Run(2);
        BattleManager.Instance.Mode.ContinueAfterWin();
        Run(4);
        // The focus moves on from the level just played, 7, to 8 and does not jump to the last
        // level.
        Assert.Equal(8, GameObject.FindFirst<CampaignMap>()?.FocusedLevel);
    }

    /// <summary>Quest buttons open the map without selecting a level.</summary>
    [Fact]
    public void Map_focuses_the_next_missing_star_and_shows_the_last_boss_in_full_light_after_the_campaign()
    {
        WinLastLevel();
        LastBattle.PlayedLevel = 7;
        Scenes.Load("CampaignMap");
        Run(2);
        CampaignMap map = GameObject.FindFirst<CampaignMap>()!;
        LevelButton last = map.LevelButtons[^1];
        Assert.Equal(
            (7, GameNumbers.CampaignLevelCount, Color.White, false),
            (map.FocusedLevel, last.Level, last.BossImage.Color, last.BossEclipse.IsActiveSelf)
        );
    }

    /// <summary>
    /// Wins by reporting the field as cleared instead of fighting. The final assertion makes a
    /// failed preparation show up here and not as a puzzling result in the calling test.
    /// </summary>
    static void WinLastLevel()
    {
        CurrentBattle.Level = GameNumbers.CampaignLevelCount;
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        Scenes.Load("Campaign");
        Run(2);
        BattleManager.Instance.OnFieldCleared();
        Run(5);
        Assert.Equal(BattleOutcome.Won, BattleManager.Instance.Outcome);
    }

    /// <summary>The modes for which the daily quest asks on the days of two weeks.</summary>
    static HomeEntry?[] ModesOfTwoWeeks =>
        [
            .. Enumerable
                .Range(1, 14)
                .Select(static day =>
                {
                    // The entry depends on the saved day, so the day must be stored first. Each
                    // read of this property works out all 14 days again and leaves the saved day
                    // at 14.
                    SaveData.SetInt(SaveKeys.DaysPlayed, day);
                    return ModeOfTheDay.Entry;
                }),
        ];

    /// <summary>This gives players who have finished the campaign a reason to play all modes.</summary>
    [Fact]
    public void Daily_quest_asks_for_another_mode_than_on_the_day_before()
    {
        HomeEntry?[] modes = ModesOfTwoWeeks;
        Assert.DoesNotContain(null, modes);
        // Pairs each day with its successor, day 1 with 2 up to 13 with 14, which makes 13
        // comparisons.
        Assert.All(modes.Zip(modes.Skip(1)), static days => Assert.NotEqual(days.First, days.Second));
    }

    /// <summary>With only one or two stars per level, the first small boss is still locked.</summary>
    [Fact]
    public void Daily_quest_asks_for_small_bosses_only_if_the_player_has_the_stars_for_one()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, MiniBossStages.UnlockLevel);
        // The level alone is not enough: without the stars written below, small bosses must stay
        // out of both weeks.
        Assert.DoesNotContain(HomeEntries.SmallBosses, ModesOfTwoWeeks);
        for (int level = 1; level < MiniBossStages.UnlockLevel; level++)
            ProtectedData.Set(SaveKeys.LevelStars + level, 2);
        Assert.Contains(HomeEntries.SmallBosses, ModesOfTwoWeeks);
    }

    [Fact]
    public void Daily_quest_for_a_mode_is_locked_until_the_first_of_these_modes_is_unlocked()
    {
        List<bool> isLocked = [];
        for (int level = 1; level <= 60; level++)
        {
            ProtectedData.Set(SaveKeys.CampaignLevel, level);
            isLocked.Add(QuestDestinations.FindAction(QuestPlace.ModeOfTheDay) == null);
            // Compares both sources at every level, so the quest has no destination exactly when
            // there is no mode of the day.
            Assert.Equal(ModeOfTheDay.Entry == null, isLocked[^1]);
        }
        // Distinct keeps the order of first appearance, so the result requires level 1 to be
        // locked and a later level to be unlocked.
        Assert.Equal([true, false], isLocked.Distinct());
    }

    /// <summary>The number of levels need not be a multiple of four.</summary>
    [Fact]
    public void Loading_screen_announces_no_boss_after_the_last_one()
    {
        // Beginners see no tips, which could appear instead.
        ProtectedData.Set(SaveKeys.CampaignLevel, 1);
        // The last boss belongs to level BossCount * LevelsPerBoss. Adding 1 gives the first level
        // with no boss ahead.
        CurrentBattle.Level = GameNumbers.BossCount * BossRecord.LevelsPerBoss + 1;
        Scenes.Load("LoadingCampaign");
        RunFrames(3);
        Assert.False(GameObject.FindFirst<LoadingScreen>()!.TipPanel!.IsActiveSelf);
    }
}
