using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The loading screen with a progress bar. At start-up it waits for the data managers and opens the first real scene.
/// Before a battle it shows a tip and loads the battle of <see cref="mode"/>.
/// </summary>
public partial class LoadingController : Component
{
    public const string FillKey = "targetLoad";
    const int LastLevelWithoutHome = 4;

    /// <summary>Whether this is the start-up scene.</summary>
    public bool loadStart;

    public Image imageUi = null!;

    /// <summary>Whether the data managers are ready.</summary>
    public bool loadEnable { get; set; }

    /// <summary>
    /// Seconds until the bar is half full, and before the next scene may appear. Both are 0 for the first load of a
    /// run, so that nobody has to wait.
    /// </summary>
    float timeFakeLoad = 3;
    float timeLoadMin = 5;

    bool homeLoaded;
    float dumpProgress;
    float timeLoad;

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
        StartRoutine(LoadScene(mode.Scene, minSeconds: 3, halfSeconds: 2));
    }

    protected override void Update()
    {
        if (!loadEnable)
            return;
        if (loadStart && !homeLoaded)
        {
            homeLoaded = true;
            StartRoutine(LoadScene(FirstRealScene(), minSeconds: 5, halfSeconds: 3));
        }
        timeLoad += Time.Delta;
        float secondHalf = timeLoadMin - timeFakeLoad;
        if (timeLoad <= timeFakeLoad)
            imageUi.Fill = dumpProgress + timeLoad / (2 * timeFakeLoad);
        else if (secondHalf <= 0)
            imageUi.Fill = 1;
        else
            imageUi.Fill = Math.Min(1, dumpProgress + 0.5f + (timeLoad - timeFakeLoad) / secondHalf);
    }

    /// <summary>Loads a scene while the progress bar fills. Both times vary by half a second.</summary>
    /// <param name="minSeconds">Seconds before the scene may appear.</param>
    /// <param name="halfSeconds">Seconds until the bar is half full.</param>
    IEnumerator LoadScene(string sceneName, float minSeconds, float halfSeconds)
    {
        bool isFirst = GAMESTATE.countLoading == 0;
        timeFakeLoad = isFirst ? 0 : Rng.Range(halfSeconds - 0.5f, halfSeconds + 0.5f);
        timeLoadMin = isFirst ? 0 : Rng.Range(minSeconds - 0.5f, minSeconds + 0.5f);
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
    internal static string FirstRealScene()
    {
        if (GameContext.Instance.isTutorial)
            return GAMESTATE.tutPVPFirst ? "PVPTutorial" : "Level";
        return DecodeData.Get(SaveKeys.LEVEL) > LastLevelWithoutHome ? "Home" : "ChoseLevel";
    }
}
