using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// The lobby in which two clans meet during their battle. Players are in it while they are connected.
/// </summary>
sealed partial class ClanLobby : LiveDoor<ClanLobbyWish>
{
    const int ShownFights = 20;
    const int MinMessageInterval = 700;

    static readonly TimeSpan UpdateInterval = TimeSpan.FromSeconds(1);

    sealed class LobbyPlayer(Visitor visitor, string war, int clan, MemberInfo card)
    {
        /// <summary>Connections of his devices. The device that was used last comes last.</summary>
        public List<Visitor> Lines { get; } = [visitor];

        public string Id => visitor.Id;
        public string War => war;
        public int Clan => clan;
        public MemberInfo Card => card;
        public string Version { get; init; } = "";
        public bool CanPay { get; set; }

        /// <summary>Last state that was sent to him, so that it is not sent twice.</summary>
        public string Told { get; set; } = "";

        public void Send(string text) => Lines.ForEach(line => line.Send(text));

        /// <summary>In real time: when he may write again, and when a simulated opponent invites him.</summary>
        public long SpeaksFrom { get; set; }
        public long AskedAt { get; set; }
    }

    readonly Store store;
    readonly ServerClock clock;
    readonly ClanBook book;
    readonly ClanWars wars;
    readonly TurnQueue turns;
    readonly Friends friends;
    readonly Bans bans;
    readonly Dictionary<string, LobbyPlayer> players = [];
    bool isUpdating;

    public ClanLobby(
        Store store,
        ServerClock clock,
        ClanBook book,
        ClanWars wars,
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
        friends.Answered += HandleAnswer;
        wars.Changed += clans =>
        {
            foreach (string member in clans.Select(book.Find).OfType<Clan>().SelectMany(static clan => clan.members))
                friends.NotifyClanBattle(member);
            SendUpdates();
        };
    }

    public override string Path => ClanLobbyDoor.Path;

    public override void Received(Visitor visitor, ClanLobbyWish wish)
    {
        if (wish is not { id: not null, t: not null, version.Length: <= Rooms.MaxNameLength })
            return;
        if (wish.c == ClanLobbyDoor.Enter)
            Enter(visitor, wish);
        if (
            players.GetValueOrDefault(visitor.Id) is not { } player
            || !player.Lines.Contains(visitor)
            || !IsStillInClan(player)
        )
            return;
        if (wish.c != ClanLobbyDoor.Enter)
        {
            player.Lines.Remove(visitor);
            player.Lines.Add(visitor);
        }
        switch (wish.c)
        {
            case ClanLobbyDoor.Say:
                if (!bans.MaySay(player.Id, wish.t) || !TrySay(player, wish.t))
                    visitor.Send(JsonSerializer.Serialize(new ClanLobbyWish(ClanLobbyDoor.NotSaid, t: wish.t)));
                break;
            case ClanLobbyDoor.Invite:
                Invite(player, wish.id);
                break;
            case ClanLobbyDoor.Accept:
                Accept(player, wish.id);
                break;
            case ClanLobbyDoor.Decline:
                End(invitations.Find(open => open.IsBetween(player.Id, wish.id)), InvitationEnd.Declined);
                break;
        }
    }

    /// <summary>
    /// Whether he is still in the clan for which he entered. Otherwise he can do nothing here, and gets no more
    /// messages.
    /// </summary>
    bool IsStillInClan(LobbyPlayer player) => book.GetMate(player.Id).member.clanId == player.Clan;

    void RemovePlayer(LobbyPlayer player)
    {
        SendIfChanged(player, new ClanLobbyWish(ClanLobbyDoor.Ended));
        players.Remove(player.Id);
        foreach (PendingInvitation open in invitations.FindAll(open => open.Has(player.Id)))
            End(open, InvitationEnd.Gone);
    }

    /// <summary>The game sends this again when the player's money has changed.</summary>
    void Enter(Visitor visitor, ClanLobbyWish wish)
    {
        MemberInfo own = book.GetMate(visitor.Id).member;
        if (wars.CurrentWarOf(own.clanId) is not { } war)
        {
            visitor.Send(JsonSerializer.Serialize(new ClanLobbyWish(ClanLobbyDoor.Ended)));
            return;
        }
        if (players.GetValueOrDefault(visitor.Id) is { } known && known.War == war.id && known.Clan == own.clanId)
        {
            known.CanPay = wish.canPay;
            if (!known.Lines.Contains(visitor))
            {
                known.Lines.Add(visitor);
                known.Told = "";
                SendTalk(visitor, war);
            }
            SendUpdates();
            return;
        }
        if (players.GetValueOrDefault(visitor.Id) is { } old)
        {
            old.Lines.Remove(visitor);
            RemovePlayer(old);
        }
        LobbyPlayer player = players[visitor.Id] = new(visitor, war.id, own.clanId, own)
        {
            Version = wish.version,
            CanPay = wish.canPay,
            AskedAt = NextInvitationTime(),
        };
        SendTalk(visitor, war);
        if (war.talk.Count == 0)
            SendSimulatedReply(player);
        SendUpdates();
        if (!isUpdating)
            turns.RunLater(UpdateInterval, Tick);
        isUpdating = true;
    }

    void SendTalk(Visitor visitor, ClanWar war)
    {
        List<ChatReceipt> messages = war.talk.FindAll(message => !friends.HasBlocked(visitor.Id, message.fK));
        visitor.Send(JsonSerializer.Serialize(new ClanTalkRes(ClanLobbyDoor.Talk, messages)));
    }

    public override void Disconnected(Visitor visitor)
    {
        if (
            players.GetValueOrDefault(visitor.Id) is not { } player
            || !player.Lines.Remove(visitor)
            || player.Lines.Count > 0
        )
            return;
        players.Remove(visitor.Id);
        foreach (PendingInvitation open in invitations.FindAll(open => open.Has(visitor.Id)))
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
                .Values.GroupBy(static player => (player.War, player.Clan))
                .ToArray()
        )
        {
            if (wars.Find(side.Key.War) is not { isOver: false } war)
            {
                foreach (LobbyPlayer player in side)
                    SendIfChanged(player, new ClanLobbyWish(ClanLobbyDoor.Ended));
                continue;
            }
            ClanLobbyNews news = new(
                ClanLobbyDoor.Lobby,
                war.SeenBy(side.Key.Clan),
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
                        turns = war.IsOn(book.Now) ? Math.Max(0, wars.TurnsLeft(war, player.Id)) : 0,
                    }
                );
        }
    }

    static void SendIfChanged<T>(LobbyPlayer player, T news)
    {
        string text = JsonSerializer.Serialize(news);
        if (text == player.Told)
            return;
        player.Told = text;
        player.Send(text);
    }

    List<ClanLobbyMate> Opponents(ClanWar war, int clan)
    {
        int opponentClan = war.sides[1 - war.SideOf(clan)].clan;
        ClanLobbyMate[] members = Members(war, opponentClan);
        if (members is [{ state: ClanMateState.Ready }, ..])
            return [.. members];
        IEnumerable<ClanLobbyMate> helpers = wars.HelpersOf(war, opponentClan)
            .Where(helper => !invitations.Exists(open => open.Has(helper.Id)))
            .Select(static helper => new ClanLobbyMate(
                helper.Id,
                helper.Name,
                helper.Card.offlineAvatar,
                helper.Card.e,
                ClanMateState.Ready
            ));
        return
        [
            .. members.TakeWhile(static mate => mate.state == ClanMateState.Near),
            .. helpers,
            .. members.SkipWhile(static mate => mate.state == ClanMateState.Near),
        ];
    }

    /// <summary>
    /// Returns the members of a clan, those who are ready first. Empty if the clan no longer exists; its helpers still
    /// fight.
    /// </summary>
    ClanLobbyMate[] Members(ClanWar war, int clan)
    {
        IEnumerable<ClanMate> mates = book.Find(clan) is { } found ? book.GetMates(found) : [];
        HashSet<string> onlineSimulated = wars.OnlineSimulatedMembers(war, clan);
        return
        [
            .. mates
                .Select(static mate => mate.member)
                .Select(member => new ClanLobbyMate(
                    member.userId,
                    member.name,
                    member.avaOff,
                    PowerOf(member.userId),
                    StateOf(war, member.userId, onlineSimulated)
                ))
                .OrderBy(static mate =>
                    mate.state switch
                    {
                        ClanMateState.Ready => 0,
                        ClanMateState.Near => 1,
                        ClanMateState.Busy => 2,
                        ClanMateState.Spent => 3,
                        _ => 4,
                    }
                )
                .ThenByDescending(static mate => mate.power),
        ];
    }

    int PowerOf(string id) => wars.FindSimulatedPlayer(id)?.Card.e ?? store.Find<UserScore>(id)?.e ?? 0;

    ClanMateState StateOf(ClanWar war, string id, HashSet<string> onlineSimulated)
    {
        LobbyPlayer? player = players.GetValueOrDefault(id);
        if (wars.IsFighting(id) || invitations.Exists(open => open.Has(id)))
            return ClanMateState.Busy;
        if (wars.TurnsLeft(war, id) <= 0 || player is { CanPay: false })
            return ClanMateState.Spent;
        if (player?.War == war.id || onlineSimulated.Contains(id))
            return ClanMateState.Ready;
        return friends.IsOnline(id) ? ClanMateState.Near : ClanMateState.Away;
    }

    /// <summary>Returns false if the message is not sent to anybody.</summary>
    bool TrySay(LobbyPlayer player, string text)
    {
        text = PlayerCards.CleanMessage(text, ClanLobbyDoor.LongestMessage);
        if (
            text == ""
            || Environment.TickCount64 < player.SpeaksFrom
            || wars.Find(player.War) is not { isOver: false } war
        )
            return false;
        player.SpeaksFrom = Environment.TickCount64 + MinMessageInterval;
        Add(war, player.Card, text);
        SendSimulatedReply(player);
        return true;
    }

    void Add(ClanWar war, MemberInfo speaker, string text)
    {
        ChatReceipt message = new(
            ClanLobbyDoor.Said,
            text,
            speaker.userId,
            clock.UtcMilliseconds,
            speaker.name,
            speaker.avaOff
        );
        war.talk.Add(message);
        if (war.talk.Count > ClanLobbyDoor.LongestTalk)
            war.talk.RemoveAt(0);
        wars.Put(war);
        string json = JsonSerializer.Serialize(message);
        foreach (LobbyPlayer reader in players.Values)
        {
            if (reader.War == war.id && !friends.HasBlocked(reader.Id, speaker.userId))
                reader.Send(json);
        }
    }
}
