/*
 * Checks that pages, lists and purchase dialogs which are still open when their event ends no
 * longer pay or sell anything for it. The constructor starts the events, and each test opens its
 * page while they run. It then moves DeviceClock.SystemClock past the end without closing the
 * page, and uses the page's own buttons. The order matters: a page opened after the end would not
 * test what an outdated one does.
 */
namespace Vantorix.Tests;

/// <summary>What happens to pages and dialogs that stay open after their event.</summary>
public class EndedEventTests : GameTest
{
    /// <summary>
    /// The test framework creates a new instance for each test, so each one begins with running
    /// events.
    /// </summary>
    public EndedEventTests() => TestEvents.StartAll();

    /// <summary>Rewards that were reached are paid later on the home screen.</summary>
    [Fact]
    public void Claiming_on_a_page_that_stayed_open_after_its_event_tells_that_the_event_is_over()
    {
        // Spends just the energy of the first milestone, so that a row with a claim button exists.
        MilestoneRewards.CountSpentEnergy(MilestoneTable.All.EnergyMilestones[0].SpentEnergy);
        EnergyEventPopup.Instance.Show();
        ClaimAfter(TestEvents.Noon.AddDays(3));
        // Day 9 is before the end of the crystal week on day 10, so the spending still counts and
        // the page opens normally.
        DeviceClock.SystemClock = static () => TestEvents.Noon.AddDays(9);
        SpendingGoals.CrystalWeek.CountSpending(SpendingGoals.CrystalWeek.Goals[0].SpentAmount);
        CrystalWeekPopup.Instance.Show();
        ClaimAfter(TestEvents.Noon.AddDays(10));

        // Lets the open page settle, moves the clock a day past the given end and presses the
        // first claim button still shown. The toast is emptied first, so the expected message can
        // only come from this click.
        static void ClaimAfter(DateTime end)
        {
            Run(3);
            DeviceClock.SystemClock = () => end.AddDays(1);
            ToastManager.Instance.MessageText.Value = "";
            GameObject
                .FindAll<TaskRow>()
                .First(static row => row.ButtonText.Value == Localizer.Localize("btn_claim"))
                .Button.Click();
            Assert.Equal(Localizer.Localize("event_over"), ToastManager.Instance.MessageText.Value);
            // Closes the page so that the next call does not find its rows.
            PopupManager.Instance.HideAllPopups();
            Run(1);
        }
    }

    [Fact]
    public void Event_that_ends_while_the_list_of_events_is_open_is_shown_there_as_over()
    {
        // The same entry is read before and after the end, so its countdown must follow the clock
        // and not keep an earlier text.
        EventListEntry way = Array.Find(EventListEntry.All, static way => way.TitleKey == "champion_title")!;
        Assert.NotEqual(Localizer.Localize("event_over"), way.CountdownText);
        DeviceClock.SystemClock = static () => TestEvents.Noon.AddDays(3.1);
        Assert.Equal(Localizer.Localize("event_over"), way.CountdownText);
    }

    [Fact]
    public void Event_page_that_stays_open_after_its_event_sells_nothing()
    {
        Rewards.Grant(RewardType.Crystal, 100, TransactionSource.Cheat, null);
        BossEventPopup.Instance.Show();
        BossEventPopup.Instance.Tabs[1].Button.Click();
        Button second = GameObject.FindAll<TaskRow>().ElementAt(1).Button;
        second.Click();
        // While the event runs, the button does sell: 20 of the 100 crystals are gone and 120
        // medals are there. Without this, the later refusal would prove little.
        Assert.Equal((80, 120), (ProtectedData.Get(SaveKeys.Crystals), CampaignRecords.GetBossMedals()));
        MatchEventPopup.Instance.Show();
        MatchEventPopup.Instance.PageTabs[2].Button.Click();
        EnergyEventPopup.Instance.Show();
        // All three pages are open by now; the clock passes the end only before the clicks that
        // must do nothing.
        DeviceClock.SystemClock = static () => TestEvents.Noon.AddDays(4);
        second.Click();
        MatchEventPopup.Instance.CoinSourceList.Content.Transform.GetChild(1).GameObject.Get<TaskRow>()!.Button.Click();
        EnergyEventPopup.Instance.ClickBuyPass();
        // The balance is still 80 and no purchase dialog has opened, neither for crystals nor for
        // real money.
        Assert.Equal((80, false), (ProtectedData.Get(SaveKeys.Crystals), StorePurchasePopup.HasInstance));
    }

    [Fact]
    public void Event_exchange_that_stays_open_after_its_event_closes_when_used()
    {
        // With 1000 items, a lack of items should not be what stops the exchange.
        EventCounters.AddDroneEventItems(1000);
        DroneEventPopup.Instance.Show();
        MatchEventPopup.Instance.Show();
        MatchEventPopup.Instance.PageTabs[1].Button.Click();
        DeviceClock.SystemClock = static () => TestEvents.Noon.AddDays(4);
        // Each pair holds the part with the offer cards and the popup around it. The popup must be
        // open before the click and closed after it.
        Assert.All(
            [
                (DroneEventPopup.Instance.Offers, (BasePopup)DroneEventPopup.Instance),
                (MatchEventPopup.Instance.OfferGrid, MatchEventPopup.Instance),
            ],
            static page =>
            {
                Assert.True(page.Item2.IsShown);
                page.Item1.GameObject.GetAllInChildren<OfferCard>().First().Button.Click();
                Assert.False(page.Item2.IsShown);
            }
        );
    }

    [
        Theory,
        InlineData("pvpevent199"),
        InlineData("consumeenergy999"),
        InlineData("subevent"),
        InlineData("ecoin199"),
        InlineData("xpass")
    ]
    public void Purchase_dialog_that_stays_open_after_the_event_sells_nothing_for_it(string sku)
    {
        // Some of the products belong to the big event or to the roguelite season, so both are
        // started besides the events of the constructor.
        BigEvent.StoreInfo(
            new()
            {
                Id = 1,
                IsEnabled = true,
                EndTime = new DateTimeOffset(TestEvents.Noon.AddDays(3)).ToUnixTimeMilliseconds(),
            }
        );
        UniverseXManager.Instance.StartNewSeasonIfDue();
        // Enough play money for both attempts, so a refusal is not due to the balance.
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 5000);
        // Opens the dialog, moves the clock while it is open, and then presses its button. The
        // result stays null if the store never answers, which would fail the comparison as well.
        bool? IsSold(int days)
        {
            bool? isSold = null;
            ProductStore.Buy(sku, bought => isSold = bought.Success);
            Run(1);
            DeviceClock.SystemClock = () => TestEvents.Noon.AddDays(days);
            StorePurchasePopup.Instance.BuyButton.Click();
            Run(1);
            return isSold;
        }
        // The left call runs first and must sell on day 0. The right one opens its dialog at that
        // same time and reaches day 20 only before the button is pressed, so it must be refused.
        Assert.Equal((true, false), (IsSold(0), IsSold(20)));
    }
}
