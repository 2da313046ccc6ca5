using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The loading screen with a progress bar. At start-up it waits for the data managers and opens the first real scene.
/// Before a battle it shows a tip and loads the battle of <see cref="mode"/>.
/// </summary>
public partial class LoadingController : Component
{
    public const string FillKey = "targetLoad";
    const int LevelForHome = 4;

    /// <summary>Whether this is the start-up scene.</summary>
    public bool loadStart;

    public Image imageUi = null!;

    /// <summary>Whether the data managers are ready.</summary>
    public bool loadEnable { get; set; }

    /// <summary>
    /// Seconds until the bar is half full, and until it is full. Both are 0 for the first load of a run, so that nobody
    /// has to wait.
    /// </summary>
    float timeFakeLoad = 3;
    float timeLoadMin = 5;

    bool homeLoaded;
    float dumpProgress,
        timeLoad;

    protected override void Start()
    {
        if (loadStart)
        {
            dumpProgress = MGEncryptedData.GetFloat(FillKey);
            imageUi.Fill = dumpProgress;
            StartupLanguageLoader.Released.Set(() => loadEnable = true);
            return;
        }
        SetInfoTip();
        loadEnable = true;
        StartRoutine(LoadScene(mode.Scene, 3, 2));
    }

    protected override void Update()
    {
        if (!loadEnable)
            return;
        if (loadStart && !homeLoaded)
        {
            homeLoaded = true;
            StartRoutine(LoadScene(FirstRealScene(), 5, 3));
        }
        timeLoad += Time.Delta;
        float rest = timeLoadMin - timeFakeLoad;
        imageUi.Fill =
            timeLoad <= timeFakeLoad ? dumpProgress + timeLoad / (2 * timeFakeLoad)
            : rest <= 0 ? 1
            : Math.Min(1, dumpProgress + 0.5f + (timeLoad - timeFakeLoad) / rest);
    }

    IEnumerator LoadScene(string sceneName, float least, float fake)
    {
        bool isFirst = GAMESTATE.countLoading == 0;
        timeFakeLoad = isFirst ? 0 : Rng.Range(fake - 0.5f, fake + 0.5f);
        timeLoadMin = isFirst ? 0 : Rng.Range(least - 0.5f, least + 0.5f);
        GAMESTATE.countLoading++;
        yield return null;
        // Collect the garbage of the menus here, where a pause is not visible. A battle would stutter.
        if (!isFirst)
            GC.Collect();
        else if (sceneName == "Home")
            yield return HomeEntries.WarmUp();
        SceneLoad load = Scenes.LoadAsync(sceneName);
        load.AllowActivation = false;
        while (!load.IsDone)
        {
            load.AllowActivation = timeLoad >= timeLoadMin && load.Progress >= 0.9f;
            yield return null;
        }
    }

    /// <summary>Returns the first scene after start-up. New players start directly in a battle.</summary>
    internal static string FirstRealScene() =>
        GameContext.Instance.isTutorial ? (GAMESTATE.tutPVPFirst ? "PVPTutorial" : "Level")
        : DecodeData.Get(GAMESTATE.LEVEL) > LevelForHome ? "Home"
        : "ChoseLevel";
}
