/*
 * Fills the page of the player's own clan and handles its buttons. ShowOwn copies the loaded state
 * into the texts, sets which buttons can be used, and leaves the next award to ShowAward. It reads
 * the field own, which must be set before. Most click handlers only pass a request to Do, some
 * after a confirmation.
 */
namespace Vantorix.Game;

// The page of the own clan.
public sealed partial class ClanHomeManager
{
    public Image imgEmblem = null!;
    public Text txtName = null!, txtLeader = null!, txtDescription = null!, txtPoints = null!, txtTreasury = null!, txtMembers = null!, txtOwnPoints = null!, txtWeek = null!, txtAward = null!;
    public PrizeTag award = null!;
    public Button btnAward = null!, btnAttend = null!, btnDonate = null!, btnExpand = null!, btnLeave = null!;

    void ShowOwn(ClanInfo clan)
    {
        imgEmblem.Sprite = Emblem(clan.avatar);
        txtName.Value = clan.name;
        txtLeader.Value = Say("clan_leader", own!.leaderName, own.clanRank);
        txtDescription.Value = clan.description;
        (txtPoints.Value, txtTreasury.Value, txtMembers.Value) = (Number(clan.clanPoint), Number(clan.clanGold), $"{clan.memberCount}/{clan.maxSize}");
        txtOwnPoints.Value = Say("clan_own_points", Number(own.member.point));
        txtWeek.Value = Say("clan_week", Earned(ClanPointSupply.DailyQuest), Earned(ClanPointSupply.WeeklyQuest2), Earned(ClanPointSupply.WeeklyQuest));
        ShowAward();
        btnAttend.Interactable = own.canAttend;
        btnDonate.Interactable = own.canDonate;
        // Only the leader sees this button, and a cost of 0 hides it even from them.
        btnExpand.GameObject.SetActive(own.member.memberType == MemberType.LEADER && own.expandCost > 0);
        btnExpand.GameObject.Get<Text>()!.Value = Say("clan_expand", Number(own.expandCost));
    }

    /// <summary>
    /// The server state holds what can still be earned, so the earned part is the difference: with
    /// a limit of 100 and 30 remaining, this gives 70/100. A supply missing from the list counts as
    /// 0 remaining and is shown as fully earned.
    /// </summary>
    string Earned(ClanPointSupply supply)
    {
        int most = ClanRules.WeeklyPoints[(int)supply];
        return $"{Number(most - own!.remain.ElementAtOrDefault((int)supply))}/{Number(most)}";
    }

    /// <summary>
    /// The number of claimed awards is also the index of the next one. After 2 claims, index 2 is
    /// the third award. Once all are claimed, that index would lie past the end, so the method
    /// returns before using it.
    /// </summary>
    void ShowAward()
    {
        bool isLeft = own!.claimed < ClanRules.Awards.Length;
        award.GameObject.SetActive(isLeft);
        btnAward.GameObject.SetActive(isLeft);
        txtAward.Value = isLeft ? Say("clan_award", Number(ClanRules.Awards[own.claimed])) : Say("clan_awards_taken");
        if (!isLeft)
            return;
        (TypeRewardAll id, int amount) = ClanAwards.Of(own.claimed);
        award.Show(new Prize(id, amount));
        btnAward.Interactable = own.member.point >= ClanRules.Awards[own.claimed];
    }

    /// <summary>
    /// The request does not say which award is meant. The button is enabled only when the points
    /// suffice for the next one.
    /// </summary>
    public void ClickAward() => Do(ClanDeals.Award, new ClaimAccumClanAwardRequest());

    public void ClickAttend() => Do(ClanDeals.Attend, new AttendClanRequest());

    public void ClickDonate()
    {
        // Gold is checked before the question, so nobody confirms a donation only to be sent to
        // the store.
        if (!GoldInapp.CheckGold(ClanRules.Donation))
            UIDialogBuyItem.CallShowGoldEnough(ClanRules.Donation);
        else
            DialogConfirm.Instance.Show(Say("clan_donate_ask", Number(ClanRules.Donation), ClanRules.GoldOfDonation), () => Do(ClanDeals.Donate, new DonateClanRequest()));
    }

    public void ClickMarket()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        PopupShop.Instance.Show(this, own!);
    }

    /// <summary>After a purchase in the store: the server hears of it at once.</summary>
    public void TakePurchase() => Read();

    public void ClickBossClan()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        QuesselRequestBehaviour.InitClanBoss();
    }

    public void ClickInvite() => InviteFriends.Show(isClan: true, null);

    public void ClickExpand() => Do(new ExpandClanSizeRequest());

    /// <summary>
    /// Leaving is reported to the analytics from the callback, not when the player confirms.
    /// </summary>
    public void ClickLeave() => DialogConfirm.Instance.Show(Say("clan_leave_ask"), () => Do(new LeaveClanRequest(), static _ => AnalysticManager.Instance.LeaveClan()));
}
