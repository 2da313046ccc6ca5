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
        Scenes.Register("Survival30", static () => Enter(SurvivalRaceKind.Survival30));
        Scenes.Register("Survival100", static () => Enter(SurvivalRaceKind.Survival100));
        Scenes.Register("SurvivalSquads", static () => Enter(SurvivalRaceKind.SurvivalSquad));
    }

    static void Enter(SurvivalRaceKind kind)
    {
        if (ProtectedData.Get(SaveKeys.CampaignLevel) < GameRelease.PvpUnlockLevel)
            TypicalPlayers.SetUpPlayer(Level);
        SurvivalRace.Join(kind, SurvivalPrice.Free);
    }
}
