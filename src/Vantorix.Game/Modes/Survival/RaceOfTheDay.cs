namespace Vantorix.Game;

/// <summary>The special type of race that is open on some days, for the home screen and the match hub.</summary>
static class RaceOfTheDay
{
    /// <summary>Seconds between two requests: before the first answer, and after the known race has ended.</summary>
    const double Pause = 60;
    const double ExpiredPause = 2;

    static SurvivalSetting? open;
    static double lastRequestTime = double.NegativeInfinity;

    static RaceOfTheDay() => World.OnReset(static () => (open, lastRequestTime) = (null, double.NegativeInfinity));

    /// <summary>Name of the special race or of the master league, with the time that is left.</summary>
    public static string Note
    {
        get
        {
            string name = Name;
            return open is { IsMaster: true, LeftOfMaster.Ticks: > 0 }
                    ? Localize("survival_master_on", EventTime.Text(open.LeftOfMaster))
                : name == "" ? ""
                : $"{name} · {EventTime.Text(open!.Left)}";
        }
    }

    /// <summary>Empty for the usual type of race, and until the server has answered.</summary>
    public static string Name
    {
        get
        {
            if (
                open is not { Left.Ticks: > 0, LeftOfMaster.Ticks: > 0 }
                && Time.UnscaledNow >= lastRequestTime + (open == null ? Pause : ExpiredPause)
            )
            {
                lastRequestTime = Time.UnscaledNow;
                SurvivalSetting.Read(static told => open = told);
            }
            return open?.Kind switch
            {
                PvPSurvivalType.Survival100 => Localize("survival_title") + " 100",
                PvPSurvivalType.SurvivalSquad => Localize("survival_squads"),
                _ => "",
            };
        }
    }
}
