/*
 * Checks what the developer log passes on to the general log: which messages appear, their colours
 * and how long texts are split. The constructor subscribes Note to Log.Written, Note collects the
 * lines, and Dispose unsubscribes it. Opening the developer panel makes the difference between a
 * player and a developer, so SwitchOn does that before it turns logging on.
 */
namespace Vantorix.Tests;

public sealed class DeveloperLogTests : GameTest, IDisposable
{
    readonly List<string> lines = [];

    public DeveloperLogTests() => Log.Written += Note;

    /// <summary>
    /// The event is static and would otherwise keep calling this instance during later tests.
    /// </summary>
    public void Dispose() => Log.Written -= Note;

    void Note(LogKind kind, string text)
    {
        // Requests takes the same lock, so a line written by another thread cannot change the list
        // while it is being read.
        lock (lines)
            lines.Add(kind == LogKind.Error ? "ERROR " + text : text);
    }

    static void SwitchOn()
    {
        DevPanel.Open();
        DeveloperLog.IsLogging = true;
    }

    [Fact]
    public void Only_errors_are_logged_for_players()
    {
        // Logging is on, but the panel was not opened, so the message is dropped and the error
        // still gets through.
        DeveloperLog.IsLogging = true;
        DeveloperLog.Log(Developer.Irvath, "a secret");
        DeveloperLog.LogError("a fault");
        Assert.DoesNotContain(lines, static line => line.Contains("a secret"));
        Assert.Single(lines, static line => line.StartsWith("ERROR Version ") && line.Contains(": a fault"));
    }

    [Fact]
    public void Server_requests_and_their_results_are_logged_for_developers()
    {
        using TestServer server = new();
        server.Connect();
        Ask();
        Assert.Empty(Requests());
        DevPanel.Open();
        ServerPing.Instance.Send();
        Ask();
        string[] logged = Requests();
        Assert.StartsWith("[RR] Request ReadInvitationRequest {\"isClan\":false", logged[0]);
        // The ping sent before the request adds no line with this prefix, so just the response
        // remains.
        Assert.Equal(["[RR] Response ReadInvitationRequest: status 0"], logged[1..]);

        static void Ask()
        {
            bool isBack = false;
            GameRequests.Send<ReadInvitationResponse>(new ReadInvitationRequest(), _ => isBack = true);
            TestServer.RunUntil(() => isBack);
        }

        string[] Requests()
        {
            lock (lines)
                return [.. lines.Where(static line => line.StartsWith("[RR]"))];
        }
    }

    [Fact]
    public void Settings_file_can_disable_channels_and_change_their_colours()
    {
        // One channel is disabled, one gets a new colour, and the third is not mentioned and keeps
        // its default.
        File.WriteAllText(
            Path.Combine(SavedValues.Folder, "MGDebug.json"),
            """{"logEnabledDevs":{"Tavrin":false},"logHexColors":{"Irvath":"112233"}}"""
        );
        SwitchOn();
        DeveloperLog.Log(Developer.Tavrin, "one");
        DeveloperLog.Log(Developer.Irvath, "two");
        DeveloperLog.Log(Developer.Fendrel, "three");
        Assert.Equal(
            ["<color=#112233>[Irvath] two</color>", "<color=#FFAE00>[Fendrel] three</color>"],
            lines.Where(static line => line.StartsWith("<color"))
        );
    }

    /// <summary>
    /// 1000 characters stay whole and one more causes a split, but 2000 already need three pieces.
    /// </summary>
    [Theory]
    [InlineData(1000, 1)]
    [InlineData(1001, 2)]
    [InlineData(1999, 2)]
    [InlineData(2000, 3)]
    public void Long_texts_can_be_split_into_several_log_messages(int length, int pieces)
    {
        DeveloperLog.ShouldSplitLongLines = true;
        DeveloperLog.LogInParts(new string('x', length), false, "FFFFFF");
        Assert.Equal(pieces, lines.Count);
        // Counts the x characters alone, so colour tags do not matter and lost or repeated text
        // would show.
        Assert.Equal(length, lines.Sum(static line => line.Count(static c => c == 'x')));
    }
}
