namespace Vantorix.Game;

/// <summary>The loading screen with a bar. In the start-up scene it waits for the data managers and then opens the first real scene.</summary>
public partial class LoadingController : Component
{
    public const string FillKey = "targetLoad";
    const float Speed = 2;
    const int LevelForHome = 4;

    /// <summary>This is the start-up scene.</summary>
    public bool loadStart;

    public Image imageUi = null!;

    /// <summary>The data managers are ready.</summary>
    public bool loadEnable { get; set; }

    SceneLoad? asyncOperation;

    protected override void Start()
    {
        GAMESTATE.isPvP = false;
        imageUi.Fill = MGEncryptedData.GetFloat(FillKey);
        if (loadStart)
            StartupLanguageLoader.Released.Set(() => loadEnable = true);
    }

    protected override void Update()
    {
        if (!loadEnable)
            return;
        if (asyncOperation == null)
        {
            GAMESTATE.countLoading++;
            asyncOperation = Scenes.LoadAsync(WaitScene.Built(FirstRealScene()));
            asyncOperation.AllowActivation = false;
        }
        imageUi.Fill = Math.Min(1, imageUi.Fill + Speed * Time.UnscaledDelta);
        asyncOperation.AllowActivation = imageUi.Fill >= 1;
    }

    /// <summary>A new player flies at once.</summary>
    internal static string FirstRealScene() =>
        GameContext.Instance.isTutorial ? (GAMESTATE.tutPVPFirst ? "PVPTutorial" : "Level")
        : DecodeData.Get(GAMESTATE.LEVEL) > LevelForHome ? "Home" : "ChoseLevel";
}
