namespace Vantorix.Game;

// The page of the own clan.
public sealed partial class ClanHomeManager
{
    public Image imgEmblem = null!;
    public Text txtName = null!, txtLeader = null!, txtDescription = null!, txtPoints = null!, txtTreasury = null!, txtMembers = null!, txtOwnPoints = null!, txtWeek = null!, txtAward = null!;
    public PrizeTag award = null!;
    public Button btnAward = null!, btnAttend = null!, btnDonate = null!, btnExpand = null!, btnLeave = null!, btnPass = null!;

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
        btnExpand.GameObject.SetActive(own.member.memberType == MemberType.LEADER && own.expandCost > 0);
        TimeSpan pass = DateTime.UnixEpoch.AddMilliseconds(own.member.subEnd) - TimeFromToGoogle.Instance.UtcNow;
        btnPass.Interactable = pass <= TimeSpan.Zero;
        btnPass.GameObject.Get<Text>()!.Value = pass > TimeSpan.Zero ? Say("clan_pass_runs", EventTime.Text(pass)) : Say("clan_pass_buy", InAppManager.GetPrice(ClanPass.Sku));
        btnExpand.GameObject.Get<Text>()!.Value = Say("clan_expand", Number(own.expandCost));
    }

    string Earned(ClanPointSupply supply)
    {
        int most = ClanRules.WeeklyPoints[(int)supply];
        return $"{Number(most - own!.remain.ElementAtOrDefault((int)supply))}/{Number(most)}";
    }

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

    static void Earn() => QuesselRequestBehaviour.CountClanPoints(ClanRules.PointsEach);

    public void ClickAward() => Do(new ClaimAccumClanAwardRequest(), static answer => Give(ClanAwards.Pay(answer.claimed)));

    public void ClickAttend() => Do(new AttendClanRequest(), static _ => Earn());

    public void ClickDonate()
    {
        if (!GoldInapp.CheckGold(ClanRules.Donation))
            UIDialogBuyItem.CallShowGoldEnough(ClanRules.Donation);
        else
            DialogConfirm.Instance.Show(Say("clan_donate_ask", Number(ClanRules.Donation), ClanRules.GoldOfDonation), () => Do(new DonateClanRequest(), static _ =>
            {
                GoldInapp.TryPay(ClanRules.Donation, SpendGold.DonateClan);
                AchivermentManager.donateToClan++;
                Earn();
            }));
    }

    public void ClickPass() => InAppManager.Buy(ClanPass.Sku, result =>
    {
        if (result.success && this.IsAlive())
            Read();
    });

    public void ClickExpand() => Do(new ExpandClanSizeRequest());

    public void ClickLeave() => DialogConfirm.Instance.Show(Say("clan_leave_ask"), () => Do(new LeaveClanRequest(), static _ => AnalysticManager.Instance.LeaveClan()));

    static void Give(RewardList rewards)
    {
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
    }
}
