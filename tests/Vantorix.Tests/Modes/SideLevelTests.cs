/*
 * Lets a bot fly each level of every side mode and gathers all failures, so that one run names
 * every level that was not won.
 */
namespace Vantorix.Tests;

[Trait("Category", "Slow")]
public sealed class SideLevelTests : IDisposable
{
    public void Dispose()
    {
        Mission.Forget();
        World.Reset();
    }

    public static TheoryData<string> Names => [.. SideLevels.All.Select(static row => row.Name)];

    /// <summary>Each with the fleet that it opens for. None may hang, nor be too much for quick hands.</summary>
    [Theory, MemberData(nameof(Names))]
    public void The_bot_wins_every_level(string name)
    {
        SideLevels levels = SideLevels.Of(name);
        List<string> wrong = [];
        for (int level = 1; level <= levels.Count; level++)
        {
            // Each level gets a new profile and its own seed, so its result does not depend on the
            // levels before it.
            TestProfile.Fresh();
            MGEncryptedData.OpenWithoutBoot();
            GameStart.Register();
            Rng.Seed(level);
            levels.Begin(level);
            // Waits at most 600 frames for the battle to begin.
            for (int frame = 0; frame < 600 && !SideLevels.HasBegun; frame++)
                World.Tick();
            BotRun run = BotFlight.Fly();
            if (run.Result != "won")
                wrong.Add($"{level}: {run.Summary}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }
}
