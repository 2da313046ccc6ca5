/*
 * Steps through three weeks hour by hour and checks that the state of a schedule changes when its
 * last announced countdown has run out, and not before. Read yields a name, a state and an end
 * time for each schedule, partly calculated from the given time and partly asked from the server.
 * The loop compares them with the last sighting of the same name and collects all mismatches, so
 * that one run reports them together.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

public class ScheduleTests
{
    /// <summary>Checks the middle of each hour for three weeks, because everything changes at a full hour.</summary>
    [Fact]
    public void Modes_and_events_change_exactly_when_their_countdown_ends()
    {
        DateTime first = new(2027, 1, 20, 0, 30, 0, DateTimeKind.Utc);
        // 504 steps, the last at 23:30 on 9 February, so the end of a month is included.
        const int Hours = 24 * 7 * 3;
        using TestServer server = new();
        // The server must show the same hour as now, because Read mixes its answers with values
        // calculated from now. The move at the end of the loop keeps both in step.
        server.SkipTo(first);
        List<string> wrong = [];
        Dictionary<string, (object State, DateTime End)> before = [];
        for (int hour = 0; hour < Hours; hour++)
        {
            DateTime now = first.AddHours(hour);
            foreach ((string name, object state, DateTime end) in Read(now))
            {
                if (end <= now)
                    wrong.Add($"{now:u}: the countdown of {name} has ended");
                // Wrong if the state is the same although its end has passed, or differs although
                // its end is still ahead. With an end of 11:00 seen at 10:30, the state at 11:30
                // must differ; with an end of 12:00, it must not.
                if (
                    before.TryGetValue(name, out (object State, DateTime End) last)
                    && last.State.Equals(state) != last.End > now
                )
                    wrong.Add($"{now:u}: {name} is {state} after {last.State}, which should end at {last.End:u}");
                before[name] = (state, end);
            }
            server.Clock.Move(TimeSpan.FromHours(1));
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        IEnumerable<(string Name, object State, DateTime End)> Read(DateTime now)
        {
            ReadSurvivalTimesResponse races = SurvivalSchedule.GetTimes(now);
            yield return ("survival", races.OpenKind, Add(races.MillisecondsUntilNextKind));
            yield return ("master league", races.IsMasterLeagueRunning, Add(races.MillisecondsUntilMasterChange));
            BossRushSeasonTimes season = BossRushSeasonTimes.At(now);
            yield return ("boss rush", season, season.End);
            // Kinds below 5 share one name and are checked as a single sequence, in which one run
            // follows another. The run number is the state, so a repeated kind still counts as a
            // change.
            foreach (MiniEventInfo info in EventCalendar.GetMiniEvents(now))
                yield return (
                    info.Kind < 5 ? "mini event" : $"mini event {info.Kind}",
                    info.RunNumber,
                    FromUnix(info.EndTime)
                );
            RandomShipMatchTimes ships = server
                .Ask<ReadMatchSettingsResponse>("anna", new ReadMatchSettingsRequest())
                .RandomShipMatches;
            yield return (
                "random ships",
                ships.IsOpen,
                Add(ships.IsOpen ? ships.MillisecondsUntilClosing : ships.MillisecondsUntilOpening)
            );
            WorldBoss boss = server.Ask<ReadWorldBossResponse>("anna", new ReadWorldBossRequest()).Boss;
            // While the boss is here, its end is the next change; afterwards, it is the arrival of
            // the next boss.
            bool isHere = FromUnix(boss.EndTime) > now;
            yield return ("world boss", (boss.Id, isHere), FromUnix(isHere ? boss.EndTime : boss.NextBossTime));

            DateTime Add(long milliseconds) => now.AddMilliseconds(milliseconds);
        }

        static DateTime FromUnix(long time) => DateTime.UnixEpoch.AddMilliseconds(time);
    }
}
