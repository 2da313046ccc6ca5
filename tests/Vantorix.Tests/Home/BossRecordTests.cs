namespace Vantorix.Tests;

public class BossRecordTests : GameTest
{
    [Fact]
    public void Every_kind_of_mission_brings_a_star()
    {
        int stars = CampaignRecords.CountAllStars();
        Action[] wins =
        [
            static () => CampaignRecords.PassShipMission(1),
            static () => CampaignRecords.PassSkinMission(2),
            static () => CampaignRecords.SetDroneMissionSteps(3, Mission.DroneStepCount, report: false),
        ];
        foreach (Action win in wins)
        {
            win();
            Assert.Equal(++stars, CampaignRecords.CountAllStars());
        }
    }

    [Fact]
    public void Each_difficulty_of_a_boss_pays_the_full_gold_only_once_and_starts_its_own_cooldown()
    {
        Assert.Equal([1000, 100, 1250], new[] { 1, 1, 2 }.Select(difficulty => BossRecord.RecordWin(8, difficulty)));
        Assert.Equal(2, BossRecord.GetHighestWonDifficulty(8));
        Assert.Equal(0, BossRecord.GetHighestWonDifficulty(7));
        Assert.InRange(BossRecord.GetRemainingCooldown(8, 2).TotalMinutes, 29, 30);
        Assert.True(BossRecord.GetRemainingCooldown(8, 3) <= TimeSpan.Zero);
    }
}
