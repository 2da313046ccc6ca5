namespace Vantorix.Tests;

public sealed class CampaignEndTests : IDisposable
{
    public CampaignEndTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        TypicalPlayers.SetUpPlayer(GameNumbers.MAX_LEVEL);
    }

    public void Dispose() => World.Reset();

    [Fact]
    public void After_the_last_level_the_next_goal_is_the_first_of_the_levels_with_the_fewest_stars()
    {
        int part = MilestoneTable.All.campaign.Count - 1;
        int row = MilestoneTable.All.campaign[part].rows.Count - 1;
        Assert.Equal((false, false), (CampaignEnd.IsReached, NewbieEventManager.IsCleared(part, row)));
        WinLastLevel();
        Assert.Equal(
            (true, true, GameNumbers.MAX_LEVEL),
            (CampaignEnd.IsReached, NewbieEventManager.IsCleared(part, row), AchievementManager.levelPassCampaignMode)
        );
        for (int level = 1; level <= GameNumbers.MAX_LEVEL; level++)
            DecodeData.Set(SaveKeys.PASS_CAMPAIGN + level, level < 5 ? 3 : 2);
        Assert.Equal(5, CampaignEnd.NextLevelWithMissingStars);
        DecodeData.Set(SaveKeys.PASS_CAMPAIGN + 90, 1);
        Assert.Equal(90, CampaignEnd.NextLevelWithMissingStars);
        for (int level = 1; level <= GameNumbers.MAX_LEVEL; level++)
            DecodeData.Set(SaveKeys.PASS_CAMPAIGN + level, 3);
        Assert.Equal(0, CampaignEnd.NextLevelWithMissingStars);
    }

    [Fact]
    public void Continuing_after_a_battle_leads_to_the_next_missing_star_once_the_campaign_is_won()
    {
        WinLastLevel();
        GameManager.levelScene = 7;
        Scenes.Load("Level");
        TestShip.Run(2);
        GameManager.Instance.Mode.Next();
        TestShip.Run(4);
        Assert.Equal(8, GameObject.FindFirst<UIChooseLevel>()?.levelInFocus);
    }

    /// <summary>Quest buttons open the map without selecting a level.</summary>
    [Fact]
    public void Map_focuses_the_next_missing_star_and_shows_the_last_boss_in_full_light_after_the_campaign()
    {
        WinLastLevel();
        GAMESTATE.recordlevelPlay = 7;
        Scenes.Load("ChoseLevel");
        TestShip.Run(2);
        UIChooseLevel map = GameObject.FindFirst<UIChooseLevel>()!;
        LevelItem last = map.listLevel[^1];
        Assert.Equal(
            (7, GameNumbers.MAX_LEVEL, Color.White, false),
            (map.levelInFocus, last.level, last.boss.Color, last.eclipse.ActiveSelf)
        );
    }

    static void WinLastLevel()
    {
        GameStart.Register();
        GameManager.levelScene = GameNumbers.MAX_LEVEL;
        GameManager.difficultLevelCampaign = 0;
        Scenes.Load("Level");
        TestShip.Run(2);
        GameManager.Instance.OnFieldCleared();
        TestShip.Run(5);
        Assert.Equal(BattleOutcome.Won, GameManager.Instance.Outcome);
    }

    /// <summary>A typical player at this level owns the first eight ships.</summary>
    [Fact]
    public void Random_evolve_stones_are_only_for_ships_that_the_player_owns()
    {
        Rng.Seed(1);
        int[] drawn =
        [
            .. Enumerable
                .Range(0, 200)
                .Select(static _ => 1 + ItemManager.GetTypeStoneRandom() - TypeRewardAll.EVOLVE_STONE_1),
            .. Enumerable.Range(0, 200).Select(static _ => ItemManager.GetTypeStoneDrop(ShipIndex.Ship1)),
        ];
        Assert.Equal(Enumerable.Range(1, 8), drawn.Distinct().Order());
    }

    /// <summary>This gives players who have finished the campaign a reason to play all modes.</summary>
    [Fact]
    public void Daily_quest_asks_for_a_different_unlocked_mode_each_day()
    {
        GameStart.Register();
        static HashSet<HomeEntry> Named() =>
            [
                .. Enumerable
                    .Range(1, 14)
                    .Select(static day =>
                    {
                        MGEncryptedData.SetInt(SaveKeys.COUNT_DAY_PLAYED, day);
                        return ModeOfTheDay.Entry!;
                    }),
            ];
        Assert.True(Named().Count >= 6);
        // With only one or two stars per level, the first small boss is still locked.
        DecodeData.Set(SaveKeys.LEVEL, MiniBossLadder.FirstLevel);
        Assert.DoesNotContain(HomeEntries.SmallBosses, Named());
        for (int level = 1; level < MiniBossLadder.FirstLevel; level++)
            DecodeData.Set(SaveKeys.PASS_CAMPAIGN + level, 2);
        Assert.Contains(HomeEntries.SmallBosses, Named());
        // Until the first of these modes is unlocked, the quest is locked.
        foreach (int level in new[] { 5, 13, 14 })
        {
            DecodeData.Set(SaveKeys.LEVEL, level);
            Assert.Equal(ModeOfTheDay.Entry == null, QuestDestinations.To(GoSceneQuest.Daily_Event) == null);
        }
    }
}
