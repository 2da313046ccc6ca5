namespace Vantorix.Tests;

public sealed class TimeTests : IDisposable
{
    static double real;
    static int requests;
    static string? answer;

    public TimeTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        real = 100;
        requests = 0;
        answer = null;
        TrustedTime.IsOnline = static () => true;
        TrustedTime.RealTime = static () => real;
        TrustedTime.FetchDate = static () =>
        {
            requests++;
            return Task.FromResult(answer);
        };
    }

    public void Dispose()
    {
        TrustedTime.IsOnline = static () => false;
        TrustedTime.RealTime = static () => Time.RealSinceStart;
        DeviceClock.SystemClock = static () => DateTime.UtcNow;
        World.Reset();
    }

    static void Run(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
            World.Tick();
    }

    [Fact]
    public void Clock_combines_the_time_from_the_web_with_the_stored_time_zone_offset()
    {
        answer = "Tue, 15 Nov 1994 08:12:31 GMT";
        TrustedTime.utcDif = 25200;
        TrustedTime clock = TrustedTime.Instance;
        real += 10;
        Assert.Equal(
            (new DateTime(1994, 11, 15, 8, 12, 41), new DateTime(1994, 11, 15, 15, 12, 41)),
            (clock.UtcNow, clock.Now)
        );
    }

    [Fact]
    public void Clock_gives_up_after_six_failed_web_requests_and_uses_the_time_of_the_game_server_instead()
    {
        TrustedTime clock = TrustedTime.Instance;
        Run(60);
        Assert.Equal((6, false, true), (requests, TrustedTime.hasTime, clock.HasGivenUp));

        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        TrustedTime.SetKorvoTime(60_000);
        real += 30;
        clock = TrustedTime.Instance;
        Assert.Equal((new DateTime(1970, 1, 1, 0, 1, 30), TimeType.Korvo), (clock.UtcNow, TrustedTime.timeType));
    }

    [Fact]
    public void Game_time_continues_from_its_last_value_after_the_device_clock_was_set_back()
    {
        TrustedTime.IsOnline = static () => false;
        DateTime device = new(2030, 5, 6, 12, 0, 0, DateTimeKind.Utc);
        DeviceClock.SystemClock = () => device;
        DateTime before = TrustedTime.Instance.UtcNow;
        Prefs.Save();
        device = device.AddDays(-2);
        TestProfile.Restart();
        Assert.Equal(before, TrustedTime.Instance.UtcNow);
        device = device.AddHours(3);
        Assert.Equal(before.AddHours(3), TrustedTime.Instance.UtcNow);
        Prefs.Save();
        device = device.AddHours(20);
        TestProfile.Restart();
        Assert.Equal(before.AddHours(23), TrustedTime.Instance.UtcNow);
        device = before.AddDays(5);
        Assert.Equal(device, TrustedTime.Instance.UtcNow);
    }

    [Fact]
    public void Days_advance_between_short_sessions_after_the_device_clock_was_set_back_by_a_year()
    {
        TrustedTime.IsOnline = static () => false;
        DateTime device = new(2030, 5, 6, 12, 0, 0, DateTimeKind.Utc);
        DeviceClock.SystemClock = () => device;
        int today = GameCalendar.Today;
        device = device.AddDays(-365);
        for (int visit = 0; visit < 3; visit++, device = device.AddDays(1))
        {
            Prefs.Save();
            TestProfile.Restart();
            Assert.Equal(today + visit, GameCalendar.Today);
        }
    }

    /// <summary>After each start, the device clock is used until the server answers.</summary>
    [Fact]
    public void Device_clock_that_was_ahead_is_forgotten_once_a_server_has_sent_the_time()
    {
        TrustedTime.IsOnline = static () => false;
        DateTime right = new(2030, 5, 6, 12, 0, 0, DateTimeKind.Utc);
        DateTime device = right.AddDays(40);
        DeviceClock.SystemClock = () => device;
        int ahead = GameCalendar.Today;
        device = right;
        TrustedTime.Follow(new DateTimeOffset(right).ToUnixTimeMilliseconds(), 1);
        Prefs.Save();
        TestProfile.Restart();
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
        TrustedTime.IsOnline = static () => false;
        DateTime right = new(2030, 5, 6, 12, 0, 0, DateTimeKind.Utc);
        DeviceClock.SystemClock = () => right.AddHours(-behind);
        void Hear() => TrustedTime.Follow(new DateTimeOffset(right).ToUnixTimeMilliseconds(), 1);
        Hear();
        right = right.AddHours(3);
        Hear();
        Prefs.Save();
        right = right.AddHours(1);
        TestProfile.Restart();
        Assert.Equal(right, TrustedTime.Instance.UtcNow);
    }

    /// <summary>
    /// The game's own server answers only after the home screen has opened. Until then, a fast clock would grant
    /// time-based rewards at every start.
    /// </summary>
    [Fact]
    public void Device_clock_ahead_of_the_server_does_not_set_the_time_ahead_after_a_restart()
    {
        TrustedTime.IsOnline = static () => false;
        DateTime right = new(2030, 5, 6, 12, 0, 0, DateTimeKind.Utc);
        TimeSpan ahead = TimeSpan.FromDays(2);
        DeviceClock.SystemClock = () => right + ahead;
        TrustedTime.Follow(new DateTimeOffset(right).ToUnixTimeMilliseconds(), 1);
        foreach (TimeSpan next in new[] { ahead, TimeSpan.Zero }) // The clock is corrected before the second restart.
        {
            Prefs.Save();
            right = right.AddHours(1);
            ahead = next;
            TestProfile.Restart();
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
        TrustedTime.IsOnline = static () => false;
        DateTime right = new(2030, 5, 6, 12, 0, 0, DateTimeKind.Utc);
        DeviceClock.SystemClock = () => right;
        TrustedTime.utcDif = 7 * 3600;
        TrustedTime clock = TrustedTime.Instance;
        for (int answers = 0; answers < 2; answers++)
        {
            Assert.Equal((right, right.AddHours(7), DateTimeKind.Utc), (clock.UtcNow, clock.Now, clock.UtcNow.Kind));
            TrustedTime.Follow(new DateTimeOffset(right).ToUnixTimeMilliseconds(), 1);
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
        DateTime right = new(2030, 5, 6, 12, 0, 0, DateTimeKind.Utc);
        static void Hear(DateTime utc) => TrustedTime.Follow(new DateTimeOffset(utc).ToUnixTimeMilliseconds(), 1);
        TrustedTime clock = TrustedTime.Instance;
        Hear(right);
        DateTime end = clock.Now.AddDays(30);
        clock.WriteTimeStamp("end", end);
        foreach (int hour in new[] { 3, 0 }) // Two starts before the network is available.
        {
            Hear(new DateTime(year, 12, 31, hour, 0, 0, DateTimeKind.Utc));
            Assert.Equal(clock.Now.AddDays(30), clock.ReadTimeStamp("end", default));
        }
        Hear(right.AddHours(-thenHoursBehind).AddMinutes(5));
        Assert.True(clock.ReadTimeStamp("end", default) > clock.Now.AddDays(29));
        Hear(right.AddMinutes(10));
        Assert.Equal(end, clock.ReadTimeStamp("end", default));
    }

    [Fact]
    public void Purchase_for_30_days_made_while_the_clock_was_ahead_lasts_30_days()
    {
        DateTime right = new(2030, 5, 6, 12, 0, 0, DateTimeKind.Utc);
        static void Hear(DateTime utc) => TrustedTime.Follow(new DateTimeOffset(utc).ToUnixTimeMilliseconds(), 1);
        TrustedTime clock = TrustedTime.Instance;
        Hear(right.AddDays(40));
        clock.WriteTimeStamp("end", clock.Now.AddDays(30));
        for (int day = 0; day < 60; day++)
        {
            Hear(right.AddDays(day));
            Assert.Equal(day < 30, clock.ReadTimeStamp("end", default) > clock.Now);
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
        clock.WriteTimeStamp("when", date);
        DateTime back = clock.ReadTimeStamp("when", other);
        Assert.Equal((date, kind), (back, back.Kind));
        MGEncryptedData.SetString("when", "9999999999999999999");
        Assert.Equal((other, other), (clock.ReadTimeStamp("when", other), clock.ReadTimeStamp("never", other)));
    }

    [Fact]
    public void All_callers_waiting_for_the_internet_time_are_answered_and_countdowns_run_by_it()
    {
        answer = "Tue, 15 Nov 1994 08:12:31 GMT";
        TrustedTime.RealTime = static () => Time.UnscaledNow;
        List<string> said = [];
        AsyncDateTime.Instance.AsyncInternetTime(ok => said.Add("first " + ok));
        AsyncDateTime.Instance.AsyncInternetTime(ok => said.Add("second " + ok));
        Run(0.1f);
        CountDownClock clock = CountDownClock.CreateClockInstance(false);
        clock.StartCountDown(
            AsyncDateTime.TrustedNow.AddDays(1).AddHours(2).AddSeconds(2.5),
            said.Add,
            () => said.Add("out")
        );
        Run(1.5f);
        Assert.Equal(["first True", "second True", "02:00:01"], said);
        said.Clear();
        clock.StartCountDown(AsyncDateTime.TrustedNow.AddSeconds(0.2), said.Add, () => said.Add("out"));
        Run(3);
        Assert.Equal(["out"], said);
    }
}
