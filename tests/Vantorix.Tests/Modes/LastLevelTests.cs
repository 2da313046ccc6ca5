/*
 * Checks that modes outside the campaign ignore the campaign level that was played last. Each test
 * runs the same set-up twice with 1 and 100 as that level, and requires equal results.
 */
namespace Vantorix.Tests;

public class LastLevelTests : GameTest
{
    [Theory]
    [InlineData("Hell")]
    [InlineData("BossRush")]
    [InlineData("TournamentBattle")]
    public void Stones_and_crystals_of_a_mode_do_not_depend_on_the_last_campaign_level(string scene)
    {
        Assert.Equal(Describe(lastLevel: 1), Describe(lastLevel: 100));

        // Creates a new player each time, so that only the last level differs. The results go into
        // one text, which also works when there is no crystal rule.
        string Describe(int lastLevel)
        {
            TestProfile.CreatePlayer();
            ProtectedData.Set(SaveKeys.CampaignLevel, 101);
            ProtectedData.Set(SaveKeys.PlanetLevel, 20);
            LevelManager.EndlessBossLevel = lastLevel;
            BattleManager battle = TestBattle.Begin(lastLevel, scene);
            CrystalRule? crystals = battle.Mode.FindCrystalRule(battle.Boss);
            return $"stone {battle.Stones.CountRollAndGetChance(battle.Mode, roll: 1)}%, "
                + $"crystal {crystals?.Percent}%, {crystals?.MaxCrystals} at most";
        }
    }

    /// <summary>All players of a race get the same waves.</summary>
    [Fact]
    public void Health_of_small_crossing_enemies_in_a_race_does_not_depend_on_the_last_campaign_level()
    {
        static float Strength(int before)
        {
            TestProfile.CreatePlayer();
            TypicalPlayers.SetUpPlayer(40);
            GameRandom.Seed(1);
            CurrentBattle.Level = before;
            TestRace.StartWaves();
            // The ship can neither die nor shoot, so the loop below alone decides which enemies
            // are gone.
            PlayerShip.Instance.CanDie = false;
            PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
            static Enemy? Light() => Battlefield.Enemies.Find(static enemy => enemy.IsInExtraWave);
            // Looks once per second for up to 30 seconds, and leaves at most three enemies alive
            // before each wait.
            for (int second = 0; second < 30 && Light() == null; second++)
            {
                // Keep a few alive. The small enemies come while only few others are left.
                foreach (Enemy enemy in Battlefield.Enemies.Skip(3).ToArray())
                    enemy.Kill();
                Run(1);
            }
            // The maximum is not changed by damage taken before the enemy is found.
            return Light()!.MaxHealth;
        }
        Assert.Equal(Strength(1), Strength(100));
    }
}
