using System.Reflection;

namespace Vantorix.Tests;

/// <summary>
/// A battle or a screen may hide the pointer, silence the sounds or stop the time. All of this must be undone when the
/// player leaves it.
/// </summary>
public sealed class TemporaryStateTests : GameTest
{
    readonly ScreenVisitor visitor = new(TestServer.RunSteadily);
    readonly List<string> mistakes = [];

    public TemporaryStateTests()
    {
        Record.BeginGame(60);
        visitor.Begin();
        ScreenVisitor.StartEvents(Record.Noon);
        visitor.Enter(OpenHome);
    }

    static void OpenHome() => Scenes.Load("Home");

    [Fact]
    public void Nothing_stays_changed_after_a_pause_or_a_battle()
    {
        string[] atHome = ReadState();
        foreach (string scene in BattleMode.All.Select(static mode => mode.Scene).Distinct())
        {
            Scenes.Load(scene);
            TestServer.RunSteadily(4);
            string[] inBattle = ReadState();
            Pause();
            PausePopup.Instance.ClickResume();
            TestServer.RunSteadily(1);
            Compare(inBattle, $"{scene}, after a pause");
            Pause();
            PausePopup.Instance.ClickLeave();
            TestServer.RunSteadily(1);
            if (ConfirmPopup.HasInstance)
                ConfirmPopup.Instance.YesButton.Click();
            TestServer.RunSteadily(2);
            visitor.Enter(OpenHome);
            Compare(atHome, scene);
        }
        Assert.Empty(mistakes);

        static void Pause()
        {
            PausePopup.PauseBattle();
            TestServer.RunSteadily(1);
        }
    }

    [Fact]
    public void Nothing_stays_changed_after_a_screen_or_popup()
    {
        string[] atHome = ReadState();
        foreach ((string name, Action open) in visitor.AllPlaces)
        {
            visitor.Enter(open);
            visitor.Enter(OpenHome);
            Compare(atHome, name);
        }
        Assert.Empty(mistakes);
    }

    void Compare(string[] before, string place)
    {
        string[] changes = [.. ReadState().Except(before)];
        if (changes.Length > 0)
            mistakes.Add($"{place}: {string.Join(", ", changes)}");
    }

    /// <summary>
    /// Returns all values of the engine that the game can set, the music, and which screens count as open.
    /// </summary>
    static string[] ReadState() =>
        [
            $"{nameof(GameSpeed)} = {GameSpeed.Current}",
            // During a battle, another piece begins with the boss.
            BattleManager.HasInstance
                ? ""
                : $"{nameof(Audio.MusicName)} = {Audio.MusicName}",
            .. ReadEngineState()
                .Concat(
                    typeof(OpenScreens)
                        .GetFields()
                        .Select(static field =>
                            (Name: $"{nameof(OpenScreens)}.{field.Name}", Value: $"{field.GetValue(null)}")
                        )
                )
                .Select(static row => $"{row.Name} = {row.Value}"),
        ];

    /// <summary>Returns all values of the engine that the game can set.</summary>
    internal static IEnumerable<(string Name, string Value)> ReadEngineState() =>
        typeof(World)
            .Assembly.GetExportedTypes()
            .SelectMany(static type => type.GetProperties(BindingFlags.Static | BindingFlags.Public))
            .Where(static property => property.GetMethod?.IsPublic == true && property.SetMethod?.IsPublic == true)
            .Select(static property =>
                ($"{property.DeclaringType!.Name}.{property.Name}", $"{property.GetValue(null)}")
            );
}
