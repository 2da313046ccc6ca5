namespace Vantorix.Tests;

[Trait("Category", "Slow")]
public sealed class SideModeTests : IDisposable
{
    public void Dispose()
    {
        RunningMission.End();
        World.Reset();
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
        List<string> wrong = [];
        for (int level = 1; level <= levels.LevelCount; level++)
        {
            BotRun run = Fly(levels, level, seed: level);
            for (int again = 1; again < 3 && run.Result == BotRunResult.Lost; again++)
                run = Fly(levels, level, seed: level + 1000 * again);
            if (run.Result != BotRunResult.Won)
                wrong.Add($"{level}: {run.Summary}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }

    static BotRun Fly(SideMode levels, int level, int seed)
    {
        TestProfile.CreatePlayer();
        SaveData.OpenWithoutBoot();
        GameStart.RegisterAll();
        GameRandom.Seed(seed);
        levels.StartLevel(level);
        for (int frame = 0; frame < 600 && !SideMode.HasBattleBegun; frame++)
            World.RunFrame();
        return BotFlight.Fly();
    }
}
