namespace Vantorix.Server;

/// <summary>Which kind of race is open on which day, and when the master league is open.</summary>
static class SurvivalSchedule
{
    const int MasterLeagueStartHour = 18;
    const int MasterLeagueEndHour = 20;

    public static SurvivalRaceType KindOn(DayOfWeek day) =>
        day switch
        {
            DayOfWeek.Monday or DayOfWeek.Thursday => SurvivalRaceType.Survival100,
            DayOfWeek.Saturday or DayOfWeek.Sunday => SurvivalRaceType.SurvivalSquad,
            _ => SurvivalRaceType.Survival30,
        };

    public static ReadSurvivalTimesResponse TimesAt(DateTime now)
    {
        SurvivalRaceType kind = KindOn(now.DayOfWeek);
        DateTime end = now.Date.AddDays(1);
        while (KindOn(end.DayOfWeek) == kind)
            end = end.AddDays(1);
        bool isMasters = now.Hour is >= MasterLeagueStartHour and < MasterLeagueEndHour;
        DateTime change = now.Date.AddHours(isMasters ? MasterLeagueEndHour : MasterLeagueStartHour);
        if (change < now)
            change = change.AddDays(1);
        return new()
        {
            OpenKind = kind,
            MillisecondsUntilNextKind = (long)(end - now).TotalMilliseconds,
            IsMasterLeagueRunning = isMasters,
            MillisecondsUntilMasterChange = (long)(change - now).TotalMilliseconds,
        };
    }
}
