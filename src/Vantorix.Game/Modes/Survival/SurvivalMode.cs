namespace Vantorix.Game;

/// <summary>
/// The battle of a survival race: one life, the first ship, a choice of three gifts each wave, and the last one flying
/// wins.
/// </summary>
sealed class SurvivalMode : BattleMode
{
    public SurvivalMode(string scene, string loading)
        : base(GamePlayMode.Survival, scene, loading) => IsEndless = true;

    public static BattleMode Of(PvPSurvivalType kind) => kind == PvPSurvivalType.SurvivalSquad ? Squads : Survival;

    public override string Music => Sounds.MUSIC_ARENA;
    public override int? Sky => MenuSky.RegionOf(SurvivalManager.Current?.Room.roomId);
    public override int Revives => 0;
    public override bool PaysGold => false;
    public override bool CanPause => false;
    public override int StreamedWaveCount => PvPLevelGenerator.Instance.Levels.Length;
    public override string ExitScene => SurvivalManager.Hub;

    public override void Preload(LevelManager waves) => waves.PreloadPVPLevel(LevelManager.SURVIVAL_PRELOAD_DURATION);

    public override void Load(GameManager battle)
    {
        GameManager.CreateLevel(1);
        battle.EnableTraps();
        AnalyticsManager.Instance.PlayMode(ModePlay.Survival);
    }

    public override void StartAnnouncedWave(LevelManager waves)
    {
        base.StartAnnouncedWave(waves);
        SurvivalRun.Current?.Offer(waves.waveIndex);
        SurvivalManager.Current?.ReportNewWave();
    }

    public override void AddSceneObjects()
    {
        GameManager.Instance.isMasterLeague = SurvivalManager.Current is { IsMaster: true };
        new GameObject("Gifts").Add<SurvivalRun>();
        Templates.Create("MG/SurvivalPanel");
        Templates.Create("MG/SurvivalResult");
    }
}
