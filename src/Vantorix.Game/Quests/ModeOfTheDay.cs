namespace Vantorix.Game;

/// <summary>
/// One daily quest asks for a mode other than the campaign, each day another one that the player has unlocked. This
/// gives players who have finished the campaign a reason to play all modes.
/// </summary>
static class ModeOfTheDay
{
    static readonly (HomeEntry Way, Func<GameManager, bool> IsIt)[] Modes =
    [
        (HomeEntries.Planets, static battle => battle.isHeroMode),
        (HomeEntries.SmallBosses, static battle => battle.miniBossMode),
        (HomeEntries.ShipMissions, static battle => battle.Mode is MissionMode),
        (HomeEntries.Hell, static battle => battle.isHellMode),
        (HomeEntries.BossRush, static battle => battle.bossRush),
        (HomeEntries.Guardian, static battle => battle.isGuardian),
        (HomeEntries.Universe, static battle => battle.isUniverseX),
    ];

    static (HomeEntry Way, Func<GameManager, bool> IsIt)? Today
    {
        get
        {
            (HomeEntry Way, Func<GameManager, bool> IsIt)[] open =
            [
                .. Modes.Where(static mode => mode.Way.IsOpen && (mode.Way != HomeEntries.SmallBosses || HasStars)),
            ];
            return open.Length > 0 ? open[ItemManager.GetDayTotalPlay() % open.Length] : null;
        }
    }

    /// <summary>
    /// Whether the player has enough stars for the first small boss. Most players do not when they reach its level.
    /// </summary>
    static bool HasStars => ItemManager.GetAllCurrentStar() >= MiniBossLadder.StarsFor(1);

    /// <summary>The mode of the day; null if none is unlocked.</summary>
    public static HomeEntry? Entry => Today?.Way;

    public static bool IsModeOf(GameManager battle) => Today?.IsIt(battle) == true;
}
