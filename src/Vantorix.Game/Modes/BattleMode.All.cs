/*
 * Creates one shared object for each game mode when the class is first used, and gathers them in
 * one array. Modes that other code refers to by name have a field; the rest exist only as entries
 * of the array. The search by loading scene goes through the array from the front and returns the
 * first match, so two modes should not share a loading scene. Static fields are initialised from
 * top to bottom, so the named modes have to stay above the array, which would otherwise hold null
 * in their places.
 */
namespace Vantorix.Game;

public partial class BattleMode
{
    /// <summary>The mode of a scene in which no battle is running.</summary>
    public static readonly BattleMode None = new(BattleModeId.Campaign);

    /// <summary>
    /// The constructors of the modes run while the static fields of this class are still being
    /// filled. They must not read the array of all modes, which is still null at that point.
    /// </summary>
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
    /// <summary>
    /// Survival and Squads are two objects of the same class with different scene names, so a type
    /// check matches both. Compare with the field to tell them apart.
    /// </summary>
    public static readonly BattleMode Survival = new SurvivalMode("SurvivalGame", "LoadingSurvivalGame");
    public static readonly BattleMode Squads = new SurvivalMode("SurvivalSquadGame", "LoadingSurvivalSquadGame");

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
        new PlanetMode(BattleModeId.Terra, "Enemies/PlanetEnemy"),
        new PlanetMode(BattleModeId.Biotox, "Enemies/Biotox"),
        new PlanetMode(BattleModeId.Hydron, "Enemies/Hydron"),
        new PlanetMode(BattleModeId.Void, "Enemies/Void"),
        new PlanetMode(BattleModeId.Hellion, "Enemies/Hellion"),
        Guardian,
        Missions,
        ClanBoss,
        WorldBoss,
        new UniverseXMode(),
        new MatchMode("MultiPlayerGame", "LoadingEndLessMulti", 2),
        new MatchMode("4PlayerGame", "Loading4PlayerGame", 4),
        new MatchMode("4PlayerTeamGame", "Loading4PlayerTeamGame", 4) { IsTeam = true },
        Coop,
        Survival,
        Squads,
    ];

    /// <summary>Returns the mode whose battle the scene loads, or null for any other scene.</summary>
    public static BattleMode? FindByLoadingScene(string scene) => Array.Find(All, mode => mode.LoadingScene == scene);
}
