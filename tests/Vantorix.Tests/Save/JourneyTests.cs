namespace Vantorix.Tests;

/// <summary>
/// Plays whole games against a server: one player on two devices loses a folder, changes devices and starts over.
/// </summary>
[Trait("Category", "Played")]
public class JourneyTests
{
    [Fact]
    public async Task Progress_is_kept_across_two_devices_a_deleted_folder_and_a_new_game()
    {
        using TestServer server = new();
        // Start at noon. A day change during the test would show a new gift over the buttons.
        server.Clock.Move(DateTime.UtcNow.Date.AddHours(36) - DateTime.UtcNow);
        string laptop = TestProfile.CreateFolder();
        string tablet = laptop + "-tablet";
        Task Play(string device, string script) =>
            DriveTests.Play(
                Path.Combine(DriveTests.Folder, script + ".txt"),
                device,
                inWindow: false,
                "--server",
                server.Address
            );

        // A new player creates an account, reaches the third level, and loses the folder.
        await Play(laptop, "journey/new-account");
        await Play(laptop, "campaign.1");
        Directory.Delete(laptop, recursive: true);
        await Play(laptop, "journey/restored");
        await Play(laptop, "campaign.2");

        // A second device continues and wins something, which the first one then has, too.
        await Play(tablet, "journey/sign-in");
        await Play(tablet, "campaign.2");
        await Play(tablet, "journey/gift-code");
        await Play(laptop, "journey/restored");

        // The save files are damaged, but no message about lost data appears, because the server has the progress.
        foreach (string file in Directory.GetFiles(laptop, "preferences*.json"))
            File.WriteAllText(file, "damaged");
        await Play(laptop, "journey/restored");

        // After the player starts over, the old progress does not return, even if the folder is deleted.
        await Play(laptop, "journey/new-game");
        await Play(laptop, "journey/beginner");
        Directory.Delete(laptop, recursive: true);
        await Play(laptop, "journey/beginner");
    }
}
