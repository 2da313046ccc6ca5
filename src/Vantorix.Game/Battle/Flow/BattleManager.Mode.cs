namespace Vantorix.Game;

// Shortcuts for the most common checks of the battle mode.
public partial class BattleManager
{
    bool IsMode(BattleModeId mode) => Mode.Id == mode;

    public bool IsCampaign => Mode == BattleMode.Campaign;
    public bool IsBossCampaign => IsMode(BattleModeId.BossCampaign);
    public bool IsMiniBossMode => IsMode(BattleModeId.MiniBoss);
    public bool IsBossRush => IsMode(BattleModeId.BossRush);
    public bool IsTwoPlayerMatch => Mode.PlayerCount == 2;
    public bool IsFourPlayerMatch => Mode.PlayerCount == 4;
    public bool IsTeamMatch => Mode.IsTeam;
    public bool IsSurvival => IsMode(BattleModeId.Survival);
    public bool IsHellMode => IsMode(BattleModeId.HellMode);
    public bool IsUniverseX => IsMode(BattleModeId.UniverseX);
    public bool IsGuardian => IsMode(BattleModeId.Guardian);
    public bool IsDailyChallenge => IsMode(BattleModeId.DailyChallenge);
    public bool IsEvent => IsMode(BattleModeId.Event);
    public bool IsTournament => IsMode(BattleModeId.Tournament);
    public bool IsWorldBoss => IsMode(BattleModeId.BossWorld);
    public bool IsClanBoss => IsMode(BattleModeId.ClanBoss);
    public bool IsEndless => Mode.IsEndless;
    public bool IsMatch => Mode.PlayerCount > 0;
    public bool IsPlanetMode => Mode is PlanetMode;

    /// <summary>Whether this battle offers bomb, shield and slow motion.</summary>
    public bool CanUseBoosters => !CurrentMission.IsForDrone && Mode.CanTakeItems;

    /// <summary>Returns the battle's mode. A boss loaded from the debug panel counts as an event.</summary>
    public BattleModeId GetModeId() =>
        DevPanel.IsBossLoading && DevPanel.Instance.Exists() ? BattleModeId.Event : Mode.Id;
}
