namespace Vantorix.Tests;

/// <summary>
/// Screens that open by themselves during a flight must ignore presses that were meant for steering or slow motion.
/// </summary>
public sealed class EarlyPressTests : IDisposable
{
    readonly ScriptedInput hand = new();

    public void Dispose() => Input.Backend = null;

    [Theory]
    [InlineData("Level", "Panel/Answers/Skip")]
    [InlineData("UniverseX", "EndScreen/Panel/Buttons/Home")]
    [InlineData("Survival", "SurvivalResult/Panel/Buttons/Leave")]
    public void Screen_at_the_end_of_a_flight_ignores_clicks_that_began_before_it_appeared(string scene, string path)
    {
        if (scene == "Survival")
            LeaveRace();
        else
            LoseShip(scene);
        Button? Find() =>
            GameObject
                .FindAll<Button>()
                .FirstOrDefault(button =>
                    button.IsActiveAndEnabled && button.Transform.Path().EndsWith(path, StringComparison.Ordinal)
                );
        TestServer.RunUntil(() => Find() != null);
        Input.Backend = hand;
        World.Tick();
        EventBackButton.Instance.HandlerClick();
        // Rapid taps that began before the screen appeared must not press its buttons.
        for (int tap = 0; tap < 4; tap++)
        {
            hand.Tap(Find()!.TapPoint());
            TestShip.Run(0.25f);
        }
        TestShip.Run(1);
        Assert.NotNull(Find());
        hand.Tap(Find()!.TapPoint());
        TestShip.Run(1);
        Assert.Null(Find());
    }

    static void LoseShip(string scene)
    {
        TestBattle.Begin(20, scene);
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
    }

    static void LeaveRace()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(40);
        PvPSurvivalRoom room = new()
        {
            roomId = "race",
            roomStatus = RoomStatus.PLAYING,
            dataLevel = SurvivalManager.DrawLevel(),
            users = [new() { id = "me", tId = 1 }, new() { id = "rival", tId = 2 }],
        };
        SurvivalManager.Enter(new() { you = "me", room = room }, SurvivalPrice.Free, isMaster: false);
        TestServer.RunUntil(static () => SurvivalManager.Current!.IsFlying);
        SurvivalManager.Current!.AskToLeave();
        DialogConfirm.Instance.OnClickYes();
    }
}
