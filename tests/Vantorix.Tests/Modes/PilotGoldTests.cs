namespace Vantorix.Tests;

public class PilotGoldTests : GameTest
{
    /// <summary>
    /// The result screen doubles gold only between two limits. On a planet, the bonus must not lift it above the upper
    /// one. Missions have no bonus, so there it must not raise the lower one.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Gold_bonus_of_pilots_does_not_prevent_the_doubling_of_gold(bool isMission)
    {
        Assert.InRange(Win(bonusPercent: 0), 1, Win(bonusPercent: 30));

        int Win(int bonusPercent)
        {
            TestProfile.CreatePlayer();
            if (isMission)
                BeginMission();
            else
                BeginPlanet();
            PilotManager.Instance.SkillBonuses[(int)PilotSkill.BattleGold] = bonusPercent;
            int before = Wallet.Gold;
            BattleManager.Instance.FinishWonBattle();
            return Wallet.Gold - before;
        }
    }

    static void BeginMission()
    {
        Mission mission = MissionTests.PrepareMission(MissionKind.Drone, 2);
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        MissionTests.Fly(mission);
    }

    static void BeginPlanet()
    {
        PlanetTests.PrepareLevel(5, Planet.LevelCount);
        TestBattle.Begin(Planet.LevelCount, "Hellion");
    }
}
