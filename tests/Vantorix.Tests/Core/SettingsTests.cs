/*
 * Clicks each setting of the settings popup and compares the state of the game before the click,
 * after it and after a restart. Settings tells how to reach each button, and Describe turns the
 * audio gains, GameSettings and NotificationManager into one text that can be compared. The second
 * test sets the window mode directly and checks that the popup's switch image follows it.
 */
namespace Vantorix.Tests;

/// <summary>The settings that players change in the settings popup.</summary>
public sealed class SettingsTests : GameTest
{
    /// <summary>
    /// These are functions and not buttons because the popup is looked up again after each scene
    /// load.
    /// </summary>
    static readonly Func<SettingsPopup, Button>[] Settings =
    [
        static popup => popup.SoundButton,
        static popup => popup.MusicButton,
        static popup => popup.PendingChangesButton,
        static popup => popup.ShowChatButton,
        static popup => popup.NotificationsButton,
        static popup => popup.SteeringButton,
        static popup => popup.ShipPositionButton,
    ];

    [Fact]
    public void Each_click_on_a_setting_changes_the_game_and_still_applies_after_a_restart()
    {
        // Notifications can only be switched where they can be shown.
        BackgroundNotifier.Notify = static _ => { };
        Record.BeginGame(60);
        List<string> mistakes = [];
        // BeginGame runs only once, so each round starts from what the round before has stored. A
        // switch with two states is thus clicked there, back and there again.
        for (int round = 0; round < 3; round++)
        {
            for (int setting = 0; setting < Settings.Length; setting++)
            {
                Scenes.Load("Home");
                SettingsPopup.Instance.Show();
                TestServer.RunSteadily(1);
                Button button = Settings[setting](SettingsPopup.Instance);
                // The position only matters with one of the three ways to steer.
                if (!button.IsActiveAndEnabled)
                    continue;
                string before = Describe();
                button.Click();
                string after = Describe();
                World.Quit();
                TestProfile.Restart();
                string restarted = Describe();
                // Two things count as mistakes: a click that changes nothing in the description,
                // and a change that the restart loses.
                if (after == before || restarted != after)
                    mistakes.Add($"{button}: {before} -> {after} -> {restarted}");
            }
        }
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }

    [Fact]
    public void Switch_for_full_screen_follows_the_key()
    {
        Record.BeginGame(60);
        Scenes.Load("Home");
        SettingsPopup.Instance.Show();
        TestServer.RunSteadily(1);
        Image on = GameObject.FindFirst<FullScreenSwitch>()!.Transform.Find("On")!.GameObject.Get<Image>()!;
        foreach (bool isFullScreen in (bool[])[true, false, true, false])
        {
            WindowSettings.IsFullScreen = isFullScreen;
            // The switch gets a second of game time to follow the new mode before its alpha is
            // read.
            TestServer.RunSteadily(1);
            Assert.Equal(isFullScreen ? 1 : 0, on.Color.A);
        }
    }

    /// <summary>Returns what the settings do.</summary>
    static string Describe()
    {
        // Reading the instance makes sure that the sound manager exists before the gains are read.
        _ = SoundManager.Instance;
        GameSettings.LoadSteering();
        // The gains are found by name, so renaming the type or the field makes this fail at run
        // time and not when building.
        float[] volumes = (float[])
            typeof(Audio).Assembly.GetType("Vantorix.Engine.AudioGroups")!.GetField("Gains")!.GetValue(null)!;
        return string.Join(
            ' ',
            [
                .. volumes.Select(static volume => $"{volume:0.0}"),
                $"{GameSettings.ArePendingChangesShown()} {GameSettings.IsChatShown()} {NotificationManager.IsEnabled}",
                $"{GameSettings.ShouldHoldToMove} {GameSettings.ShouldMoveToPointer} {GameSettings.ShouldStayAbovePointer}",
            ]
        );
    }
}
