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
        Scenes.Register("Survival30", static () => Enter(SurvivalRaceType.Survival30));
        Scenes.Register("Survival100", static () => Enter(SurvivalRaceType.Survival100));
        Scenes.Register("SurvivalSquads", static () => Enter(SurvivalRaceType.SurvivalSquad));
    }

    static void Enter(SurvivalRaceType kind)
    {
        if (ProtectedData.Get(SaveKeys.CampaignLevel) < GameState.PvpUnlockLevel)
            TypicalPlayers.SetUpPlayer(Level);
        SurvivalRace.Join(kind, SurvivalPrice.Free);
    }
}
