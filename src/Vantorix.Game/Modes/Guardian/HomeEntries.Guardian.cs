namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Guardian = new("guardian", "icons/defence", HomePlace.Left, order: 65)
    {
        UnlockLevel = GuardianLevels.FirstCampaignLevel,
        OpenAction = GuardianLevels.StartNextLevel,
    };
}
