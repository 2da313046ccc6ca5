using System.Collections;

namespace Vantorix.Game;

/// <summary>All that players and their clan give each other.</summary>
static class ClanDeals
{
    public static readonly ClanDeal<CreateClanRequest, ClanBaseResponse> Found = new("found", static (request, _) => Nothing(() => PopupCreateClan.Pay(request.clan)));

    public static readonly ClanDeal<EditClanRequest, EditClanResponse> Edit = new("edit", static (request, answer) => Nothing(() =>
    {
        if (answer.hasNewEmblem)
            PopupCreateClan.PayEmblem(request.clan.avatar);
    }));

    public static readonly ClanDeal<AskJoinClanRequest, ClanBaseResponse> Join = new("join", static (request, _) => Nothing(() => Wallet.TryPay(request.fee, SpendGold.JoinClan)));

    public static readonly ClanDeal<AttendClanRequest, ClanBaseResponse> Attend = new("attend", static (_, _) => Nothing(Earn));

    public static readonly ClanDeal<DonateClanRequest, ClanBaseResponse> Donate = new("donate", static (request, _) => Nothing(() =>
    {
        Wallet.TryPay(request.gold, SpendGold.DonateClan);
        Wallet.TryPay(request.crystals, SpendCrystal.DonateClan, null, TransactionSource.None);
        AchievementManager.donateToClan++;
        Earn();
    }));

    public static readonly ClanDeal<ClaimAccumClanAwardRequest, ClaimAccumClanAwardResponse> Award = new("award", static (_, answer) => ClanAwards.Pay(answer.claimed));

    public static readonly ClanDeal<ClaimClanAidRequest, ClaimClanAidResponse> TakeAid = new("take", static (_, answer) => GameRequests.AddItemClanAid(answer.aidType));

    public static readonly ClanDeal<AcceptClanAidRequest, ClaimClanAidResponse> GiveAid = new("give", static (_, answer) => Nothing(() =>
    {
        GameRequests.MinusClanAid(answer.aidType);
        GameRequests.CountClanPoints(ClanRules.PointsOfAid);
        AnalyticsManager.Instance.Cho(answer.aidType);
    }));

    public static readonly ClanDeal<ConsumeClanGoldRequest, ClanBaseResponse> Exchange = new("exchange", static (request, _) => ClanExchange.Grant(request.good));

    public static readonly ClanDeal<RerollClanMarketRequest, RerollClanMarketResponse> Renew = new("renew", static (_, answer) => Nothing(() => ClanOffer.PayRenewal(answer.rerollRemain + 1)));

    /// <summary>Until the answer comes another offer may have taken its place, and the player has not agreed to that one.</summary>
    public static readonly ClanDeal<BuyGoldClanMarketRequest, ClanBaseResponse> FillTreasury = new("treasury", static (request, _) =>
        ClanOffer.All[^1] is { IsForTreasury: true } offer && offer.Prize.Amount == request.amount ? offer.Buy() : null);

    static readonly ClanDeal<IapClanGoldRequest, ClanBaseResponse> TakeGold = new("gold", static (request, _) => Nothing(() => ClanWallet.OwedGold -= request.amount), waits: false);

    public static readonly ClanDeal<ReadInboxRequest, ReadInboxResponse> OpenLetter = new("letter", static (request, answer) => MailGoods.Grant(request.ibId, answer));

    /// <summary>Whoever had to ask what became of it is not on his way there any more.</summary>
    public static readonly ClanDeal<JoinClanBossRequest, JoinClanBossResponse> MeetBoss = new("boss", static (request, answer) => Nothing(() =>
    {
        if (request.isQuestion)
            ClanBossFight.GiveBack(answer.boss.bossId, answer.fight);
        else
            ClanBossFight.Enter(request.entry, answer);
    }));

    static readonly ClanDeal[] All = [Found, Edit, Join, Attend, Donate, Award, TakeAid, GiveAid, Exchange, Renew, FillTreasury, TakeGold, OpenLetter, MeetBoss];

    static RewardList? Nothing(Action act)
    {
        act();
        return null;
    }

    static void Earn() => GameRequests.CountClanPoints(ClanRules.PointsEach);

    /// <summary>Makes it while the screen waits. What another deal still owes comes first; a "no" is shown.</summary>
    public static void Make<TRequest, TReply>(ClanDeal<TRequest, TReply> deal, TRequest request, Action done) where TRequest : ClanRequest<TReply> where TReply : ClanBaseResponse
    {
        UIWaiting.Instance.Show();
        if (deal.IsAgain(request))
            Begin();
        else
            Settle(Go, Fail);

        void Go(RewardList? owed)
        {
            Show(owed);
            // The gold that was told of last may have no answer yet: written over, it would be told of twice.
            if (FindUnsettled() != null)
                Settle(Go, Fail);
            else
                Begin();
        }

        void Begin() => deal.Begin(request, brought =>
        {
            UIWaiting.Instance.Hide((Action?)null);
            Show(brought);
            done();
        }, Fail);
    }

    public static void Fail(string problem) => UIWaiting.Instance.Hide(problem);

    public static void Show(RewardList? brought)
    {
        if (brought is { Ids.Count: > 0 })
            MGRoutineHost.StartCor(ShowInTurn(brought));
    }

    /// <summary>What another deal still owed may lie open, or the player has flown off before the answer came.</summary>
    static IEnumerator ShowInTurn(RewardList brought)
    {
        if (IsTaken())
            yield return Wait.Until(static () => !IsTaken());
        UIRewardAll.instance.Show(brought);

        static bool IsTaken() => GameManager.hasInstance || BackKey.IsOnTheWay || UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen;
    }

    static ClanDeal? FindUnsettled()
    {
        ClanDeal.Recall();
        return ClanDeal.Open is [var name, _] ? Array.Find(All, deal => deal.Name == name) : null;
    }

    /// <summary>Brings to an end what is still open: a deal without an answer, and what was bought or fought while the server could not hear of it.</summary>
    public static void Settle(Action<RewardList?> done, Action<string> failed)
    {
        if (FindUnsettled() is { } open)
            open.AskAgain(ClanDeal.Open[1], brought => Tell(() => done(brought)), failed);
        else
            Tell(() => done(null));
    }

    /// <summary>Another deal may have begun meanwhile: it is not to be asked about while its answer is on the way.</summary>
    static void Tell(Action done)
    {
        // There is a most of gold that the server takes in a day.
        if (ClanWallet.OwedGold > 0 && ClanDeal.Open.Length == 0)
            TakeGold.Begin(new() { amount = Math.Min(ClanWallet.OwedGold, ClanWallet.Pack) }, _ => Tell(done), _ => TellOthers());
        else
            TellOthers();

        void TellOthers() => ClanBossFight.Tell(() => ClanPass.Tell(() =>
        {
            ClanEarnings.Tell();
            done();
        }));
    }
}
