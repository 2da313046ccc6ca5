/*
 * Defines the pilots' home screen entry, which takes its unlock level from PilotBadge.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Pilots = new("home_pilots", "icons/pilot", HomePlace.Right, 40)
    {
        UnlockLevel = PilotBadge.RequiredCampaignLevel,
        OpenAction = PilotListPopup.Open,
    };
}
