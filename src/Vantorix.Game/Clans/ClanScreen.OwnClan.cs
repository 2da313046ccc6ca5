using System.Collections;

namespace Vantorix.Game;

// The first page: the player's own clan, what the player has earned in it, and the daily check-in and donation.
public sealed partial class ClanScreen
{
    public Image EmblemImage = null!;
    public Text NameText = null!;
    public Text LeaderText = null!;
    public Text DescriptionText = null!;
    public Text TermsText = null!;
    public Text PointsText = null!;
    public Text TreasuryText = null!;
    public Text MemberCountText = null!;
    public Text OwnPointsText = null!;
    public Text OwnGoldText = null!;
    public Text PassText = null!;
    public Text AwardText = null!;
    public Text[] WeeklyPointTexts = [];
    public PrizeTag NextAwardTag = null!;
    public Button ClaimAwardButton = null!;
    public Button CheckInButton = null!;
    public Button DonateButton = null!;
    public Button ExpandButton = null!;
    public Button LeaveButton = null!;

    /// <summary>Sources of clan points, in the order in which the page lists them.</summary>
    static readonly ClanPointSource[] PointSources =
    [
        ClanPointSource.DailyQuest,
        ClanPointSource.WeeklyQuest2,
        ClanPointSource.WeeklyQuest,
        ClanPointSource.PvP,
        ClanPointSource.PvPFriends,
        ClanPointSource.BossWorld,
        ClanPointSource.FreeRewardAfterCheckIn,
    ];

    /// <summary>Distance from the centre of two buttons side by side.</summary>
    const float ButtonOffset = 158;

    void ShowOwnClan(ClanInfo clan)
    {
        EmblemImage.Sprite = GetEmblemSprite(clan.Emblem);
        NameText.Value = clan.Name;
        LeaderText.Value = Localize("clan_leader", ownClanInfo!.LeaderName, ownClanInfo.ClanRank);
        DescriptionText.Value = Text.Escape(ClanTexts.GetMotto(clan));
        TermsText.Value = string.Join(" · ", ClanTexts.GetTerms(clan));
        PointsText.Value = FormatNumber(clan.Points);
        TreasuryText.Value = FormatNumber(clan.TreasuryGold);
        MemberCountText.Value = $"{clan.MemberCount}/{clan.MaxMemberCount}";
        OwnPointsText.Value = Localize("clan_own_points", FormatNumber(ownClanInfo.Member.ClanPoints));
        OwnGoldText.Value = Localize("clan_own_gold", FormatNumber(ownClanInfo.Member.ClanGold));
        TimeSpan passLeft = TrustedTime.ToDate(ownClanInfo.Member.PassEndTime) - TrustedTime.Instance.UtcNow;
        int passDays = Math.Max(1, (int)Math.Ceiling(passLeft.TotalDays));
        PassText.GameObject.SetActive(passLeft > TimeSpan.Zero);
        PassText.Value = Localize("clan_pass_of", Localize("txt_event_day", passDays));
        for (int i = 0; i < PointSources.Length; i++)
            WeeklyPointTexts[i].Value = FormatWeeklyPoints(PointSources[i]);
        ShowNextAward();
        ShowCheckInButton();
        DonateButton.Interactable = ownClanInfo.CanDonate;
        ExpandButton.GameObject.SetActive(ownClanInfo.Member.Role == ClanRole.Leader && ownClanInfo.ExpansionCost > 0);
        LeaveButton.Rect.AnchoredPosition = LeaveButton.Rect.AnchoredPosition with
        {
            X = ExpandButton.GameObject.IsActiveSelf ? ButtonOffset : 0,
        };
        ExpandButton.GameObject.Get<Text>()!.Value = Localize("clan_expand", FormatNumber(ownClanInfo.ExpansionCost));
        ExpandButton.Dim(IsTreasuryShort);
    }

    /// <summary>
    /// Shows the reward of a finished month, whatever page is open. Except on the last days of a month, the server
    /// sends it only once.
    /// </summary>
    void ShowMonthlyRewardIfNew(ReadClanInfoResponse info)
    {
        if (
            this.Exists()
            && info is { Clan: { } clan, LastMonthReward: { } month }
            && ClanMonthlyRewardPopup.IsUnseen(month)
        )
            ClanMonthlyRewardPopup.Instance.Show(clan, month, info.EarlierRewards);
    }

    /// <summary>
    /// On the last days of a month, players who have checked in can look at their monthly reward instead.
    /// </summary>
    void ShowCheckInButton()
    {
        bool showsMonth = !ownClanInfo!.CanCheckIn && ownClanInfo.LastMonthReward != null;
        CheckInButton.Interactable = ownClanInfo.CanCheckIn || showsMonth;
        CheckInButton.GameObject.GetOrAdd<Pulsing>().Enabled = ownClanInfo.CanCheckIn;
        CheckInButton.Transform.LocalScale = Vector2.One;
        CheckInButton.GameObject.Get<Text>()!.Key = showsMonth ? "clan_month" : "clan_attend";
    }

    /// <summary>Returns how many points the player has earned from a source this week, and the maximum.</summary>
    string FormatWeeklyPoints(ClanPointSource source)
    {
        int max = ClanRules.MaxWeeklyPointsBySource[(int)source];
        int earned = max - ownClanInfo!.WeeklyPointsLeft.ElementAtOrDefault((int)source);
        return $"{FormatNumber(earned)}/{FormatNumber(max)}";
    }

    void ShowNextAward()
    {
        bool hasAward = ownClanInfo!.ClaimedAwardCount < ClanRules.PointsByAward.Length;
        NextAwardTag.GameObject.SetActive(hasAward);
        ClaimAwardButton.GameObject.SetActive(hasAward);
        if (!hasAward)
        {
            AwardText.Value = Localize("clan_awards_taken");
            return;
        }
        int neededPoints = ClanRules.PointsByAward[ownClanInfo.ClaimedAwardCount];
        AwardText.Value = Localize("clan_award", FormatNumber(neededPoints));
        (RewardType id, int amount) = ClanAwards.GetPrize(ownClanInfo.ClaimedAwardCount);
        NextAwardTag.Show(new Prize(id, amount));
        ClaimAwardButton.Interactable = ownClanInfo.Member.ClanPoints >= neededPoints;
    }

    public void ClickAwardList()
    {
        SoundManager.PlayClick();
        ListEntry[] awards = [.. ClanRules.PointsByAward.Select(CreateAwardEntry)];
        PrizeListPopup.Instance.Show("clan_awards", ownClanInfo!.ClaimedAwardCount, awards);
    }

    static ListEntry CreateAwardEntry(int points, int index) =>
        new(ClanAwards.GetIcon(index), ClanAwards.Describe(index), Localize("clan_award_at", FormatNumber(points)));

    public void ClickClaimAward() => SendAndReload(ClanDeals.ClaimAward, new ClaimClanPointAwardRequest());

    public void ClickCheckIn()
    {
        if (ownClanInfo!.CanCheckIn)
            ClanDeals.MakeDeal(ClanDeals.CheckIn, new ClanCheckInRequest(), OfferExtraPoints);
        else
            ClanMonthlyRewardPopup.Instance.Show(
                ownClanInfo.Clan!,
                ownClanInfo.LastMonthReward!,
                ownClanInfo.EarlierRewards
            );
    }

    /// <summary>After the daily check-in, offers more points as a free reward.</summary>
    void OfferExtraPoints()
    {
        if (this.Exists())
            Reload();
        ToastManager.Instance.Show(Localize("clan_attended", WithPassBonus(ClanRules.PointsPerDailyAction)));
        if (!FreeRewards.AreEnabled())
            return;
        int extraPoints = WithPassBonus(ClanRules.PointsForFreeReward);
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.BonusClanPoint);
        ConfirmPopup.Instance.Show(
            Localize("clan_video_ask", extraPoints),
            () => FreeRewards.GrantIfEnabled(GrantExtraPoints(extraPoints), FreeRewardPlace.BonusClanPoint),
            static () => { }
        );
    }

    /// <summary>The clan pass doubles all points.</summary>
    int WithPassBonus(int points) => HasPass(ownClanInfo!.Member) ? 2 * points : points;

    /// <param name="shownPoints">
    /// The points including the bonus of the clan pass. They are only shown, because the server adds the bonus itself.
    /// </param>
    static IEnumerator GrantExtraPoints(int shownPoints)
    {
        yield return null;
        FreeRewardCounters.CountTakenToday();
        RewardList rewards = new();
        Rewards.Grant(
            RewardType.ClanPoint,
            ClanRules.PointsForFreeReward,
            TransactionSource.ClanReward,
            rewards.BindingToken
        );
        RewardPopup.Instance.Show(rewards.AddGranted(RewardType.ClanPoint, shownPoints));
    }

    public void ClickDonate()
    {
        SoundManager.PlayClick();
        int points = WithPassBonus(ClanRules.PointsPerDailyAction);
        ClanDonationPopup.Instance.Show(
            points,
            donation => SendAndReload(ClanDeals.Donate, donation, Localize("clan_attended", points))
        );
    }

    public void ClickMarket()
    {
        SoundManager.PlayClick();
        ClanMarketPopup.Instance.Show(this, ownClanInfo!);
    }

    /// <summary>Called after a purchase in the store, because reloading reports it to the server at once.</summary>
    public void ReportPurchase() => Reload();

    public void ClickClanBoss()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene("BossClan");
    }

    public void ClickInvite() => InviteFriendsPopup.Show(Invitation.ToClan);

    public void ClickExpand()
    {
        if (IsTreasuryShort)
        {
            ToastManager.Instance.Show(Localize("res_stt16"));
            return;
        }
        int size = ownClanInfo!.Clan!.MaxMemberCount + 1;
        ConfirmPopup.Instance.Show(
            Localize("clan_expand_ask", FormatNumber(ownClanInfo.ExpansionCost), size),
            () => SendAndReload(new ExpandClanRequest { Size = size })
        );
    }

    /// <summary>Whether the clan cannot pay for a place for another member.</summary>
    bool IsTreasuryShort => ownClanInfo!.Clan!.TreasuryGold < ownClanInfo.ExpansionCost;

    static void ShowExplanation(string key, params object[] values)
    {
        SoundManager.PlayClick();
        ToastManager.Instance.Show(Localize(key, values));
    }

    public void ClickPoints() => ShowExplanation("clan_points_about");

    public void ClickTreasury() => ShowExplanation("clan_treasury_about");

    public void ClickMembers() =>
        ShowExplanation("clan_members_about", ownClanInfo!.Clan!.MemberCount, ownClanInfo.Clan.MaxMemberCount);

    public void ClickOwnPoints() => ShowExplanation("clan_own_points_about");

    public void ClickOwnGold() => ShowExplanation("clan_own_gold_about");

    public void ClickLeave()
    {
        if (ownClanInfo is { Member.Role: ClanRole.Leader, Clan.MemberCount: > 1 })
            ShowExplanation("res_stt06");
        else
            AskToLeave();
    }

    void AskToLeave() =>
        ConfirmPopup.Instance.Show(
            Localize(ownClanInfo!.Clan!.MemberCount == 1 ? "clan_end_ask" : "clan_leave_ask"),
            () => SendAndReload(new LeaveClanRequest(), static _ => AnalyticsManager.Instance.ReportClanLeft())
        );
}
