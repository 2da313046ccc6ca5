using System.Numerics;
using Vantorix.Game;

namespace Vantorix.Desktop;

/// <summary>From the command line to a running game, or to the answer that was asked for.</summary>
public static class Launcher
{
    public static int Run(string[] words)
    {
        CommandLine line;
        try
        {
            line = CommandLine.Parse(words);
        }
        catch (ArgumentException error)
        {
            Console.Error.WriteLine(error.Message);
            return 2;
        }
        if (line.Help)
            return Print(["vantorix: a vertical space shoot-'em-up", CommandLine.Usage]);
        if (line.Unbuilt)
            return Print(Unbuilt.All());
        if (line.Seed is { } seed)
            Rng.Seed(seed);
        return Play(line);
    }

    static int Print(IEnumerable<string> lines)
    {
        foreach (string line in lines)
            Console.WriteLine(line);
        return 0;
    }

    static int Play(CommandLine line)
    {
        World.Headless = line.Headless;
        if (!line.Headless)
            Audio.Open(new WindowSound());
        GameStart.Begin(line.Scene, line.Game);
        Driver? driver = line.Drive == null ? null : new Driver(File.ReadLines(line.Drive), new NoHand());
        while (!World.IsQuitting && driver is not { IsDone: true })
        {
            driver?.Tick();
            World.Tick();
        }
        World.Quit();
        Audio.Close();
        if (driver?.Failure == null)
            return 0;
        Console.Error.WriteLine(driver.Failure);
        return 1;
    }

    sealed class NoHand : IHand
    {
        public void Press(Vector2 at) { }
        public void Move(Vector2 to) { }
        public void Release() { }
        public void KeyDown(string name) { }
        public void KeyUp(string name) { }
        public Vector2? Locate(GameObject thing) => Vector2.Zero;
        public void Shot(string file) { }
    }
}
