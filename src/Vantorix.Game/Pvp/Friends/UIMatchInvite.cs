namespace Vantorix.Game;

/// <summary>Asks somebody for a match: what it is about, then the wait for his answer.</summary>
public sealed class UIMatchInvite : SingletonPopup<UIMatchInvite>
{
    public Image face = null!;
    public Text txtName = null!, txtWait = null!, txtInvite = null!;
    public OfferPicker picker = null!;

    static readonly UserDataSocket Everybody = new("", "", 0);

    UserDataSocket user = null!;

    /// <summary>Where everybody is asked.</summary>
    PublicTalk? talk;

    /// <summary>When the answer is due; none while nobody was asked.</summary>
    double? until;

    /// <param name="terms">What he is to be asked for, if that was chosen before.</param>
    public static void Show(UserDataSocket user, MatchTerms? terms = null)
    {
        if (MatchFlow.Current is { } match && match.MayAskAgain(user.k))
        {
            match.WishAgain();
            return;
        }
        UIMatchInvite popup = Instance;
        // Who has no name yet has at least a face.
        popup.user = user = user with { n = user.n is "" or "---" ? Say(LocalizationKey.title_player) : user.n };
        popup.Show(Avatars.Picture(user.a), user.n, terms);
    }

    /// <summary>Whoever reads it may come.</summary>
    public static void Show(PublicTalk talk)
    {
        UIMatchInvite popup = Instance;
        (popup.user, popup.talk) = (Everybody, talk);
        bool isClan = talk == PublicTalk.Clan;
        popup.Show(Sprite.Load(isClan ? "icons/clan" : "icons/planet"), isClan ? OwnClan.Name : Say("chat_tab_world"));
    }

    void Show(Sprite? picture, string name, MatchTerms? terms = null)
    {
        face.Sprite = picture;
        txtName.Value = Text.Escape(name);
        picker.Show(MatchOffer.ForInvited(user == Everybody ? PVPType.PvP1vs1Chat : PVPType.PvPSocketInvite), terms);
        Wait(null);
        Show(null, true, null);
    }

    protected override void Start() => SocketManager.Instance.eventInvitationOver.Add(HearNo);

    protected override void OnDestroy()
    {
        if (SocketManager.hasInstance)
        {
            SocketManager.Instance.eventInvitationOver.Remove(HearNo);
            // Another match has begun and closed everything: who says yes now would wait alone.
            if (until != null)
                SocketManager.Instance.TakeBackPvP(user.k);
        }
        base.OnDestroy();
    }

    void Wait(double? until)
    {
        this.until = until;
        picker.GameObject.SetActive(until == null);
        txtWait.GameObject.SetActive(until != null);
        txtInvite.Key = until == null ? "duel_send" : "duel_cancel";
    }

    protected override void Update()
    {
        if (until is not { } end)
            return;
        double left = end - Time.UnscaledNow;
        txtWait.Value = Say("duel_wait", Math.Max(0, (int)Math.Ceiling(left)));
        // The server says so too, if it is still there.
        if (left < -2)
            HearNo(new(0, user.k, InvitationEnd.Late));
    }

    void HearNo(InvitationOver told)
    {
        if (until == null || told.oK != user.k)
            return;
        Wait(null);
        if (told.why != InvitationEnd.Withdrawn)
            ToastManager.instance.ShowInTurn(Say("duel_" + told.why, Text.Escape(user.n)));
    }

    public void ClickInvite()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (until != null)
        {
            SocketManager.Instance.DeclinePvP(user.k);
            Wait(null);
        }
        else
        {
            picker.Enter(user == Everybody ? Call : Ask);
        }
    }

    void Ask(MatchTerms terms)
    {
        if (SocketManager.Instance.InvitePvP(user.k, terms))
            Wait(Time.UnscaledNow + SocialDoor.SecondsToAnswer);
        else
            ToastManager.instance.Show(Say("txt_msg_server_error"));
    }

    void Call(MatchTerms terms)
    {
        string code = RoomCodes.Draw(terms);
        if (talk!.Say(MatchCall.Write(code), new(HomeWays.Level, ItemManager.combatPower)))
            Hide(() => MatchFlow.Open(terms with { code = code }));
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }

    /// <summary>Whoever closes it takes back what he has asked: a late yes would call him out of the next battle, and what that has cost would be gone.</summary>
    public override void Hide()
    {
        if (until != null)
            SocketManager.Instance.DeclinePvP(user.k);
        until = null;
        base.Hide();
    }
}
