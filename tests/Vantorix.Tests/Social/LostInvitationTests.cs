using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>The connection is lost while a match is being arranged, or while a request is pending.</summary>
public sealed class LostInvitationTests : GameTest
{
    readonly SocialConnection game;
    WebSocketLink link = null!;

    public LostInvitationTests()
    {
        WebSocketLink.ConnectForTest = (opened, _) => link = opened;
        ServerLink.OpenUnwatched("127.0.0.1:1");
        game = SocialConnection.Instance;
        World.RunFrame();
        link.HandleOpened();
        World.RunFrame();
    }

    void Receive(int code, string sender)
    {
        MatchInvitationMessage message = new(code, "room", sender, sender, 0, new(MatchKind.PvP1vs1Friend));
        link.HandleMessage(JsonSerializer.Serialize(message));
        World.RunFrame();
    }

    /// <param name="steps">What happens before the connection is lost.</param>
    /// <param name="ended">The players whose invitations end with it.</param>
    /// <param name="toldAbout">The player with whom the match will not begin, as a message says.</param>
    [Theory]
    [InlineData("", "", "")]
    [InlineData("Anna invites", "Anna", "")]
    [InlineData("Anna invites, accept Anna", "Anna", "Anna")]
    [InlineData("Anna invites, decline Anna", "", "")]
    [InlineData("Anna invites, accept Anna, Berta invites", "Anna Berta", "Anna")]
    [InlineData("Anna invites, Berta invites, accept Berta", "Anna Berta", "Berta")]
    [InlineData("Anna invites, accept Anna, Berta invites, accept Berta", "Berta", "Berta")]
    public void Pending_invitations_end_when_the_connection_is_lost(string steps, string ended, string toldAbout)
    {
        List<string> found = [];
        game.InvitationReceived.Add(static _ => { });
        game.InvitationEnded.Add(end => found.Add(end.OtherPlayerId));
        foreach (string step in steps.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            string[] words = step.Split(' ');
            if (words[1] == "invites")
                Receive(SocialProtocol.MatchInvitation, words[0]);
            else if (words[0] == "accept")
                game.AcceptInvitation(words[1], words[1]);
            else
                game.DeclineInvitation(words[1]);
        }
        Assert.Empty(found);
        link.HandleClosed();
        World.RunFrame();
        Assert.Equal(ended, string.Join(' ', found.Order()));
        World.RunFrame();
        Assert.Equal(
            toldAbout == "" ? "" : Localizer.Localize("match_invitation_Gone", toldAbout),
            ToastManager.Instance.MessageText.Value
        );
    }

    /// <summary>
    /// Responses do not say to which request they belong. A late one must not be taken for the response to the next
    /// request, but none can arrive after the connection was lost.
    /// </summary>
    /// <param name="steps">What happens to an earlier request of the same type.</param>
    [Theory]
    [InlineData("", true)]
    [InlineData("timeout", false)]
    [InlineData("timeout, late response", true)]
    [InlineData("connection lost", true)]
    [InlineData("timeout, connection lost", true)]
    public void Request_gets_the_next_response_unless_an_earlier_one_is_still_due(string steps, bool isAnswered)
    {
        const int Code = SocialProtocol.PlayersFound;
        using JsonDocument response = JsonDocument.Parse("{}");
        PendingSocialRequests requests = new();
        if (steps != "")
            requests.Add(new(SocialProtocol.Search), Code, static answer => Assert.Null(answer), isSent: true);
        foreach (string step in steps.Split(", "))
        {
            if (step == "timeout")
            {
                Run(6);
                requests.EndTimedOut();
            }
            else if (step == "late response")
                requests.HandleResponse(Code, response.RootElement);
            else if (step == "connection lost")
                requests.EndSent();
        }
        bool hasAnswer = false;
        requests.Add(new(SocialProtocol.Search), Code, answer => hasAnswer = answer != null, isSent: true);
        requests.HandleResponse(Code, response.RootElement);
        requests.Abandon();
        Assert.Equal(isAnswered, hasAnswer);
    }
}
