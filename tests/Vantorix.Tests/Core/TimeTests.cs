/*
 * Checks how the game derives its time from the web, its own server, the device clock and saved
 * values. The constructor replaces the sources of TrustedTime with delegates that read fields, so
 * a test moves time by changing a field or a captured variable. UseDeviceClock takes the web away,
 * ReceiveServerTime plays the server's answer, and a restart shows what survives in the saved
 * values. Most tests change one clock, restart or send an answer, and then compare the game time
 * with the right time.
 */
namespace Vantorix.Tests;

public sealed class TimeTests : GameTest
{
    /// <summary>
    /// These three are static because the static lambdas in the constructor cannot capture an
    /// instance.
    /// </summary>
    static double real;
    static int requests;
    static string? answer;

    /// <summary>The right time, unless a test changes it.</summary>
    DateTime right = new(2030, 5, 6, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Static fields keep their values from one test to the next, so each test must begin by
    /// setting them again. The delegates read them when called, so a test can still change the
    /// answer or the seconds later.
    /// </summary>
    public TimeTests()
    {
        real = 100;
        requests = 0;
        answer = null;
        TrustedTime.IsOnline = static () => true;
        TrustedTime.SecondsSinceStart = static () => real;
        TrustedTime.FetchDate = static () =>
        {
            requests++;
            return Task.FromResult(answer);
        };
    }

    /// <summary>Starts without a network, so that only the device's clock is known.</summary>
    static void UseDeviceClock(Func<DateTime> clock)
    {
        TrustedTime.IsOnline = static () => false;
        DeviceClock.SystemClock = clock;
    }

    /// <summary>The game's server sends the time.</summary>
    static void ReceiveServerTime(DateTime utc) =>
        TrustedTime.FollowServerClock(new DateTimeOffset(utc).ToUnixTimeMilliseconds(), 1);

    /// <summary>
    /// Saves first, so that the restart finds the latest values. Tests that change the clock
    /// between the two steps call them separately, as if the time had passed while the game was
    /// closed.
    /// </summary>
    static void Restart()
    {
        SavedValues.Save();
        TestProfile.Restart();
    }

    [Fact]
    public void Clock_combines_the_time_from_the_web_with_the_stored_time_zone_offset()
    {
        answer = "Tue, 15 Nov 1994 08:12:31 GMT";
        TrustedTime.UtcOffsetSeconds = 25200;
        TrustedTime clock = TrustedTime.Instance;
        real += 10;
        // Ten seconds after the answer, 08:12:31 has become 08:12:41. The offset of 25200 seconds
        // adds seven hours to Now but not to UtcNow.
        Assert.Equal(
            (new DateTime(1994, 11, 15, 8, 12, 41), new DateTime(1994, 11, 15, 15, 12, 41)),
            (clock.UtcNow, clock.Now)
        );
    }

    [Fact]
    public void Clock_gives_up_after_six_failed_web_requests_and_uses_the_time_of_the_game_server_instead()
    {
        // The answer is still null here, so each request fails. A minute leaves room for more than
        // six, which shows that the clock stops asking.
        TrustedTime clock = TrustedTime.Instance;
        Run(60);
        Assert.Equal((6, false, true), (requests, TrustedTime.HasTime, clock.HasGivenUp));

        TestProfile.CreatePlayer();
        TrustedTime.StoreServerTime(60_000);
        real += 30;
        clock = TrustedTime.Instance;
        // The stored 60,000 ms are one minute after the start of 1970, and the 30 seconds that
        // pass afterwards are added to it.
        Assert.Equal(
            (new DateTime(1970, 1, 1, 0, 1, 30), TimeSource.GameServer),
            (clock.UtcNow, TrustedTime.CurrentSource)
        );
    }

    [Fact]
    public void Game_time_continues_from_its_last_value_after_the_device_clock_was_set_back()
    {
        DateTime device = right;
        UseDeviceClock(() => device);
        DateTime before = TrustedTime.Instance.UtcNow;
        SavedValues.Save();
        device = device.AddDays(-2);
        TestProfile.Restart();
        // The device is now two days behind, yet the game time neither falls back nor jumps. From
        // here it must advance by as much as the device clock does.
        Assert.Equal(before, TrustedTime.Instance.UtcNow);
        device = device.AddHours(3);
        Assert.Equal(before.AddHours(3), TrustedTime.Instance.UtcNow);
        SavedValues.Save();
        device = device.AddHours(20);
        TestProfile.Restart();
        // The 3 hours before the restart and the 20 hours around it add up to 23, although the
        // device itself still shows 25 hours before the first reading.
        Assert.Equal(before.AddHours(23), TrustedTime.Instance.UtcNow);
        device = before.AddDays(5);
        // Once the device is ahead of the game time, its own time counts, without the two days
        // that were added before.
        Assert.Equal(device, TrustedTime.Instance.UtcNow);
    }

    [Fact]
    public void Days_advance_between_short_sessions_after_the_device_clock_was_set_back_by_a_year()
    {
        DateTime device = right;
        UseDeviceClock(() => device);
        int today = GameCalendar.Today;
        device = device.AddDays(-365);
        for (int visit = 0; visit < 3; visit++, device = device.AddDays(1))
        {
            Restart();
            // The first visit after the change still shows the old day. Each later visit comes one
            // device day later and must advance the calendar by exactly one.
            Assert.Equal(today + visit, GameCalendar.Today);
        }
    }

    /// <summary>After each start, the device clock is used until the server answers.</summary>
    [Fact]
    public void Device_clock_that_was_ahead_is_forgotten_once_a_server_has_sent_the_time()
    {
        DateTime device = right.AddDays(40);
        UseDeviceClock(() => device);
        int ahead = GameCalendar.Today;
        device = right;
        ReceiveServerTime(right);
        Restart();
        Assert.Equal(ahead - 40, GameCalendar.Today);
    }

    /// <summary>
    /// Otherwise energy would refill for time that has not passed, and purchases would expire two days early.
    /// </summary>
    [Theory]
    [InlineData(48)]
    [InlineData(2)] // Less than the time played.
    public void Device_clock_behind_the_server_does_not_set_the_time_back_after_a_restart(int behind)
    {
        // The lambda reads the field at each call, so the device clock moves along whenever the
        // test changes the right time.
        UseDeviceClock(() => right.AddHours(-behind));
        ReceiveServerTime(right);
        right = right.AddHours(3);
        ReceiveServerTime(right);
        SavedValues.Save();
        right = right.AddHours(1);
        TestProfile.Restart();
        // With 2 hours behind, the device shows 14:00 at this point and the right time is 16:00.
        // The device is past the first server time of 12:00 but not the last one of 15:00, so
        // comparing it with the first alone would not reveal the error.
        Assert.Equal(right, TrustedTime.Instance.UtcNow);
    }

    /// <summary>
    /// The game's own server answers only after the home screen has opened. Until then, a fast clock would grant
    /// time-based rewards at every start.
    /// </summary>
    [Fact]
    public void Device_clock_ahead_of_the_server_does_not_set_the_time_ahead_after_a_restart()
    {
        TimeSpan ahead = TimeSpan.FromDays(2);
        UseDeviceClock(() => right + ahead);
        ReceiveServerTime(right);
        foreach (TimeSpan next in new[] { ahead, TimeSpan.Zero }) // The clock is corrected before the second restart.
        {
            SavedValues.Save();
            right = right.AddHours(1);
            ahead = next;
            TestProfile.Restart();
            // No server time arrives inside the loop, so the result rests on saved values and the
            // device clock. At the second restart the device clock has gone back by 47 hours,
            // while the right time is one hour later.
            Assert.Equal(right, TrustedTime.Instance.UtcNow);
        }
    }

    /// <summary>
    /// The offset was stored in another time zone or before summer time. Without the kind UTC, the time would be taken
    /// for local time.
    /// </summary>
    [Fact]
    public void Stored_time_zone_offset_gives_the_same_time_before_and_after_the_server_answers()
    {
        UseDeviceClock(() => right);
        TrustedTime.UtcOffsetSeconds = 7 * 3600;
        TrustedTime clock = TrustedTime.Instance;
        for (int answers = 0; answers < 2; answers++)
        {
            // The first pass knows only the device clock, the second also the server's answer.
            // Both must agree.
            Assert.Equal((right, right.AddHours(7), DateTimeKind.Utc), (clock.UtcNow, clock.Now, clock.UtcNow.Kind));
            ReceiveServerTime(right);
        }
    }

    /// <summary>
    /// Without a clock battery, a machine starts with a wrong date until the network corrects it. So does the server
    /// that runs on it.
    /// </summary>
    [Theory]
    [InlineData(2000, 0)]
    [InlineData(2000, 48)] // First set by hand, two days behind.
    [InlineData(2000, 2)]
    [InlineData(2029, 0)]
    public void Purchase_with_a_time_limit_does_not_expire_while_the_clock_is_wrong_for_a_short_time(
        int year,
        int thenHoursBehind
    )
    {
        TrustedTime clock = TrustedTime.Instance;
        ReceiveServerTime(right);
        DateTime end = clock.Now.AddDays(30);
        clock.WriteTimestamp("end", end);
        foreach (int hour in new[] { 3, 0 }) // Two starts before the network is available.
        {
            ReceiveServerTime(new DateTime(year, 12, 31, hour, 0, 0, DateTimeKind.Utc));
            // The stored end has to move along with the wrong clock, so that the full 30 days
            // remain. The second start is three hours earlier than the first, so the clock goes
            // back once more.
            Assert.Equal(clock.Now.AddDays(30), clock.ReadTimestamp("end", default));
        }
        ReceiveServerTime(right.AddHours(-thenHoursBehind).AddMinutes(5));
        Assert.True(clock.ReadTimestamp("end", default) > clock.Now.AddDays(29));
        ReceiveServerTime(right.AddMinutes(10));
        // Once the right time is back, the end must be exactly the date first written, with
        // nothing left over from the shifts.
        Assert.Equal(end, clock.ReadTimestamp("end", default));
    }

    [Fact]
    public void Purchase_for_30_days_made_while_the_clock_was_ahead_lasts_30_days()
    {
        TrustedTime clock = TrustedTime.Instance;
        ReceiveServerTime(right.AddDays(40));
        clock.WriteTimestamp("end", clock.Now.AddDays(30));
        for (int day = 0; day < 60; day++)
        {
            ReceiveServerTime(right.AddDays(day));
            // The end was written as day 70 of the right time. It has to be pulled back by the 40
            // days, so that the purchase is valid on day 29 and over on day 30.
            Assert.Equal(day < 30, clock.ReadTimestamp("end", default) > clock.Now);
        }
    }

    [Theory]
    [InlineData(DateTimeKind.Utc)]
    [InlineData(DateTimeKind.Local)]
    [InlineData(DateTimeKind.Unspecified)]
    public void Stored_date_keeps_its_DateTimeKind(DateTimeKind kind)
    {
        DateTime date = new(2024, 2, 29, 23, 59, 58, kind);
        DateTime other = new(2000, 1, 1);
        TrustedTime clock = TrustedTime.Instance;
        clock.WriteTimestamp("when", date);
        DateTime back = clock.ReadTimestamp("when", other);
        // Comparing two DateTime values ignores their kind, so the kind is compared separately.
        Assert.Equal((date, kind), (back, back.Kind));
        // This number is too large for a 64-bit integer. An unreadable value and a missing one
        // both give the default.
        SaveData.SetString("when", "9999999999999999999");
        Assert.Equal((other, other), (clock.ReadTimestamp("when", other), clock.ReadTimestamp("never", other)));
    }

    [Fact]
    public void All_callers_waiting_for_the_internet_time_are_answered_and_countdowns_run_by_it()
    {
        answer = "Tue, 15 Nov 1994 08:12:31 GMT";
        // The clock must follow the frames here, or the countdown would stand still while the test
        // runs.
        TrustedTime.SecondsSinceStart = static () => Time.UnscaledNow;
        List<string> events = [];
        WorldClock.Instance.CallWhenTimeKnown(ok => events.Add("first " + ok));
        WorldClock.Instance.CallWhenTimeKnown(ok => events.Add("second " + ok));
        Run(0.1f);
        CountdownClock clock = CountdownClock.Create(false);
        clock.CountDownToDate(
            WorldClock.UtcNow.AddDays(1).AddHours(2).AddSeconds(2.5),
            events.Add,
            () => events.Add("out")
        );
        Run(1.5f);
        // The single countdown text fits a call after one second, when 1.5 seconds beyond the two
        // hours are left. The whole day does not appear in it.
        Assert.Equal(["first True", "second True", "02:00:01"], events);
        events.Clear();
        // The new countdown replaces the running one and ends before a second has passed, so no
        // text comes, only one call at the end.
        clock.CountDownToDate(WorldClock.UtcNow.AddSeconds(0.2), events.Add, () => events.Add("out"));
        Run(3);
        Assert.Equal(["out"], events);
    }
}
