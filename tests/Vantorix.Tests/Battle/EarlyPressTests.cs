/*
 * Checks that end screens ignore taps which the player began during the flight, yet still react to
 * a deliberate one. LoseShip or LeaveRace ends the flight, the test waits for a button of the
 * screen to become usable, and ScriptedInput then replaces the real input to tap it.
 */
namespace Vantorix.Tests;

/// <summary>
/// Screens that open by themselves during a flight must ignore presses that were meant for steering or slow motion.
/// </summary>
public sealed class EarlyPressTests : GameTest
{
    readonly ScriptedInput hand = new();

    [Theory]
    [InlineData("Campaign", "Panel/Buttons/Skip")]
    [InlineData("UniverseX", "ResultScreen/Panel/Buttons/Home")]
    [InlineData("Survival", "SurvivalResultScreen/Panel/Buttons/Leave")]
    public void Screen_at_the_end_of_a_flight_ignores_clicks_that_began_before_it_appeared(string scene, string path)
    {
        if (scene == "Survival")
            LeaveRace();
        else
            LoseShip(scene);
        // Returns null while the button is missing, hidden or disabled, so the same search shows
        // both that the screen has opened and that it has closed.
        Button? Find() =>
            GameObject
                .FindAll<Button>()
                .FirstOrDefault(button =>
                    button.IsActiveAndEnabled && button.Transform.GetPath().EndsWith(path, StringComparison.Ordinal)
                );
        TestServer.RunUntil(() => Find() != null);
        Input.Source = hand;
        World.RunFrame();
        SceneBackKey.Instance.HandleKey();
        // Rapid taps that began before the screen appeared must not press its buttons.
        for (int tap = 0; tap < 4; tap++)
        {
            // The taps come only 0.25 seconds apart. One that was accepted would close the screen
            // and let the next search or the check below fail.
            hand.Click(Find()!.GetTapPoint());
            Run(0.25f);
        }
        // After a pause of a second, a new tap counts as deliberate and must work.
        Run(1);
        Assert.NotNull(Find());
        hand.Click(Find()!.GetTapPoint());
        Run(1);
        Assert.Null(Find());
    }

    static void LoseShip(string scene)
    {
        TestProfile.CreatePlayer();
        TestBattle.Begin(20, scene);
        PlayerShip.Instance.Protection.Clear();
        PlayerShip.Instance.Die(true);
    }

    static void LeaveRace()
    {
        TestProfile.CreatePlayer();
        TypicalPlayers.SetUpPlayer(40);
        SurvivalRaceState room = new()
        {
            Id = "race",
            Phase = SurvivalRacePhase.Playing,
            WavesJson = SurvivalRace.CreateLevelData(),
            Racers = [new() { PlayerId = "me", SquadId = 1 }, new() { PlayerId = "rival", SquadId = 2 }],
        };
        SurvivalRace.OpenWaitingRoom(new() { OwnId = "me", Race = room }, SurvivalPrice.Free, isMasterLeague: false);
        TestServer.RunUntil(static () => SurvivalRace.Current!.IsFlying);
        // Leaving needs a confirmation, which is given at once. This is possible only while the
        // race is flying.
        SurvivalRace.Current!.AskToLeave();
        ConfirmPopup.Instance.ClickYes();
    }
}
