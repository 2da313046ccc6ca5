namespace Vantorix.Game;

/// <summary>
/// One daily quest asks for a mode other than the campaign, each day another one that the player has unlocked. This
/// gives players who have finished the campaign a reason to play all modes.
/// </summary>
static class ModeOfTheDay
{
    /// <param name="Entry">The button that opens the mode.</param>
    sealed record OtherMode(HomeEntry Entry, Func<BattleMode, bool> Includes);

    static readonly OtherMode[] Modes =
    [
        new(HomeEntries.Planets, static mode => mode is PlanetMode),
        new(HomeEntries.SmallBosses, static mode => mode is MiniBossMode),
        new(HomeEntries.ShipMissions, static mode => mode is MissionMode),
        new(HomeEntries.Hell, static mode => mode is HellMode),
        new(HomeEntries.BossRush, static mode => mode is BossRushMode),
        new(HomeEntries.Guardian, static mode => mode is GuardianMode),
        new(HomeEntries.Universe, static mode => mode is UniverseXMode),
    ];

    /// <summary>The mode of the day; null if none is unlocked.</summary>
    public static HomeEntry? Entry => Today?.Entry;

    public static bool Is(BattleMode mode) => Today?.Includes(mode) == true;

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
