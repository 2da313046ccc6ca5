namespace Vantorix.Game;

// Shortcuts for the most common checks of the battle mode.
public partial class BattleManager
{
    bool IsMode(GamePlayMode mode) => Mode.Id == mode;

    public bool IsCampaign => Mode == BattleMode.Campaign;
    public bool IsBossCampaign => IsMode(GamePlayMode.BossCampaign);
    public bool IsMiniBossMode => IsMode(GamePlayMode.MiniBoss);
    public bool IsBossRush => IsMode(GamePlayMode.BossRush);
    public bool IsTwoPlayerMatch => Mode.PlayerCount == 2;
    public bool IsFourPlayerMatch => Mode.PlayerCount == 4;
    public bool IsTeamMatch => Mode.IsTeam;
    public bool IsSurvival => IsMode(GamePlayMode.Survival);
    public bool IsHellMode => IsMode(GamePlayMode.HellMode);
    public bool IsUniverseX => IsMode(GamePlayMode.UniverseX);
    public bool IsGuardian => IsMode(GamePlayMode.Guardian);
    public bool IsDailyChallenge => IsMode(GamePlayMode.DailyChallenge);
    public bool IsEvent => IsMode(GamePlayMode.Event);
    public bool IsTournament => IsMode(GamePlayMode.Tournament);
    public bool IsWorldBoss => IsMode(GamePlayMode.BossWorld);
    public bool IsClanBoss => IsMode(GamePlayMode.ClanBoss);
    public bool IsEndless => Mode.IsEndless;
    public bool IsPvP => Mode.PlayerCount > 0;
    public bool IsHeroMode => Mode is PlanetMode;

    /// <summary>Whether this battle offers bomb, shield and slow motion.</summary>
    public bool HasBattleItems => !GameSession.IsDroneMission && Mode.CanTakeItems;

    /// <summary>Returns the battle's mode. A boss loaded from the debug panel counts as an event.</summary>
    public GamePlayMode GetGameMode() =>
        DevPanel.IsBossLoading && DevPanel.Instance.Exists() ? GamePlayMode.Event : Mode.Id;
}
