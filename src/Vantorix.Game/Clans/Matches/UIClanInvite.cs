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

    ClanPvPChat chat = null!;
    string other = "";
    string otherName = "";
    MatchTerms? terms;
    double expiresAt;

    /// <summary>Whether another player waits for an answer.</summary>
    public static bool HasInvitation => hasInstance && Instance is { IsShowed: true, terms: not null };

    public void ShowInvitation(ClanPvPChat chat, InvitePvPRes asked)
    {
        terms = asked.terms;
        Show(chat, asked.oK, asked.oN, asked.oA, terms == null ? null : new(terms.bet, terms.currency));
    }

    public void ShowWaiting(ClanPvPChat chat, ClanLobbyMate mate, MatchBet stake)
    {
        terms = null;
        Show(chat, mate.id, mate.name, mate.face, stake);
    }

    void Show(ClanPvPChat chat, string id, string name, int picture, MatchBet? stake)
    {
        this.chat?.InvitationEnded.Remove(OnInvitationEnded);
        (this.chat, other, otherName, expiresAt) = (
            chat,
            id,
            RankingRow.NameOf(name),
            Time.UnscaledNow + SocialDoor.SecondsToAnswer
        );
        chat.InvitationEnded.Add(OnInvitationEnded);
        face.Sprite = Avatars.Picture(picture);
        txtName.Value = otherName;
        txtAbout.Value =
            stake is { } bet && !BetWinnings.IsClosed
                ? Localize(bet.Currency == BetType.Gold ? "duel_for_gold" : "duel_for_crystals", Number(bet.Amount))
                : "";
        answers.SetActive(terms != null);
        btnCancel.SetActive(terms == null);
        Show(null, true, null);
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
        if (expiresAt < Time.UnscaledNow - 2)
            OnInvitationEnded(new(0, other, InvitationEnd.Late));
    }

    void OnInvitationEnded(InvitationOver told)
    {
        if (told.oK != other)
            return;
        other = "";
        if (terms == null && told.why != InvitationEnd.Withdrawn)
            ToastManager.instance.ShowInTurn(Localize("duel_" + told.why, otherName));
        Hide();
    }

    public void ClickAccept()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        string from = other;
        if (terms == null || !BetWinnings.MayBet(terms))
            Hide();
        else
            MatchGate.Enter(() => chat.Send(new(ClanLobbyDoor.Accept, from)));
    }

    public void ClickRefuse()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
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
