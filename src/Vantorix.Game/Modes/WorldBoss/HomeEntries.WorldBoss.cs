namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry WorldBoss = new("world_boss", "icons/world-boss", HomePlace.Left, order: 62)
    {
        UnlockLevel = 34,
        Scene = "WorldBoss",
        IsNeeded = static () => ServerAnnouncements.IsWorldBossOpen,
        NewsCount = static () =>
        {
            bool hasNotFoughtYet = WorldBossStatus.IsActive && WorldBossStatus.OwnDamage == 0;
            return WorldBossPrizes.GetClaimableCount(WorldBossStatus.OwnDamage) + (hasNotFoughtYet ? 1 : 0);
        },
        Note = static () =>
        {
            if (WorldBossStatus.TimeLeft is not { } time)
                return "";
            return WorldBossStatus.IsActive ? time : Localize("world_boss_soon", time);
        },
    };

    /// <summary>
    /// Returns a sentence for the list of events: how long the boss can be fought, or when the next one comes.
    /// </summary>
    public static string GetWorldBossTimeText()
    {
        if (WorldBossStatus.TimeLeft is not { } time)
            return "";
        return WorldBossStatus.IsActive ? Localize("time_ends_in", time) : Localize("time_begins_in", time);
    }
}
