/*
 * Checks rules of events that can be tested without a server: impossible dates are ignored, a
 * retry costs the normal energy, and mini events take turns without gaps. The first two store an
 * event through BigEvent.StoreInfo and look at what the game makes of it; the last only reads the
 * EventCalendar.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Rules of events that need no server.</summary>
public class EventRuleTests : GameTest
{
    /// <summary>The event is stored in the save file, and the home screen reads it at every start.</summary>
    [Theory]
    [InlineData(long.MinValue)]
    [InlineData(long.MaxValue)]
    public void Event_with_an_impossible_date_is_ignored(long time)
    {
        // Both extremes lie far outside what a DateTime can hold, so converting them carelessly
        // would throw. The status must be None instead.
        BigEvent.StoreInfo(
            new()
            {
                Id = 1,
                IsEnabled = true,
                StartTime = time,
                EndTime = time,
            }
        );
        Assert.Equal(BigEventStatus.None, BigEvent.Status);
    }

    [Fact]
    public void Retrying_an_event_level_costs_as_much_energy_as_the_first_try()
    {
        TestBattle.Begin(scene: "EventBattle");
        DateTimeOffset now = DateTimeOffset.UtcNow;
        // The event runs from yesterday to tomorrow by the real clock, so it is open during the
        // retry.
        BigEvent.StoreInfo(
            new()
            {
                Id = 1,
                IsEnabled = true,
                StartTime = now.AddDays(-1).ToUnixTimeMilliseconds(),
                EndTime = now.AddDays(1).ToUnixTimeMilliseconds(),
            }
        );
        // Read after the battle has begun, so the difference below is the price of the retry
        // alone.
        int energy = PlayerEnergy.GetAmount();
        BattleManager.Instance.RecordLossAndShowResult();
        ResultButtons.Replay();
        Assert.Equal(energy - PlayerEnergy.CampaignCost, PlayerEnergy.GetAmount());
    }

    [Fact]
    public void Mini_events_take_turns_and_each_run_has_an_id_of_its_own()
    {
        DateTime day = new(2027, 1, 10, 0, 0, 0, DateTimeKind.Utc);
        List<int> ids = [];
        List<int> kinds = [];
        for (int i = 0; i < 154; i++)
        {
            // Exactly one event with a kind below 5 must run on each of the 154 days; other kinds
            // are left out of the turn.
            MiniEventInfo turn = Assert.Single(
                EventCalendar.GetMiniEvents(day.AddDays(i)),
                static info => info.Kind < 5
            );
            // InRange includes both limits, and taking a millisecond off the end makes the end
            // itself exclusive.
            Assert.InRange(
                day.AddDays(i),
                DateTime.UnixEpoch.AddMilliseconds(turn.StartTime),
                DateTime.UnixEpoch.AddMilliseconds(turn.EndTime - 1)
            );
            // A run is added only when its number differs from the last one. A number that came
            // back after another run would be listed twice, and the check for distinct ids would
            // fail.
            if (ids.LastOrDefault() != turn.RunNumber)
            {
                ids = [.. ids, turn.RunNumber];
                kinds = [.. kinds, turn.Kind];
            }
        }
        Assert.Equal(ids.Count, ids.Distinct().Count());
        Assert.Equal([1, 2, 3, 4], kinds.Distinct().Order());
    }
}
