namespace Vantorix.Tests;

public class LevelTimesTests
{
    [Fact]
    public void Time_of_a_victory_is_compared_with_the_best_time_at_the_same_difficulty()
    {
        TestProfile.CreatePlayer();
        SaveData.OpenWithoutBoot();
        (int Difficulty, float Seconds, string? Told)[] flights =
        [
            (0, 100.9f, null),
            (0, 130, "Your best time: 01:40"),
            (0, 90, "A new record!"),
            (0, 100, "Your best time: 01:30"),
            (1, 150, null),
        ];
        Assert.Equal(
            flights.Select(static flight => flight.Told),
            flights.Select(static flight => LevelTimes.StoreAndCompareTime(7, flight.Difficulty, flight.Seconds))
        );
    }
}
