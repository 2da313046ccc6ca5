/*
 * Declares the home entry that starts the next guardian level, with its unlock level from
 * GuardianLevels.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Guardian = new("guardian_title", "icons/defence", HomePlace.Left, order: 65)
    {
        UnlockLevel = GuardianLevels.FirstCampaignLevel,
        OpenAction = GuardianLevels.StartNextLevel,
    };
}
