namespace Vantorix.Game;

/// <summary>Services that every scene needs. They start once the player's data is open.</summary>
static class GameServices
{
    /// <summary>Some services only have to be created, which asking for their <c>Instance</c> does.</summary>
    static readonly Action[] StartSteps =
    [
        static () => _ = TimerManager.Instance,
        static () => _ = SoundManager.Instance,
        static () => Text.Translate = static key => Localize(key),
        static () => LocalizationManager.Instance.LanguageChanged += Text.Retranslate,
        static () => SingletonObjects.CreatePersistent<BackKey>("BackKey"),
        static () => SingletonObjects.CreatePersistent<ContinueKey>("GoOnKey"),
        static () => Templates.Create("UI/Tooltip").KeepAcrossScenes(),
        static () => SingletonObjects.CreatePersistent<PlayerSession>("GAMESTATE"),
        static () => SessionRunner.EnsureInstance(),
        PossessionsDigest.ReadLast,
        SessionStart.PrepareProgress,
        PossessionsDigest.KeepLast,
        static () => _ = ServerPing.Instance,
    ];

    /// <summary>Starts all services. A damaged value may stop one of them, but never the game.</summary>
    public static void Start()
    {
        foreach (Action step in StartSteps)
            SafeCall.Run(step);
    }
}
