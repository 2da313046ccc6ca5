using System.Collections;

namespace Vantorix.Game;

// The rewards on the first page: the awards for clan points, the daily check-in and donation, which bring clan points,
// and the reward for each month. The keys of texts call the check-in "attend".
public sealed partial class ClanScreen
{
    public Text AwardText = null!;
    public PrizeTag NextAwardTag = null!;
    public Button ClaimAwardButton = null!;
    public Button CheckInButton = null!;
    public Button DonateButton = null!;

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
        AwardText.Value = Localize("clan_award_next", FormatNumber(neededPoints));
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

    /// <summary>
    /// On the last days of a month, players who have checked in can look at their monthly reward instead.
    /// </summary>
    void ShowCheckInButton()
    {
        bool showsMonth = !ownClanInfo!.CanCheckIn && ownClanInfo.LastMonthReward != null;
        CheckInButton.Interactable = ownClanInfo.CanCheckIn || showsMonth;
        CheckInButton.GameObject.GetOrAdd<Pulsing>().Enabled = ownClanInfo.CanCheckIn;
        CheckInButton.GameObject.Get<Text>()!.Key = showsMonth ? "clan_monthly_reward" : "clan_attend";
    }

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
            Localize("clan_attend_more_ask", extraPoints),
            () => FreeRewards.GrantIfEnabled(GrantExtraPoints(extraPoints), FreeRewardPlace.BonusClanPoint)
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
}
