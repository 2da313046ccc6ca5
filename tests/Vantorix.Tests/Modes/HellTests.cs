namespace Vantorix.Tests;

public sealed class HellTests : IDisposable
{
    public void Dispose() => World.Reset();

    static void Begin(int level)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(level);
        TypicalPlayers.Become(HellLevels.StrengthOf(level) + 5);
        MGEncryptedData.SetInt("HellLevel", level - 1);
        HellLevels.Choose(level);
        Scenes.Load("LevelHell");
        for (int frame = 0; frame < 600 && !(Player.instanceExists && LevelManager.instanceExists); frame++)
            World.Tick();
    }

    [Fact]
    public void A_level_pays_its_stones_once()
    {
        Begin(2);
        int before = ItemManager.GetEvolveStone(2);
        Assert.Equal((200, 600, 600), (HellLevels.Pay(false, 1), HellLevels.Pay(true, 3), HellLevels.Pay(true, 3)));
        Assert.Equal((2, before + 2), (HellLevels.Cleared, ItemManager.GetEvolveStone(2)));
    }

    [Fact, Trait("Category", "Slow")]
    public void The_bot_wins_every_level()
    {
        List<string> wrong = [];
        for (int level = 1; level <= HellLevels.Levels; level++)
        {
            Begin(level);
            BotRun run = BotFlight.Fly();
            if (run.Result != "won")
                wrong.Add($"{level}: {run.Summary}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }
}
