namespace Vantorix.Tests;

/// <summary>Evenings with friends, and in the chat of all players.</summary>
static class SocialStories
{
    /// <summary>Friends come, write, invite and go, while Anna looks at her home screen.</summary>
    public static void MeetFriends(OnlineStory story)
    {
        Dictionary<string, DirectConnections.Client> friends = story.Community.Friends;
        story.Open("Home");
        story.Do("Berta leaves", friends["Berta"].Close);
        story.Do("friends", static () => ChatPopup.Show(ChatTab.Friends));
        story.Click("No");
        story.Open("Home");
        friends["Berta"] = story.Evening.Connections.ConnectAs(SocialProtocol.Path, "Berta");
        Send("Berta", "returns", new(SocialProtocol.Login, "Berta", 1));
        Send("Dora", "follows", new(SocialProtocol.Follow, OtherPlayerId: "Anna"));
        Send("Berta", "writes", new(SocialProtocol.SendPrivateMessage, Text: "Shall we?", RecipientId: "Anna"));
        MatchTerms terms = new(MatchKind.PvP1vs1Friend, Stake: 1000);
        SocialRequest invitation = new(
            SocialProtocol.InviteToMatch,
            PartnerId: "Anna",
            Detail: RoomLink.Version,
            Terms: terms
        );
        Send("Berta", "invites", invitation);
        Send("Berta", "withdraws", new(SocialProtocol.DeclineInvitation, PartnerId: "Anna"));
        Send("Berta", "invites", invitation, SocialProtocol.InvitationSeconds + 2);
        Send("Emma", "invites", invitation);
        // After some notices that Anna has ignored, there is a pause.
        story.Do("wait", static () => { }, 120);
        Send("Berta", "fights", new(SocialProtocol.SetInBattle, AvatarOrInBattle: 1));
        story.Do("friends", static () => ChatPopup.Show(ChatTab.Friends));
        story.Do("connection lost", () => story.Evening.Connections.IsNetworkUp = false, 5);
        story.Do("connection back", () => story.Evening.Connections.IsNetworkUp = true, 15);

        void Send(string player, string name, SocialRequest request, int seconds = 12) =>
            story.Do($"{player} {name}", () => friends[player].Send(request), seconds);
    }

    /// <summary>Simulated players welcome Anna and answer her. Emma writes while Anna's connection is lost.</summary>
    public static void ChatWithEverybody(OnlineStory story)
    {
        DirectConnections.Client emma = story.Community.Friends["Emma"];
        story.Do("chat", static () => ChatPopup.Show(ChatTab.World), 60);
        foreach (string text in (string[])["Hello everybody!", "Who flies with me?"])
        {
            OnlineStory.Type(text);
            story.Click("Send", 60);
        }
        story.Do("wait", static () => { }, 600);
        story.Do("connection lost", () => story.Evening.Connections.IsNetworkUp = false, 5);
        emma.Send(new SocialRequest(SocialProtocol.SendWorldMessage, Text: "Is Anna here?"));
        story.Do("connection back", () => story.Evening.Connections.IsNetworkUp = true, 15);
        const string Code = "123456";
        MatchTerms terms = new(MatchKind.PvP1vs1Chat, Stake: 1000, RoomCode: Code);
        DirectConnections.Client room = story.Evening.Connections.ConnectAs(RoomProtocol.Path, "Emma");
        room.Send(new RoomRequest(RoomProtocol.Create, Code, RoomLink.Version, SeatCount: 2, Terms: terms));
        emma.Send(new SocialRequest(SocialProtocol.SendWorldMessage, Text: SocialProtocol.MatchCallPrefix + Code));
        story.Do("Emma invites everybody", static () => { });
        story.Do("Emma leaves her room", room.Close, 5);
    }
}
