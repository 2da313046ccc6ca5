using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// The lobby in which two clans meet during their battle. Players are in it while they are connected.
/// </summary>
sealed partial class ClanLobby : LiveDoor<ClanLobbyMessage>
{
    const int ShownFights = 20;
    const int MinMessageInterval = 700;

    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    sealed class LobbyPlayer(LiveConnection visitor, string war, int clan, ClanMember card)
    {
        /// <summary>Connections of his devices. The device that was used last comes last.</summary>
        public List<LiveConnection> Connections { get; } = [visitor];

        public string Id => visitor.PlayerId;
        public string BattleId => war;
        public int ClanId => clan;
        public ClanMember ClanMember => card;
        public string Version { get; init; } = "";
        public bool CanPay { get; set; }

        /// <summary>Last state that was sent to him, so that it is not sent twice.</summary>
        public string LastSentState { get; set; } = "";

        public void Send(string text) => Connections.ForEach(line => line.Send(text));

        /// <summary>In real time: when he may write again, and when a simulated opponent invites him.</summary>
        public long NextChatTime { get; set; }
        public long SimulatedInvitationTime { get; set; }
    }

    readonly Store store;
    readonly ServerClock clock;
    readonly ClanRegistry book;
    readonly ClanBattles wars;
    readonly TurnQueue turns;
    readonly Friends friends;
    readonly Bans bans;
    readonly Dictionary<string, LobbyPlayer> players = [];
    bool isUpdating;

    public ClanLobby(
        Store store,
        ServerClock clock,
        ClanRegistry book,
        ClanBattles wars,
        TurnQueue turns,
        Friends friends,
        Bans bans
    )
    {
        this.store = store;
        this.clock = clock;
        this.book = book;
        this.wars = wars;
        this.turns = turns;
        this.friends = friends;
        this.bans = bans;
        friends.UnknownInvitationAnswered += HandleAnswer;
        wars.Changed += clans =>
        {
            foreach (string member in clans.Select(book.Find).OfType<Clan>().SelectMany(static clan => clan.MemberIds))
                friends.NotifyClanBattle(member);
            SendUpdates();
        };
    }

    public override string Path => ClanLobbyProtocol.Path;

    public override void OnReceived(LiveConnection visitor, ClanLobbyMessage wish)
    {
        if (wish is not { PlayerId: not null, Text: not null, Version.Length: <= Rooms.MaxNameLength })
            return;
        if (wish.Code == ClanLobbyProtocol.Enter)
            Enter(visitor, wish);
        if (
            players.GetValueOrDefault(visitor.PlayerId) is not { } player
            || !player.Connections.Contains(visitor)
            || !IsStillInClan(player)
        )
            return;
        if (wish.Code != ClanLobbyProtocol.Enter)
        {
            player.Connections.Remove(visitor);
            player.Connections.Add(visitor);
        }
        switch (wish.Code)
        {
            case ClanLobbyProtocol.SendChat:
                if (!bans.MaySay(player.Id, wish.Text) || !TrySendChat(player, wish.Text))
                    visitor.Send(
                        JsonSerializer.Serialize(new ClanLobbyMessage(ClanLobbyProtocol.ChatRefused, Text: wish.Text))
                    );
                break;
            case ClanLobbyProtocol.Invite:
                Invite(player, wish.PlayerId);
                break;
            case ClanLobbyProtocol.Accept:
                Accept(player, wish.PlayerId);
                break;
            case ClanLobbyProtocol.Decline:
                End(invitations.Find(open => open.IsBetween(player.Id, wish.PlayerId)), InvitationEnd.Declined);
                break;
        }
    }

    /// <summary>
    /// Whether he is still in the clan for which he entered. Otherwise he can do nothing here, and gets no more
    /// messages.
    /// </summary>
    bool IsStillInClan(LobbyPlayer player) => book.GetMate(player.Id).Member.ClanId == player.ClanId;

    void RemovePlayer(LobbyPlayer player)
    {
        SendIfChanged(player, new ClanLobbyMessage(ClanLobbyProtocol.BattleEnded));
        players.Remove(player.Id);
        foreach (PendingInvitation open in invitations.FindAll(open => open.Has(player.Id)))
            End(open, InvitationEnd.Gone);
    }

    /// <summary>The game sends this again when the player's money has changed.</summary>
    void Enter(LiveConnection visitor, ClanLobbyMessage wish)
    {
        ClanMember own = book.GetMate(visitor.PlayerId).Member;
        if (wars.CurrentBattleOf(own.ClanId) is not { } war)
        {
            visitor.Send(JsonSerializer.Serialize(new ClanLobbyMessage(ClanLobbyProtocol.BattleEnded)));
            return;
        }
        if (
            players.GetValueOrDefault(visitor.PlayerId) is { } known
            && known.BattleId == war.Id
            && known.ClanId == own.ClanId
        )
        {
            known.CanPay = wish.CanPayStake;
            if (!known.Connections.Contains(visitor))
            {
                known.Connections.Add(visitor);
                known.LastSentState = "";
                SendChatHistory(visitor, war);
            }
            SendUpdates();
            return;
        }
        if (players.GetValueOrDefault(visitor.PlayerId) is { } old)
        {
            old.Connections.Remove(visitor);
            RemovePlayer(old);
        }
        LobbyPlayer player = players[visitor.PlayerId] = new(visitor, war.Id, own.ClanId, own)
        {
            Version = wish.Version,
            CanPay = wish.CanPayStake,
            SimulatedInvitationTime = NextInvitationTime(),
        };
        SendChatHistory(visitor, war);
        if (war.ChatHistory.Count == 0)
            SendSimulatedReply(player);
        SendUpdates();
        if (!isUpdating)
            turns.RunLater(UpdateInterval, Tick);
        isUpdating = true;
    }

    void SendChatHistory(LiveConnection visitor, ClanBattle war)
    {
        List<ChatMessage> messages = war.ChatHistory.FindAll(message =>
            !friends.HasBlocked(visitor.PlayerId, message.SenderId)
        );
        visitor.Send(JsonSerializer.Serialize(new ChatHistoryMessage(ClanLobbyProtocol.ChatHistory, messages)));
    }

    public override void OnDisconnected(LiveConnection visitor)
    {
        if (
            players.GetValueOrDefault(visitor.PlayerId) is not { } player
            || !player.Connections.Remove(visitor)
            || player.Connections.Count > 0
        )
            return;
        players.Remove(visitor.PlayerId);
        foreach (PendingInvitation open in invitations.FindAll(open => open.Has(visitor.PlayerId)))
            End(open, InvitationEnd.Gone);
        SendUpdates();
    }

    /// <summary>Runs every second while somebody is here.</summary>
    void Tick()
    {
        isUpdating = players.Count > 0;
        if (!isUpdating)
            return;
        turns.RunLater(UpdateInterval, Tick);
        SendSimulatedInvitations();
        SendUpdates();
    }

    /// <summary>Sends the state of the lobby to everybody for whom it has changed.</summary>
    void SendUpdates()
    {
        if (players.Values.FirstOrDefault(player => !IsStillInClan(player)) is { } stranger)
        {
            RemovePlayer(stranger);
            SendUpdates();
            return;
        }
        foreach (
            IGrouping<(string War, int Clan), LobbyPlayer> side in players
                .Values.GroupBy(static player => (player.BattleId, player.ClanId))
                .ToArray()
        )
        {
            if (wars.Find(side.Key.War) is not { IsOver: false } war)
            {
                foreach (LobbyPlayer player in side)
                    SendIfChanged(player, new ClanLobbyMessage(ClanLobbyProtocol.BattleEnded));
                continue;
            }
            ClanLobbyState news = new(
                ClanLobbyProtocol.LobbyChanged,
                war.InfoSeenBy(side.Key.Clan),
                0,
                Opponents(war, side.Key.Clan),
                [.. Members(war, side.Key.Clan)],
                war.FightsSeenBy(side.Key.Clan, ShownFights)
            );
            foreach (LobbyPlayer player in side)
                SendIfChanged(
                    player,
                    news with
                    {
                        FightsLeft = war.CanStartFight(book.Now) ? Math.Max(0, wars.FightsLeft(war, player.Id)) : 0,
                    }
                );
        }
    }

    static void SendIfChanged<T>(LobbyPlayer player, T news)
    {
        string text = JsonSerializer.Serialize(news);
        if (text == player.LastSentState)
            return;
        player.LastSentState = text;
        player.Send(text);
    }

    List<ClanLobbyMate> Opponents(ClanBattle war, int clan)
    {
        int opponentClan = war.Sides[1 - war.SideOf(clan)].ClanId;
        ClanLobbyMate[] members = Members(war, opponentClan);
        if (members is [{ State: ClanMateState.Ready }, ..])
            return [.. members];
        IEnumerable<ClanLobbyMate> helpers = wars.HelpersOf(war, opponentClan)
            .Where(helper => !invitations.Exists(open => open.Has(helper.Id)))
            .Select(static helper => new ClanLobbyMate(
                helper.Id,
                helper.Name,
                helper.Card.Avatar,
                helper.Card.CombatPower,
                ClanMateState.Ready
            ));
        return
        [
            .. members.TakeWhile(static mate => mate.State == ClanMateState.Near),
            .. helpers,
            .. members.SkipWhile(static mate => mate.State == ClanMateState.Near),
        ];
    }

    /// <summary>
    /// Returns the members of a clan, those who are ready first. Empty if the clan no longer exists; its helpers still
    /// fight.
    /// </summary>
    ClanLobbyMate[] Members(ClanBattle war, int clan)
    {
        IEnumerable<ClanMateRecord> mates = book.Find(clan) is { } found ? book.GetMates(found) : [];
        HashSet<string> onlineSimulated = wars.OnlineSimulatedMembers(war, clan);
        return
        [
            .. mates
                .Select(static mate => mate.Member)
                .Select(member => new ClanLobbyMate(
                    member.UserId,
                    member.Name,
                    member.Avatar,
                    PowerOf(member.UserId),
                    StateOf(war, member.UserId, onlineSimulated)
                ))
                .OrderBy(static mate =>
                    mate.State switch
                    {
                        ClanMateState.Ready => 0,
                        ClanMateState.Near => 1,
                        ClanMateState.Busy => 2,
                        ClanMateState.Spent => 3,
                        _ => 4,
                    }
                )
                .ThenByDescending(static mate => mate.CombatPower),
        ];
    }

    int PowerOf(string id) =>
        wars.FindSimulatedPlayer(id)?.Card.CombatPower ?? store.Find<PlayerScore>(id)?.CombatPower ?? 0;

    ClanMateState StateOf(ClanBattle war, string id, HashSet<string> onlineSimulated)
    {
        LobbyPlayer? player = players.GetValueOrDefault(id);
        if (wars.IsFighting(id) || invitations.Exists(open => open.Has(id)))
            return ClanMateState.Busy;
        if (wars.FightsLeft(war, id) <= 0 || player is { CanPay: false })
            return ClanMateState.Spent;
        if (player?.BattleId == war.Id || onlineSimulated.Contains(id))
            return ClanMateState.Ready;
        return friends.IsOnline(id) ? ClanMateState.Near : ClanMateState.Away;
    }

    /// <summary>Returns false if the message is not sent to anybody.</summary>
    bool TrySendChat(LobbyPlayer player, string text)
    {
        text = PlayerCards.CleanMessage(text, ClanLobbyProtocol.MaxMessageLength);
        if (
            text == ""
            || Environment.TickCount64 < player.NextChatTime
            || wars.Find(player.BattleId) is not { IsOver: false } war
        )
            return false;
        player.NextChatTime = Environment.TickCount64 + MinMessageInterval;
        Add(war, player.ClanMember, text);
        SendSimulatedReply(player);
        return true;
    }

    void Add(ClanBattle war, ClanMember speaker, string text)
    {
        ChatMessage message = new(
            ClanLobbyProtocol.NewChatMessage,
            text,
            speaker.UserId,
            clock.UtcMilliseconds,
            speaker.Name,
            speaker.Avatar
        );
        war.ChatHistory.Add(message);
        if (war.ChatHistory.Count > ClanLobbyProtocol.MaxChatHistory)
            war.ChatHistory.RemoveAt(0);
        wars.Put(war);
        string json = JsonSerializer.Serialize(message);
        foreach (LobbyPlayer reader in players.Values)
        {
            if (reader.BattleId == war.Id && !friends.HasBlocked(reader.Id, speaker.UserId))
                reader.Send(json);
        }
    }
}
