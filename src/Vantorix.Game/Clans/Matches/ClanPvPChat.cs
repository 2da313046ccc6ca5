using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The connection to the lobby where both clans meet. It lives as long as its scene and reconnects by itself.
/// </summary>
public sealed class ClanPvPChat : Component
{
    const float RetrySeconds = 3;

    public readonly Signal Changed = new();
    public readonly Signal ChatChanged = new();
    public readonly Signal Ended = new();
    public readonly Signal<InvitePvPRes> Invited = new();
    public readonly Signal<InvitationOver> InvitationEnded = new();

    LiveLink? link;
    bool canPay;
    bool isReplyPending;

    /// <summary>Null until the server has answered.</summary>
    public ClanLobbyNews? News { get; private set; }

    /// <summary>Chat messages, the oldest first.</summary>
    public List<ChatReceipt> Messages { get; } = [];

    /// <summary>Whether the server has not answered, or the connection was lost.</summary>
    public bool IsLost { get; private set; }

    protected override void Start() => Connect();

    protected override void OnDestroy()
    {
        SetReplyPending(false);
        link?.Dispose();
    }

    /// <summary>
    /// Marks whether a reply is pending. A run without a window waits for it; otherwise it would simulate minutes
    /// before anybody can answer.
    /// </summary>
    void SetReplyPending(bool isPending)
    {
        if (isReplyPending == isPending)
            return;
        isReplyPending = isPending;
        ServerLink.AddPendingResponses(isPending ? 1 : -1);
    }

    void Connect()
    {
        LiveLink newLink = new();
        link = newLink;
        SetReplyPending(true);
        newLink.Opened.Add(() =>
        {
            IsLost = false;
            Enter(ClanMatches.CanPay(News?.turns ?? ClanMatchRules.Turns));
        });
        newLink.Received.Add(Receive);
        newLink.Closed.Add(() =>
        {
            if (!this.IsAlive() || link != newLink)
                return;
            SetReplyPending(false);
            IsLost = true;
            Changed.Raise();
            Invoke(nameof(Connect), RetrySeconds, unscaled: true);
        });
        newLink.Connect(ClanLobbyDoor.Path);
    }

    /// <summary>
    /// Tells the server whether the player can afford the next fight. Both its stake and the player's money can change
    /// here.
    /// </summary>
    protected override void Update()
    {
        if (IsLost || News is not { } news)
            return;
        bool canPayNow = ClanMatches.CanPay(news.turns);
        if (canPayNow != canPay)
            Enter(canPayNow);
    }

    void Enter(bool canPay)
    {
        this.canPay = canPay;
        Send(new(ClanLobbyDoor.Enter, version: RoomLink.Version, canPay: canPay));
    }

    /// <summary>Returns false without a connection.</summary>
    public bool Send(ClanLobbyWish message)
    {
        bool isSent = link?.Send(JsonSerializer.Serialize(message)) == true;
        if (isSent && message.c == ClanLobbyDoor.Invite)
            SetReplyPending(true);
        return isSent;
    }

    void Receive(string text)
    {
        using JsonDocument message = JsonDocument.Parse(text);
        switch (message.RootElement.GetProperty("c").GetInt32())
        {
            case ClanLobbyDoor.Lobby:
                if (News == null)
                    SetReplyPending(false);
                News = message.Deserialize<ClanLobbyNews>()!;
                Changed.Raise();
                break;
            case ClanLobbyDoor.Talk:
                Messages.Clear();
                Messages.AddRange(message.Deserialize<ClanTalkRes>()!.ms);
                ChatChanged.Raise();
                break;
            case ClanLobbyDoor.Said:
                Messages.Add(message.Deserialize<ChatReceipt>()!);
                if (Messages.Count > ClanLobbyDoor.LongestTalk)
                    Messages.RemoveAt(0);
                ChatChanged.Raise();
                break;
            case ClanLobbyDoor.Invited:
                Invited.Raise(message.Deserialize<InvitePvPRes>()!);
                break;
            case ClanLobbyDoor.Over:
                SetReplyPending(false);
                InvitationEnded.Raise(message.Deserialize<InvitationOver>()!);
                break;
            case ClanLobbyDoor.Agreed:
                SetReplyPending(false);
                string room = message.Deserialize<InvitePvPRes>()!.r;
                PopupManager.Instance.HideAllPopup(() => MatchFlow.Join(room, PVPType.PvP1vs1Clan));
                break;
            case ClanLobbyDoor.NotSaid:
                PublicChat.Lose(message.Deserialize<ClanLobbyWish>()!.t);
                break;
            case ClanLobbyDoor.Ended:
                Ended.Raise();
                break;
        }
    }
}
