using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// The lobby in which two clans meet during their battle. Its players see who has come, chat, and invite each other to
/// fights. They are in it while they are connected. This file is about who is in the lobby, and sends its state to
/// them. The other parts are about the chat, the lists of members, invitations, and simulated members.
/// </summary>
sealed partial class ClanLobby : LiveDoor<ClanLobbyMessage>
{
    const int ShownFightCount = 20;

    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    sealed class LobbyPlayer(LiveConnection firstConnection, string battleId, int clanId, ClanMember member)
    {
        /// <summary>Connections of his devices. The device that was used last comes last.</summary>
        public List<LiveConnection> Connections { get; } = [firstConnection];

        public string Id => firstConnection.PlayerId;
        public string BattleId => battleId;
        public int ClanId => clanId;
        public ClanMember ClanMember => member;
        public string Version { get; init; } = "";

        /// <summary>Whether he can afford the stake of his next fight.</summary>
        public bool CanPay { get; set; }

        /// <summary>Last state that was sent to him, so that it is not sent twice.</summary>
        public string LastSentState { get; set; } = "";

        /// <summary>When he may write again, as <see cref="Machine.Milliseconds"/>.</summary>
        public long NextChatTime { get; set; }

        public SimulatedInvitationTimer SimulatedInvitations { get; } = new(Machine.Milliseconds);

        public void Send(string text) => Connections.ForEach(connection => connection.Send(text));
    }

    readonly Store store;
    readonly ServerClock clock;
    readonly ClanRegistry clans;
    readonly ClanBattles battles;
    readonly TurnQueue turns;
    readonly Presence presence;
    readonly PlayerDirectory directory;
    readonly Bans bans;
    readonly Dictionary<string, LobbyPlayer> players = [];

    /// <summary>Whether <see cref="UpdateEverySecond"/> runs every second, because somebody is here.</summary>
    bool isUpdating;

    public ClanLobby(
        Store store,
        ServerClock clock,
        ClanRegistry clans,
        ClanBattles battles,
        TurnQueue turns,
        Presence presence,
        PlayerDirectory directory,
        MatchInvitations friendInvitations,
        Bans bans
    )
    {
        this.store = store;
        this.clock = clock;
        this.clans = clans;
        this.battles = battles;
        this.turns = turns;
        this.presence = presence;
        this.directory = directory;
        this.bans = bans;
        friendInvitations.ClanBattleAnswerHandler = HandleAnswer;
        battles.Changed += NotifyMembers;
    }

    public override string Path => ClanLobbyProtocol.Path;

    public override void OnReceived(LiveConnection connection, ClanLobbyMessage message)
    {
        if (message is not { PlayerId: not null, Text: not null, Version.Length: <= Rooms.MaxNameLength })
            return;
        if (message.Code == ClanLobbyProtocol.Enter)
        {
            Enter(connection, message);
            return;
        }
        if (
            players.GetValueOrDefault(connection.PlayerId) is not { } player
            || !player.Connections.Contains(connection)
            || !IsStillInClan(player)
        )
            return;
        // The device that was used last comes last.
        player.Connections.Remove(connection);
        player.Connections.Add(connection);
        switch (message.Code)
        {
            case ClanLobbyProtocol.SendChat:
                bool isSent = bans.CanSend(player.Id, message.Text) && TrySendChat(player, message.Text);
                if (!isSent)
                    Reply(connection, new(ClanLobbyProtocol.ChatRefused, Text: message.Text));
                break;
            case ClanLobbyProtocol.Invite:
                Invite(player, message.PlayerId);
                break;
            case ClanLobbyProtocol.Accept:
                Accept(player, message.PlayerId);
                break;
            case ClanLobbyProtocol.Decline:
                EndInvitation(
                    invitations.Find(open => open.IsBetween(player.Id, message.PlayerId)),
                    InvitationEnd.Declined
                );
                break;
        }
    }

    static void Reply(LiveConnection connection, ClanLobbyMessage message) =>
        connection.Send(JsonSerializer.Serialize(message));

    /// <summary>
    /// Whether a player is still in the clan for which he entered. Otherwise he can do nothing here, and gets no more
    /// messages.
    /// </summary>
    bool IsStillInClan(LobbyPlayer player) => clans.GetPlayer(player.Id).Member.ClanId == player.ClanId;

    /// <summary>Adds the player to the lobby. The game sends this again when the player's money has changed.</summary>
    void Enter(LiveConnection connection, ClanLobbyMessage message)
    {
        ClanMember ownMember = clans.GetPlayer(connection.PlayerId).Member;
        if (battles.FindCurrentBattle(ownMember.ClanId) is not { } battle)
        {
            Reply(connection, new(ClanLobbyProtocol.BattleEnded));
            return;
        }
        LobbyPlayer? knownPlayer = players.GetValueOrDefault(connection.PlayerId);
        if (knownPlayer != null && knownPlayer.BattleId == battle.Id && knownPlayer.ClanId == ownMember.ClanId)
        {
            knownPlayer.CanPay = message.CanPayStake;
            if (!knownPlayer.Connections.Contains(connection))
                AddDevice(knownPlayer, connection, battle);
            SendUpdates();
            return;
        }
        if (knownPlayer != null)
        {
            // He was here for an earlier battle, or for another clan.
            knownPlayer.Connections.Remove(connection);
            RemovePlayer(knownPlayer);
        }
        AddPlayer(connection, message, ownMember, battle);
        SendUpdates();
        StartUpdating();
    }

    void AddPlayer(LiveConnection connection, ClanLobbyMessage message, ClanMember member, ClanBattle battle)
    {
        LobbyPlayer player = new(connection, battle.Id, member.ClanId, member)
        {
            Version = message.Version,
            CanPay = message.CanPayStake,
        };
        players[player.Id] = player;
        SendChatHistory(connection, battle);
        if (battle.ChatHistory.Count == 0)
            SendSimulatedReply(player);
    }

    /// <summary>Adds another device of a player who is here already.</summary>
    void AddDevice(LobbyPlayer player, LiveConnection connection, ClanBattle battle)
    {
        player.Connections.Add(connection);
        // The new device needs the state, too.
        player.LastSentState = "";
        SendChatHistory(connection, battle);
    }

    void RemovePlayer(LobbyPlayer player)
    {
        SendIfChanged(player, new ClanLobbyMessage(ClanLobbyProtocol.BattleEnded));
        players.Remove(player.Id);
        EndAllInvitations(player.Id);
    }

    public override void OnDisconnected(LiveConnection connection)
    {
        if (
            players.GetValueOrDefault(connection.PlayerId) is not { } player
            || !player.Connections.Remove(connection)
            || player.Connections.Count > 0
        )
            return;
        players.Remove(connection.PlayerId);
        EndAllInvitations(connection.PlayerId);
        SendUpdates();
    }

    /// <summary>
    /// Tells all members of these clans that their battle has changed, also those outside of the lobby.
    /// </summary>
    void NotifyMembers(int[] changedClans)
    {
        foreach (Clan clan in changedClans.Select(clans.Find).OfType<Clan>())
            clan.MemberIds.ForEach(NotifyMember);
        SendUpdates();
    }

    /// <summary>The player's game then requests the details of the battle.</summary>
    void NotifyMember(string id) => presence.SendTo(id, new SocialResult(SocialProtocol.ClanBattleChanged, 0));

    void StartUpdating()
    {
        if (!isUpdating)
            turns.RunLater(UpdateInterval, UpdateEverySecond);
        isUpdating = true;
    }

    /// <summary>Runs every second while somebody is here.</summary>
    void UpdateEverySecond()
    {
        isUpdating = players.Count > 0;
        if (!isUpdating)
            return;
        turns.RunLater(UpdateInterval, UpdateEverySecond);
        SendSimulatedInvitations();
        SendUpdates();
    }

    /// <summary>Sends the state of the lobby to everybody for whom it has changed.</summary>
    void SendUpdates()
    {
        while (players.Values.FirstOrDefault(player => !IsStillInClan(player)) is { } formerMember)
            RemovePlayer(formerMember);
        foreach (
            IGrouping<(string BattleId, int ClanId), LobbyPlayer> clanPlayers in players
                .Values.GroupBy(static player => (player.BattleId, player.ClanId))
                .ToArray()
        )
            SendUpdatesToClan(clanPlayers, clanPlayers.Key.BattleId, clanPlayers.Key.ClanId);
    }

    /// <param name="clanPlayers">All players of this clan who are in the lobby for this battle.</param>
    void SendUpdatesToClan(IEnumerable<LobbyPlayer> clanPlayers, string battleId, int clanId)
    {
        if (battles.Find(battleId) is not { IsOver: false } battle)
        {
            foreach (LobbyPlayer player in clanPlayers)
                SendIfChanged(player, new ClanLobbyMessage(ClanLobbyProtocol.BattleEnded));
            return;
        }
        ClanLobbyState sharedState = new(
            ClanLobbyProtocol.LobbyChanged,
            battle.CreateInfo(clanId),
            FightsLeft: 0,
            GetOpponents(battle, clanId),
            [.. GetMembers(battle, clanId)],
            battle.GetLatestFights(clanId, ShownFightCount)
        );
        bool canStartFight = battle.CanStartFight(clans.Now);
        foreach (LobbyPlayer player in clanPlayers)
        {
            int fightsLeft = canStartFight ? Math.Max(0, battles.GetFightsLeft(battle, player.Id)) : 0;
            SendIfChanged(player, sharedState with { FightsLeft = fightsLeft });
        }
    }

    static void SendIfChanged<T>(LobbyPlayer player, T state)
    {
        string text = JsonSerializer.Serialize(state);
        if (text == player.LastSentState)
            return;
        player.LastSentState = text;
        player.Send(text);
    }
}
