namespace Vantorix.Tests;

static class BotFlight
{
    /// <summary>Frames in 16 minutes of play. A battle that takes longer hangs.</summary>
    const int MaxFrames = 16 * 60 * 60;

    /// <summary>Lets the bot play the current battle to its end.</summary>
    public static BotRun Fly()
    {
        PlayerBot.SetEnabled(true);
        BotRun run = new GameObject("BotRun").Add<BotRun>();
        for (int frame = 0; frame < MaxFrames && run.Result == null; frame++)
            World.RunFrame();
        return run;
    }
}
