namespace Vantorix.Game;

/// <summary>
/// One daily quest asks for a mode other than the campaign, each day another one that the player has unlocked. This gives players who have finished
/// the campaign a reason to play all modes.
/// </summary>
static class ModeOfTheDay
{
    static readonly (HomeWay Way, Func<GameManager, bool> IsIt)[] Modes =
    [
        (HomeWays.Planets, static battle => battle.isHeroMode),
        (HomeWays.SmallBosses, static battle => battle.miniBossMode),
        (HomeWays.ShipMissions, static battle => battle.Mode is MissionMode),
        (HomeWays.Hell, static battle => battle.isHellMode),
        (HomeWays.BossRush, static battle => battle.bossRush),
        (HomeWays.Guardian, static battle => battle.isGuardian),
        (HomeWays.Universe, static battle => battle.isUniverseX),
    ];

    static (HomeWay Way, Func<GameManager, bool> IsIt)? Today
    {
        get
        {
            (HomeWay Way, Func<GameManager, bool> IsIt)[] open = [.. Modes.Where(static mode => mode.Way.IsOpen && (mode.Way != HomeWays.SmallBosses || HasStars))];
            return open.Length > 0 ? open[ItemManager.GetDayTotalPlay() % open.Length] : null;
        }
    }

    /// <summary>Whether the player has enough stars for the first small boss. Most players do not when they reach its level.</summary>
    static bool HasStars => ItemManager.GetAllCurrentStar() >= MiniBossLadder.StarsFor(1);

    /// <summary>The mode of the day; null if none is unlocked.</summary>
    public static HomeWay? Way => Today?.Way;

    public static bool IsFlown(GameManager battle) => Today?.IsIt(battle) == true;
}
