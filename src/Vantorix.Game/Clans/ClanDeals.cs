using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// All deals between players and their clans, each with what happens when the server has confirmed it. They are made
/// with <see cref="MakeDeal"/>.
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
        static (_, answer) => ClanAidItem.GrantReceived(answer.Item)
    );

    public static readonly ClanDeal<GiveClanAidRequest, ClanAidItemResponse> GiveAid = new(
        "give",
        static (_, answer) =>
            SettleWithoutRewards(() =>
            {
                ClanAidItem.TakeGiven(answer.Item);
                ClanPoints.Count(ClanRules.PointsForAid);
                AnalyticsManager.Instance.ReportAidGiven(answer.Item);
            })
    );

    public static readonly ClanDeal<BuyClanMarketItemRequest, ClanBaseResponse> SpendClanGold = new(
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
            // The offer may have been replaced before the reply has arrived. The player has not agreed to buy another
            // one.
            ClanMarketOffer offer = ClanMarketOffer.All[^1];
            bool isSameOffer = offer.IsForTreasury && offer.Prize.Amount == request.Amount;
            return isSameOffer ? offer.Buy() : null;
        }
    );

    static readonly ClanDeal<CreditBoughtClanGoldRequest, ClanBaseResponse> CreditBoughtGold = new(
        "gold",
        static (request, _) => SettleWithoutRewards(() => ClanWallet.UnsentGold -= request.Amount),
        isKept: false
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
                    ClanBossFight.PayForFight(request.Entry, answer);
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
        SpendClanGold,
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
            Begin();
        else
            SettleOutstanding(BeginIfSettled, ShowProblem);

        void BeginIfSettled(RewardList? rewards)
        {
            ShowRewards(rewards);
            // Settling may have opened a deal for bought gold. Replacing it before its reply arrives would count the
            // gold twice.
            if (FindOpenDeal() != null)
                SettleOutstanding(BeginIfSettled, ShowProblem);
            else
                Begin();
        }

        void Begin() =>
            deal.StoreAndSend(
                request,
                rewards =>
                {
                    WaitingPopup.Instance.Hide((Action?)null);
                    ShowRewards(rewards);
                    done();
                },
                ShowProblem
            );
    }

    public static void ShowProblem(string problem) => WaitingPopup.Instance.Hide(problem);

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

    static ClanDeal? FindOpenDeal()
    {
        ClanDeal.ReopenWaitingDeal();
        return ClanDeal.OpenDeal is [var name, _] ? Array.Find(All, deal => deal.Name == name) : null;
    }

    /// <summary>
    /// Completes everything that the server may not know of: the open deal, purchases, and fights against clan bosses.
    /// </summary>
    /// <param name="done">Called with the rewards of the open deal, if there are any.</param>
    public static void SettleOutstanding(Action<RewardList?> done, Action<string> failed)
    {
        if (FindOpenDeal() is not { } openDeal)
        {
            ReportPurchasesAndFights(() => done(null));
            return;
        }
        string packedRequest = ClanDeal.OpenDeal[1];
        openDeal.RequestOutcome(packedRequest, rewards => ReportPurchasesAndFights(() => done(rewards)), failed);
    }

    /// <summary>
    /// Reports purchases and fights. Bought gold waits while another deal is open, because there can be only one.
    /// </summary>
    static void ReportPurchasesAndFights(Action done)
    {
        // The server accepts a limited amount of gold a day, so it is sent in packs, and the rest waits.
        if (ClanWallet.UnsentGold > 0 && ClanDeal.OpenDeal.Length == 0)
            CreditBoughtGold.StoreAndSend(
                new() { Amount = Math.Min(ClanWallet.UnsentGold, ClanWallet.GoldPerPack) },
                _ => ReportPurchasesAndFights(done),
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
