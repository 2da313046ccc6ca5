namespace Vantorix.Game;

/// <summary>One quest of the day names a mode beside the campaign, each day another one that is open. Who has won the war has a reason to fly all of them.</summary>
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

    /// <summary>The first of the small bosses asks for more than most players have at his level.</summary>
    static bool HasStars => ItemManager.GetAllCurrentStar() >= MiniBossLadder.StarsFor(1);

    /// <summary>None as long as no such mode is open.</summary>
    public static HomeWay? Way => Today?.Way;

    public static bool IsFlown(GameManager battle) => Today?.IsIt(battle) == true;
}
