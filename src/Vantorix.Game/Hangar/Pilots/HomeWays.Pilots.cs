/*
 * Defines the pilots' home way, with its level from PilotBadge.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Pilots = new("home_pilots", "icons/pilot", HomePlace.Right, 40) { Level = PilotBadge.FromLevel, Open = UIPilotForce.Open };
}
