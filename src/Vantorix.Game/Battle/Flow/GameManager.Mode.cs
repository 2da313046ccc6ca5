/*
 * Answers which mode the battle is in, without storing anything: each check reads the current
 * Mode, either its Id through Is or a trait such as its number of players. GetGameMode can differ
 * from these checks, because it looks at the debug panel first.
 */
namespace Vantorix.Game;

// Shortcuts for the most common checks of the battle mode.
public partial class GameManager
{
    bool Is(GamePlayMode mode) => Mode.Id == mode;

    public bool isCampaign => Mode == BattleMode.Campaign;
    public bool bossCampaign => Is(GamePlayMode.BossCampaign);
    public bool miniBossMode => Is(GamePlayMode.MiniBoss);
    public bool bossRush => Is(GamePlayMode.BossRush);
    public bool multiPlayer => Mode.Players == 2;
    public bool fourPvP => Mode.Players == 4;
    public bool pvpTeam => Mode.IsTeam;
    public bool survival => Is(GamePlayMode.Survival);
    public bool isHellMode => Is(GamePlayMode.HellMode);
    public bool isUniverseX => Is(GamePlayMode.UniverseX);
    public bool isGuardian => Is(GamePlayMode.Guardian);
    public bool isDailyChallenge => Is(GamePlayMode.DailyChallenge);
    /// <summary>
    /// Stays false for a boss loaded from the debug panel, although GetGameMode then returns Event.
    /// </summary>
    public bool isEvent => Is(GamePlayMode.Event);
    public bool isTournament => Is(GamePlayMode.Tournament);
    public bool isBossWorld => Is(GamePlayMode.BossWorld);
    public bool bossWorld => isBossWorld;
    public bool isClanBoss => Is(GamePlayMode.ClanBoss);
    public bool endless => Mode.IsEndless;
    /// <summary>
    /// True for two and four players alike; a mode with 0 players is no match.
    /// </summary>
    public bool isPvP => Mode.Players > 0;
    public bool isHeroMode => Mode is PlanetMode;

    /// <summary>Returns the battle's mode. A boss loaded from the debug panel counts as an event.</summary>
    public GamePlayMode GetGameMode() =>
        MGDebugHotkey.waitingBossLoad && MGDebugHotkey.instance.IsAlive() ? GamePlayMode.Event : Mode.Id;
}
