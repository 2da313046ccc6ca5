/*
 * Fills a single popup with the profile of the user or of somebody else. Show stores the profile
 * and whose it is in two fields, which the drawing methods and button handlers read, so they must
 * be set before anything is drawn. On the user's own card many values come from the game's
 * managers instead of the profile, and a request sent at the end of Show fills in the leaderboard
 * places and title. Screens opened from the card can get ShowAgain as their way back, while
 * RefreshOwnCard redraws the open card after a change.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The card of a player: name, ship, progress and collection.</summary>
public sealed partial class UIPlayerCard : SingletonPopup<UIPlayerCard>
{
    public Image imgAvatar = null!;
    public Image imgFrameAvatar = null!;
    public Image imgVip = null!;
    public Image imgCountry = null!;
    public Image avatarClan = null!;
    public Image wings = null!;
    public Text txtName = null!;
    public Text txtLevel = null!;
    public Text nameClan = null!;
    public Text txtProTitle = null!;
    public Text txtRankGlobal = null!;
    public Text txtRankCountry = null!;
    public Text txtShip = null!;
    public Text txtWings = null!;
    public Text txtCombat = null!;
    public Text txtCampaign = null!;
    public Text txtStar = null!;
    public Text txtEndless = null!;
    public Text txtPvpPoint = null!;
    public Text txtWinRate = null!;
    public Text txtBossRaid = null!;
    public Text txtTalents = null!;
    public SpriteSlot showcase = null!;
    public GameObject[] iconBestEvolve = [];
    public GameObject shelves = null!;
    public GameObject btnShare = null!;
    public GameObject btnReport = null!;
    public GameObject btnMail = null!;
    public GameObject subscriptions = null!;
    public Button btnName = null!;
    public Button btnAccount = null!;
    public Button btnFollow = null!;
    public Button btnWrite = null!;
    public Button btnMatch = null!;
    public Button btnUseWingPvP = null!;
    public Text txtUseWingPvP = null!;

    User user = new();
    /// <summary>
    /// True on the user's own card. It decides which buttons appear and whether values come from
    /// the managers or from the profile.
    /// </summary>
    bool isUser;

    /// <summary>
    /// Whether the card may open other screens. While waiting for a race, which can start at any moment, it must not
    /// lead the player away.
    /// </summary>
    static bool MayOpenScreens => Scenes.Active is not (SurvivalManager.Lobby or SurvivalManager.WaitingRoom);

    /// <summary>A title given by the server's operator. Most players have none.</summary>
    string title = "";

    protected override void Start() => SocketManager.Instance.eventFollows.Add(ShowFollow);

    protected override void OnDestroy()
    {
        // Tested first, so that Instance is not touched if the socket manager is already gone.
        // Without the removal, the event would go on calling a destroyed card.
        if (SocketManager.hasInstance)
            SocketManager.Instance.eventFollows.Remove(ShowFollow);
        base.OnDestroy();
    }

    static void Click(Action action)
    {
        SoundManager.PlayClick();
        action();
    }

    /// <summary>
    /// The order matters: the fields and title come first because the methods below read them, and
    /// BuildShelves must run before FillShelves. The user's own places are requested last, so the
    /// card is already visible with the values passed in.
    /// </summary>
    public void Show(User user, Sprite? avatar, bool isUser, string rankGlobal, string rankCountry)
    {
        this.user = user;
        this.isUser = isUser;
        title = TitleOf(user);
        imgAvatar.Sprite = avatar;
        txtRankGlobal.Value = Rank(rankGlobal);
        txtRankCountry.Value = Rank(rankCountry);
        BuildShelves();
        ShowIdentity();
        ShowStats();
        ShowShip();
        FillShelves();
        BindButtons();
        ShowOnTop();
        if (isUser)
            ReadOwnRanks();
    }

    /// <summary>
    /// Rebuilds the user's own profile, which may have changed on the other screen, but reuses that
    /// of another player. The places are passed as displayed text; Rank leaves a "–" as it is, so
    /// converting them twice does no harm.
    /// </summary>
    void ShowAgain() =>
        Instance.Show(
            isUser ? OwnProfile.Create() : user,
            imgAvatar.Sprite,
            isUser,
            txtRankGlobal.Value,
            txtRankCountry.Value
        );

    /// <summary>Returns a dash for a player who is not on the leaderboard yet.</summary>
    static string Rank(string place) => place is "" or "--" or "0" ? "–" : place;

    /// <summary>
    /// The text is escaped here, so title can be displayed without escaping it again.
    /// </summary>
    static string TitleOf(User user) => user.isPro ? Text.Escape(user.proTitle) : "";

    void ReadOwnRanks() =>
        GameRequests.mProfileBehaviour.RequestData(
            GAMESTATE.user_id,
            reply =>
            {
                // The reply can arrive after the card is destroyed. If the request fails, the card
                // keeps the places and title it already shows.
                if (!this.IsAlive() || reply is not { status: ReplyStatus.Ok, user: { } known })
                    return;
                txtRankGlobal.Value = Rank(reply.rankGlobal);
                txtRankCountry.Value = Rank(reply.rankCountry);
                // Only the title is taken from the reply's profile. As it has a field of its own,
                // it survives RefreshOwnCard, which replaces user.
                title = TitleOf(known);
                ShowIdentity();
            }
        );

    void ShowIdentity()
    {
        txtName.Value = RankingRow.NameOf(isUser ? SyncDataUtil.GetNameUser("") : user.n);
        txtLevel.Value = Number(Math.Max(1, user.userLv));
        imgFrameAvatar.Sprite = Avatars.Frame(user.userLv);
        imgVip.GameObject.SetActive(user.vip > 0);
        imgVip.Sprite = Sprite.Load($"icons/vip-{Math.Clamp(user.vip, 0, 12)}");
        txtProTitle.Value = TitleText();
        // Reads the text set just above, so it must come after it. The level comes from the save,
        // not from the profile shown.
        bool hasSeasons =
            MayOpenScreens && txtProTitle.Value != "" && DecodeData.Get(SaveKeys.LEVEL) >= GAMESTATE.LEVEL_PVP_UNLOCK;
        txtProTitle.OpenOnTap(hasSeasons ? () => UIDialogSeasonHistory.Open(user.k, user.n) : null);
        // OpenOnTap switches TakesTaps only for an Image, so a text needs it set separately.
        txtProTitle.TakesTaps = hasSeasons;
        bool hasClan = user.clanName != "";
        avatarClan.GameObject.SetActive(hasClan);
        avatarClan.Sprite = ClanHomeManager.Emblem(user.clanAvatar);
        nameClan.Value = hasClan ? Text.Escape(user.clanName) : "";
        FlagManager.Show(imgCountry, user.idCountry);
        // Null where there is no clan or the card may not lead away. It is still passed to
        // OpenOnTap, to clear the action left from the player shown before.
        Action? toClan = hasClan && MayOpenScreens ? () => UIClanInfo.OpenClanOf(user.k) : null;
        avatarClan.OpenOnTap(toClan);
        nameClan.OpenOnTap(toClan);
        nameClan.TakesTaps = toClan != null;
        imgVip.OpenOnTap(isUser && MayOpenScreens ? () => VipController.Enter(this, ShowAgain) : null);
        btnShare.SetActive(isUser);
        subscriptions.SetActive(isUser && MayOpenScreens);
        btnReport.SetActive(!isUser);
        btnMail.SetActive(!isUser);
    }

    /// <summary>Returns the title given by the operator, or else last season's rank in matches.</summary>
    string TitleText()
    {
        // Without a title, a player with 0 match points gets an empty text, and one with 120
        // points gets last season's rank.
        if (title != "" || user.pvpPoint <= 0)
            return title;
        return Localize("profile_last_season", MatchSeasons.TitleOfRank(user.lastSeasonTitle));
    }

    void ShowStats()
    {
        txtCombat.Value = Number(isUser ? ItemManager.combatPower : user.e);
        txtCampaign.Value = Number(Math.Max(1, user.c));
        txtStar.Value = Number(user.d);
        txtEndless.Value = Number(user.b);
        txtPvpPoint.Value = Number(user.pvpPoint);
        // The setting hides the history only on the cards of others, never on the user's own.
        bool isHistoryHidden = !isUser && UpdateProfileBehaviour.config.hPvpHB;
        Action? openHistory = MayOpenScreens && !isHistoryHidden ? () => UiUserPvPHistory.Open(user) : null;
        txtPvpPoint.Transform.Parent!.GameObject.Get<Image>()?.OpenOnTap(openHistory);
        // A rate of 80 is shown as "80%", but 81 as ">80%". Zero becomes a dash.
        txtWinRate.Value = user.winRate switch
        {
            0 => "–",
            > 80 => ">80%",
            _ => user.winRate.ToString(CultureInfo.InvariantCulture) + "%",
        };
        txtBossRaid.Value = Number(Math.Max(1, user.br));
        // Each level is limited before adding: a level of -1 counts as 0, and one above the
        // maximum counts as the maximum.
        txtTalents.Value = Number(
            user.listTalentLevel.Sum(static level => Math.Clamp(level, 0, ItemManager.MaxTalentLevel))
        );
    }

    void ShowShip()
    {
        (int ship, int skin) = isUser ? FavouriteShip.Shown : PlayerLooks.ShownShip(user);
        GameObject holder = new("Ship" + ship);
        // This method runs again on each refresh, so the previous ship is removed first, or the
        // two would overlap.
        showcase.Content?.GameObject.Destroy();
        showcase.Content = holder.Transform;
        MGShipSkin.ForMenu(ship, skin, holder.Transform, isUser ? null : user.co.ElementAtOrDefault(ship - 1));
        holder
            .Transform.TweenLocalY(0.05f, 1.3f)
            .From(-0.05f)
            .Ease(Ease.InOutSine)
            .Loops(-1, pingPong: true)
            .Unscaled();
        txtShip.Value = UIUpgradeShip.NameOf(ship, skin);
        // The list starts with ship 1 at index 0. If it is too short, the stage is 0 and no icon
        // lights up; stage 2 lights the first two.
        int stage = user.listEvolve.ElementAtOrDefault(ship - 1);
        for (int i = 0; i < iconBestEvolve.Length; i++)
            iconBestEvolve[i].SetActive(i < stage);
        ShowWings(isUser ? ItemManager.GetSuperWingUsing() : user.fvWings);
    }

    void ShowWings(int wing)
    {
        // Zero or a number out of range hides the wings and clears their name, so no picture is
        // requested for it. Wing 7 loads "wings/wing-07".
        bool hasAny = wing is > 0 and <= GameNumbers.MAX_WING;
        wings.GameObject.SetActive(hasAny);
        txtWings.Value = hasAny ? ItemInfo.Wing(wing).Name : "";
        if (hasAny)
            wings.Sprite = Sprite.Load($"wings/wing-{wing:00}");
    }

    /// <summary>
    /// Runs on each Show, because the same card can go from one player to another. The handlers
    /// read user when tapped, not when bound, so they also see a profile replaced later by
    /// RefreshOwnCard.
    /// </summary>
    void BindButtons()
    {
        btnName.GameObject.SetActive(isUser && MayOpenScreens);
        btnAccount.GameObject.SetActive(isUser && MayOpenScreens);
        btnFollow.GameObject.SetActive(!isUser);
        btnWrite.GameObject.SetActive(!isUser && MayOpenScreens);
        btnMatch.GameObject.SetActive(
            !isUser && MayOpenScreens && DecodeData.Get(SaveKeys.LEVEL) >= GAMESTATE.LEVEL_PVP_UNLOCK
        );
        btnMatch.OnClick.Set(() => Click(() => HideUntilReturn(() => UIMatchInvite.Show(SocialUser), ShowAgain)));
        btnUseWingPvP.OnClick.Set(() => Click(ClickUseWingPvP));
        btnName.OnClick.Set(() => Click(() => UIInputName.Instance.Show(RefreshOwnCard)));
        btnAccount.OnClick.Set(static () => Click(static () => DialogAccount.Instance.Show()));
        btnFollow.OnClick.Set(() => Click(() => FollowButton.ToggleFollow(SocialUser)));
        btnWrite.OnClick.Set(() => Click(() => HideUntilReturn(OpenChat, ShowAgain)));
        if (!isUser)
            ShowFollow();
    }

    void OpenChat()
    {
        // Counts the chat only if the current match already has an outcome. With no match, or one
        // still undecided, nothing is recorded.
        if (MatchFlow.Current is { Outcome: not null })
            AnalyticsManager.Instance.RegisterGoChatInGame(1);
        PopupChatSocket.Show(SocialUser);
    }

    UserDataSocket SocialUser => new(user.k, user.n, user.offlineAvatar);

    /// <summary>
    /// Updates the button. Reporting a player from this card can also block them, which ends following.
    /// </summary>
    void ShowFollow() => btnFollow.ShowFollow(SocketManager.Instance.Follows(user.k));

    public void ClickMail() => Click(() => PopupSendMail.Write(user.n, user.k));

    public void ClickReport() => Click(() => PopupReportHack.Instance.Show(user.k, user.n, "account"));

    public void ClickClose() => Click(Hide);
}
