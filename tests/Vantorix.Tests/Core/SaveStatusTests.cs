/*
 * Checks how often SaveData asks the server about save protection and save format, and that a save
 * goes through whatever the answer. The constructor puts two fake requests into SaveData, which
 * log each call in SentRequests and answer from the server tuple. Each test sets that tuple first,
 * then counts the log entries.
 */
namespace Vantorix.Tests;

public class SaveStatusTests : GameTest
{
    static readonly List<string> SentRequests = [];
    /// <summary>
    /// With a Success of null, the format request never calls done, while the protection request
    /// reports a failure.
    /// </summary>
    static (bool? Success, bool Answer) server;

    public SaveStatusTests()
    {
        // The list is static and outlives a test. xUnit runs this constructor before each test
        // case, so every count starts at 0.
        SentRequests.Clear();
        SaveData.ReadSaveProtection = static (id, done) =>
        {
            SentRequests.Add(id);
            done(server.Success == true, server.Answer);
        };
        SaveData.SendSaveFormat = static (_, gameVersion, saveVersion, done) =>
        {
            SentRequests.Add($"{gameVersion} after {saveVersion}");
            if (server.Success is { } success)
                done(success, server.Answer);
        };
    }

    [Fact]
    public void Save_protection_is_asked_for_up_to_four_times_and_never_again_once_confirmed()
    {
        List<string> answers = [];
        server = (false, true);
        SaveData.CheckSaveProtectionWithRetries("me", (ok, encrypted) => answers.Add($"{ok} {encrypted}"), 3);
        // The first try and 3 retries make 4 requests but a single callback. The server's true
        // arrives as False because the request failed.
        Assert.Equal((4, "False False"), (SentRequests.Count, answers.Single()));
        server = (true, true);
        SaveData.CheckSaveProtectionWithRetries("me", (ok, encrypted) => answers.Add($"{ok} {encrypted}"), 3);
        SaveData.CheckSaveProtection("me", (ok, encrypted) => answers.Add($"{ok} {encrypted}"));
        // The fifth request succeeds, and the later check is answered without a sixth.
        Assert.Equal((5, "True True", "True True"), (SentRequests.Count, answers[1], answers[2]));
    }

    [Fact]
    public void Save_format_accepted_by_the_server_is_sent_only_once_per_run()
    {
        List<string> answers = [];
        server = (true, true);
        for (int i = 0; i < 2; i++)
            SaveData.CheckSaveFormat((ok, accepted) => answers.Add($"{ok} {accepted}"));
        Assert.Equal((1, "True True", "True True"), (SentRequests.Count, answers[0], answers[1]));
    }

    /// <summary>
    /// The answer may not come, fail or be a refusal. While it is pending, the next save does not send the request
    /// again.
    /// </summary>
    [Theory, InlineData(null), InlineData(false), InlineData(true)]
    public void Save_is_uploaded_and_progress_kept_whatever_the_server_answers_about_its_format(bool? isAnswered)
    {
        using TestServer remote = new();
        remote.Connect();
        server = (isAnswered, false);
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        for (int saves = 0; saves < 2; saves++)
        {
            bool? isTaken = null;
            ProgressSync.Instance.SaveNow((_, taken) => isTaken = taken, SaveUploadReason.Win);
            TestServer.RunUntil(() => isTaken != null && !ServerLink.HasPendingResponses);
            Assert.Equal((true, 30), (isTaken, ProtectedData.Get(SaveKeys.CampaignLevel)));
        }
        // With null, the first request stays pending and the second save adds none, which leaves
        // one entry.
        Assert.Equal(isAnswered == null, SentRequests.Count == 1);
        Assert.Equal((false, false), (ProgressSync.IsChoosingOrEnding, ConfirmPopup.HasInstance));
    }
}
