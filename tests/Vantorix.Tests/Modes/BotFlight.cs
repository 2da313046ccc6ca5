namespace Vantorix.Tests;

static class BotFlight
{
    /// <summary>Sixteen minutes of play: who is not done by then, hangs.</summary>
    const int Patience = 16 * 60 * 60;

    /// <summary>The bot flies the battle that has begun to its end.</summary>
    public static BotRun Fly()
    {
        MGPlayerAI.Switch(true);
        BotRun run = new GameObject("BotRun").Add<BotRun>();
        for (int frame = 0; frame < Patience && run.Result == null; frame++)
            World.Tick();
        return run;
    }
}
