/*
 * Checks that LoadDataJson loads its tables, and how it works out the share of beaten players from
 * them. The second test replaces the tables with a few rows whose results can be calculated by
 * hand.
 */
namespace Vantorix.Tests;

public class TableTests
{
    readonly LoadDataJson tables;

    public TableTests()
    {
        TestProfile.Fresh();
        tables = new GameObject("tables").Add<LoadDataJson>();
    }

    [Fact]
    public void The_shipped_tables_load_and_tell_so_twice()
    {
        int told = 0;
        // The listener is added before the tick, so that it hears both announcements.
        tables.LoadDoneEvent.Add(() => told++);
        World.Tick();
        Assert.Equal((2, 16, 181), (told, tables.listBattlePass.Count, tables.listCampaignBeat.Count));
        Assert.True(tables.listDailyQuest.Count > 5 && tables.listPVPBeat.Count > 10);
        Assert.Equal(EndlessMilestone.All.Select(stage => stage.Target), tables.listEndlessBeat.Skip(1).Select(row => row.wave));
    }

    [Fact]
    public void Shares_of_beaten_players_lie_between_the_rows()
    {
        tables.listPVPBeat = [new() { beatRate = 10 }, new() { pointStage = 100, beatRate = 30 }, new() { pointStage = 300, beatRate = 70 }];
        tables.listEndlessBeat = [new() { beatRate = 5 }, new() { wave = 10, beatRate = 25 }, new() { wave = 10, beatRate = 45 }];
        tables.listCampaignBeat = [new(), new() { beatMedium = 10 }, new() { beatMedium = 30 }];
        // 50 points lie halfway between 0 and 100, which gives 20; 200 lie halfway between 100 and
        // 300, which gives 50. Beyond the last row its 70 remains.
        Assert.Equal([10, 20, 50, 70], ((int[])[0, 50, 200, 9000]).Select(tables.GetPVPBeat));
        // Wave 5 of 10 lies halfway between 5 and 25.
        Assert.Equal([15, 25, 45], [tables.GetEndlessBeat(1, 5), tables.GetEndlessBeat(1, 10), tables.GetEndlessBeat(2, 10)]);
        // The 18 is two fifths of the way from 10 to 30.
        Assert.Equal([18, 30, 10, 0], [tables.GetCampaignBeat(2, 0, 2), tables.GetCampaignBeat(2, 0, 5), tables.GetCampaignBeat(1, 0, 5), tables.GetCampaignBeat(2, 3, 5)]);
    }
}
