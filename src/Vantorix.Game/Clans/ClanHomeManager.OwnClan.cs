/*
 * Fills the player's own clan page from the last server answer in own and turns its buttons into
 * requests. ShowOwn draws everything, with ShowAward and ShowMonth handling the parts whose
 * buttons change meaning. The deals and requests sent here end in Reload, which reads own again
 * and so leads back to ShowOwn; no handler edits the shown numbers itself. Methods that read own
 * rely on an answer having arrived before they run.
 */
using System.Collections;

namespace Vantorix.Game;

// The page of the player's own clan.
public sealed partial class ClanHomeManager
{
    public Image imgEmblem = null!;
    public Text txtName = null!;
    public Text txtLeader = null!;
    public Text txtDescription = null!;
    public Text txtTerms = null!;
    public Text txtPoints = null!;
    public Text txtTreasury = null!;
    public Text txtMembers = null!;
    public Text txtOwnPoints = null!;
    public Text txtOwnGold = null!;
    public Text txtPass = null!;
    public Text txtAward = null!;
    /// <summary>
    /// Filled by position from Sources, so it needs at least as many texts as that array, in the
    /// same order.
    /// </summary>
    public Text[] txtWeek = [];
    public PrizeTag award = null!;
    public Button btnAward = null!;
    public Button btnAttend = null!;
    public Button btnDonate = null!;
    public Button btnExpand = null!;
    public Button btnLeave = null!;

    /// <summary>Sources of clan points, in the order in which the page lists them.</summary>
    static readonly ClanPointSupply[] Sources =
    [
        ClanPointSupply.DailyQuest,
        ClanPointSupply.WeeklyQuest2,
        ClanPointSupply.WeeklyQuest,
        ClanPointSupply.PvP,
        ClanPointSupply.PvPFriends,
        ClanPointSupply.BossWorld,
        ClanPointSupply.SignInByAds,
    ];

    /// <summary>Distance from the centre of two buttons side by side.</summary>
    const float ButtonOffset = 158;

    /// <summary>
    /// Runs when the page opens and again after polls while it stays open, so every state set here
    /// has to be safe to set repeatedly. The caller passes own.clan, and the rest is read from own.
    /// </summary>
    void ShowOwn(ClanInfo clan)
    {
        imgEmblem.Sprite = Emblem(clan.avatar);
        txtName.Value = clan.name;
        txtLeader.Value = Localize("clan_leader", own!.leaderName, own.clanRank);
        txtDescription.Value = Text.Escape(ClanTexts.Motto(clan));
        txtTerms.Value = string.Join(" · ", ClanTexts.TermsOf(clan));
        txtPoints.Value = Number(clan.clanPoint);
        txtTreasury.Value = Number(clan.clanGold);
        txtMembers.Value = $"{clan.memberCount}/{clan.maxSize}";
        txtOwnPoints.Value = Localize("clan_own_points", Number(own.member.point));
        txtOwnGold.Value = Localize("clan_own_gold", Number(own.member.gold));
        TimeSpan passLeft = TrustedTime.DateOf(own.member.subEnd) - TrustedTime.Instance.UtcNow;
        // Rounds up, so 36 hours left are 1.5 days and show as 2. The minimum of 1 only matters
        // for a pass that has ended, whose label is hidden anyway.
        int passDays = Math.Max(1, (int)Math.Ceiling(passLeft.TotalDays));
        txtPass.GameObject.SetActive(passLeft > TimeSpan.Zero);
        txtPass.Value = Localize("clan_pass_of", Localize("txt_event_day", passDays));
        for (int i = 0; i < Sources.Length; i++)
            txtWeek[i].Value = EarnedThisWeek(Sources[i]);
        ShowAward();
        ShowMonth();
        btnDonate.Interactable = own.canDonate;
        btnExpand.GameObject.SetActive(own.member.memberType == MemberType.LEADER && own.expandCost > 0);
        // Needs the visibility of btnExpand set just before. With both buttons shown this one
        // moves 158 to the side, and alone it sits in the centre.
        btnLeave.Rect.AnchoredPosition = btnLeave.Rect.AnchoredPosition with
        {
            X = btnExpand.GameObject.ActiveSelf ? ButtonOffset : 0,
        };
        btnExpand.GameObject.Get<Text>()!.Value = Localize("clan_expand", Number(own.expandCost));
        btnExpand.Dim(IsTreasuryShort);
    }

    /// <summary>
    /// Shows the reward of a finished month, whatever page is open. Except on the last days of a month, the server
    /// sends it only once.
    /// </summary>
    void ShowMonthIfNew(ReadClanInfoResponse info)
    {
        // Callers run this before they discard outdated answers. Otherwise, changing the page
        // during a request could lose a month that is not sent again.
        if (this.IsAlive() && info is { clan: { } clan, month: { } month } && PopupClanMonth.IsNew(month))
            PopupClanMonth.Instance.Show(clan, month, info.earlier);
    }

    /// <summary>
    /// On the last days of a month, players who have checked in can look at their monthly reward instead.
    /// </summary>
    void ShowMonth()
    {
        // Checking in comes first: the month is offered only once canAttend is false. With neither
        // available, the button is disabled.
        bool showsMonth = !own!.canAttend && own.month != null;
        btnAttend.Interactable = own.canAttend || showsMonth;
        btnAttend.GameObject.GetOrAdd<Pulse>().Enabled = own.canAttend;
        // Undoes any scale left on the button, so that it has its normal size when it does not
        // pulse.
        btnAttend.Transform.LocalScale = Vector2.One;
        btnAttend.GameObject.Get<Text>()!.Key = showsMonth ? "clan_month" : "clan_attend";
    }

    /// <summary>
    /// The server reports what can still be earned, so the earned part is the difference: a maximum
    /// of 70 with 20 remaining gives "50/70". Both lists are indexed by the enum value, not by the
    /// position in Sources. A missing entry counts as 0 remaining and shows the full maximum.
    /// </summary>
    string EarnedThisWeek(ClanPointSupply supply)
    {
        int max = ClanRules.WeeklyPoints[(int)supply];
        int earned = max - own!.remain.ElementAtOrDefault((int)supply);
        return $"{Number(earned)}/{Number(max)}";
    }

    /// <summary>
    /// The number of awards taken is also the index of the next one: after 3 claims, Awards[3] is
    /// due. Once claimed reaches the length there is no such entry, so the method returns before
    /// indexing.
    /// </summary>
    void ShowAward()
    {
        bool hasAward = own!.claimed < ClanRules.Awards.Length;
        award.GameObject.SetActive(hasAward);
        btnAward.GameObject.SetActive(hasAward);
        if (!hasAward)
        {
            txtAward.Value = Localize("clan_awards_taken");
            return;
        }
        int neededPoints = ClanRules.Awards[own.claimed];
        txtAward.Value = Localize("clan_award", Number(neededPoints));
        (TypeRewardAll id, int amount) = ClanAwards.Of(own.claimed);
        award.Show(new Prize(id, amount));
        btnAward.Interactable = own.member.point >= neededPoints;
    }

    /// <summary>
    /// Entries keep the order of ClanRules.Awards, so own.claimed refers to the same positions in
    /// this list.
    /// </summary>
    public void ClickAwards()
    {
        SoundManager.PlayClick();
        UIPrizeList.Instance.Show(
            "clan_awards",
            own!.claimed,
            [
                .. ClanRules.Awards.Select(
                    static (points, i) =>
                        new ClanEntry(
                            ClanAwards.PictureOf(i),
                            ClanAwards.Describe(i),
                            Localize("clan_award_at", Number(points))
                        )
                ),
            ]
        );
    }

    /// <summary>
    /// The reload afterwards brings the raised claimed count, which moves ShowAward on to the next
    /// award.
    /// </summary>
    public void ClickAward() => SendAndReload(ClanDeals.Award, new ClaimAccumClanAwardRequest());

    public void ClickAttend()
    {
        // The month can be used without a check in the other branch, because ShowMonth enables the
        // button only if the player can check in or a month exists.
        if (own!.canAttend)
            ClanDeals.Make(ClanDeals.CheckIn, new AttendClanRequest(), OfferVideo);
        else
            PopupClanMonth.Instance.Show(own.clan!, own.month!, own.earlier);
    }

    /// <summary>After the daily check-in, offers more points for watching a video.</summary>
    void OfferVideo()
    {
        // The reply may come after the scene has closed. Only the reload needs the scene; the
        // toast and the video offer still appear. Reload leaves the previous answer in own, so the
        // pass bonus can be worked out below.
        if (this.IsAlive())
            Reload();
        ToastManager.instance.Show(Localize("clan_attended", WithPassBonus(ClanRules.PointsEach)));
        if (!FreeGifts.AreOpen())
            return;
        // Fixed before the dialog opens, so the question and the reward window name the same
        // number even if own is replaced meanwhile.
        int videoPoints = WithPassBonus(ClanRules.PointsOfVideo);
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.BonusClanPoint);
        DialogConfirm.Instance.Show(
            Localize("clan_video_ask", videoPoints),
            () => FreeGifts.Give(GrantVideoPoints(videoPoints), PlacementName.BonusClanPoint),
            static () => { }
        );
    }

    /// <summary>Returns the points that are credited: twice as many with the clan pass.</summary>
    int WithPassBonus(int points) => HasPass(own!.member) ? 2 * points : points;

    /// <param name="creditedPoints">The points to show. The server doubles them for the clan pass itself.</param>
    static IEnumerator GrantVideoPoints(int creditedPoints)
    {
        yield return null;
        ItemManager.AddDailyVideoWatched();
        RewardList rewards = new();
        // Grants the single amount, while the window below shows creditedPoints. Passing the
        // doubled number here would count the clan pass twice.
        Rewards.Grant(
            TypeRewardAll.CLAN_POINT,
            ClanRules.PointsOfVideo,
            TransactionSource.ClanReward,
            rewards.BindingToken
        );
        UIRewardAll.instance.Show(rewards.Show(TypeRewardAll.CLAN_POINT, creditedPoints));
    }

    public void ClickDonate()
    {
        SoundManager.PlayClick();
        // The popup and the toast after the donation share this number, which does not depend on
        // what is donated.
        int points = WithPassBonus(ClanRules.PointsEach);
        PopupDonate.Instance.Show(
            points,
            donation => SendAndReload(ClanDeals.Donate, donation, Localize("clan_attended", points))
        );
    }

    public void ClickMarket()
    {
        SoundManager.PlayClick();
        // The market gets this screen to send its deals through. While it exists, ReadOwn
        // refreshes it with each new answer that is not outdated.
        PopupClanMarket.Instance.Show(this, own!);
    }

    /// <summary>Reports a purchase in the store to the server at once.</summary>
    public void ReportPurchase() => Reload();

    public void ClickBossClan()
    {
        SoundManager.PlayClick();
        GameRequests.InitClanBoss();
    }

    public void ClickInvite() => InviteFriends.Show(isClan: true, null);

    public void ClickExpand()
    {
        // The button is only dimmed when the treasury is short, so a click still arrives here and
        // is answered with the reason.
        if (IsTreasuryShort)
        {
            ToastManager.instance.Show(Localize("res_stt16"));
            return;
        }
        // Each purchase adds one place. The request names the resulting size, not the step: a clan
        // of 20 asks for 21.
        int size = own!.clan!.maxSize + 1;
        DialogConfirm.Instance.Show(
            Localize("clan_expand_ask", Number(own.expandCost), size),
            () => SendAndReload(new ExpandClanSizeRequest { size = size })
        );
    }

    /// <summary>
    /// A treasury that holds exactly the cost is enough.
    /// </summary>
    bool IsTreasuryShort => own!.clan!.clanGold < own.expandCost;

    static void ShowExplanation(string key, params object[] values)
    {
        SoundManager.PlayClick();
        ToastManager.instance.Show(Localize(key, values));
    }

    public void ClickPoints() => ShowExplanation("clan_points_about");

    public void ClickTreasury() => ShowExplanation("clan_treasury_about");

    public void ClickMembers() => ShowExplanation("clan_members_about", own!.clan!.memberCount, own.clan.maxSize);

    public void ClickOwnPoints() => ShowExplanation("clan_own_points_about");

    public void ClickOwnGold() => ShowExplanation("clan_own_gold_about");

    public void ClickLeave()
    {
        // A leader cannot leave while others are in the clan. A leader who is the only member goes
        // on to the question below.
        if (own is { member.memberType: MemberType.LEADER, clan.memberCount: > 1 })
            ShowExplanation("res_stt06");
        else
            AskToLeave();
    }

    /// <summary>
    /// For the last member the question is about ending the clan, though the same request is sent.
    /// Leaving is reported to analytics only after the server has accepted it.
    /// </summary>
    void AskToLeave() =>
        DialogConfirm.Instance.Show(
            Localize(own!.clan!.memberCount == 1 ? "clan_end_ask" : "clan_leave_ask"),
            () => SendAndReload(new LeaveClanRequest(), static _ => AnalyticsManager.Instance.LeaveClan())
        );
}
