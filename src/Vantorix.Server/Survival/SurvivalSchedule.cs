namespace Vantorix.Server;

/// <summary>Which kind of race is open on which day, and when the master league is open.</summary>
static class SurvivalSchedule
{
    const int MasterLeagueStartHour = 18;
    const int MasterLeagueEndHour = 20;

    public static PvPSurvivalType On(DayOfWeek day) =>
        day switch
        {
            DayOfWeek.Monday or DayOfWeek.Thursday => PvPSurvivalType.Survival100,
            DayOfWeek.Saturday or DayOfWeek.Sunday => PvPSurvivalType.SurvivalSquad,
            _ => PvPSurvivalType.Survival30,
        };

    public static ReadPvPSurvivalInfoResponse At(DateTime now)
    {
        PvPSurvivalType kind = On(now.DayOfWeek);
        DateTime end = now.Date.AddDays(1);
        while (On(end.DayOfWeek) == kind)
            end = end.AddDays(1);
        bool isMasters = now.Hour is >= MasterLeagueStartHour and < MasterLeagueEndHour;
        DateTime change = now.Date.AddHours(isMasters ? MasterLeagueEndHour : MasterLeagueStartHour);
        if (change < now)
            change = change.AddDays(1);
        return new()
        {
            kind = kind,
            tillEndMs = (long)(end - now).TotalMilliseconds,
            onTimeMaster = isMasters,
            tillChangeMasterMs = (long)(change - now).TotalMilliseconds,
        };
    }
}
