/*
 * Runs clan purchases, rewards and gifts and then compares balances, offers and popups. The deal
 * tests share one path: grant resources, connect, hand a request to ClanDeals, let
 * TestServer.RunUntil pass frames until a callback or a server record shows the outcome, then
 * assert. A lost response is staged by writing the saved "ClanDeal" entry by hand or by restarting
 * the profile. xUnit creates a new instance for each test, so each one has its own server, which
 * Dispose closes.
 */
namespace Vantorix.Tests;

/// <summary>What the game pays and gets in a clan, even if a response is late or lost.</summary>
public sealed class ClanDealTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Null means that no answer has come yet, "" means success and any other text is the reported
    /// problem. The wait therefore ends on failure too, and the assertion then prints the text.
    /// </summary>
    static void SettleDeals()
    {
        string? problem = null;
        ClanDeals.SettleOutstanding(_ => problem = "", text => problem = text);
        TestServer.RunUntil(() => problem != null);
        Assert.Equal("", problem);
    }

    /// <summary>
    /// The clan screen requests it, but the player leaves before the response, which arrives while the next battle
    /// loads.
    /// </summary>
    [Fact]
    public void Late_clan_reward_is_not_shown_during_a_battle()
    {
        TestBattle.Begin(3);
        Scenes.Load(BattleMode.Campaign.LoadingScene);
        World.RunFrame();
        // The rewards are handed over while the loading scene is still active, so the popup has to
        // stay closed through the change to the battle scene as well.
        ClanDeals.ShowRewards(new RewardList().AddGranted(RewardType.ShipPiece, 7));
        TestServer.RunUntil(static () => Scenes.ActiveName == BattleMode.Campaign.Scene);
        Run(1);
        Assert.False(RewardPopup.Instance.IsOpen);
        // Leaving the battle must bring the popup up, which shows that it was postponed and not
        // dropped.
        Scenes.Load("CampaignMap");
        Run(1);
        Assert.True(RewardPopup.Instance.IsOpen);
    }

    /// <summary>The server has received the first request. A second renewal would cost 20 crystals.</summary>
    [Fact]
    public void Retry_after_a_lost_response_repeats_the_same_deal()
    {
        server.Connect();
        Rewards.Grant(RewardType.Gold, 10_000, TransactionSource.None, null);
        ClanMarketOffer.RenewIfExpired();
        // Once bought, the first offer can only become unbought through a renewal, so IsBought at
        // the end tells whether the renewed market reached the game.
        Assert.NotNull(ClanMarketOffer.All[0].Buy());
        Rewards.Grant(RewardType.Crystal, 100, TransactionSource.None, null);
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        RenewClanMarketRequest first = new() { DealId = "first" };
        bool isDone = false;
        // Sent past ClanDeals, so the server has handled the deal "first" while the game has not
        // taken in its result.
        TestServer.SendAndWait(first);
        // Recreates what the game keeps for an unanswered deal: its kind, a space and the packed
        // request in Base64.
        SaveData.SetString("ClanDeal", "renew " + Convert.ToBase64String(MessageFormat.Pack(first)));
        // The new request passed here has another identity, but the stored one has to be settled
        // under "first". One renewal costs 10 crystals; charging both would leave crystals - 30.
        ClanDeals.MakeDeal(ClanDeals.RenewMarket, new(), () => isDone = true);
        TestServer.RunUntil(() => isDone);
        Assert.Equal(
            (crystals - 10, false),
            (Rewards.GetOwnedAmount(RewardType.Crystal), ClanMarketOffer.All[0].IsBought)
        );
    }

    /// <summary>If one response was lost, the rewards of two deals can arrive almost together.</summary>
    [Fact]
    public void Rewards_of_several_clan_deals_are_shown_one_after_the_other()
    {
        RewardType[] brought = [RewardType.Gold, RewardType.Crystal, RewardType.MatrixTicket];
        foreach (RewardType good in brought)
            ClanDeals.ShowRewards(new RewardList().AddGranted(good, 1));
        foreach (RewardType good in brought)
        {
            // Three different reward types make the shown card identify its deal. Each popup must
            // be claimed before the next one can be expected, in the order of the calls.
            Run(2);
            Assert.Equal((true, good), (RewardPopup.Instance.IsOpen, RewardPopup.Instance.ListCards[0].Reward));
            RewardPopup.Instance.ClickClaim();
        }
    }

    /// <summary>
    /// On the client: purchases made offline reach the server later, and the outcome of an unanswered request is asked
    /// for before the next one.
    /// </summary>
    [Fact]
    public void Clan_gold_bought_offline_reaches_the_server_after_the_reconnect()
    {
        // Added before the connection exists, so the gold has to wait as UnsentGold. Checking both
        // that amount and the server's total rules out gold that was cleared without arriving.
        ClanWallet.AddGold(2000);
        server.Connect();
        SettleDeals();
        Assert.Equal(0, ClanWallet.UnsentGold);
        ClanMember own = server.Find<Server.ClanPlayer>(ServerIdentity.GetDeviceId())!.Member;
        Assert.Equal(2000, own.ClanGold);
    }

    [Fact]
    public void Creating_a_clan_is_charged_at_the_next_start_if_the_game_ended_before_the_response()
    {
        Rewards.Grant(RewardType.Gold, 150_000, TransactionSource.Cheat, null);
        Rewards.Grant(RewardType.Crystal, 15, TransactionSource.Cheat, null);
        server.Connect();
        string id = ServerIdentity.GetDeviceId();
        bool isAnswered = false;
        ClanDeals.CreateClan.StoreAndSend(
            new() { Clan = new() { Name = "Comets" } },
            _ => isAnswered = true,
            static _ => { }
        );
        // The open deal must be in the written save before the restart, or the next start would
        // have nothing to settle.
        SaveData.WriteBeforeQuit();
        // Either the answer or the clan on the server may come first. With an answer nothing is
        // lost and the restart is skipped; both ways must end with the same balances.
        TestServer.RunUntil(() => isAnswered || server.Find<Server.ClanPlayer>(id) is { Member.ClanId: > 0 });
        if (!isAnswered)
            TestProfile.Restart();
        server.Connect();
        SettleDeals();
        Assert.Empty(ClanDeal.OpenDeal);
        // That is 100,000 gold and 10 crystals less than was granted, so the deal was charged
        // once.
        Assert.Equal(
            (50_000, 5),
            (Rewards.GetOwnedAmount(RewardType.Gold), Rewards.GetOwnedAmount(RewardType.Crystal))
        );
    }

    [Fact]
    public void Filling_the_treasury_does_not_buy_an_offer_that_appears_before_the_response()
    {
        server.Connect();
        Rewards.Grant(RewardType.Crystal, 100, TransactionSource.None, null);
        int purse = Rewards.GetOwnedAmount(RewardType.Crystal);
        const int ChestForCrystals = 0;
        SaveData.SetInt("ClanMarket3T", ChestForCrystals);
        server.CreateClan();
        string? problem = null;
        ClanDeals.FillTreasury.StoreAndSend(new() { Amount = 5 }, _ => problem = "", text => problem = text);
        TestServer.RunUntil(() => problem != null);
        Assert.Equal("", problem);
        // Buying the last offer by mistake would show up as missing crystals or as a set IsBought
        // flag.
        Assert.Equal((purse, false), (Rewards.GetOwnedAmount(RewardType.Crystal), ClanMarketOffer.All[^1].IsBought));
    }

    [Fact]
    public void Member_can_give_his_last_item_but_not_more_than_he_owns()
    {
        Assert.All(
            ClanAidItem.All,
            static item =>
            {
                int owned = Rewards.GetOwnedAmount(item.Reward);
                // The difference may be negative: with 5 owned and an amount of 2 it removes 3.
                // The player then owns exactly one gift, and one piece less must be refused.
                Rewards.AddOrRemove(item.Reward, item.Amount - owned, TransactionSource.Cheat, null);
                Assert.True(ClanAidItem.CanGive(item.Type));
                Rewards.AddOrRemove(item.Reward, -1, TransactionSource.Cheat, null);
                Assert.False(ClanAidItem.CanGive(item.Type));
            }
        );
    }
}
