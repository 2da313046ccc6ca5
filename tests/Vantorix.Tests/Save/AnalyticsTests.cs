namespace Vantorix.Tests;

public class AnalyticsTests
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
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        AnalyticsManager events = AnalyticsManager.Instance;
        Assert.Equal(
            ["→ new_session_start3"],
            EventsLoggedBy(() =>
            {
                for (int run = 0; run < 5; run++)
                    events.SessionStart();
            })
        );
        Assert.Equal(
            2,
            EventsLoggedBy(() =>
            {
                foreach (int level in new[] { 5, 4, 5 })
                    events.LogEvent_LevelUp(level);
            }).Length
        );
        Assert.Equal(
            ["NEW_DAILYGIFT_3"],
            EventsLoggedBy(() =>
            {
                foreach (int day in new[] { 2, 3, 8 })
                    events.NewDailyGift(day);
            })
        );

        Product crystals = ProductCatalog.Find("crystal3")!;
        Assert.Contains("FirstIAP", EventsLoggedBy(() => events.Purchased(crystals, isFirst: true)));
        string[] second = EventsLoggedBy(() => events.Purchased(crystals, isFirst: false));
        Assert.Contains("→ NEW_IAP_crystal3", second);
        Assert.DoesNotContain("FirstIAP", second);
        Assert.Equal(2 * crystals.Dollars, events.GetUserValueIAP());

        EventsLoggedBy(static () => Scenes.Load("Nowhere"));
        World.Tick();
        Assert.Same(events, AnalyticsManager.Instance);
    }

    [Fact]
    public void Purchases_and_rewards_are_reported()
    {
        TestProfile.Begin();
        DecodeData.Set(SaveKeys.GOLD, 10_000);
        HashSet<string> told =
        [
            .. EventsLoggedBy(static () =>
            {
                InAppManager.Pay(ProductCatalog.Find("crystal3")!);
                ExtraShips.TryBuy(4);
                for (int turn = 0; turn < GameNumbers.MAX_VIDEO_INGAME; turn++)
                    BattleWheel.Count(new RewardList(), SaveKeys.SPIN_ENDGAME_SUCCESS, TransactionSource.SpinEndgame);
            }),
        ];
        Assert.Subset(
            told,
            new HashSet<string> { "Day1InAppGame", "VIP-2", "→ Vip_2", "CustomItem", "RewardMaxVideoIngame" }
        );
    }

    public static TheoryData<string, TransactionSource, CollectStone?> Stones =>
        new()
        {
            // scene, source, place
            { "Level", TransactionSource.None, CollectStone.Campaign },
            { "EndLess", TransactionSource.None, CollectStone.Endless },
            { "LevelHell", TransactionSource.None, CollectStone.HeroMode },
            { "MultiPlayerGame", TransactionSource.None, CollectStone.PVP },
            { "BossRush", TransactionSource.None, null },
            { "LevelDailyChalenge", TransactionSource.DailyChalenge, CollectStone.DailyChallenge },
            { "Level", TransactionSource.Chest, CollectStone.ChestNormal },
        };

    [Theory]
    [MemberData(nameof(Stones))]
    public void Evolve_stone_is_reported_with_the_place_where_it_was_found(
        string scene,
        TransactionSource source,
        CollectStone? place
    )
    {
        new TestShip().Battle.Mode = Array.Find(BattleMode.All, mode => mode.Scene == scene)!;
        Assert.Equal(place, source.ForStones());
    }

    [Theory]
    [InlineData(true, "Boss_W")]
    [InlineData(false, "Boss_L")]
    public void Replayed_boss_battle_reports_its_result(bool isWon, string told)
    {
        GameManager battle = new TestShip().Battle;
        battle.Mode = BattleMode.BossCampaign;
        Assert.Contains(told, EventsLoggedBy(() => battle.UpdateEndingGameProfile(isWon)));
    }

    [Fact]
    public void Interest_in_free_offers_is_derived_from_how_often_they_are_taken()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        AnalyticsManager events = AnalyticsManager.Instance;
        List<string> segments = [];
        void Offer(int times, bool isTaken)
        {
            for (int i = 0; i < times; i++)
            {
                events.VideoPopupShow(PlacementName.BonusGold);
                if (segments.LastOrDefault() != events.Properties["videoInterestedProperty"])
                    segments.Add(events.Properties["videoInterestedProperty"]);
                events.VideoWatched(isTaken ? PlacementName.BonusGold : PlacementName.FreeToday);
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
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(SaveKeys.CRYSTAl, 5);
        AnalyticsManager.Instance.Events.Clear();
        PopupBonusEnergy.Show();
        TestShip.Run(0.5f);
        PopupBonusEnergy.Instance.btnBuy.OnClick.Raise();
        PopupBonusEnergy.Instance.btnWatch.OnClick.Raise();
        TestShip.Run(0.5f);
        Assert.Equal(
            [CollectEnergy.Crystal, CollectEnergy.VideoAds],
            AnalyticsManager
                .Instance.Events.Where(static one => one.Name == "Earn_Energy")
                .Select(static one => one.Parameters[0].Value)
                .Cast<CollectEnergy>()
        );
    }

    [Fact]
    public void Free_offers_are_reported_with_the_place_where_they_are_shown()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Scenes.Load("EventsHome");
        TestShip.Run(0.5f);
        GAMESTATE.raidLeague = new()
        {
            lvBoss = 1,
            league = 1,
            timeEnd = long.MaxValue / 1_000_000,
        };
        ItemManager.SetSpinFree(1);
        ItemManager.secFreeSpin = 60;
        AnalyticsManager.Instance.Events.Clear();

        SpinController.Show();
        TestShip.Run(0.1f);
        UIBossRush.Instance.Show();
        UIBossRushShop.Instance.Show();
        UIEventPVP.Instance.Show();
        UIEventPVP.Instance.tabs[2].button.Click();
        UIEventBoss.Instance.Show();
        UIEventBoss.Instance.tabs[1].button.Click();
        TestShip.Run(0.1f);
        PopupManager.Instance.HideAllPopup();
        Scenes.Load("Event");
        TestShip.Run(0.1f);
        Assert.Equal(
            [
                PlacementName.Spin,
                PlacementName.BossRush,
                PlacementName.RenewRushShop,
                PlacementName.MiniEventPVP,
                PlacementName.MiniEventBoss,
                PlacementName.FreeEventCoin,
            ],
            AnalyticsManager
                .Instance.Events.Where(static one => one.Name == "Video_Popup_Show")
                .Select(static one => one.Parameters[0].Value)
                .Cast<PlacementName>()
                .Distinct()
        );
    }
}
