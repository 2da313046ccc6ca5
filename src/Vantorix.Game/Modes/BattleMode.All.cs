namespace Vantorix.Game;

public partial class BattleMode
{
    /// <summary>A field without a battle.</summary>
    public static readonly BattleMode None = new(GamePlayMode.Campaign);

    public static readonly BattleMode Campaign = new CampaignMode();

    /// <summary>A new mode is a class and a line here.</summary>
    public static readonly BattleMode[] All =
    [
        Campaign, new EndlessMode(), new BossCampaignMode(), new MiniBossMode(), new BossRushMode(), new EventMode(), new TournamentMode(),
        new HellMode(), new DailyChallengeMode(), new PlanetMode(GamePlayMode.Terra), new PlanetMode(GamePlayMode.Biotox),
        new PlanetMode(GamePlayMode.Hydron), new PlanetMode(GamePlayMode.Void), new PlanetMode(GamePlayMode.Hellion),
        new(GamePlayMode.UniverseX, "UniverseX", "LoadingUniverseX"), new GuardianMode(),
        new MatchMode("MultiPlayerGame", "LoadingEndLessMulti", 2),
    ];

    public static BattleMode? Behind(string loading) => Array.Find(All, mode => mode.Loading == loading);
}
