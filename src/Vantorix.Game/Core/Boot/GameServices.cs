namespace Vantorix.Game;

/// <summary>What must be there whichever scene the game starts in, once the player's data are open.</summary>
static class GameServices
{
    static readonly Action[] Steps =
    [
        static () => _ = TimerManager.Inst,
        static () => _ = SoundManager.Instance,
        static () => Text.Translate = static key => Say(key),
        static () => LocalizationManager.Instance.OnLanguageSettingChangeEvent += Text.Retranslate,
        static () => SingletonObjects.MakePersistent<BackKey>("BackKey"),
        static () => SingletonObjects.MakePersistent<GoOnKey>("GoOnKey"),
        static () => Templates.Create("UI/Tooltip").Persist(),
        static () => SingletonObjects.MakePersistent<GAMESTATE>("GAMESTATE"),
        static () => ItemManager.InitInstance(),
        ItemManager.BeginRun,
        static () => _ = GameRequests.Instance,
    ];

    /// <summary>One damaged value may cost a service its start, but never the player the game.</summary>
    public static void Start()
    {
        foreach (Action step in Steps)
            Guard.Run(step);
    }
}
