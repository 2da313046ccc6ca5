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
}
