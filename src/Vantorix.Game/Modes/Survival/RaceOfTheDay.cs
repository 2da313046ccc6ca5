namespace Vantorix.Game;

/// <summary>On some days other races than the usual ones are open: the home screen and the hub of matches name them.</summary>
static class RaceOfTheDay
{
    /// <summary>Who has told something is asked again as soon as it has run out.</summary>
    const double Pause = 60, Soon = 2;

    static SurvivalSetting? open;
    static double lastQuestion = double.NegativeInfinity;

    static RaceOfTheDay() => World.OnReset(static () => (open, lastQuestion) = (null, double.NegativeInfinity));

    /// <summary>With the time that is left for it.</summary>
    public static string Note
    {
        get
        {
            string name = Name;
            return open is { IsMaster: true, LeftOfMaster.Ticks: > 0 } ? Say("survival_master_on", EventTime.Text(open.LeftOfMaster))
                : name == "" ? "" : $"{name} · {EventTime.Text(open!.Left)}";
        }
    }

    /// <summary>Empty for the usual ones, and until the server has told.</summary>
    public static string Name
    {
        get
        {
            if (open is not { Left.Ticks: > 0, LeftOfMaster.Ticks: > 0 } && Time.UnscaledNow >= lastQuestion + (open == null ? Pause : Soon))
            {
                lastQuestion = Time.UnscaledNow;
                SurvivalSetting.Read(static told => open = told);
            }
            return open?.Kind switch
            {
                PvPSurvivalType.Survival100 => Say("survival_title") + " 100",
                PvPSurvivalType.SurvivalSquad => Say("survival_squads"),
                _ => "",
            };
        }
    }
}
