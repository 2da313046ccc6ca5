namespace Vantorix.Tests;

public class BotTests
{
    const int Patience = 16 * 60 * 60;

    static BotRun Play(int level, int seed)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(seed);
        new DevBattle { Level = level, Bot = true }.Begin();
        BotRun? run = null;
        for (int frame = 0; frame < Patience && run?.Result == null; frame++)
        {
            World.Tick();
            run ??= GameObject.FindFirst<BotRun>();
        }
        return run!;
    }

    [Fact]
    public void The_bot_wins_the_first_level_unharmed()
    {
        BotRun run = Play(1, seed: 1);
        Assert.Equal(("won", 0), (run.Result, run.Deaths));
    }

    /// <summary>With the ship of a new player, and no more than the two revives that he is offered.</summary>
    [Fact, Trait("Category", "Slow")]
    public void The_bot_wins_the_first_ten_levels_in_a_fair_time()
    {
        List<string> wrong = [];
        for (int level = 1; level <= 10; level++)
        {
            BotRun run = Play(level, seed: level);
            if (run.Result != "won" || GameManager.Instance.timebonus is < 30 or > 300)
                wrong.Add(run.Summary);
        }
        Assert.Empty(wrong);
    }
}
