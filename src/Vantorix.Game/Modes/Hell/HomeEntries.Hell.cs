/*
 * Declares the home entry that opens the loadout for the next hell level.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Hell = new("hell_title", "icons/fire", HomePlace.Left, order: 70)
    {
        UnlockLevel = HellLevels.FirstCampaignLevel,
        OpenAction = HellLevels.OpenNextLevel,
    };
}
