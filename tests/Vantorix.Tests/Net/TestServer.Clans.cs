using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Battles between clans.</summary>
sealed partial class TestServer
{
    /// <summary>Begins a battle between the clans of Anna and Berta.</summary>
    public void BeginClanBattle()
    {
        int anna = CreateClan("anna");
        int berta = CreateClan("berta");
        AskClan("anna", new SendClanChallengeRequest { OpponentClanId = berta });
        AskClan("berta", new SendClanChallengeRequest { OpponentClanId = anna });
    }

    /// <summary>Begins a battle between another clan and that of the game's own player, who has to lead one.</summary>
    public void BeginOwnClanBattle(string opponent = "anna")
    {
        int ownClan = Find<ClanPlayer>(ServerIdentity.GetDeviceId())!.Member.ClanId;
        int opponentClan = CreateClan(opponent);
        AskClan(opponent, new SendClanChallengeRequest { OpponentClanId = ownClan });
        SendAndWait(new SendClanChallengeRequest { OpponentClanId = opponentClan });
    }

    /// <summary>Another player enters the lobby where both clans of a battle meet.</summary>
    public TestClient JoinClanLobby(string player)
    {
        TestClient visitor = ConnectAs(ClanLobbyProtocol.Path, player);
        visitor.Send(new ClanLobbyMessage(ClanLobbyProtocol.Enter, Version: "1", CanPayStake: true));
        return visitor;
    }

    /// <summary>Anna and Berta enter the lobby of their battle. Returns once they can invite each other.</summary>
    public (TestClient Anna, TestClient Berta) JoinClanLobby()
    {
        TestClient anna = JoinClanLobby("anna");
        TestClient berta = JoinClanLobby("berta");
        anna.Receive<ClanLobbyState>(
            ClanLobbyProtocol.LobbyChanged,
            static news =>
                news.OpponentMembers.Exists(static mate => mate is { PlayerId: "berta", State: ClanMemberState.Ready })
        );
        return (anna, berta);
    }

    /// <summary>Anna invites Berta in the lobby, who accepts. Returns the room in which they meet.</summary>
    public static string ArrangeClanMatch(TestClient anna, TestClient berta)
    {
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "berta"));
        berta.Receive<MatchInvitationMessage>(ClanLobbyProtocol.Invited);
        berta.Send(new ClanLobbyMessage(ClanLobbyProtocol.Accept, "anna"));
        return berta.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName;
    }

    /// <summary>
    /// Anna and Berta join a match, and Berta leaves it. They join at once, because a player who waits alone may get a
    /// simulated opponent.
    /// </summary>
    /// <param name="isFlown">Whether Berta leaves during the flight. Otherwise, she leaves while the match loads.</param>
    public void PlayClanMatch(string room, bool isFlown = true)
    {
        TestClient anna = ConnectAs(RoomProtocol.Path, "anna");
        TestClient berta = ConnectAs(RoomProtocol.Path, "berta");
        anna.Send(new RoomRequest(RoomProtocol.Join, room, "1"));
        berta.Send(new RoomRequest(RoomProtocol.Join, room, "1"));
        MatchState loading = anna.WaitForPhase(MatchPhase.Loading);
        if (isFlown)
        {
            foreach (TestClient player in (TestClient[])[anna, berta])
                player.SetOwnValue(MatchValueKeys.Ready, loading.Id);
            anna.WaitForPhase(MatchPhase.Flying);
        }
        berta.LeaveRoom();
        anna.WaitForPhase(MatchPhase.Over);
        anna.LeaveRoom();
    }
}
