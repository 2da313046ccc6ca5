using System.Globalization;

namespace Vantorix.Tests;

/// <summary>A bot flies every level outside the campaign. How each battle ends is compared with a record.</summary>
[Trait("Category", "Recorded")]
public sealed class SideModeTests : IDisposable
{
    public void Dispose()
    {
        RunningMission.End();
        Record.EndGame();
    }

    public static TheoryData<string> Names =>
        [.. SideMode.All.Where(static row => !row.IsEndless).Select(static row => row.Name)];

    /// <summary>
    /// Each with the fleet of a player who has just unlocked it, in three tries at most. No level may hang or be too
    /// hard.
    /// </summary>
    [Theory, MemberData(nameof(Names))]
    public void Bot_wins_every_level_outside_the_campaign(string name)
    {
        SideMode levels = SideMode.FindByName(name);
        List<string> lines = [];
        List<string> wrong = [];
        for (int level = 1; level <= levels.LevelCount; level++)
        {
            BotRun run = Fly(levels, level, seed: level, lines);
            for (int again = 1; again < 3 && run.Result == BotRunResult.Lost; again++)
                run = Fly(levels, level, seed: level + 1000 * again, lines);
            if (run.Result != BotRunResult.Won)
                wrong.Add($"{level}: {run.Summary}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
        if (!Record.IsRecording && !SameMathTheoryAttribute.IsSameMachine)
            return;
        Record record = new("levels");
        record.Add(name, lines);
        record.CheckLeftovers(SideMode.All.Where(static row => !row.IsEndless).Select(static row => row.Name));
        record.AssertUnchanged();
    }

    static BotRun Fly(SideMode levels, int level, int seed, List<string> lines)
    {
        const float ResultSeconds = 5;
        TestProfile.Begin(static () => Record.Noon);
        GameRandom.Seed(seed);
        levels.StartLevel(level);
        for (int frame = 0; frame < 600 && !SideMode.HasBattleBegun; frame++)
            World.RunFrame();
        Battlefield.TotalKills = 0;
        Battlefield.TotalDamage = 0;
        int[] owned = OwnedItems.Count();
        BotRun run = BotFlight.Fly();
        string[] values =
        [
            $"{level}",
            $"{run.Result}",
            $@"{TimeSpan.FromSeconds(BattleManager.Instance.SecondsPlayed):m\:ss}",
            $"{run.DeathCount} deaths",
            $"{Battlefield.TotalKills} kills",
            string.Create(CultureInfo.InvariantCulture, $"{Battlefield.TotalDamage:0} damage"),
        ];
        TestShip.Run(ResultSeconds);
        lines.Add(string.Join(Record.Separator, values) + OwnedItems.DescribeChange(owned));
        return run;
    }
}
