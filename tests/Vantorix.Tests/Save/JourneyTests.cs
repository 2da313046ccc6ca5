namespace Vantorix.Tests;

/// <summary>Whole games and a server: one player on two devices, who loses a folder, moves on, and begins anew.</summary>
[Trait("Category", "Played")]
public class JourneyTests
{
    [Fact]
    public async Task Progress_follows_the_player()
    {
        using TestServer server = new();
        // At noon: a day that turned meanwhile would bring a new gift over the buttons.
        server.Clock.Move(DateTime.UtcNow.Date.AddHours(36) - DateTime.UtcNow);
        string laptop = TestProfile.Fresh(), tablet = laptop + "-tablet";
        Task Play(string device, string script) => DriveTests.Play(Path.Combine(DriveTests.Folder, script + ".txt"), device, inWindow: false, "--server", server.Address);

        // A new player makes an account, gets to the third level, and loses the folder.
        await Play(laptop, "journey/new-account");
        await Play(laptop, "campaign.1");
        Directory.Delete(laptop, recursive: true);
        await Play(laptop, "journey/restored");
        await Play(laptop, "campaign.2");

        // A second device takes over and wins something, which the first one then has too.
        await Play(tablet, "journey/sign-in");
        await Play(tablet, "campaign.2");
        await Play(tablet, "journey/gift-code");
        await Play(laptop, "journey/restored");

        // Nobody is told that all is lost while the server has it.
        foreach (string file in Directory.GetFiles(laptop, "preferences*.json"))
            File.WriteAllText(file, "damaged");
        await Play(laptop, "journey/restored");

        // A new game stays new, without its folder too.
        await Play(laptop, "journey/new-game");
        await Play(laptop, "journey/beginner");
        Directory.Delete(laptop, recursive: true);
        await Play(laptop, "journey/beginner");
    }
}
