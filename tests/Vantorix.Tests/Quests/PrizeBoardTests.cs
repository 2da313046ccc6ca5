/*
 * Plays the prize board of the festival, where coins buy turns and each landing gives the place a
 * point. PlayTurns pays for 120 turns in runs of ten and returns the landings in order. The tests
 * compare them with the chests, points and stage rewards that the player ends up with.
 */
namespace Vantorix.Tests;

public class PrizeBoardTests : GameTest
{
    const int Turns = 120;

    /// <summary>Plays as many turns as the coins allow, and returns the places on which they have landed.</summary>
    static List<int> PlayTurns()
    {
        // Exactly enough for 12 runs of ten turns, so the loop below ends when the coins are used
        // up and the next run returns null.
        int coins = Turns / 10 * EventPrizeBoard.CoinsForTenTurns;
        EventCounters.AddCoins(coins, EventCoinSource.EventLevel, TransactionSource.None, null);
        List<int> landings = [];
        while (EventPrizeBoard.PayAndPlayTurns(isTen: true) is { } run)
            landings.AddRange(run.Landings);
        return landings;
    }

    [Fact]
    public void Turns_cost_coins_and_a_place_pays_its_prize_for_enough_points()
    {
        const int Chest = 3;
        const int NeededPoints = 3;
        List<int> landings = PlayTurns();
        Assert.Equal((Turns, 0), (landings.Count, EventCounters.GetCoins()));
        Assert.Null(EventPrizeBoard.PayAndPlayTurns(isTen: false));
        int points = landings.Count(static place => place == Chest);
        // Every three points become a chest, and the rest is kept. For example, 10 landings would
        // give 3 chests and leave 1 point.
        Assert.Equal(
            (points / NeededPoints, points % NeededPoints),
            (ItemStock.GetChests(ChestType.NormalChest), EventPrizeBoard.GetPoints(Chest))
        );
    }

    [Fact]
    public void Any_13_turns_in_a_row_land_on_the_main_prize()
    {
        // Counts the misses since the last main prize, also across the borders between runs of
        // ten. With at most 12 in a row, any 13 turns must contain a hit.
        int misses = 0;
        foreach (int place in PlayTurns())
        {
            misses = place == EventPrizeBoard.MainPlace ? 0 : misses + 1;
            Assert.InRange(misses, 0, 12);
        }
    }

    [Fact]
    public void Each_stage_that_was_reached_with_enough_turns_pays_once()
    {
        PlayTurns();
        // Read before the stages are claimed, because claiming them changes the points.
        int points = EventPrizeBoard.GetPoints(EventPrizeBoard.MainPlace);
        bool[] Claim() =>
            [.. EventPrizeBoard.Stages.Select(static (_, stage) => EventPrizeBoard.ClaimStage(stage) != null)];
        // 120 turns are enough for the first three of the six stages.
        Assert.Equal([true, true, true, false, false, false], Claim());
        // The second stage has brought a point for the skin.
        Assert.Equal(points + 1, EventPrizeBoard.GetPoints(EventPrizeBoard.MainPlace));
        Assert.DoesNotContain(true, Claim());
    }
}
