using System.Collections;

namespace Vantorix.Game;

/// <summary>All deals between players and their clans.</summary>
static class ClanDeals
{
    public static readonly ClanDeal<CreateClanRequest, ClanBaseResponse> CreateClan = new(
        "found",
        static (request, _) => Nothing(() => PopupCreateClan.Pay(request.clan))
    );

    public static readonly ClanDeal<EditClanRequest, EditClanResponse> Edit = new(
        "edit",
        static (request, answer) =>
            Nothing(() =>
            {
                if (answer.hasNewEmblem)
                    PopupCreateClan.PayEmblem(request.clan.avatar);
            })
    );

    public static readonly ClanDeal<AskJoinClanRequest, ClanBaseResponse> Join = new(
        "join",
        static (request, _) => Nothing(() => Wallet.TryPay(request.fee, SpendGold.JoinClan))
    );

    public static readonly ClanDeal<AttendClanRequest, ClanBaseResponse> CheckIn = new(
        "attend",
        static (_, _) => Nothing(CountPoints)
    );

    public static readonly ClanDeal<DonateClanRequest, ClanBaseResponse> Donate = new(
        "donate",
        static (request, _) =>
            Nothing(() =>
            {
                Wallet.TryPay(request.gold, SpendGold.DonateClan);
                Wallet.TryPay(request.crystals, SpendCrystal.DonateClan, null, TransactionSource.None);
                AchievementManager.donateToClan++;
                CountPoints();
            })
    );

    public static readonly ClanDeal<ClaimAccumClanAwardRequest, ClaimAccumClanAwardResponse> Award = new(
        "award",
        static (_, answer) => ClanAwards.Grant(answer.claimed)
    );

    public static readonly ClanDeal<ClaimClanAidRequest, ClaimClanAidResponse> ClaimAid = new(
        "take",
        static (_, answer) => GameRequests.AddItemClanAid(answer.aidType)
    );

    public static readonly ClanDeal<AcceptClanAidRequest, ClaimClanAidResponse> GiveAid = new(
        "give",
        static (_, answer) =>
            Nothing(() =>
            {
                GameRequests.MinusClanAid(answer.aidType);
                GameRequests.CountClanPoints(ClanRules.PointsOfAid);
                AnalyticsManager.Instance.Cho(answer.aidType);
            })
    );

    public static readonly ClanDeal<ConsumeClanGoldRequest, ClanBaseResponse> Exchange = new(
        "exchange",
        static (request, _) => ClanExchange.Grant(request.good)
    );

    public static readonly ClanDeal<RerollClanMarketRequest, RerollClanMarketResponse> RenewMarket = new(
        "renew",
        static (_, answer) => Nothing(() => ClanOffer.PayRenewal(answer.rerollRemain + 1))
    );

    /// <summary>
    /// The offer may have been replaced before the reply arrives, and the player has not agreed to buy the new one.
    /// </summary>
    public static readonly ClanDeal<BuyGoldClanMarketRequest, ClanBaseResponse> FillTreasury = new(
        "treasury",
        static (request, _) =>
        {
            ClanOffer offer = ClanOffer.All[^1];
            bool isSameOffer = offer.IsForTreasury && offer.Prize.Amount == request.amount;
            return isSameOffer ? offer.Buy() : null;
        }
    );

    static readonly ClanDeal<IapClanGoldRequest, ClanBaseResponse> CreditBoughtGold = new(
        "gold",
        static (request, _) => Nothing(() => ClanWallet.OwedGold -= request.amount),
        isKept: false
    );

    public static readonly ClanDeal<ReadInboxRequest, ReadInboxResponse> OpenMail = new(
        "letter",
        static (request, answer) => MailAttachments.Grant(request.ibId, answer)
    );

    /// <summary>
    /// If the first reply was lost, the player is not entering the fight any more, so it is refunded.
    /// </summary>
    public static readonly ClanDeal<JoinClanBossRequest, JoinClanBossResponse> EnterBossFight = new(
        "boss",
        static (request, answer) =>
            Nothing(() =>
            {
                if (request.isQuestion)
                    ClanBossFight.Refund(answer.boss.bossId, answer.fight);
                else
                    ClanBossFight.OnEntered(request.entry, answer);
            })
    );

    static readonly ClanDeal[] All =
    [
        CreateClan,
        Edit,
        Join,
        CheckIn,
        Donate,
        Award,
        ClaimAid,
        GiveAid,
        Exchange,
        RenewMarket,
        FillTreasury,
        CreditBoughtGold,
        OpenMail,
        EnterBossFight,
    ];

    static RewardList? Nothing(Action settle)
    {
        settle();
        return null;
    }

    static void CountPoints() => GameRequests.CountClanPoints(ClanRules.PointsEach);

    /// <summary>
    /// Makes a deal while the waiting screen is shown. Open deals are settled first, and a refusal is shown to the
    /// player.
    /// </summary>
    public static void Make<TRequest, TReply>(ClanDeal<TRequest, TReply> deal, TRequest request, Action done)
        where TRequest : ClanRequest<TReply>
        where TReply : ClanBaseResponse
    {
        UIWaiting.Instance.Show();
        if (deal.IsRepeated(request))
            Begin();
        else
            Settle(BeginIfSettled, ShowProblem);

        void BeginIfSettled(RewardList? rewards)
        {
            Show(rewards);
            // Settling may have opened a deal for bought gold. Replacing it before its reply arrives would count the
            // gold twice.
            if (FindUnsettled() != null)
                Settle(BeginIfSettled, ShowProblem);
            else
                Begin();
        }

        void Begin() =>
            deal.Begin(
                request,
                rewards =>
                {
                    UIWaiting.Instance.Hide((Action?)null);
                    Show(rewards);
                    done();
                },
                ShowProblem
            );
    }

    public static void ShowProblem(string problem) => UIWaiting.Instance.Hide(problem);

    public static void Show(RewardList? rewards)
    {
        if (rewards is { Ids.Count: > 0 })
            MGRoutineHost.StartCor(ShowInTurn(rewards));
    }

    /// <summary>Waits while another reward is shown or a battle is running.</summary>
    static IEnumerator ShowInTurn(RewardList rewards)
    {
        if (IsScreenBusy())
            yield return Wait.Until(static () => !IsScreenBusy());
        UIRewardAll.instance.Show(rewards);

        static bool IsScreenBusy() =>
            GameManager.hasInstance
            || BackKey.IsSceneChanging
            || UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen;
    }

    static ClanDeal? FindUnsettled()
    {
        ClanDeal.ReopenWaiting();
        return ClanDeal.Open is [var name, _] ? Array.Find(All, deal => deal.Name == name) : null;
    }

    /// <summary>
    /// Completes everything outstanding: a deal without a reply, and purchases and fights that the server does not know
    /// of.
    /// </summary>
    public static void Settle(Action<RewardList?> done, Action<string> failed)
    {
        if (FindUnsettled() is { } open)
            open.AskAgain(ClanDeal.Open[1], rewards => SendReports(() => done(rewards)), failed);
        else
            SendReports(() => done(null));
    }

    /// <summary>
    /// Reports purchases and fights. Bought gold waits while another deal is open, because there can be only one.
    /// </summary>
    static void SendReports(Action done)
    {
        // The server accepts a limited amount of gold a day, so it is sent in packs, and the rest waits.
        if (ClanWallet.OwedGold > 0 && ClanDeal.Open.Length == 0)
            CreditBoughtGold.Begin(
                new() { amount = Math.Min(ClanWallet.OwedGold, ClanWallet.GoldPerPack) },
                _ => SendReports(done),
                _ => SendOtherReports()
            );
        else
            SendOtherReports();

        void SendOtherReports() =>
            ClanBossFight.SendReports(() =>
                ClanPass.SendPurchases(() =>
                {
                    ClanEarnings.SendReports();
                    done();
                })
            );
    }
}
