namespace Vantorix.Game;

/// <summary>The loading scenes: which mode each begins, and the flag that makes its loading screen open the right battle.</summary>
static class LoadingModes
{
    const string Screen = "UI/LoadingScreen";

    static readonly (string Scene, GamePlayMode Mode, Action<LoadingController> Flag)[] Rows =
    [
        ("LoadingEndLess", GamePlayMode.Endless, static l => l.endless = true),
        ("LoadingEndLessMulti", GamePlayMode.PVP, static l => l.multi = true),
        ("LoadingEvent", GamePlayMode.Event, static l => l.isEvent = true),
        ("Loading", GamePlayMode.Campaign, static _ => { }),
        ("LoadingGameTournament", GamePlayMode.Tournament, static l => l.tournament = true),
        ("LoadingBoss", GamePlayMode.BossCampaign, static l => l.boss = true),
        ("LoadingHell", GamePlayMode.HellMode, static l => l.isHell = true),
        ("LoadingDailyChallenge", GamePlayMode.DailyChallenge, static l => l.isDailyChallenge = true),
        ("LoadingTerra", GamePlayMode.Terra, static l => l.isTerra = true),
        ("LoadingBiotox", GamePlayMode.Biotox, static l => l.isBiotox = true),
        ("LoadingHydron", GamePlayMode.Hydron, static l => l.isHydron = true),
        ("LoadingVoid", GamePlayMode.Void, static l => l.isVoid = true),
        ("LoadingHellion", GamePlayMode.Hellion, static l => l.isHellion = true),
        ("LoadingMiniBoss", GamePlayMode.MiniBoss, static l => l.miniBoss = true),
        ("LoadingBossRush", GamePlayMode.BossRush, static l => l.isBossRush = true),
        ("LoadingUniverseX", GamePlayMode.UniverseX, static l => l.isUniverseX = true),
        ("LoadingGuardian", GamePlayMode.Guardian, static l => l.isGuardian = true),
    ];

    public static void Register()
    {
        foreach ((string scene, _, Action<LoadingController> flag) in Rows)
        {
            Scenes.Register(scene, () =>
            {
                GameObject screen = Templates.Create(Screen, active: false);
                flag(screen.Get<LoadingController>()!);
                screen.SetActive(true);
            });
        }
    }

    /// <summary>None for a scene that begins no battle.</summary>
    public static GamePlayMode? ModeOf(string scene)
    {
        int row = Array.FindIndex(Rows, r => r.Scene == scene);
        return row < 0 ? null : Rows[row].Mode;
    }
}
