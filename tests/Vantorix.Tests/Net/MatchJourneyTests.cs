using System.Diagnostics;
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>Whole games against each other. They stand still and never fall, so that no match ends before its test has done what it is about.</summary>
[Trait("Category", "Played")]
public sealed class MatchJourneyTests : IDisposable
{
    /// <summary>A match lasts a hundred seconds or fifteen, and who is gone is waited for as long as a busy machine may need.</summary>
    const double Pace = 3, Hurry = 20, Patience = 5;

    /// <summary>Far shorter than what a player is given to come back.</summary>
    static readonly TimeSpan Nap = TimeSpan.FromSeconds(1);

    readonly TestServer server = new(Pace, Patience);

    public void Dispose() => server.Dispose();

    static string Script(string name) => Path.Combine(DriveTests.Folder, "journey", name + ".txt");

    Task Stay(string script, string profile) => DriveTests.Play(Script(script), profile, inWindow: false, "--server", server.Address, "--immortal");

    Process Start(string script, string profile) => Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
        ["exec", Path.Combine(AppContext.BaseDirectory, "vantorix.dll"), "--profile", profile, "--drive", Script(script), "--scene", "VersusTwo", "--headless", "--immortal", "--guest", "--server", server.Address])
    { RedirectStandardOutput = true, RedirectStandardError = true })!;

    static Task Fly(Process game) => Tell(game, "phase = Flying");

    static async Task Tell(Process game, string words)
    {
        while (await game.StandardOutput.ReadLineAsync() is { } line && !line.Contains(words))
        {
        }
    }

    /// <summary>Somebody whom the test speaks for comes to the game that waits, and is ready at once.</summary>
    LiveVisitor Meet()
    {
        LiveVisitor berta = server.Visit(RoomDoor.Path, "berta");
        berta.Say(new RoomWish(RoomDoor.Join, "2", RoomLink.Version));
        string match;
        do
            match = berta.Hear<RoomNews>(RoomDoor.RoomChanged).values!.TryGetValue(MatchState.Key, out JsonElement state) ? state.Deserialize<MatchState>()!.id : "";
        while (match == "");
        berta.Say(new RoomWish(RoomDoor.ChangeSelf, values: new() { [MatchWords.Ready] = JsonSerializer.SerializeToElement(match) }));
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
    public async Task Who_is_killed_in_a_match_has_lost_it_and_pays_once()
    {
        string anna = TestProfile.Fresh(), berta = anna + "-berta";
        Task stays = Stay("match-won", anna);
        using (Process game = Start("match-flown", berta))
        {
            await Fly(game);
            game.Kill();
        }
        await stays;
        await DriveTests.Play(Script("match-lost"), berta, inWindow: false, "--server", server.Address);
    }

    [Fact]
    public async Task Who_is_away_for_a_moment_flies_on_and_who_stays_away_has_lost()
    {
        if (OperatingSystem.IsWindows())
            return;
        string anna = TestProfile.Fresh();
        Task stays = Stay("match-won", anna);
        using Process game = Start("match-slept", anna + "-berta");
        await Fly(game);
        await Stop(game, Task.Delay(Nap));
        await Fly(game);
        await Stop(game, stays);
        await End(game);
        await stays;
    }

    [Fact]
    public async Task Two_who_want_another_match_fly_it()
    {
        server.MatchPace = Hurry;
        server.Restart();
        string anna = TestProfile.Fresh();
        using Process first = Start("match-again", anna), second = Start("match-again", anna + "-berta");
        await Task.WhenAll(End(first), End(second));
    }

    /// <summary>Nobody can tell the players then that their room has closed.</summary>
    [Fact]
    public async Task A_code_leads_back_though_the_server_was_gone_as_the_time_for_another_match_ran_out()
    {
        server.MatchPace = Hurry;
        server.Restart();
        using Process game = Start("match-outage", TestProfile.Fresh());
        await Tell(game, "Active = MatchRoom");
        LiveVisitor berta = Meet();
        await Fly(game);
        berta.Say(new RoomWish(RoomDoor.Leave));
        await Tell(game, "Outcome = ");
        server.Stop();
        await Tell(game, "Left = 0");
        server.Resume();
        await End(game);
    }

    [Fact]
    public async Task What_lies_open_goes_before_the_room_is_left_and_before_a_battle_begins()
    {
        using Process game = Start("match-waits", TestProfile.Fresh());
        await Tell(game, "Active = MatchRoom");
        Meet();
        await End(game);
    }

    /// <summary>Killed, not asked to end: a server that may say goodbye tells its games more.</summary>
    [Fact]
    public async Task A_match_whose_server_dies_costs_nobody_anything()
    {
        string anna = TestProfile.Fresh(), folder = anna + "-server", port = server.Address.Split(':')[1];
        server.Stop();
        async Task<Process> Serve()
        {
            Process serves = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
                ["exec", Path.Combine(AppContext.BaseDirectory, "vantorix-server.dll"), "--port", port, "--folder", folder, "--stays", "--match-pace", $"{Pace}", "--match-patience", $"{Patience}"])
            { RedirectStandardOutput = true })!;
            await serves.StandardOutput.ReadLineAsync();
            return serves;
        }
        using Process dies = await Serve();
        using Process first = Start("match-called-off", anna), second = Start("match-called-off", anna + "-berta");
        await Task.WhenAll(Fly(first), Fly(second));
        dies.Kill();
        dies.WaitForExit();
        using Process follows = await Serve();
        await Task.WhenAll(End(first), End(second));
        follows.Kill();
    }
}
