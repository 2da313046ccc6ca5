/*
 * Wins one mission each of the ship, skin and drone kinds in turn and checks after each win that
 * the total of stars has grown by exactly one.
 */
namespace Vantorix.Tests;

public class CampaignRecordTests : GameTest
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
}
