namespace Vantorix.Game;

/// <summary>
/// A game mode: its scenes, levels and waves, its rules, and what a battle pays. The defaults are what most modes do.
/// Without an override, the waves and the result are those of a campaign level.
/// </summary>
public partial class BattleMode(BattleModeId id, string scene = "", string loading = "")
{
    /// <summary>The mode of a scene in which no battle is running.</summary>
    public static readonly BattleMode None = new(BattleModeId.Campaign);

    public static readonly BattleMode Campaign = new CampaignMode();
    public static readonly BattleMode Endless = new EndlessMode();
    public static readonly BattleMode Challenge = new DailyChallengeMode();
    public static readonly BattleMode MiniBosses = new MiniBossMode();
    public static readonly BattleMode BossCampaign = new BossCampaignMode();
    public static readonly BattleMode Guardian = new GuardianMode();
    public static readonly BattleMode Hell = new HellMode();
    public static readonly BattleMode Missions = new MissionMode();
    public static readonly BattleMode ClanBoss = new ClanBossMode();
    public static readonly BattleMode WorldBoss = new WorldBossMode();
    public static readonly BattleMode Coop = new CoopMode();
    public static readonly BattleMode Survival = new SurvivalMode("Survival", "LoadingSurvival");
    public static readonly BattleMode Squads = new SurvivalMode("SquadSurvival", "LoadingSquadSurvival");

    /// <summary>All modes. A new one needs a class and an entry here.</summary>
    public static readonly BattleMode[] All =
    [
        Campaign,
        Endless,
        BossCampaign,
        MiniBosses,
        new BossRushMode(),
        new EventMode(),
        new TournamentMode(),
        Hell,
        Challenge,
        .. Planet.All.Select(static planet => new PlanetMode(planet)),
        Guardian,
        Missions,
        ClanBoss,
        WorldBoss,
        new UniverseXMode(),
        new MatchMode("TwoPlayerMatch", "LoadingTwoPlayerMatch", MatchFormat.TwoPlayers),
        new MatchMode("FourPlayerMatch", "LoadingFourPlayerMatch", MatchFormat.FourPlayers),
        new MatchMode("TeamMatch", "LoadingTeamMatch", MatchFormat.TwoTeams),
        Coop,
        Survival,
        Squads,
    ];

    /// <summary>The mode of the current battle; <see cref="None"/> outside a battle.</summary>
    public static BattleMode Current => BattleManager.Instance?.Mode ?? None;

    /// <summary>Returns the mode whose battle the scene loads, or null for any other scene.</summary>
    public static BattleMode? FindByLoadingScene(string scene) => Array.Find(All, mode => mode.LoadingScene == scene);

    public BattleModeId Id { get; } = id;

    /// <summary>The scene of the battle.</summary>
    public string Scene { get; } = scene;

    /// <summary>The scene that loads the battle.</summary>
    public string LoadingScene { get; } = loading;

    /// <summary>The number of players in a match; 0 in all other modes, including survival races.</summary>
    public int PlayerCount { get; init; }

    /// <summary>Whether the waves never end. The player has a number of lives.</summary>
    public bool IsEndless { get; init; }

    /// <summary>The level of the campaign that is being played. 0 in trials and in all other modes.</summary>
    public virtual int CampaignLevel => 0;

    /// <summary>Whether the player only tries out a ship, a skin or a drone.</summary>
    public virtual bool IsTrial => false;

    /// <summary>
    /// Whether the player competes with others who fly at the same time, in a match or a survival race. Such a battle
    /// does not end with the last wave.
    /// </summary>
    public virtual bool IsLive => false;

    /// <summary>Whether the battle shows a score, to which every kill adds.</summary>
    public virtual bool CountsPoints => false;

    /// <summary>Whether bombs, shields and slow motion can be taken along.</summary>
    public virtual bool CanTakeItems => false;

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
        AnalyticsManager.Instance.ReportModeChoice(ReportedMode.Campaign);
        LevelLoader.CreateCampaignLevel(Math.Max(1, CurrentBattle.Level));
    }
}
