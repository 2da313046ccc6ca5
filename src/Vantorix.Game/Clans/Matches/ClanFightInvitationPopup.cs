namespace Vantorix.Game;

/// <summary>The popup of an invitation to a fight that waits for its answer, for both players.</summary>
public sealed class ClanFightInvitationPopup : SingletonPopup<ClanFightInvitationPopup>
{
    public Image AvatarImage = null!;
    public Text NameText = null!;
    public Text StakeText = null!;
    public Text CountdownText = null!;
    public GameObject AnswerButtons = null!;
    public GameObject CancelButton = null!;

    /// <summary>Seconds to wait for the server's own report of a timeout.</summary>
    const double TimeoutGraceSeconds = 2;

    ClanLobbyConnection lobbyConnection = null!;

    /// <summary>The other player's id; empty once the invitation is over.</summary>
    string opponentId = "";
    string opponentName = "";

    /// <summary>The terms of another player's invitation; null for the player's own.</summary>
    MatchTerms? receivedTerms;
    double expiryTime;

    /// <summary>Whether another player waits for an answer.</summary>
    public static bool HasInvitation => HasInstance && Instance is { IsShown: true, receivedTerms: not null };

    public void ShowReceivedInvitation(ClanLobbyConnection chat, MatchInvitationMessage invitation)
    {
        receivedTerms = invitation.Terms;
        MatchStake? stake = receivedTerms == null ? null : new(receivedTerms.Stake, receivedTerms.Currency);
        Show(chat, invitation.SenderId, invitation.SenderName, invitation.SenderAvatar, stake);
    }

    public void ShowSentInvitation(ClanLobbyConnection chat, ClanLobbyMate mate, MatchStake stake)
    {
        receivedTerms = null;
        Show(chat, mate.PlayerId, mate.Name, mate.Avatar, stake);
    }

    void Show(ClanLobbyConnection chat, string id, string name, int picture, MatchStake? stake)
    {
        this.lobbyConnection?.InvitationEnded.Remove(OnInvitationEnded);
        this.lobbyConnection = chat;
        opponentId = id;
        opponentName = RankingRow.DisplayNameOf(name);
        expiryTime = Time.NowIncludingPauses + SocialProtocol.InvitationSeconds;
        chat.InvitationEnded.Add(OnInvitationEnded);
        AvatarImage.Sprite = Avatars.PictureOf(picture);
        NameText.Value = opponentName;
        StakeText.Value =
            stake is { } bet && !BetWinnings.IsDailyLimitReached
                ? Localize(
                    bet.Currency == StakeCurrency.Gold ? "duel_for_gold" : "duel_for_crystals",
                    Number(bet.Amount)
                )
                : "";
        AnswerButtons.SetActive(receivedTerms != null);
        CancelButton.SetActive(receivedTerms == null);
        ShowOnTop();
    }

    protected override void OnDestroy()
    {
        if (lobbyConnection.IsAlive())
            lobbyConnection.InvitationEnded.Remove(OnInvitationEnded);
        base.OnDestroy();
    }

    protected override void Update()
    {
        int left = Math.Max(0, (int)Math.Ceiling(expiryTime - Time.NowIncludingPauses));
        CountdownText.Value = receivedTerms == null ? Localize("duel_wait", left) : $"{left}";
        // The server reports the timeout as well, unless the connection is lost.
        if (Time.NowIncludingPauses > expiryTime + TimeoutGraceSeconds)
            OnInvitationEnded(new(0, opponentId, InvitationEnd.Late));
    }

    void OnInvitationEnded(InvitationOverMessage end)
    {
        if (end.OtherPlayerId != opponentId)
            return;
        opponentId = "";
        if (receivedTerms == null && end.Reason != InvitationEnd.Withdrawn)
            ToastManager.Instance.ShowInTurn(Localize("duel_" + end.Reason, opponentName));
        Hide();
    }

    public void ClickAccept()
    {
        SoundManager.PlayClick();
        string inviter = opponentId;
        if (receivedTerms == null || !BetWinnings.CheckCanBet(receivedTerms))
            Hide();
        else
            MatchGate.StartIfAllowed(() => lobbyConnection.Send(new(ClanLobbyProtocol.Accept, inviter)));
    }

    public void ClickRefuse()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>Closing the popup declines the invitation, or withdraws the player's own.</summary>
    public override void Hide()
    {
        if (opponentId != "")
            lobbyConnection.Send(new(ClanLobbyProtocol.Decline, opponentId));
        opponentId = "";
        base.Hide();
    }
}
