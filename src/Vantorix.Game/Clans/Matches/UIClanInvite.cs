namespace Vantorix.Game;

/// <summary>The popup of an invitation to a fight that waits for its answer, for both players.</summary>
public sealed class UIClanInvite : SingletonPopup<UIClanInvite>
{
    public Image face = null!;
    public Text txtName = null!;
    public Text txtAbout = null!;
    public Text txtWait = null!;
    public GameObject answers = null!;
    public GameObject btnCancel = null!;

    /// <summary>Seconds to wait for the server's own report of a timeout.</summary>
    const double LateSeconds = 2;

    ClanPvPChat chat = null!;

    /// <summary>The other player's id; empty once the invitation is over.</summary>
    string other = "";
    string opponentName = "";

    /// <summary>The terms of another player's invitation; null for the player's own.</summary>
    MatchTerms? terms;
    double expiresAt;

    /// <summary>Whether another player waits for an answer.</summary>
    public static bool HasInvitation => hasInstance && Instance is { IsShowed: true, terms: not null };

    public void ShowInvitation(ClanPvPChat chat, InvitePvPRes invitation)
    {
        terms = invitation.terms;
        MatchBet? stake = terms == null ? null : new(terms.bet, terms.currency);
        Show(chat, invitation.oK, invitation.oN, invitation.oA, stake);
    }

    public void ShowWaiting(ClanPvPChat chat, ClanLobbyMate mate, MatchBet stake)
    {
        terms = null;
        Show(chat, mate.id, mate.name, mate.face, stake);
    }

    void Show(ClanPvPChat chat, string id, string name, int picture, MatchBet? stake)
    {
        this.chat?.InvitationEnded.Remove(OnInvitationEnded);
        this.chat = chat;
        other = id;
        opponentName = RankingRow.NameOf(name);
        expiresAt = Time.UnscaledNow + SocialDoor.SecondsToAnswer;
        chat.InvitationEnded.Add(OnInvitationEnded);
        face.Sprite = Avatars.Picture(picture);
        txtName.Value = opponentName;
        txtAbout.Value =
            stake is { } bet && !BetWinnings.IsClosed
                ? Localize(bet.Currency == BetType.Gold ? "duel_for_gold" : "duel_for_crystals", Number(bet.Amount))
                : "";
        answers.SetActive(terms != null);
        btnCancel.SetActive(terms == null);
        ShowOnTop();
    }

    protected override void OnDestroy()
    {
        if (chat.IsAlive())
            chat.InvitationEnded.Remove(OnInvitationEnded);
        base.OnDestroy();
    }

    protected override void Update()
    {
        int left = Math.Max(0, (int)Math.Ceiling(expiresAt - Time.UnscaledNow));
        txtWait.Value = terms == null ? Localize("duel_wait", left) : $"{left}";
        // The server reports the timeout as well, unless the connection is lost.
        if (Time.UnscaledNow > expiresAt + LateSeconds)
            OnInvitationEnded(new(0, other, InvitationEnd.Late));
    }

    void OnInvitationEnded(InvitationOver end)
    {
        if (end.oK != other)
            return;
        other = "";
        if (terms == null && end.why != InvitationEnd.Withdrawn)
            ToastManager.instance.ShowInTurn(Localize("duel_" + end.why, opponentName));
        Hide();
    }

    public void ClickAccept()
    {
        SoundManager.PlayClick();
        string inviter = other;
        if (terms == null || !BetWinnings.MayBet(terms))
            Hide();
        else
            MatchGate.Enter(() => chat.Send(new(ClanLobbyDoor.Accept, inviter)));
    }

    public void ClickRefuse()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>Closing the popup declines the invitation, or withdraws the player's own.</summary>
    public override void Hide()
    {
        if (other != "")
            chat.Send(new(ClanLobbyDoor.Decline, other));
        other = "";
        base.Hide();
    }
}
