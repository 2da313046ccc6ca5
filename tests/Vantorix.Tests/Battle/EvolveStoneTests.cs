/*
 * Checks how evolve stones are granted, announced and rolled. The first two tests drive a drop
 * directly and compare the stock or the loadout hint before and after it. The other two work on
 * the roll for a wave: one runs frames with changing wave numbers until a stone is due, the other
 * asks for the chances and compares them between difficulties. Campaign progress is written to the
 * saved data before a battle begins, since the battle is set up from it.
 */
namespace Vantorix.Tests;

public class EvolveStoneTests : GameTest
{
    /// <summary>
    /// Each boss drops its evolve stone only once in the whole game, and the stone takes two seconds to fall.
    /// </summary>
    [Fact]
    public void Evolve_stone_of_a_boss_is_granted_even_if_the_player_does_not_catch_it()
    {
        TestBattle.Begin(4);
        // Sums the kinds 1 to 10, so a stone booked under a wrong kind or granted twice would
        // change the total as well.
        int Stones() => Enumerable.Range(1, 10).Sum(StoneStock.GetCount);
        int before = Stones();
        EvolveStoneDrop stone = Pools.Spawn("EvolveStoneDrop", new Vector2(3, 5)).GetOrAdd<EvolveStoneDrop>();
        stone.GrantAndShow(kind: 1);
        // No frame has run yet, so the grant comes from the call itself and not from the stone
        // being caught.
        Assert.Equal(before + 1, Stones());
        // Four seconds outlast the fall. The count must still be one higher, not two, once the
        // stone has gone.
        Run(4);
        Assert.Equal((before + 1, false), (Stones(), stone.GameObject.IsActive));
    }

    [Fact]
    public void Evolve_stone_icon_in_the_loadout_fades_after_the_boss_has_dropped_its_stone()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 8);
        ProtectedData.Set(SaveKeys.LevelStars + 8, 0);
        TestBattle.Begin(8);
        LoadoutPopup loadout = LoadoutPopup.Instance;
        loadout.Show(false);
        Run(0.5f);
        Assert.Equal((true, 1), (loadout.Campaign.BossStoneHint.IsActiveSelf, loadout.Campaign.BossStoneImage.Color.A));
        new BossDrops(Pools.Spawn<Enemy>("Enemies/WaveEnemy", new Vector2(0, 3))).TryDropStone();
        loadout.Campaign.Refresh();
        Assert.True(loadout.Campaign is { BossStoneHint.IsActiveSelf: true, BossStoneImage.Color.A: < 0.5f });
    }

    [Fact]
    public void Evolve_stones_drop_only_once_the_player_has_reached_level_6()
    {
        static int WavesUntilOne(int level)
        {
            // A new player for each call keeps the run at level 5 from influencing the one at
            // level 6.
            TestProfile.CreatePlayer();
            ProtectedData.Set(SaveKeys.CampaignLevel, level);
            BattleManager battle = TestBattle.Begin(level);
            GameRandom.Seed(1);
            int waves = 0;
            for (; waves < 500 && battle.Stones.State == StoneDropState.None; waves++)
            {
                // Cycles through the waves 1 to 10, one per frame. A result of 500 means that no
                // stone came up at all.
                LevelManager.Instance.WaveNumber = waves % 10 + 1;
                World.RunFrame();
            }
            return waves;
        }
        Assert.Equal(500, WavesUntilOne(5));
        Assert.InRange(WavesUntilOne(6), 1, 499);
    }

    /// <summary>
    /// The drop chance falls far below the last level that the player's stars unlock at a difficulty. This must not
    /// cancel the promised bonus.
    /// </summary>
    [Theory]
    [InlineData(60, 59, 180)]
    [InlineData(60, 30, 150)]
    [InlineData(100, 70, 300)]
    public void Harder_difficulty_raises_the_evolve_stone_chance_by_the_promised_percentage(
        int reached,
        int level,
        int stars
    )
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, reached);
        BattleManager battle = TestBattle.Begin(level);
        battle.Stones.LevelStars = stars;
        float[] chances =
        [
            .. Enumerable
                .Range(Difficulties.Normal, Difficulties.Count)
                .Where(difficulty => stars >= StarRequirement.GetRequiredStars(level, difficulty))
                .Select(difficulty =>
                {
                    // The difficulty is not an argument of the chance method, so it has to be set
                    // before each sum is taken.
                    CurrentBattle.CampaignDifficulty = difficulty;
                    return Enumerable.Range(1, 10).Sum(wave => battle.Stones.CountRollAndGetChance(battle.Mode, wave));
                }),
        ];
        // With a single open difficulty the loop would have no pair to compare and the test would
        // pass without checking anything.
        Assert.True(chances.Length > 1);
        // Index 0 holds Normal, so each chance is divided by the one of the next easier
        // difficulty. Bonuses of 0 and 50 percent, for example, would demand a ratio above 150 /
        // 100 - 0.001 = 1.499.
        for (int harder = Difficulties.Hard; harder <= chances.Length; harder++)
            Assert.True(
                chances[harder - 1] / chances[harder - 2]
                    > (100f + EvolveStoneDrops.GetBonusPercent(harder))
                        / (100 + EvolveStoneDrops.GetBonusPercent(harder - 1))
                        - 0.001f,
                string.Join(' ', chances)
            );
    }
}
