namespace Vantorix.Game;

/// <summary>On some days other races than the usual ones are open: the home screen and the hub of matches name them.</summary>
static class RaceOfTheDay
{
    const double Pause = 60;

    static SurvivalSetting? open;
    static double nextQuestion;

    static RaceOfTheDay() => World.OnReset(static () => (open, nextQuestion) = (null, 0));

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
            if (open is not { Left.Ticks: > 0, LeftOfMaster.Ticks: > 0 } && Time.UnscaledNow >= nextQuestion)
            {
                nextQuestion = Time.UnscaledNow + Pause;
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
