namespace Vantorix.Game;

/// <summary>
/// One daily quest asks for a mode other than the campaign, each day another one that the player has unlocked. This
/// gives players who have finished the campaign a reason to play all modes.
/// </summary>
static class ModeOfTheDay
{
    static readonly (HomeEntry Entry, Func<GameManager, bool> Matches)[] Modes =
    [
        (HomeEntries.Planets, static battle => battle.isHeroMode),
        (HomeEntries.SmallBosses, static battle => battle.miniBossMode),
        (HomeEntries.ShipMissions, static battle => battle.Mode is MissionMode),
        (HomeEntries.Hell, static battle => battle.isHellMode),
        (HomeEntries.BossRush, static battle => battle.bossRush),
        (HomeEntries.Guardian, static battle => battle.isGuardian),
        (HomeEntries.Universe, static battle => battle.isUniverseX),
    ];

    static (HomeEntry Entry, Func<GameManager, bool> Matches)? Today
    {
        get
        {
            (HomeEntry Entry, Func<GameManager, bool> Matches)[] unlocked =
            [
                .. Modes.Where(static mode => mode.Entry.IsOpen && (mode.Entry != HomeEntries.SmallBosses || HasStars)),
            ];
            return unlocked.Length > 0 ? unlocked[ItemManager.GetDayTotalPlay() % unlocked.Length] : null;
        }
    }

    /// <summary>
    /// Whether the player has enough stars for the first small boss. Most players do not when they reach its level.
    /// </summary>
    static bool HasStars => ItemManager.GetAllCurrentStar() >= MiniBossLadder.StarsFor(1);

    /// <summary>The mode of the day; null if none is unlocked.</summary>
    public static HomeEntry? Entry => Today?.Entry;

    public static bool IsModeOf(GameManager battle) => Today?.Matches(battle) == true;
}
