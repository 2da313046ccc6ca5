/*
 * Stores victory times one after another and checks the message returned for each.
 */
namespace Vantorix.Tests;

public class LevelTimesTests : GameTest
{
    [Fact]
    public void Time_of_a_victory_is_compared_with_the_best_time_at_the_same_difficulty()
    {
        (int Difficulty, float Seconds, string? Told)[] flights =
        [
            (1, 100.9f, null),
            (1, 130, "Your best time: 01:40"),
            (1, 90, "A new record!"),
            (1, 100, "Your best time: 01:30"),
            (2, 150, null),
        ];
        // The order of the rows matters, as each is compared with those stored before: 100.9
        // seconds reads 01:40, and after the 90 the best is 01:30.
        Assert.Equal(
            flights.Select(static flight => flight.Told),
            flights.Select(static flight => LevelTimes.StoreAndCompareTime(7, flight.Difficulty, flight.Seconds))
        );
    }
}
