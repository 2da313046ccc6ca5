namespace Vantorix.Game;

/// <summary>
/// One daily quest asks for a mode other than the campaign, each day another one that the player has unlocked. This
/// gives players who have finished the campaign a reason to play all modes.
/// </summary>
static class ModeOfTheDay
{
    /// <param name="Entry">The button that opens the mode.</param>
    /// <param name="Includes">Returns whether a battle belongs to the mode.</param>
    sealed record OtherMode(HomeEntry Entry, Func<BattleManager, bool> Includes);

    static readonly OtherMode[] Modes =
    [
        new(HomeEntries.Planets, static battle => battle.Mode.IsPlanetMode),
        new(HomeEntries.SmallBosses, static battle => battle.Mode.IsMiniBossMode),
        new(HomeEntries.ShipMissions, static battle => battle.Mode is MissionMode),
        new(HomeEntries.Hell, static battle => battle.Mode.IsHellMode),
        new(HomeEntries.BossRush, static battle => battle.Mode.IsBossRush),
        new(HomeEntries.Guardian, static battle => battle.Mode.IsGuardian),
        new(HomeEntries.Universe, static battle => battle.Mode.IsUniverseX),
    ];

    /// <summary>The mode of the day; null if none is unlocked.</summary>
    public static HomeEntry? Entry => Today?.Entry;

    public static bool IsModeOf(BattleManager battle) => Today?.Includes(battle) == true;

    static OtherMode? Today
    {
        get
        {
            OtherMode[] playable = [.. Modes.Where(static mode => IsPlayable(mode.Entry))];
            return playable.Length > 0 ? playable[PlayHistory.GetDaysPlayed() % playable.Length] : null;
        }
    }

    /// <summary>
    /// Whether the mode is unlocked. Small bosses also need stars, which most players lack when they reach the level.
    /// </summary>
    static bool IsPlayable(HomeEntry entry)
    {
        if (!entry.IsUnlocked)
            return false;
        return entry != HomeEntries.SmallBosses
            || CampaignRecords.CountAllStars() >= MiniBossStages.GetRequiredStars(1);
    }
}
