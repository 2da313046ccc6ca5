/*
 * Checks what it costs to enter survival races: the free ones of the day, the rising price in
 * crystals, the video that pays for a race, and refunds. SurvivalPricing keeps the count of the
 * day, which CountRace raises and RefundRace lowers by the id of a race. Some tests work on this
 * count alone. Others open or join a race and wait until OpenMatches has an open match, because
 * the price has been paid by then.
 */
using static Vantorix.Tests.TestRace;

namespace Vantorix.Tests;

public class SurvivalPriceTests : GameTest
{
    public SurvivalPriceTests() => TypicalPlayers.SetUpPlayer(40);

    static void SpendFreeRaces()
    {
        // Asks for the pricing again in each turn, because the number must be up to date. The same
        // id is counted every time it is passed; otherwise, this loop would not end.
        while (SurvivalPricing.GetForToday().FreeRacesLeft > 0)
            SurvivalPricing.CountRace("flown");
    }

    /// <summary>Joins a race that is loading, and pays for it.</summary>
    static void LoadRaceFor4Crystals()
    {
        // The race is already in its playing phase but has a long load time, so that it does not
        // start while a test is still looking at it.
        SurvivalRace.OpenWaitingRoom(
            new()
            {
                OwnId = "me",
                Race = new()
                {
                    Id = "race",
                    Phase = SurvivalRacePhase.Playing,
                    BattleLoadTime = 60_000,
                    WavesJson = SurvivalRace.CreateLevelData(),
                },
            },
            new(Amount: 4),
            isMasterLeague: false
        );
        TestServer.RunUntil(static () => !OpenMatches.HasNoOpenMatch);
    }

    /// <summary>This does not need the server.</summary>
    [Fact]
    public void Leaving_a_race_before_its_start_refunds_the_price_at_once()
    {
        SpendFreeRaces();
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        int flown = SurvivalPricing.RacesToday;
        LoadRaceFor4Crystals();
        // Proves that the price was really taken. Without this, a refund that never happens would
        // go unnoticed.
        Assert.Equal(crystals - 4, Rewards.GetOwnedAmount(RewardType.Crystal));
        // No popup has to be confirmed here, unlike in a running race. The count of races must
        // also return to its old value, or the next race would cost more.
        SurvivalRace.Current!.AskToLeave();
        Assert.Equal(
            (true, crystals, flown),
            (OpenMatches.HasNoOpenMatch, Rewards.GetOwnedAmount(RewardType.Crystal), SurvivalPricing.RacesToday)
        );
    }

    [Fact]
    public void Race_that_starts_on_a_new_day_is_free_even_if_a_price_was_accepted_the_day_before()
    {
        SpendFreeRaces();
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        // Lets the stored day end at this moment, between accepting the price and paying it.
        PlayerValues.WriteTimestamp("survivalDay2", TrustedTime.Instance.Now);
        LoadRaceFor4Crystals();
        // The accepted 4 crystals are not taken, and the count is 1 because this race is the first
        // of the new day.
        Assert.Equal((crystals, 1), (Rewards.GetOwnedAmount(RewardType.Crystal), SurvivalPricing.RacesToday));
    }

    /// <summary>The player's machine slept while the race was loading, and the server has stopped waiting.</summary>
    [Fact]
    public void Player_who_is_out_of_a_race_before_its_start_gets_the_price_back()
    {
        // Without a connection, nobody can join. This does not prevent the next attempt.
        SurvivalRace.Join(SurvivalRaceKind.Survival30, SurvivalPrice.Free);
        TestServer.RunUntil(static () =>
            ToastManager.Instance.MessageText.Value == Localizer.Localize("msg_check_internet")
        );
        using TestServer server = new(5);
        server.Connect();
        SpendFreeRaces();
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        SurvivalRace.Join(SurvivalRaceKind.Survival30, new(Amount: 4));
        TestServer.RunUntil(static () => !OpenMatches.HasNoOpenMatch);
        // Sent directly and not through the race, so the server drops the player while the game
        // still believes that it takes part. The game has to learn this from the server and then
        // give the price back.
        ClanRequests.Send(new LeaveSurvivalRaceRequest { RaceId = SurvivalRace.Current!.State.Id });
        TestServer.RunUntil(static () => SurvivalRace.Current!.Result != null);
        Assert.Equal((true, crystals), (OpenMatches.HasNoOpenMatch, Rewards.GetOwnedAmount(RewardType.Crystal)));
    }

    [Fact]
    public void Each_race_after_the_free_ones_costs_one_crystal_more_than_the_last_one()
    {
        List<int> prices = [];
        int freeRewards = 0;
        for (int race = 0; race < 7; race++)
        {
            // The price is read before the race is counted, so the list holds what each race would
            // cost on entry: three are free, the fourth costs 1 and the seventh 4. The free reward
            // may be offered for just one of them.
            SurvivalPricing price = SurvivalPricing.GetForToday();
            prices.Add(price.GetCrystalPrice());
            freeRewards += price.CanTakeFreeReward() ? 1 : 0;
            SurvivalPricing.CountRace($"{race}");
        }
        Assert.Equal([0, 0, 0, 1, 2, 3, 4], prices);
        Assert.Equal(1, freeRewards);
    }

    [Fact]
    public void Refund_of_a_race_counts_only_once()
    {
        SurvivalPricing.GetForToday();
        for (int race = 1; race <= 3; race++)
            SurvivalPricing.CountRace($"{race}");
        // Three races minus one refund leave 2. If the repeated id were refunded again, only 1
        // would remain.
        SurvivalPricing.RefundRace("3");
        SurvivalPricing.RefundRace("3");
        Assert.Equal(2, SurvivalPricing.RacesToday);
    }

    [Fact]
    public void Next_day_begins_with_free_races_and_without_the_wins_of_the_last_one()
    {
        // Races, wins and crystals are all made to differ from their starting values, so that the
        // reset is visible for each.
        SpendFreeRaces();
        SurvivalPricing.CountWin();
        SurvivalRecords.CrystalsToday = 10;
        BeginNextDay();
        Assert.True(SurvivalPricing.GetForToday().FreeRacesLeft > 0);
        Assert.Equal((0, 0), (SurvivalPricing.WinsToday, SurvivalRecords.CrystalsToday));
    }

    /// <summary>
    /// Players who leave the waiting room, or whose race is called off, do not have to watch another one.
    /// </summary>
    [Fact]
    public void Watched_video_pays_for_one_race_that_really_starts()
    {
        SurvivalPricing.GetForToday();
        // Uses up the three free races, so the next one would cost 1 without the video.
        for (int race = 0; race < 3; race++)
            SurvivalPricing.CountRace($"{race}");
        SurvivalPricing.MakeNextRaceFree();
        // Counting the race uses up the video, and with four races counted the next price is 2.
        // The refund must return both the count and the video; if the video were lost, the second
        // pass would find a price of 1 instead of 0.
        for (int tried = 0; tried < 2; tried++)
        {
            Assert.Equal(0, SurvivalPricing.GetForToday().GetCrystalPrice());
            SurvivalPricing.CountRace("called off");
            Assert.Equal(2, SurvivalPricing.GetForToday().GetCrystalPrice());
            SurvivalPricing.RefundRace("called off");
        }
        // This race is not refunded, so the video is spent for good.
        SurvivalPricing.CountRace("flown");
        Assert.Equal(2, SurvivalPricing.GetForToday().GetCrystalPrice());
    }

    [Fact]
    public void Buttons_for_a_further_race_show_its_price_in_crystals_and_in_gold()
    {
        SurvivalPricing.GetForToday();
        // After four races, the fifth costs 2 crystals. The row offers the same race for 4,000
        // gold, which is 2,000 per crystal.
        for (int race = 0; race < 4; race++)
            SurvivalPricing.CountRace($"{race}");
        SurvivalPayRow row = SurvivalEntryPopup.Instance.PayRow;
        row.Show(static _ => { });
        Assert.Equal(("2", "4,000"), (row.CrystalPriceText.Value, row.GoldPriceText.Value));
    }
}
