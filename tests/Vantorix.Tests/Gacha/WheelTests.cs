/*
 * Runs the game's wheels of fortune and checks what the player sees and gets: free turns, listed
 * odds, spin prices, prizes and the calendar of the wheel event. The tests first set saved values,
 * the clock or the random seed, then show a popup, click its buttons and let game time pass with
 * Run before they check. Two tests follow a spin from the lucky wheel to the event wheel. They
 * need ShowLuckyWheelDuringEvent first, because StartSpinForEventWheel uses the popup and the
 * stock of spins that it prepares.
 */
using System.Globalization;

namespace Vantorix.Tests;

public class WheelTests : GameTest
{
    /// <summary>
    /// The badge has to equal turns plus, with chests, one for each kind of chest. A free spin
    /// counts once its wait is 0. A free matrix turn counts at level 20 but not at 15, which is the
    /// only difference between the third and the fourth row.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 15, false, 1)]
    [InlineData(60, 0, 15, false, 0)]
    [InlineData(60, 1, 15, false, 0)]
    [InlineData(60, 1, 20, false, 1)]
    [InlineData(60, 0, 15, true, 0)]
    public void Home_screen_badge_counts_the_available_free_turns_and_chests(
        int secondsToWait,
        int matrixTurns,
        int level,
        bool hasChests,
        int turns
    )
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        // Opening the free chest of each kind leaves none for the badge to count, so only the
        // turns remain.
        foreach (ChestType kind in hasChests ? [] : Chests.Kinds)
            Chests.OpenFree(kind);
        LuckyWheelSpins.SecondsUntilFreeSpin = secondsToWait;
        MatrixBoard.FreeTurns = matrixTurns;
        Assert.Equal(turns + (hasChests ? Chests.Kinds.Count : 0), GachaPopup.FreeOpenings);
    }

    [Fact]
    public void Free_turn_counts_as_used_if_the_game_closes_while_the_wheel_is_turning()
    {
        SessionStart.RefreshCachedValues();
        GachaPopup.Show(GachaPopup.Page.Wheel);
        Run(1);
        GachaPopup.Instance.FreeSpinButton.Click();
        // No frame runs between the click and the end of the game, so the new wait cannot depend
        // on the wheel coming to rest. If it were saved only then, the player could restart and
        // spin for free again.
        World.Quit();
        TestProfile.Restart();
        SessionStart.RefreshCachedValues();
        Assert.Equal(GachaPopup.GetSecondsBetweenFreeSpins(0), LuckyWheelSpins.SecondsUntilFreeSpin);
    }

    /// <summary>Bright and dark slots that rush past can trigger photosensitive seizures.</summary>
    [Fact]
    public void Wheel_is_sharp_only_while_it_turns_slowly_or_stands_still()
    {
        GachaPopup.Show(GachaPopup.Page.Wheel);
        Run(1);
        WheelFace wheel = GachaPopup.Instance.Wheel;
        wheel.SpinTo(0, static () => { });
        Run(1);
        // One second into the spin the wheel is fast, so at most a tenth of the sharp layer may be
        // visible. Five seconds later it has to be fully back.
        Assert.InRange(wheel.SharpLayer.Alpha, 0, 0.1f);
        Run(5);
        Assert.Equal(1, wheel.SharpLayer.Alpha);
    }

    [Fact]
    public void Wheels_can_be_turned_again_and_again_while_they_stay_open()
    {
        TestProfile.Begin();
        TypicalPlayers.SetUpPlayer(60);
        ProtectedData.Set(SaveKeys.Gold, 300_000);
        ProtectedData.Set(SaveKeys.Crystals, ShipWheel.MinCrystals);
        Scenes.Load("Home");
        GachaPopup.Show();
        for (int hour = 0; hour < 2; hour++)
        {
            // The free spin of the first round starts a new wait, which would block the button in
            // the second round.
            LuckyWheelSpins.SecondsUntilFreeSpin = 0;
            Wait(2);
            GachaPopup wheel = GachaPopup.Instance;
            // The gold button stands in the list twice to show that the same button works again
            // right after its own spin.
            foreach (
                Button spin in (Button[])
                    [wheel.FreeSpinButton, wheel.SecondFreeSpinButton, wheel.GoldSpinButton, wheel.GoldSpinButton]
            )
                Turn(spin);
        }
        PopupManager.Instance.HideAllPopups();
        Wait(1);
        ShipWheelPopup.Show();
        for (int turn = 0; turn < 2; turn++)
        {
            Wait(1);
            ShipWheelPopup.Instance.BuyTurnButton.Click();
            // With these random numbers, the wheel does not win the ship, after which it would close.
            GameRandom.Seed(1);
            Turn(ShipWheelPopup.Instance.TurnButton);
        }

        static void Turn(Button spin)
        {
            // Checked before the click, so that a blocked button fails with its name and not later
            // as a wheel that does not turn.
            Assert.True(spin.CanBeClicked(0), $"{spin.Name} cannot be clicked");
            spin.Click();
            World.RunFrame();
            Assert.True(WheelFace.IsAnySpinning);
            // Gives the wheel time to stop and closes the reward, so that the next button can be
            // clicked.
            Wait(10);
        }

        static void Wait(float seconds)
        {
            Run(seconds);
            // CloseRewards gets Run as an argument so that it can let game time pass itself.
            ScreenVisitor.CloseRewards(Run);
        }
    }

    /// <summary>The wheels share a list, which must not keep rows of the wheel that was shown before.</summary>
    [Fact]
    public void Listed_chances_of_each_wheel_add_up_to_100_percent()
    {
        TestProfile.Begin();
        GachaPopup.Show(GachaPopup.Page.Wheel);
        Run(1);
        // The wheels are shown one after the other in the same list, so rows left over from one
        // would raise the total of the next.
        foreach (WheelTable wheel in (WheelTable[])[WheelTable.Lucky, WheelTable.Event, WheelTable.StrongFleet])
        {
            GachaPopup.Instance.Odds.Show(wheel);
            // Rows that are hidden do not count. The text is read with a decimal point whatever
            // the culture of the machine: "12.5%" becomes 12.5.
            double total = GachaPopup
                .Instance.Odds.Rows.Where(static row => row.GameObject.IsActive)
                .Sum(static row => double.Parse(row.ChanceText.Value.TrimEnd('%'), CultureInfo.InvariantCulture));
            // The texts are rounded, so their sum may miss 100 by up to 0.5.
            Assert.Equal(100, total, 0.5);
        }
    }

    [Fact]
    public void Wheel_event_starts_and_ends_by_the_calendar_and_resets_its_quests_every_season()
    {
        TrustedTime.UtcOffsetSeconds = 0;
        bool RunsOn(int year, int day)
        {
            // Days count from 1, so day 60 is 31 + 28 + 1 = 1 March in 2027, but 29 February in
            // the leap year 2028. The clock stands at noon.
            DeviceClock.SystemClock = () => new DateTime(year, 1, 1, 12, 0, 0).AddDays(day - 1);
            WheelEvent.PayPastSeason();
            return WheelEvent.IsRunning;
        }
        Assert.True(RunsOn(2027, 60));
        // From noon to midnight there are 12 * 3600 = 43200 seconds, so the event ends with the
        // day.
        Assert.Equal(43200, WheelEvent.SecondsLeft);
        // Simulates a machine that slept for six hours.
        DeviceClock.SystemClock = static () => new DateTime(2027, 3, 1, 18, 0, 0);
        // Nothing but the clock has changed, so the time left has to follow the clock and not the
        // frames that were run: 6 * 3600 = 21600.
        Assert.Equal(21600, WheelEvent.SecondsLeft);
        // Quests are numbered from 1 but their energies from 0, so this is just enough for quest
        // 1. The second claim has to return null, or the reward could be taken twice.
        WheelEvent.AddUsedEnergy(WheelEvent.RequiredEnergy[0]);
        Assert.NotNull(WheelEvent.Claim(1));
        Assert.Null(WheelEvent.Claim(1));
        Assert.False(RunsOn(2027, 61));
        Assert.True(RunsOn(2027, 71));
        // Day 71 belongs to a new season, in which neither the energy nor the claim of day 60 may
        // remain.
        Assert.Equal((0, false), (WheelEvent.UsedEnergy, WheelEvent.IsClaimed(1)));
        Assert.True(RunsOn(2028, 60));
        Assert.False(WheelEvent.IsClaimed(1));
    }

    /// <summary>
    /// Opens the lucky wheel with the event running and five spins in stock, which
    /// StartSpinForEventWheel needs. The event is set after the home screen has loaded and run, so
    /// these values replace whatever loading has set.
    /// </summary>
    static GachaPopup ShowLuckyWheelDuringEvent()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 15);
        Scenes.Load("Home");
        Run(0.1f);
        WheelEvent.IsRunning = true;
        WheelEvent.Season = 1;
        WheelEvent.SecondsLeft = 90000;
        WheelEvent.IsExplained = true;
        SaveData.SetInt(GachaPopup.SpinsInStockKey, 5);
        GachaPopup.Show();
        Run(0.5f);
        return GachaPopup.Instance;
    }

    /// <summary>Starts a spin that wins a ship item, which opens the event wheel.</summary>
    static void StartSpinForEventWheel(GachaPopup popup)
    {
        // Tries the seeds 1 to 100 until PickSlot lands on a ship, then seeds again with the one
        // found, because the trial has already used up its first numbers. This works as long as
        // the spin draws its slot before any other random number. If no seed fits, First throws
        // and the test fails.
        GameRandom.Seed(
            Enumerable
                .Range(1, 100)
                .First(static seed =>
                {
                    GameRandom.Seed(seed);
                    return WheelTable.Lucky.Slots[WheelTable.Lucky.PickSlot()].IsShip;
                })
        );
        popup.StockSpinButton.Clicked.Raise();
    }

    [Fact]
    public void Event_wheel_sells_three_spins_at_the_same_prices_each_time_it_opens()
    {
        GachaPopup popup = ShowLuckyWheelDuringEvent();
        // Two visits cost 2 * (10 + 20 + 30) = 120 crystals, so a button that disappears is not
        // due to a lack of them.
        ProtectedData.Set(SaveKeys.Crystals, 500);
        List<string> prices = [];
        for (int visit = 1; visit <= 2; visit++)
        {
            StartSpinForEventWheel(popup);
            Run(5.5f);
            for (int spin = 1; spin <= 3; spin++)
            {
                Assert.True(popup.EventCrystalSpinButton.GameObject.IsActiveSelf);
                // Read before the click, because the price rises with each spin.
                prices.Add(popup.EventPriceText.Value);
                popup.EventCrystalSpinButton.Clicked.Raise();
                Run(7);
                RewardPopup.Instance.ClickClaim();
                Run(2);
            }
            // After the third spin the event wheel is gone, and the next visit has to start again
            // at 10.
            Assert.False(popup.EventCrystalSpinButton.GameObject.IsActiveSelf);
        }
        Assert.Equal(["10", "20", "30", "10", "20", "30"], prices);
    }

    [Fact]
    public void Back_key_first_returns_from_the_event_wheel_to_the_lucky_wheel_and_then_closes_the_popup()
    {
        GachaPopup popup = ShowLuckyWheelDuringEvent();
        StartSpinForEventWheel(popup);
        // Pressed while the lucky wheel still turns. This must neither close the popup nor keep
        // the event wheel from opening.
        popup.Hide();
        Run(5.5f);
        Assert.True(popup.EventCrystalSpinButton.GameObject.IsActiveSelf);
        // Both wheels use the same disc, so slots that only the lucky wheel needs have to be
        // hidden.
        Assert.Equal(
            WheelTable.Event.Slots.Count,
            Enumerable
                .Range(0, popup.Wheel.Disc.Transform.ChildCount)
                .Count(place => popup.Wheel.Disc.Transform.GetChild(place).GameObject.IsActiveSelf)
        );

        popup.Hide();
        Assert.Equal(
            (true, false, true),
            (
                popup.IsShown,
                popup.EventCrystalSpinButton.GameObject.IsActiveSelf,
                popup.StockSpinButton.GameObject.IsActiveSelf
            )
        );
        popup.Hide();
        Assert.False(popup.IsShown);
    }

    /// <summary>Each kind of stone is for one ship. Only strong fleets have the later ships.</summary>
    [Theory]
    [InlineData(200_000, "1 2 3 4 5", "1 2 3 4 5")]
    [InlineData(200_001, "1 2 3 4 5 6 7 8 9 10", "6 7 8 9 10")]
    public void Wheels_give_the_stones_that_a_fleet_of_this_strength_needs(
        int combatPower,
        string luckyWheelKinds,
        string battleWheelKinds
    )
    {
        // Enough to draw every kind: the rarest has a chance of 5 %.
        const int DrawCount = 500;
        TestProfile.Begin();
        // The limit lies between the two rows: 200,000 is still a weak fleet, 200,001 a strong
        // one.
        PlayerSession.CombatPower = combatPower;
        // The draws happen only when the kinds are joined below. A kind with a chance of 5 % is
        // missing from 500 draws with a probability of 0.95^500, less than one in a billion.
        IEnumerable<int> luckyStones = Enumerable
            .Range(0, DrawCount)
            .Select(static _ => StoneStock.GetKind(WheelTable.PickStone(GachaPopup.HasStrongFleet)));
        Assert.Equal(luckyWheelKinds, string.Join(' ', luckyStones.Distinct().Order()));

        for (int i = 0; i < DrawCount; i++)
            BattleWheel.GrantPrize(new PackItem("STONE", 1), new RewardList(), BattleWheelKind.Result);
        // The draws above only pick stones without adding them to the stock, so what is owned here
        // comes from the battle wheel. For a strong fleet that wheel leaves out kinds 1 to 5,
        // unlike the lucky wheel.
        IEnumerable<int> ownedKinds = Enumerable
            .Range(1, StoneStock.KindCount)
            .Where(static kind => StoneStock.GetCount(kind) > 0);
        Assert.Equal(battleWheelKinds, string.Join(' ', ownedKinds));
    }
}
