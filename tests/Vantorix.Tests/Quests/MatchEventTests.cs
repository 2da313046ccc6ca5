/*
 * Checks the match event from the player's view: the red dot and countdown in the event list, the
 * look of an offer, and the order of the quests. All events are started before each test. The
 * popups are driven by clicking their tabs, and the tests then read the texts, colours and effects
 * that are shown.
 */
namespace Vantorix.Tests;

public class MatchEventTests : GameTest
{
    public MatchEventTests() => TestEvents.StartAll();

    static void AddCoins(int amount) => Rewards.Grant(RewardType.MatchCoin, amount, TransactionSource.Cheat, null);

    /// <summary>
    /// The coins expire with the event. Before its last day, players may be saving them for something bigger.
    /// </summary>
    [Fact]
    public void Match_coins_that_can_still_buy_something_are_pointed_out_on_the_last_day()
    {
        EventListEntry way = Array.Find(EventListEntry.All, static way => way.TitleKey == "champion_title")!;
        AddCoins(20);
        Assert.False(way.HasRedDot);
        // The events last three days from noon, so 2.5 days later exactly 12 hours are left, as
        // the countdown shows.
        DeviceClock.SystemClock = static () => TestEvents.Noon.AddDays(2.5);
        Assert.True(way.HasRedDot);
        Assert.Equal(Localizer.Localize("event_spend_in", "12:00:00"), way.CountdownText);
        // The purchase uses up coins, and what remains buys nothing more, so the dot goes away.
        Assert.NotNull(MatchEvent.Buy(0));
        Assert.False(way.HasRedDot);
    }

    [Fact]
    public void Event_offer_is_greyed_out_until_the_player_has_enough_coins()
    {
        MatchEventPopup.Instance.Show();
        MatchEventPopup.Instance.PageTabs[1].Button.Click();
        OfferCard offer = MatchEventPopup.Instance.OfferGrid.GameObject.GetAllInChildren<OfferCard>().First();
        (Color, bool) Shown() =>
            (offer.PriceTags[0].AmountText.Color, offer.Button.GameObject.Get<Image>()!.Effects.Grey > 0);
        Assert.Equal((PriceTag.UnaffordableColor, true), Shown());
        AddCoins(20);
        // The open popup needs time to notice the new coins.
        Run(1);
        Assert.Equal((Color.White, false), Shown());
    }

    [Fact]
    public void Each_kind_of_match_lists_its_own_quests_with_claimed_ones_last()
    {
        // The first quest of mode 0 counts as claimed and moves to the end, so that list starts
        // with the target 10. Mode 1 is untouched and still starts with 5.
        MatchRecords.SetEventRewardClaimed(0, 0, true);
        MatchEventPopup.Instance.Show();
        string First(int mode)
        {
            MatchEventPopup.Instance.ModeTabs[mode].Button.Click();
            return MatchEventPopup
                .Instance.QuestList.Content.Transform.GetChild(0)
                .GameObject.Get<TaskRow>()!
                .TitleText.Value;
        }
        Assert.Equal(
            [Localizer.Localize("champion_beat", 10), Localizer.Localize("champion_beat", 5)],
            new[] { 0, 1 }.Select(First)
        );
    }
}
