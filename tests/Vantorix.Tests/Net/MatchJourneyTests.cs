using System.Diagnostics;

namespace Vantorix.Tests;

/// <summary>
/// Runs complete games against each other. Their ships do not move and cannot be destroyed, so that no match ends
/// before its test has done its work.
/// </summary>
[Trait("Category", "Played")]
public sealed class MatchJourneyTests : IDisposable
{
    /// <summary>
    /// A match lasts 100 seconds at the normal pace of these tests, or 15 at the fast one. The server waits longer than
    /// usual for games on a busy machine.
    /// </summary>
    const double Pace = 3;
    const double FastPace = 20;
    const double MatchWaitFactor = 5;

    /// <summary>Much shorter than the time in which a player can come back.</summary>
    static readonly TimeSpan ShortPause = TimeSpan.FromSeconds(1);

    readonly TestServer server = new(Pace, MatchWaitFactor);

    public void Dispose() => server.Dispose();

    static string Script(string name) => Path.Combine(DriveTests.Folder, "journey", name + ".txt");

    Task PlayToEnd(string script, string profile) =>
        DriveTests.Play(Script(script), profile, inWindow: false, "--server", server.Address, "--immortal");

    Process Start(string script, string profile) =>
        TestProcess.StartGame(
            profile,
            "--drive",
            Script(script),
            "--scene",
            "VersusTwo",
            "--immortal",
            "--guest",
            "--server",
            server.Address
        );

    static Task WaitForFlight(Process game) =>
        TestProcess.WaitForOutput(game, $"{nameof(MatchState.Phase)} = {nameof(MatchPhase.Flying)}");

    /// <summary>Joins the waiting game's room as a player controlled by the test, and reports ready at once.</summary>
    TestClient JoinAsOpponent()
    {
        TestClient berta = server.ConnectAs(RoomProtocol.Path, "berta");
        berta.Send(new RoomRequest(RoomProtocol.Join, "2", RoomLink.Version));
        berta.SetOwnValue(MatchValueKeys.Ready, berta.WaitForPhase(MatchPhase.Loading).Id);
        return berta;
    }

    static async Task Stop(Process game, Task meanwhile)
    {
        Process.Start("kill", ["-STOP", game.Id.ToString()]).WaitForExit();
        await Task.WhenAny(meanwhile);
        Process.Start("kill", ["-CONT", game.Id.ToString()]).WaitForExit();
    }

    static async Task End(Process game)
    {
        string[] told = await Task.WhenAll(game.StandardError.ReadToEndAsync(), game.StandardOutput.ReadToEndAsync());
        await game.WaitForExitAsync();
        Assert.True(game.ExitCode == 0, string.Join('\n', told));
    }

    [Fact]
    public async Task Killing_the_game_during_a_match_loses_the_match_and_costs_the_stake_once()
    {
        string anna = TestProfile.CreateFolder();
        string berta = anna + "-berta";
        Task stays = PlayToEnd("match-won", anna);
        using (Process game = Start("match-flown", berta))
        {
            await WaitForFlight(game);
            game.Kill();
        }
        await stays;
        await DriveTests.Play(Script("match-lost"), berta, inWindow: false, "--server", server.Address);
    }

    [Fact]
    public async Task Short_freeze_does_not_end_a_match_but_a_long_one_loses_it()
    {
        if (OperatingSystem.IsWindows())
            return;
        string anna = TestProfile.CreateFolder();
        Task stays = PlayToEnd("match-won", anna);
        using Process game = Start("match-slept", anna + "-berta");
        await WaitForFlight(game);
        await Stop(game, Task.Delay(ShortPause));
        await WaitForFlight(game);
        await Stop(game, stays);
        await End(game);
        await stays;
    }

    [Fact]
    public async Task Two_players_who_both_want_a_rematch_get_one()
    {
        server.MatchPace = FastPace;
        server.Restart();
        string anna = TestProfile.CreateFolder();
        using Process first = Start("match-again", anna),
            second = Start("match-again", anna + "-berta");
        await Task.WhenAll(End(first), End(second));
    }

    /// <summary>During the outage, the players cannot be told that their room has closed.</summary>
    [Fact]
    public async Task Room_code_still_works_after_an_outage_in_which_the_time_for_a_rematch_ran_out()
    {
        server.MatchPace = FastPace;
        server.Restart();
        using Process game = Start("match-outage", TestProfile.CreateFolder());
        await TestProcess.WaitForOutput(game, $"{nameof(Scenes.ActiveName)} = MatchRoom");
        TestClient berta = JoinAsOpponent();
        await WaitForFlight(game);
        berta.LeaveRoom();
        await TestProcess.WaitForOutput(game, $"{nameof(MatchFlow.Outcome)} = ");
        server.Stop();
        await TestProcess.WaitForOutput(game, $"{nameof(MatchFlow.SecondsLeft)} = 0");
        server.Resume();
        await End(game);
    }

    [Fact]
    public async Task Open_popups_close_before_the_player_leaves_the_room_and_before_a_battle_begins()
    {
        using Process game = Start("match-waits", TestProfile.CreateFolder());
        await TestProcess.WaitForOutput(game, $"{nameof(Scenes.ActiveName)} = MatchRoom");
        JoinAsOpponent();
        await End(game);
    }

    /// <summary>
    /// The process is killed, because a server that shuts down properly sends its clients more messages.
    /// </summary>
    [Fact]
    public async Task Match_whose_server_is_killed_costs_nobody_anything()
    {
        string anna = TestProfile.CreateFolder();
        string folder = anna + "-server";
        string port = server.Address.Split(':')[1];
        server.Stop();
        async Task<Process> Serve()
        {
            Process serves = TestProcess.Start(
                "vantorix-server",
                "--port",
                port,
                "--folder",
                folder,
                "--stays",
                "--match-pace",
                $"{Pace}",
                "--match-patience",
                $"{MatchWaitFactor}"
            );
            await serves.StandardOutput.ReadLineAsync();
            return serves;
        }
        using Process dies = await Serve();
        using Process first = Start("match-called-off", anna),
            second = Start("match-called-off", anna + "-berta");
        await Task.WhenAll(WaitForFlight(first), WaitForFlight(second));
        dies.Kill();
        dies.WaitForExit();
        using Process follows = await Serve();
        await Task.WhenAll(End(first), End(second));
        follows.Kill();
    }
}
