namespace Vantorix.Game;

/// <summary>
/// One daily quest asks for a mode other than the campaign, each day another one that the player has unlocked. This
/// gives players who have finished the campaign a reason to play all modes.
/// </summary>
static class ModeOfTheDay
{
    static readonly (HomeEntry Entry, Func<BattleManager, bool> Matches)[] Modes =
    [
        (HomeEntries.Planets, static battle => battle.IsHeroMode),
        (HomeEntries.SmallBosses, static battle => battle.IsMiniBossMode),
        (HomeEntries.ShipMissions, static battle => battle.Mode is MissionMode),
        (HomeEntries.Hell, static battle => battle.IsHellMode),
        (HomeEntries.BossRush, static battle => battle.IsBossRush),
        (HomeEntries.Guardian, static battle => battle.IsGuardian),
        (HomeEntries.Universe, static battle => battle.IsUniverseX),
    ];

    static (HomeEntry Entry, Func<BattleManager, bool> Matches)? Today
    {
        get
        {
            (HomeEntry Entry, Func<BattleManager, bool> Matches)[] unlocked =
            [
                .. Modes.Where(static mode =>
                    mode.Entry.IsUnlocked && (mode.Entry != HomeEntries.SmallBosses || HasStarsForMiniBoss)
                ),
            ];
            return unlocked.Length > 0 ? unlocked[PlayerState.GetDaysPlayed() % unlocked.Length] : null;
        }
    }

    /// <summary>
    /// Whether the player has enough stars for the first small boss. Most players do not when they reach its level.
    /// </summary>
    static bool HasStarsForMiniBoss => PlayerState.CountAllStars() >= MiniBossLadder.RequiredStarsOf(1);

    /// <summary>The mode of the day; null if none is unlocked.</summary>
    public static HomeEntry? Entry => Today?.Entry;

    public static bool IsModeOf(BattleManager battle) => Today?.Matches(battle) == true;
}
