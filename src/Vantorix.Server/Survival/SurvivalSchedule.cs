/*
 * Maps weekdays to race kinds and turns a given moment into countdowns to the next change of kind
 * and of the master league. It keeps no state, and both countdowns follow the clock of the time
 * passed in.
 */
namespace Vantorix.Server;

/// <summary>Which kind of race is open on which day, and at what time the master league is held.</summary>
static class SurvivalSchedule
{
    const int MasterLeagueStartHour = 18;
    const int MasterLeagueEndHour = 20;

    public static SurvivalRaceKind GetKind(DayOfWeek day) =>
        day switch
        {
            DayOfWeek.Monday or DayOfWeek.Thursday => SurvivalRaceKind.Survival100,
            DayOfWeek.Saturday or DayOfWeek.Sunday => SurvivalRaceKind.SurvivalSquad,
            _ => SurvivalRaceKind.Survival30,
        };

    public static ReadSurvivalTimesResponse GetTimes(DateTime now)
    {
        SurvivalRaceKind kind = GetKind(now.DayOfWeek);
        DateTime nextKindBegin = now.Date.AddDays(1);
        // Neighbouring days can share a kind, so on Saturday this skips Sunday and stops at Monday
        // 00:00. It ends because the week has several kinds.
        while (GetKind(nextKindBegin.DayOfWeek) == kind)
            nextKindBegin = nextKindBegin.AddDays(1);
        bool isMasterLeague = now.Hour is >= MasterLeagueStartHour and < MasterLeagueEndHour;
        DateTime masterChange = now.Date.AddHours(isMasterLeague ? MasterLeagueEndHour : MasterLeagueStartHour);
        // Only after 20:00 has today's start passed: at 21:30, 18:00 moves to tomorrow, giving
        // 20.5 hours.
        if (masterChange < now)
            masterChange = masterChange.AddDays(1);
        return new()
        {
            OpenKind = kind,
            MillisecondsUntilNextKind = (long)(nextKindBegin - now).TotalMilliseconds,
            IsMasterLeagueRunning = isMasterLeague,
            MillisecondsUntilMasterChange = (long)(masterChange - now).TotalMilliseconds,
        };
    }
}
