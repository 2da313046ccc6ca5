/*
 * Adds the roguelite mode to the home screen from level 23, with the number of claimable rewards
 * as its news count.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    /// <summary>
    /// Opening the entry also turns off quest item drops, a static switch that outlives the change
    /// of scene.
    /// </summary>
    public static readonly HomeEntry Universe = new("home_universe", "icons/universe", HomePlace.Middle, order: 20)
    {
        UnlockLevel = 23,
        NewsCount = static () => UniverseXManager.Instance.ClaimableRewardCount,
        Scene = "UniverseXHub",
        OpenAction = static () => BattleDrops.CanDropQuestItems = false,
    };
}
