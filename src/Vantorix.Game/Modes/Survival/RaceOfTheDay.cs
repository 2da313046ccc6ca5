namespace Vantorix.Game;

/// <summary>The special type of race that is open on some days, for the home screen and the match hub.</summary>
static class RaceOfTheDay
{
    /// <summary>Seconds between two requests until the server has answered for the first time.</summary>
    const double RetryInterval = 60;

    /// <summary>Seconds between two requests once the known race has ended.</summary>
    const double ExpiredRetryInterval = 2;

    static OpenRaceInfo? openRace;
    static double lastRequestTime = double.NegativeInfinity;

    static RaceOfTheDay() =>
        World.OnReset(static () =>
        {
            openRace = null;
            lastRequestTime = double.NegativeInfinity;
        });

    /// <summary>Returns the name of the special race or of the master league, with the time that is left.</summary>
    public static string GetNameWithTimeLeft()
    {
        RequestIfOutdated();
        if (openRace is { IsMasterLeagueRunning: true, TimeToMasterSwitch.Ticks: > 0 })
            return Localize("survival_master_on", EventTime.FormatTimeLeft(openRace.TimeToMasterSwitch));
        string name = GetName();
        return name == "" ? "" : $"{name} · {EventTime.FormatTimeLeft(openRace!.TimeLeft)}";
    }

    /// <summary>
    /// Returns the name of the special race. It is empty for the usual type of race, and until the server has answered.
    /// </summary>
    public static string GetName()
    {
        RequestIfOutdated();
        return openRace?.Kind switch
        {
            SurvivalRaceKind.Survival100 => Localize("survival_title") + " 100",
            SurvivalRaceKind.SurvivalSquad => Localize("survival_squads"),
            _ => "",
        };
    }

    static void RequestIfOutdated()
    {
        if (openRace is { TimeLeft.Ticks: > 0, TimeToMasterSwitch.Ticks: > 0 })
            return;
        double pause = openRace == null ? RetryInterval : ExpiredRetryInterval;
        if (Time.UnscaledNow < lastRequestTime + pause)
            return;
        lastRequestTime = Time.UnscaledNow;
        OpenRaceInfo.Request(static race => openRace = race);
    }
}
