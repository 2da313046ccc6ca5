namespace Vantorix.Game;

/// <summary>What must be there whichever scene the game starts in, once the player's data are open.</summary>
static class GameServices
{
    public static void Start()
    {
        _ = TimerManager.Inst;
        _ = SoundManager.Instance;
        Text.Translate = static key => LocalizationManager.Instance.GetLocalizedValue(key);
        LocalizationManager.Instance.OnLanguageSettingChangeEvent += Text.Retranslate;
        SingletonObjects.MakePersistent<BackKey>("BackKey");
        SingletonObjects.MakePersistent<GAMESTATE>("GAMESTATE");
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        _ = QuesselRequestBehaviour.Instance;
    }
}
