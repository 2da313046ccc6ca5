namespace Vantorix.Game;

/// <summary>
/// A game mode: its scenes, levels and waves, its rules, and what a battle pays. The defaults are those of the
/// campaign.
/// </summary>
public partial class BattleMode(BattleModeId id, string scene = "", string loading = "")
{
    public BattleModeId Id { get; } = id;

    /// <summary>The scene of the battle.</summary>
    public string Scene { get; } = scene;

    /// <summary>The scene that loads the battle.</summary>
    public string LoadingScene { get; } = loading;

    /// <summary>The number of players in a match, or 0 for a battle with one player.</summary>
    public int PlayerCount { get; init; }

    /// <summary>Whether the players of a match fight in teams.</summary>
    public bool IsTeam { get; init; }

    /// <summary>Whether the waves never end. The player has a number of lives.</summary>
    public bool IsEndless { get; init; }

    public bool IsCampaign => this == Campaign;
    public bool IsBossCampaign => Id == BattleModeId.BossCampaign;
    public bool IsMiniBossMode => Id == BattleModeId.MiniBoss;
    public bool IsBossRush => Id == BattleModeId.BossRush;
    public bool IsSurvival => Id == BattleModeId.Survival;
    public bool IsHellMode => Id == BattleModeId.HellMode;
    public bool IsUniverseX => Id == BattleModeId.UniverseX;
    public bool IsGuardian => Id == BattleModeId.Guardian;
    public bool IsDailyChallenge => Id == BattleModeId.DailyChallenge;
    public bool IsEvent => Id == BattleModeId.Event;
    public bool IsTournament => Id == BattleModeId.Tournament;
    public bool IsWorldBoss => Id == BattleModeId.BossWorld;
    public bool IsClanBoss => Id == BattleModeId.ClanBoss;
    public bool IsPlanetMode => this is PlanetMode;
    public bool IsMatch => PlayerCount > 0;
    public bool IsTwoPlayerMatch => PlayerCount == 2;
    public bool IsFourPlayerMatch => PlayerCount == 4;

    /// <summary>Whether others fly at the same time. Such a battle does not end with the last wave.</summary>
    public virtual bool IsLive => false;

    /// <summary>Whether the battle shows a score, to which every kill adds.</summary>
    public virtual bool CountsPoints => false;

    public virtual DropRules Drops { get; } = new();

    /// <summary>Whether bombs, shields and slow motion can be taken along.</summary>
    public virtual bool CanTakeItems => false;

    /// <summary>Whether the current battle offers them. Missions for drones do not.</summary>
    public bool CanUseBoosters => CanTakeItems && !CurrentMission.IsForDrone;

    /// <summary>How strong the enemies are, from 1, in modes where this depends on the player's combat power.</summary>
    public virtual int EnemyStrength => MatchDifficulty.GetPowerRange();

    /// <summary>
    /// Whether the bosses' health adapts to the ship, so that all fights take about the same time. <see
    /// cref="BossEndurance"/> does this.
    /// </summary>
    public virtual bool ShouldAdaptBossHealth => false;

    /// <summary>The palette of enemies without colours of their own. Null for their usual colours.</summary>
    public virtual string? EnemyPalette => null;

    /// <summary>The template of ordinary enemies.</summary>
    public virtual string EnemyTemplate => "Enemies/WaveEnemy";

    /// <summary>How often the player can be revived.</summary>
    public virtual int MaxRevives => Revives.MaxOffers;

    /// <summary>Details of the battle for statistics, in addition to its mode.</summary>
    public virtual object[] ReportedDetails => [];

    /// <summary>Adds the mode's own objects to the battle scene.</summary>
    public virtual void AddSceneObjects() { }

    /// <summary>Loads the level into the scene.</summary>
    public virtual void LoadLevel(BattleManager battle)
    {
        Revives.HasRevivedInLevel = false;
        // The tutorial loads its level later, together with its ship.
        if (GameContext.Instance.IsTutorial)
            return;
        AnalyticsManager.Instance.ReportModeChoice(ReportedMode.Camgpaign);
        LevelLoader.CreateCampaignLevel(Math.Max(1, CurrentBattle.Level));
    }

    /// <summary>
    /// Starts to load waves: the first ones, or the next ones in modes that load them bit by bit during the battle.
    /// </summary>
    public virtual void LoadWaves(LevelManager waves, bool areFirst) =>
        waves.StartRoutine(waves.PreloadWaves(areFirst ? waves.OnLoadDone : null));

    /// <summary>Creates the waves, inactive at first.</summary>
    public virtual void CreateWaves(LevelManager waves) => waves.PreloadCampaign();

    /// <summary>Called when the first waves are loaded. Shows the first one, unless others have to be ready.</summary>
    public virtual void OnWavesLoaded(LevelManager waves)
    {
        // The tutorial shows its waves itself.
        if (!GameContext.Instance.IsTutorial)
            ShowNextWave(waves);
    }

    /// <summary>Starts a battle without end, or goes on with a saved one.</summary>
    public virtual void StartEndless(LevelManager waves, bool isResumed) => ShowNextWave(waves);

    /// <summary>Shows the next wave.</summary>
    public virtual void ShowNextWave(LevelManager waves) => waves.ShowCampaignWave();

    /// <summary>The total number of waves, in modes that load them bit by bit during the battle.</summary>
    public virtual int StreamedWaveCount => 0;

    /// <summary>Starts a wave after its announcement.</summary>
    public virtual void StartAnnouncedWave(LevelManager waves) => waves.StartWaveSoon();

    /// <summary>Grants the rewards of a won battle. Returns false if the battle shows no result.</summary>
    public virtual bool HandleWin(BattleManager battle) => CampaignResult.RecordWin(battle);

    /// <summary>Records a lost battle. Returns false if it shows no result.</summary>
    public virtual bool HandleLoss(BattleManager battle) => CampaignResult.RecordLoss(battle);
}
