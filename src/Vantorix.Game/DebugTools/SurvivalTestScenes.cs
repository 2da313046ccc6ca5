namespace Vantorix.Game;

/// <summary>
/// Joins a survival battle at once: --scene Survival30, Survival100 or SurvivalSquads. Two game windows on the same
/// server are matched if they join within a few seconds.
/// </summary>
static class SurvivalTestScenes
{
    const int Level = 40;

    public static void Register()
    {
        Scenes.Register("Survival30", static () => Enter(PvPSurvivalType.Survival30));
        Scenes.Register("Survival100", static () => Enter(PvPSurvivalType.Survival100));
        Scenes.Register("SurvivalSquads", static () => Enter(PvPSurvivalType.SurvivalSquad));
    }

    static void Enter(PvPSurvivalType kind)
    {
        if (DecodeData.Get(SaveKeys.LEVEL) < GAMESTATE.LEVEL_PVP_UNLOCK)
            TypicalPlayers.SetUpPlayer(Level);
        SurvivalManager.Join(kind, SurvivalPrice.Free);
    }
}
