namespace Vantorix.Game;

/// <summary>The special type of race that is open on some days, for the home screen and the match hub.</summary>
static class RaceOfTheDay
{
    /// <summary>Seconds between two requests: before the first answer, and after the known race has ended.</summary>
    const double Pause = 60;
    const double ExpiredPause = 2;

    static SurvivalSetting? open;
    static double lastRequestTime = double.NegativeInfinity;

    static RaceOfTheDay() =>
        World.OnReset(static () =>
        {
            open = null;
            lastRequestTime = double.NegativeInfinity;
        });

    /// <summary>Name of the special race or of the master league, with the time that is left.</summary>
    public static string Note
    {
        get
        {
            string name = Name;
            if (open is { IsMaster: true, MasterTimeLeft.Ticks: > 0 })
                return Localize("survival_master_on", EventTime.Text(open.MasterTimeLeft));
            return name == "" ? "" : $"{name} · {EventTime.Text(open!.TimeLeft)}";
        }
    }

    /// <summary>Empty for the usual type of race, and until the server has answered.</summary>
    public static string Name
    {
        get
        {
            RequestIfOutdated();
            return open?.Kind switch
            {
                PvPSurvivalType.Survival100 => Localize("survival_title") + " 100",
                PvPSurvivalType.SurvivalSquad => Localize("survival_squads"),
                _ => "",
            };
        }
    }

    static void RequestIfOutdated()
    {
        if (open is { TimeLeft.Ticks: > 0, MasterTimeLeft.Ticks: > 0 })
            return;
        double pause = open == null ? Pause : ExpiredPause;
        if (Time.UnscaledNow < lastRequestTime + pause)
            return;
        lastRequestTime = Time.UnscaledNow;
        SurvivalSetting.Read(static setting => open = setting);
    }
}
