namespace Vantorix.Game;

/// <summary>The popup of an invitation to a fight that waits for its answer, for both players.</summary>
public sealed class ClanFightInvitationPopup : SingletonPopup<ClanFightInvitationPopup>
{
    /// <summary>Seconds to wait for the server's own report of a timeout.</summary>
    const double TimeoutGraceSeconds = 2;

    public Image AvatarImage = null!;
    public Text NameText = null!;
    public Text StakeText = null!;
    public Text CountdownText = null!;
    public GameObject AnswerButtons = null!;
    public GameObject CancelButton = null!;

    ClanLobbyConnection lobbyConnection = null!;

    /// <summary>The other player's id; empty once the invitation is over.</summary>
    string opponentId = "";
    string opponentName = "";

    /// <summary>The terms of another player's invitation; null for the player's own.</summary>
    MatchTerms? receivedTerms;

    /// <summary>Whether the player has sent the invitation, and waits for the answer.</summary>
    bool IsOwnInvitation => receivedTerms == null;

    /// <summary>The real time at which the invitation times out.</summary>
    double expiryTime;

    /// <summary>Whether another player waits for an answer.</summary>
    public static bool HasInvitation => HasInstance && Instance is { IsShown: true, IsOwnInvitation: false };

    public void ShowReceivedInvitation(ClanLobbyConnection connection, MatchInvitationMessage invitation)
    {
        receivedTerms = invitation.Terms;
        MatchStake? stake = receivedTerms == null ? null : new(receivedTerms.Stake, receivedTerms.Currency);
        Show(connection, invitation.SenderId, invitation.SenderName, invitation.SenderAvatar, stake);
    }

    public void ShowSentInvitation(ClanLobbyConnection connection, ClanLobbyMember opponent, MatchStake stake)
    {
        receivedTerms = null;
        Show(connection, opponent.PlayerId, opponent.Name, opponent.Avatar, stake);
    }

    void Show(ClanLobbyConnection connection, string id, string name, int avatar, MatchStake? stake)
    {
        lobbyConnection?.InvitationEnded.Remove(OnInvitationEnded);
        lobbyConnection = connection;
        opponentId = id;
        opponentName = RankingRow.GetDisplayName(name);
        expiryTime = Time.UnscaledNow + SocialProtocol.InvitationSeconds;
        connection.InvitationEnded.Add(OnInvitationEnded);
        AvatarImage.Sprite = Avatars.GetPicture(avatar);
        NameText.Value = opponentName;
        StakeText.Value = stake is { } played && !StakeWinnings.IsDailyLimitReached ? DescribeStake(played) : "";
        AnswerButtons.SetActive(!IsOwnInvitation);
        CancelButton.SetActive(IsOwnInvitation);
        ShowOnTop();
    }

    static string DescribeStake(MatchStake stake)
    {
        bool isGold = stake.Currency == StakeCurrency.Gold;
        return Localize(
            isGold ? "match_invitation_for_gold" : "match_invitation_for_crystals",
            FormatNumber(stake.Amount)
        );
    }

    protected override void OnDestroy()
    {
        if (lobbyConnection.Exists())
            lobbyConnection.InvitationEnded.Remove(OnInvitationEnded);
        base.OnDestroy();
    }

    protected override void Update()
    {
        int secondsLeft = Math.Max(0, (int)Math.Ceiling(expiryTime - Time.UnscaledNow));
        CountdownText.Value = IsOwnInvitation ? Localize("match_invitation_wait", secondsLeft) : $"{secondsLeft}";
        // The server reports the timeout as well, unless the connection is lost.
        if (Time.UnscaledNow > expiryTime + TimeoutGraceSeconds)
            OnInvitationEnded(new(Code: 0, opponentId, InvitationEnd.TimedOut));
    }

    void OnInvitationEnded(InvitationEndedMessage end)
    {
        if (end.OtherPlayerId != opponentId)
            return;
        opponentId = "";
        if (IsOwnInvitation && end.Reason != InvitationEnd.Withdrawn)
            ToastManager.Instance.ShowInTurn(Localize("match_invitation_" + end.Reason, opponentName));
        Hide();
    }

    public void ClickAccept()
    {
        SoundManager.PlayClick();
        string inviterId = opponentId;
        // Without enough money for the stake, the player has to decline.
        if (receivedTerms == null || !StakeWinnings.CheckStakeAndNotify(receivedTerms))
            Hide();
        else
            MatchGate.StartIfAllowed(() => lobbyConnection.Send(new(ClanLobbyProtocol.Accept, inviterId)));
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
