namespace Vantorix.Game;

/// <summary>The popup of an invitation to a fight that waits for its answer, for both players.</summary>
public sealed class UIClanInvite : SingletonPopup<UIClanInvite>
{
    public Image face = null!;
    public Text txtName = null!, txtAbout = null!, txtWait = null!;
    public GameObject answers = null!, btnCancel = null!;

    ClanPvPChat chat = null!;
    string other = "", otherName = "";
    MatchTerms? terms;
    double until;

    /// <summary>Whether another player waits for an answer.</summary>
    public static bool IsAsked => hasInstance && Instance is { IsShowed: true, terms: not null };

    public void ShowAsked(ClanPvPChat chat, InvitePvPRes asked)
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
        this.chat?.Over.Remove(Hear);
        (this.chat, other, otherName, until) = (chat, id, RankingRow.NameOf(name), Time.UnscaledNow + SocialDoor.SecondsToAnswer);
        chat.Over.Add(Hear);
        face.Sprite = Avatars.Picture(picture);
        txtName.Value = otherName;
        txtAbout.Value = stake is { } bet && !MatchPurse.IsClosed ? Say(bet.Currency == BetType.Gold ? "duel_for_gold" : "duel_for_crystals", Number(bet.Amount)) : "";
        answers.SetActive(terms != null);
        btnCancel.SetActive(terms == null);
        Show(null, true, null);
    }

    protected override void OnDestroy()
    {
        if (chat.IsAlive())
            chat.Over.Remove(Hear);
        base.OnDestroy();
    }

    protected override void Update()
    {
        int left = Math.Max(0, (int)Math.Ceiling(until - Time.UnscaledNow));
        txtWait.Value = terms == null ? Say("duel_wait", left) : $"{left}";
        // The server reports the timeout as well, unless the connection is lost.
        if (until < Time.UnscaledNow - 2)
            Hear(new(0, other, InvitationEnd.Late));
    }

    void Hear(InvitationOver told)
    {
        if (told.oK != other)
            return;
        other = "";
        if (terms == null && told.why != InvitationEnd.Withdrawn)
            ToastManager.instance.ShowInTurn(Say("duel_" + told.why, otherName));
        Hide();
    }

    public void ClickAccept()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        string from = other;
        if (terms == null || !MatchPurse.MayBet(terms))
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
