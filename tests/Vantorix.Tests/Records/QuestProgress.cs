using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>The progress that a player reads on the screen with all quests and achievements.</summary>
static class QuestProgress
{
    /// <summary>Returns what has begun, such as "Defeat 15 big bosses 1/15".</summary>
    public static string[] Read() => Read(TestServer.RunSteadily);

    /// <param name="run">Runs the game for some seconds.</param>
    public static string[] Read(Action<float> run)
    {
        Scenes.Load(HomeEntries.Tasks.Scene);
        run(1);
        QuestScreen screen = GameObject.FindFirst<QuestScreen>()!;
        return
        [
            .. screen
                .Tabs.SelectMany(tab =>
                {
                    tab.Button.Click();
                    run(0.1f);
                    return ScreenText.ReadRows(screen.Transform);
                })
                .Select(static row => row.Split(Record.Separator))
                .Where(static values => values.Length > 1 && Regex.IsMatch(values[1], "^[1-9].*/"))
                .Select(static values => $"{values[0]} {values[1]}"),
        ];
    }
}
