namespace Vantorix.Game;

// The first page: the player's own clan, and what the player has earned in it. The awards, the daily check-in and the
// donation on this page are in ClanScreen.Rewards.cs.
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
    public Text[] WeeklyPointTexts = [];
    public Button ExpandButton = null!;
    public Button LeaveButton = null!;

    /// <summary>Sources of clan points, in the order in which the page lists them.</summary>
    static readonly ClanPointSource[] PointSources =
    [
        ClanPointSource.DailyQuest,
        ClanPointSource.WeeklyQuest,
        ClanPointSource.WeeklyHunt,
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
        ShowOwnEarnings(ownClanInfo.Member);
        ShowNextAward();
        ShowCheckInButton();
        DonateButton.Interactable = ownClanInfo.CanDonate;
        ShowExpandButton();
    }

    void ShowOwnEarnings(ClanMember player)
    {
        OwnPointsText.Value = Localize("clan_own_points", FormatNumber(player.ClanPoints));
        OwnGoldText.Value = Localize("clan_own_gold", FormatNumber(player.ClanGold));
        TimeSpan passLeft = TrustedTime.ToDate(player.PassEndTime) - TrustedTime.Instance.UtcNow;
        int passDays = Math.Max(1, (int)Math.Ceiling(passLeft.TotalDays));
        PassText.GameObject.SetActive(passLeft > TimeSpan.Zero);
        PassText.Value = Localize("clan_pass_left", Localize("txt_event_day", passDays));
        for (int i = 0; i < PointSources.Length; i++)
            WeeklyPointTexts[i].Value = FormatWeeklyPoints(PointSources[i]);
    }

    /// <summary>Returns how many points the player has earned from a source this week, and the maximum.</summary>
    string FormatWeeklyPoints(ClanPointSource source)
    {
        int max = ClanRules.MaxWeeklyPointsBySource[(int)source];
        int earned = max - ownClanInfo!.WeeklyPointsLeft.ElementAtOrDefault((int)source);
        return $"{FormatNumber(earned)}/{FormatNumber(max)}";
    }

    /// <summary>
    /// Shows the button for a place for another member, which only leaders have. Otherwise, the button to leave the
    /// clan moves to the centre.
    /// </summary>
    void ShowExpandButton()
    {
        bool canExpand = ownClanInfo!.Member.Role == ClanRole.Leader && ownClanInfo.ExpansionCost > 0;
        ExpandButton.GameObject.SetActive(canExpand);
        ExpandButton.GameObject.Get<Text>()!.Value = Localize("clan_expand", FormatNumber(ownClanInfo.ExpansionCost));
        ExpandButton.Dim(IsTreasuryShort);
        LeaveButton.Rect.AnchoredPosition = LeaveButton.Rect.AnchoredPosition with { X = canExpand ? ButtonOffset : 0 };
    }

    /// <summary>Whether the clan cannot pay for a place for another member.</summary>
    bool IsTreasuryShort => ownClanInfo!.Clan!.TreasuryGold < ownClanInfo.ExpansionCost;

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
        LoadingOverlay.LoadScene("ClanBoss");
    }

    public void ClickInvite() => InviteFriendsPopup.Show(Invitation.ToClan);

    public void ClickExpand()
    {
        if (IsTreasuryShort)
        {
            ToastManager.Instance.Show(ClanRequests.GetRefusalText(ClanStatusCode.NotEnoughGold));
            return;
        }
        int size = ownClanInfo!.Clan!.MaxMemberCount + 1;
        ConfirmPopup.Instance.Show(
            Localize("clan_expand_ask", FormatNumber(ownClanInfo.ExpansionCost), size),
            () => SendAndReload(new ExpandClanRequest { Size = size })
        );
    }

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
        {
            SoundManager.PlayClick();
            ToastManager.Instance.Show(ClanRequests.GetRefusalText(ClanStatusCode.LeaderCannotLeave));
            return;
        }
        ConfirmPopup.Instance.AskWithWarning(
            Localize(ownClanInfo!.Clan!.MemberCount == 1 ? "clan_dissolve_ask" : "clan_leave_ask"),
            () => SendAndReload(new LeaveClanRequest(), static _ => AnalyticsManager.Instance.ReportClanLeft())
        );
    }
}
