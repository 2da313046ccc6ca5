using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// All deals: requests to the clan server that cost the player something or bring a reward. Each is listed here with
/// what happens when the server has confirmed it. Call <see cref="MakeDeal"/> to make one. Only one can be open at a
/// time, because the game must know the outcome of the last one before it charges the player again.
/// </summary>
static class ClanDeals
{
    public static readonly ClanDeal<CreateClanRequest, ClanBaseResponse> CreateClan = new(
        "found",
        static (request, _) => SettleWithoutRewards(() => ClanEditorPopup.PayFounding(request.Clan))
    );

    public static readonly ClanDeal<EditClanRequest, EditClanResponse> EditClan = new(
        "edit",
        static (request, answer) =>
            SettleWithoutRewards(() =>
            {
                if (answer.HasNewEmblem)
                    ClanEditorPopup.PayEmblemChange(request.Clan.Emblem);
            })
    );

    public static readonly ClanDeal<AskToJoinClanRequest, ClanBaseResponse> JoinClan = new(
        "join",
        static (request, _) => SettleWithoutRewards(() => Wallet.TryPay(request.SeenJoinFee, GoldUse.JoinClan))
    );

    public static readonly ClanDeal<ClanCheckInRequest, ClanBaseResponse> CheckIn = new(
        "attend",
        static (_, _) => SettleWithoutRewards(CountDailyActionPoints)
    );

    public static readonly ClanDeal<DonateToClanRequest, ClanBaseResponse> Donate = new(
        "donate",
        static (request, _) =>
            SettleWithoutRewards(() =>
            {
                Wallet.TryPay(request.Gold, GoldUse.DonateClan);
                Wallet.TryPay(request.Crystals, CrystalUse.DonateClan, null, TransactionSource.None);
                AchievementManager.ClanDonations++;
                CountDailyActionPoints();
            })
    );

    public static readonly ClanDeal<ClaimClanPointAwardRequest, ClaimClanPointAwardResponse> ClaimAward = new(
        "award",
        static (_, answer) => ClanAwards.Grant(answer.ClaimedAwardCount)
    );

    public static readonly ClanDeal<ClaimClanAidRequest, ClanAidItemResponse> ClaimAid = new(
        "take",
        static (_, answer) => ClanAidItem.GrantToReceiver(answer.Item)
    );

    public static readonly ClanDeal<GiveClanAidRequest, ClanAidItemResponse> GiveAid = new(
        "give",
        static (_, answer) =>
            SettleWithoutRewards(() =>
            {
                ClanAidItem.TakeFromGiver(answer.Item);
                ClanPoints.Count(ClanRules.PointsForAid);
                AnalyticsManager.Instance.ReportAidGiven(answer.Item);
            })
    );

    public static readonly ClanDeal<BuyClanMarketItemRequest, ClanBaseResponse> BuyMarketItem = new(
        "exchange",
        static (request, _) => ClanMarketItems.Grant(request.Item)
    );

    public static readonly ClanDeal<RenewClanMarketRequest, RenewClanMarketResponse> RenewMarket = new(
        "renew",
        static (_, answer) =>
            SettleWithoutRewards(() =>
            {
                int renewalsLeftBefore = answer.RenewalsLeft + 1;
                ClanMarketOffer.PayRenewal(renewalsLeftBefore);
            })
    );

    public static readonly ClanDeal<FillClanTreasuryRequest, ClanBaseResponse> FillTreasury = new(
        "treasury",
        static (request, _) =>
        {
            // Only the last offer can contain clan gold. It may have been replaced before the reply has arrived, and
            // the player has not agreed to buy the new one.
            ClanMarketOffer offer = ClanMarketOffer.All[^1];
            bool isSameOffer = offer.IsForTreasury && offer.Prize.Amount == request.Amount;
            return isSameOffer ? offer.Buy() : null;
        }
    );

    static readonly ClanDeal<CreditBoughtClanGoldRequest, ClanBaseResponse> CreditBoughtGold = new(
        "gold",
        static (request, _) => SettleWithoutRewards(() => ClanWallet.UnsentGold -= request.Amount),
        isKeptOnDevice: false
    );

    public static readonly ClanDeal<OpenMailRequest, OpenMailResponse> OpenMail = new(
        "letter",
        static (request, answer) => MailAttachments.Grant(request.MailId, answer)
    );

    public static readonly ClanDeal<StartClanBossFightRequest, StartClanBossFightResponse> EnterBossFight = new(
        "boss",
        static (request, answer) =>
            SettleWithoutRewards(() =>
            {
                // If the first reply was lost, the player has given up waiting for the fight, so it is refunded.
                if (request.IsOutcomeRequest)
                    ClanBossFight.Refund(answer.Boss.BossId, answer.FightNumber);
                else
                    ClanBossFight.PayAndStoreFight(request.Entry, answer);
            })
    );

    static readonly ClanDeal[] All =
    [
        CreateClan,
        EditClan,
        JoinClan,
        CheckIn,
        Donate,
        ClaimAward,
        ClaimAid,
        GiveAid,
        BuyMarketItem,
        RenewMarket,
        FillTreasury,
        CreditBoughtGold,
        OpenMail,
        EnterBossFight,
    ];

    /// <summary>For deals that grant nothing: runs an action, and returns no rewards.</summary>
    static RewardList? SettleWithoutRewards(Action settle)
    {
        settle();
        return null;
    }

    static void CountDailyActionPoints() => ClanPoints.Count(ClanRules.PointsPerDailyAction);

    /// <summary>
    /// Makes a deal, and shows a waiting screen until the reply arrives. An open deal is settled first. If the server
    /// refuses, the player sees why.
    /// </summary>
    /// <param name="done">Called if the deal has been made.</param>
    public static void MakeDeal<TRequest, TReply>(ClanDeal<TRequest, TReply> deal, TRequest request, Action done)
        where TRequest : ClanRequest<TReply>
        where TReply : ClanBaseResponse
    {
        WaitingPopup.Instance.Show();
        if (deal.IsRetryOfOpenDeal(request))
            StoreAndSend(deal, request, done);
        else
            SettleUntilNoneIsOpen(() => StoreAndSend(deal, request, done));
    }

    static void StoreAndSend<TRequest, TReply>(ClanDeal<TRequest, TReply> deal, TRequest request, Action done)
        where TRequest : ClanRequest<TReply>
        where TReply : ClanBaseResponse =>
        deal.StoreAndSend(
            request,
            rewards =>
            {
                WaitingPopup.Instance.Finish();
                ShowRewards(rewards);
                done();
            },
            ShowProblem
        );

    /// <summary>
    /// Settles the open deal. This may open another one for bought gold, which must be settled, too: if it were
    /// replaced before its reply arrives, the gold would count twice.
    /// </summary>
    static void SettleUntilNoneIsOpen(Action done) =>
        SettleOutstanding(
            rewards =>
            {
                ShowRewards(rewards);
                if (FindOpenDeal() == null)
                    done();
                else
                    SettleUntilNoneIsOpen(done);
            },
            ShowProblem
        );

    /// <summary>
    /// Completes everything that the server may not know of: the open deal, purchases, and fights against clan bosses.
    /// </summary>
    /// <param name="done">Called with the rewards of the open deal, if there are any.</param>
    /// <param name="failed">Called with a text for the player if the outcome of the open deal stays unknown.</param>
    public static void SettleOutstanding(Action<RewardList?> done, Action<string> failed)
    {
        if (FindOpenDeal() is { } openDeal)
        {
            string packedRequest = ClanDeal.OpenDeal[1];
            openDeal.RequestOutcome(packedRequest, SendReports, failed);
        }
        else
            SendReports(null);

        void SendReports(RewardList? rewards) => CreditBoughtGoldInPacks(() => SendOtherReports(() => done(rewards)));
    }

    static ClanDeal? FindOpenDeal()
    {
        ClanDeal.ReopenUnansweredDeal();
        return ClanDeal.OpenDeal is [var name, _] ? Array.Find(All, deal => deal.Name == name) : null;
    }

    /// <summary>
    /// Lets the server credit bought clan gold. It accepts a limited amount a day, so the gold is sent in packs until
    /// one is refused, and the rest waits. All of it waits while another deal is open.
    /// </summary>
    static void CreditBoughtGoldInPacks(Action done)
    {
        if (ClanWallet.UnsentGold <= 0 || ClanDeal.OpenDeal.Length > 0)
        {
            done();
            return;
        }
        CreditBoughtGold.StoreAndSend(
            new() { Amount = Math.Min(ClanWallet.UnsentGold, ClanWallet.GoldPerPack) },
            _ => CreditBoughtGoldInPacks(done),
            _ => done()
        );
    }

    /// <summary>Reports fights, clan passes and clan points.</summary>
    static void SendOtherReports(Action done) =>
        ClanBossFight.SendReports(() =>
            ClanPass.SendPurchases(() =>
            {
                ClanEarnings.SendReports();
                done();
            })
        );

    public static void ShowProblem(string problem) => WaitingPopup.Instance.FinishWithError(problem);

    public static void ShowRewards(RewardList? rewards)
    {
        if (rewards is { Ids.Count: > 0 })
            RoutineHost.Run(ShowInTurn(rewards));
    }

    /// <summary>Shows rewards as soon as no battle is running and no other reward is shown.</summary>
    static IEnumerator ShowInTurn(RewardList rewards)
    {
        if (IsScreenBusy())
            yield return Wait.Until(static () => !IsScreenBusy());
        RewardPopup.Instance.Show(rewards);

        static bool IsScreenBusy() =>
            BattleManager.HasInstance
            || BackKey.IsSceneChanging
            || (RewardPopup.HasInstance && RewardPopup.Instance.IsOpen);
    }
}
