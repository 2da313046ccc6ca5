namespace Vantorix.Tests;

public class AnalyticsTests : GameTest
{
    static string[] EventsLoggedBy(Action act)
    {
        int before = AnalyticsManager.Instance.Events.Count;
        act();
        return [.. AnalyticsManager.Instance.Events.Skip(before).Select(static one => one.Name)];
    }

    [Fact]
    public void Recurring_events_are_reported_only_at_the_counts_that_matter()
    {
        AnalyticsManager events = AnalyticsManager.Instance;
        Assert.Equal(
            ["→ new_session_start3"],
            EventsLoggedBy(() =>
            {
                for (int run = 0; run < 5; run++)
                    events.ReportSessionStart();
            })
        );
        Assert.Equal(
            2,
            EventsLoggedBy(() =>
            {
                foreach (int level in new[] { 5, 4, 5 })
                    events.ReportNewLevel(level);
            }).Length
        );
        Assert.Equal(
            ["NEW_DAILYGIFT_3"],
            EventsLoggedBy(() =>
            {
                foreach (int day in new[] { 2, 3, 8 })
                    events.ReportEarlyDailyGift(day);
            })
        );

        Product crystals = ProductCatalog.Find("crystal3")!;
        Assert.Contains("FirstIAP", EventsLoggedBy(() => events.Purchases.ReportPurchase(crystals, isFirst: true)));
        string[] second = EventsLoggedBy(() => events.Purchases.ReportPurchase(crystals, isFirst: false));
        Assert.Contains("→ NEW_IAP_crystal3", second);
        Assert.DoesNotContain("FirstIAP", second);
        Assert.Equal(2 * crystals.Dollars, SpendingTotals.Dollars);

        EventsLoggedBy(static () => Scenes.Load("Nowhere"));
        World.RunFrame();
        Assert.Same(events, AnalyticsManager.Instance);
    }

    [Fact]
    public void Purchases_and_rewards_are_reported()
    {
        TestProfile.Begin();
        ProtectedData.Set(SaveKeys.Gold, 10_000);
        HashSet<string> told =
        [
            .. EventsLoggedBy(static () =>
            {
                ProductStore.PayAndGrant(ProductCatalog.Find("crystal3")!);
                ExtraShips.TryBuy(4);
                for (int turn = 0; turn < GameNumbers.MaxBattleGiftsPerDay; turn++)
                    BattleWheel.CountSpinAndGrantGifts(new RewardList(), BattleWheelKind.Result);
            }),
        ];
        Assert.Subset(
            told,
            new HashSet<string> { "Day1InAppGame", "VIP-2", "→ Vip_2", "CustomItem", "RewardMaxVideoIngame" }
        );
    }

    public static TheoryData<string, TransactionSource, EvolveStoneSource?> Stones =>
        new()
        {
            // scene, source, place
            { "Campaign", TransactionSource.None, EvolveStoneSource.Campaign },
            { "Endless", TransactionSource.None, EvolveStoneSource.Endless },
            { "Hell", TransactionSource.None, EvolveStoneSource.HeroMode },
            { "TwoPlayerMatch", TransactionSource.None, EvolveStoneSource.Pvp },
            { "BossRush", TransactionSource.None, null },
            { "DailyChallengeBattle", TransactionSource.DailyChalenge, EvolveStoneSource.DailyChallenge },
            { "Campaign", TransactionSource.Chest, EvolveStoneSource.ChestNormal },
        };

    [Theory]
    [MemberData(nameof(Stones))]
    public void Evolve_stone_is_reported_with_the_place_where_it_was_found(
        string scene,
        TransactionSource source,
        EvolveStoneSource? place
    )
    {
        new TestShip().Battle.Mode = Array.Find(BattleMode.All, mode => mode.Scene == scene)!;
        Assert.Equal(place, source.ToEvolveStoneSource());
    }

    [Theory]
    [InlineData(true, "Boss_W")]
    [InlineData(false, "Boss_L")]
    public void Replayed_boss_battle_reports_its_result(bool isWon, string told)
    {
        BattleManager battle = new TestShip().Battle;
        battle.Mode = BattleMode.BossCampaign;
        Assert.Contains(told, EventsLoggedBy(() => BattleReports.ReportEnd(battle, isWon)));
    }

    [Fact]
    public void Interest_in_free_offers_is_derived_from_how_often_they_are_taken()
    {
        AnalyticsManager events = AnalyticsManager.Instance;
        List<string> segments = [];
        void Offer(int times, bool isTaken)
        {
            for (int i = 0; i < times; i++)
            {
                events.FreeRewards.ReportOffer(FreeRewardPlace.BonusGold);
                if (segments.LastOrDefault() != events.PlayerProperties.Values["videoInterestedProperty"])
                    segments.Add(events.PlayerProperties.Values["videoInterestedProperty"]);
                events.FreeRewards.ReportTaken(isTaken ? FreeRewardPlace.BonusGold : FreeRewardPlace.FreeToday);
            }
        }
        string[] told = EventsLoggedBy(() =>
        {
            Offer(9, isTaken: true);
            Offer(12, isTaken: false);
            Offer(4, isTaken: true);
        });
        Assert.Equal(
            ["Somewhat", "Extremely", "Very", "Somewhat", "Not", "NotAtAll", "Not", "Somewhat", "Very"],
            segments.Select(static segment => segment.Replace("Intertested", ""))
        );
        Assert.Single(told, "BecameVeryIntertested");
    }

    [Fact]
    public void Energy_refill_reports_whether_it_was_bought_or_free()
    {
        ProtectedData.Set(SaveKeys.Crystals, 5);
        AnalyticsManager.Instance.Events.Clear();
        EnergyOfferPopup.Show();
        Run(0.5f);
        EnergyOfferPopup.Instance.BuyButton.Clicked.Raise();
        EnergyOfferPopup.Instance.FreeEnergyButton.Clicked.Raise();
        Run(0.5f);
        Assert.Equal(
            [EnergySource.Crystal, EnergySource.VideoAds],
            AnalyticsManager
                .Instance.Events.Where(static one => one.Name == "Earn_Energy")
                .Select(static one => one.Parameters[0].Value)
                .Cast<EnergySource>()
        );
    }

    [Fact]
    public void Free_offers_are_reported_with_the_place_where_they_are_shown()
    {
        Scenes.Load("EventsHome");
        Run(0.5f);
        ServerAnnouncements.BossRushSeason = new()
        {
            UnlockedLevel = 1,
            League = 1,
            EndMilliseconds = long.MaxValue / 1_000_000,
        };
        LuckyWheelSpins.IsFreeSpinUsed = true;
        LuckyWheelSpins.SecondsUntilFreeSpin = 60;
        AnalyticsManager.Instance.Events.Clear();

        GachaPopup.Show();
        Run(0.1f);
        BossRushLobbyPopup.Instance.Show();
        BossRushShopPopup.Instance.Show();
        MatchEventPopup.Instance.Show();
        MatchEventPopup.Instance.PageTabs[2].Button.Click();
        BossEventPopup.Instance.Show();
        BossEventPopup.Instance.Tabs[1].Button.Click();
        Run(0.1f);
        PopupManager.Instance.HideAllPopups();
        Scenes.Load("Event");
        Run(0.1f);
        Assert.Equal(
            [
                FreeRewardPlace.Spin,
                FreeRewardPlace.BossRush,
                FreeRewardPlace.RenewRushShop,
                FreeRewardPlace.MiniEventPVP,
                FreeRewardPlace.MiniEventBoss,
                FreeRewardPlace.FreeEventCoin,
            ],
            AnalyticsManager
                .Instance.Events.Where(static one => one.Name == "Video_Popup_Show")
                .Select(static one => one.Parameters[0].Value)
                .Cast<FreeRewardPlace>()
                .Distinct()
        );
    }
}
