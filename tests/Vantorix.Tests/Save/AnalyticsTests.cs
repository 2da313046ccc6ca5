/*
 * Checks which analytics events the game reports, with which values, and in which cases it stays
 * silent. GetReports empties the shared event list of AnalyticsManager, runs an action and returns
 * what was added; GetReportedNames and GetReportedValues reduce that result to names or first
 * parameters. Preparations therefore belong before the call, where their events are not counted.
 * Counters such as starts, spins and purchases carry over from one call to the next within a test,
 * and several tests rely on this.
 */
namespace Vantorix.Tests;

public class AnalyticsTests : GameTest
{
    /// <summary>Returns the names of the events that are reported during the action.</summary>
    static string[] GetReportedNames(Action act) => [.. GetReports(act).Select(static report => report.Name)];

    /// <summary>Returns the first value of each event with this name.</summary>
    static object?[] GetReportedValues(string name, Action act) =>
        [.. GetReports(act).Where(report => report.Name == name).Select(static report => report.Parameters[0].Value)];

    static AnalyticsEvent[] GetReports(Action act)
    {
        // Drops what the preparations have reported, so that only events of the action remain.
        AnalyticsManager.Instance.Events.Clear();
        act();
        // Has to be a copy, because the next call clears the list itself.
        return [.. AnalyticsManager.Instance.Events];
    }

    [Fact]
    public void Only_the_third_start_of_the_game_is_reported()
    {
        // Select is lazy, so the five starts happen only while Assert.Equal walks through the
        // sequence. A start without any event gives an empty string.
        IEnumerable<string> reports = Enumerable
            .Range(1, 5)
            .Select(static _ => string.Concat(GetReportedNames(AnalyticsManager.Instance.ReportSessionStart)));
        Assert.Equal(["", "", "→ new_session_start3", "", ""], reports);
    }

    [Fact]
    public void Level_is_reported_unless_a_higher_one_was_reported_before()
    {
        // 4 is dropped because 5 came before it, but the second 5 is reported again: only a lower
        // level than the highest one is held back.
        object?[] levels = GetReportedValues(
            "level_up",
            static () => Array.ForEach([5, 4, 5, 6], AnalyticsManager.Instance.ReportNewLevel)
        );
        Assert.Equal([5, 5, 6], levels);
    }

    [Fact]
    public void Daily_gifts_of_the_first_week_are_reported_from_the_third_day()
    {
        // Day 2 comes too early and day 8 lies after the first week, so only 3 and 7 leave an
        // event.
        string[] names = GetReportedNames(static () =>
            Array.ForEach([2, 3, 7, 8], AnalyticsManager.Instance.ReportEarlyDailyGift)
        );
        Assert.Equal(["NEW_DAILYGIFT_3", "NEW_DAILYGIFT_7"], names);
    }

    [Fact]
    public void First_purchase_is_reported_as_such_and_all_are_added_up()
    {
        static string[] Buy() => GetReportedNames(static () => TestStore.Buy("crystal3"));
        string[] ofEach = ["InappGame", "→ NEW_IAP_crystal3"];
        string[] ofFirst = ["FirstIAP", "Day1InAppGame"];
        string[] all = [.. ofEach, .. ofFirst];
        // Intersect keeps the order of its left side and ignores other events of the purchase. The
        // first purchase yields all four names, the second only the two of every purchase.
        Assert.Equal(all, all.Intersect(Buy()));
        Assert.Equal(ofEach, all.Intersect(Buy()));
        Assert.Equal(2 * ProductCatalog.Find("crystal3")!.Dollars, SpendingTotals.Dollars);
    }

    [Fact]
    public void Purchase_reports_the_vip_level_that_it_brings()
    {
        string[] names = GetReportedNames(static () => TestStore.Buy("crystal3"));
        Assert.Equal(2, VipStatus.Level);
        Assert.Contains("VIP-2", names);
        Assert.Contains("→ Vip_2", names);
    }

    [Fact]
    public void Ship_bought_for_a_single_battle_is_reported()
    {
        // Pays for the ship. This happens outside the measured action.
        ProtectedData.Set(SaveKeys.Gold, 10_000);
        Assert.Equal(["Spaceship4"], GetReportedValues("CustomItem", static () => ExtraShips.TryBuy(4)));
    }

    [Fact]
    public void Gift_for_the_last_battle_wheel_of_a_day_is_reported()
    {
        static void Spin(int times)
        {
            for (int spin = 0; spin < times; spin++)
                BattleWheel.CountSpinAndGrantGifts(new RewardList(), BattleWheelKind.Result);
        }
        const string Report = "RewardMaxVideoIngame";
        // The spins of both calls add up: the first call stops one short of the daily maximum, and
        // the single spin of the second reaches it.
        Assert.DoesNotContain(Report, GetReportedNames(static () => Spin(GameNumbers.MaxBattleGiftsPerDay - 1)));
        Assert.Contains(Report, GetReportedNames(static () => Spin(1)));
    }

    /// <summary>
    /// Without a source, the scene decides which place is reported, and BossRush reports nothing.
    /// The last row shows that a chest takes precedence over the scene: Campaign with Chest gives
    /// ChestNormal.
    /// </summary>
    public static TheoryData<string, TransactionSource, EvolveStoneSource?> Stones =>
        new()
        {
            // scene, source, reported place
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
        // Add receives no battle, so the mode must be set beforehand. A scene name that matches no
        // mode would give null here.
        new TestShip().Battle.Mode = Array.Find(BattleMode.All, mode => mode.Scene == scene)!;
        AnalyticsEvent[] reports = GetReports(() => StoneStock.Add(3, 1, null, source));
        // Flattens the parameters of all matching events into one list, so a second report of the
        // same stone would fail the test too. A null place expects no event at all.
        Assert.Equal(
            place == null ? [] : [("typeStone", 3), ("where", place)],
            reports.Where(static report => report.Name == "CollectStone").SelectMany(static report => report.Parameters)
        );
    }

    [Theory]
    [InlineData(true, "Boss_W")]
    [InlineData(false, "Boss_L")]
    public void Replayed_boss_battle_reports_its_result(bool isWon, string name)
    {
        BattleManager battle = new TestShip().Battle;
        // The mode decides that the battle counts as a replayed boss battle; the result then
        // selects the ending W or L.
        battle.Mode = BattleMode.BossCampaign;
        Assert.Contains(name, GetReportedNames(() => BattleReports.ReportEnd(battle, isWon)));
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
                // The property is read after the offer but before the answer to it, and is noted
                // only when it differs from the last one noted. The list thus shows the path
                // through the segments, not one entry per offer.
                events.FreeRewards.ReportOffer(FreeRewardPlace.BonusGold);
                if (segments.LastOrDefault() != events.PlayerProperties.Values["videoInterestedProperty"])
                    segments.Add(events.PlayerProperties.Values["videoInterestedProperty"]);
                // An offer that is not taken is simulated by taking one at a different place,
                // which does not raise the interest in this one.
                events.FreeRewards.ReportTaken(isTaken ? FreeRewardPlace.BonusGold : FreeRewardPlace.FreeToday);
            }
        }
        string[] names = GetReportedNames(() =>
        {
            Offer(9, isTaken: true);
            Offer(12, isTaken: false);
            Offer(4, isTaken: true);
        });
        // Interest climbs to Extremely, sinks step by step to NotAtAll during the 12 ignored
        // offers, and recovers to Very with the last 4.
        Assert.Equal(
            ["Somewhat", "Extremely", "Very", "Somewhat", "Not", "NotAtAll", "Not", "Somewhat", "Very"],
            segments.Select(static segment => segment.Replace("Intertested", ""))
        );
        // Very is entered twice, once from above and once from below, but the event is sent just
        // once.
        Assert.Single(names, "BecameVeryIntertested");
    }

    [Fact]
    public void Energy_refill_reports_whether_it_was_bought_or_free()
    {
        // Enough crystals for the purchase, which comes first; the second button gives energy for
        // a video.
        ProtectedData.Set(SaveKeys.Crystals, 5);
        EnergyOfferPopup.Show();
        Run(0.5f);
        object?[] sources = GetReportedValues(
            "Earn_Energy",
            static () =>
            {
                EnergyOfferPopup.Instance.BuyButton.Clicked.Raise();
                EnergyOfferPopup.Instance.FreeEnergyButton.Clicked.Raise();
            }
        );
        Assert.Equal([EnergySource.Crystal, EnergySource.VideoAds], sources);
    }

    [Fact]
    public void Free_offers_are_reported_with_the_place_where_they_are_shown()
    {
        Scenes.Load("EventsHome");
        Run(0.5f);
        // The season must be open and far from its end for its popups to make offers. The division
        // leaves room to multiply the time by up to 1,000,000 without overflow.
        ServerAnnouncements.BossRushSeason = new()
        {
            UnlockedLevel = 1,
            League = 1,
            EndMilliseconds = long.MaxValue / 1_000_000,
        };
        // With the free spin used and a minute left until the next, the wheel has a reason to
        // offer a video instead.
        LuckyWheelSpins.IsFreeSpinUsed = true;
        LuckyWheelSpins.SecondsUntilFreeSpin = 60;
        object?[] places = GetReportedValues(
            "Video_Popup_Show",
            static () =>
            {
                GachaPopup.Show();
                Run(0.1f);
                BossRushLobbyPopup.Instance.Show();
                BossRushShopPopup.Instance.Show();
                MatchEventPopup.Instance.Show();
                // Tabs count from zero, so this is the third one; its offer is reported only once
                // the tab is open.
                MatchEventPopup.Instance.PageTabs[2].Button.Click();
                BossEventPopup.Instance.Show();
                BossEventPopup.Instance.Tabs[1].Button.Click();
                Run(0.1f);
                PopupManager.Instance.HideAllPopups();
                Scenes.Load("Event");
                Run(0.1f);
            }
        );
        // Distinct keeps the first occurrence of each place, so repeated reports do no harm, but
        // the places must appear in the order in which the popups and the scene were opened.
        Assert.Equal(
            [
                FreeRewardPlace.Spin,
                FreeRewardPlace.BossRush,
                FreeRewardPlace.RenewRushShop,
                FreeRewardPlace.MiniEventPVP,
                FreeRewardPlace.MiniEventBoss,
                FreeRewardPlace.FreeEventCoin,
            ],
            places.Distinct()
        );
    }
}
