using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The connection to the lobby where both clans meet. It lives as long as its scene and reconnects by itself.
/// </summary>
public sealed class ClanLobbyConnection : Component
{
    const float RetrySeconds = 3;

    /// <summary>The member of every message that tells its kind.</summary>
    const string CodeKey = "c";

    public readonly Signal Changed = new();
    public readonly Signal ChatChanged = new();
    public readonly Signal Ended = new();
    public readonly Signal<MatchInvitationMessage> Invited = new();
    public readonly Signal<InvitationEndedMessage> InvitationEnded = new();

    WebSocketLink? link;
    bool reportedCanPay;
    bool isReplyPending;

    /// <summary>Whether the server has answered on this connection.</summary>
    bool hasEntered;

    /// <summary>Null until the server has answered.</summary>
    public ClanLobbyState? LobbyState { get; private set; }

    /// <summary>Chat messages, the oldest first.</summary>
    public List<ChatMessage> Messages { get; } = [];

    /// <summary>Whether the server has not answered, or the connection was lost.</summary>
    public bool IsDisconnected { get; private set; }

    protected override void Start() => Connect();

    protected override void OnDestroy()
    {
        SetReplyPending(false);
        link?.Dispose();
    }

    void Connect()
    {
        WebSocketLink newLink = new();
        link = newLink;
        hasEntered = false;
        SetReplyPending(true);
        newLink.Opened.Add(() =>
        {
            IsDisconnected = false;
            EnterLobby(OwnClanBattle.CanPayStake(LobbyState?.FightsLeft ?? ClanBattleRules.FightsPerMember));
        });
        newLink.Received.Add(Receive);
        newLink.Closed.Add(() =>
        {
            if (!this.Exists() || link != newLink)
                return;
            SetReplyPending(false);
            IsDisconnected = true;
            Changed.Raise();
            CallLater(nameof(Connect), RetrySeconds, unscaled: true);
        });
        newLink.Connect(ClanLobbyProtocol.Path);
    }

    /// <summary>
    /// Tells the server when the player becomes able or unable to pay for the next fight. Both its stake and the
    /// player's money change while this scene is open.
    /// </summary>
    protected override void Update()
    {
        if (IsDisconnected || LobbyState is not { } lobby)
            return;
        bool canPayNow = OwnClanBattle.CanPayStake(lobby.FightsLeft);
        if (canPayNow != reportedCanPay)
            EnterLobby(canPayNow);
    }

    /// <summary>
    /// Enters the lobby. If the player is already there, this only updates <paramref name="canPay"/>.
    /// </summary>
    void EnterLobby(bool canPay)
    {
        reportedCanPay = canPay;
        Send(new(ClanLobbyProtocol.Enter, Version: RoomLink.Version, CanPayStake: canPay));
    }

    /// <summary>Returns false without a connection.</summary>
    public bool Send(ClanLobbyMessage message)
    {
        bool isSent = link?.Send(JsonSerializer.Serialize(message)) == true;
        if (isSent && message.Code == ClanLobbyProtocol.Invite)
            SetReplyPending(true);
        return isSent;
    }

    /// <summary>
    /// Marks whether a reply is pending: the lobby's first one to a new connection, or another player's to an
    /// invitation. A run without a window waits for it; otherwise it would simulate minutes before anybody can answer.
    /// </summary>
    void SetReplyPending(bool isPending)
    {
        if (isReplyPending == isPending)
            return;
        isReplyPending = isPending;
        ServerLink.AddPendingResponses(isPending ? 1 : -1);
    }

    void Receive(string text)
    {
        using JsonDocument message = JsonDocument.Parse(text);
        switch (message.RootElement.GetProperty(CodeKey).GetInt32())
        {
            case ClanLobbyProtocol.LobbyChanged:
                if (!hasEntered)
                    SetReplyPending(false);
                hasEntered = true;
                LobbyState = message.Deserialize<ClanLobbyState>()!;
                Changed.Raise();
                break;
            case ClanLobbyProtocol.ChatHistory:
                Messages.Clear();
                Messages.AddRange(message.Deserialize<ChatHistoryMessage>()!.Messages);
                ChatChanged.Raise();
                break;
            case ClanLobbyProtocol.NewChatMessage:
                Messages.Add(message.Deserialize<ChatMessage>()!);
                if (Messages.Count > ClanLobbyProtocol.MaxChatHistory)
                    Messages.RemoveAt(0);
                ChatChanged.Raise();
                break;
            case ClanLobbyProtocol.Invited:
                Invited.Raise(message.Deserialize<MatchInvitationMessage>()!);
                break;
            case ClanLobbyProtocol.InvitationEnded:
                SetReplyPending(false);
                InvitationEnded.Raise(message.Deserialize<InvitationEndedMessage>()!);
                break;
            case ClanLobbyProtocol.FightAgreed:
                SetReplyPending(false);
                string room = message.Deserialize<MatchInvitationMessage>()!.RoomName;
                PopupManager.Instance.HideAllPopups(() => MatchFlow.JoinRoom(room, MatchKind.PvP1vs1Clan));
                break;
            case ClanLobbyProtocol.ChatRefused:
                PublicChat.ReportLostMessage(message.Deserialize<ClanLobbyMessage>()!.Text);
                break;
            case ClanLobbyProtocol.BattleEnded:
                Ended.Raise();
                break;
        }
    }
}
