using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The loading screen with a progress bar. At start-up it waits for the data managers and opens the first real scene.
/// Before a battle it shows a tip and loads the battle of <see cref="Mode"/>.
/// </summary>
public partial class LoadingScreen : Component
{
    public const string StartFillKey = "targetLoad";
    const int LastLevelStartingOnMap = 4;

    /// <summary>Whether this is the start-up scene.</summary>
    public bool IsStartUp;

    /// <summary>The mode whose battle is loaded. The start-up scene ignores it.</summary>
    public BattleMode Mode = BattleMode.Campaign;

    public Image ProgressBar = null!;

    /// <summary>Whether the data managers are ready.</summary>
    public bool IsReadyToLoad { get; set; }

    /// <summary>Seconds until the bar is half full.</summary>
    float secondsToHalfFill = 3;

    /// <summary>Seconds before the next scene may appear.</summary>
    float minLoadSeconds = 5;

    bool isLoadingFirstScene;
    float initialFill;
    float loadingSeconds;

    protected override void Start()
    {
        if (IsStartUp)
        {
            initialFill = SaveData.GetFloat(StartFillKey);
            ProgressBar.Fill = initialFill;
            StartupLoader.Released.SetOnlyListener(() => IsReadyToLoad = true);
            return;
        }
        ShowTipOrBoss();
        IsReadyToLoad = true;
        StartRoutine(LoadScene(Mode.Scene, minSeconds: 3, halfSeconds: 2));
    }

    protected override void Update()
    {
        if (!IsReadyToLoad)
            return;
        if (IsStartUp && !isLoadingFirstScene)
        {
            isLoadingFirstScene = true;
            StartRoutine(LoadScene(GetFirstScene(), minSeconds: 5, halfSeconds: 3));
        }
        loadingSeconds += Time.Delta;
        ProgressBar.Fill = CalculateFill();
    }

    float CalculateFill()
    {
        if (loadingSeconds <= secondsToHalfFill)
            return initialFill + loadingSeconds / (2 * secondsToHalfFill);
        float secondsForSecondHalf = minLoadSeconds - secondsToHalfFill;
        if (secondsForSecondHalf <= 0)
            return 1;
        return Math.Min(1, initialFill + 0.5f + (loadingSeconds - secondsToHalfFill) / secondsForSecondHalf);
    }

    /// <summary>
    /// Loads a scene while the progress bar fills. Both times vary by half a second. The first load of a run has no
    /// minimum time, so that nobody has to wait.
    /// </summary>
    /// <param name="minSeconds">Seconds before the scene may appear.</param>
    /// <param name="halfSeconds">Seconds until the bar is half full.</param>
    IEnumerator LoadScene(string sceneName, float minSeconds, float halfSeconds)
    {
        bool isFirst = SessionNotices.LoadingScreenCount == 0;
        secondsToHalfFill = isFirst ? 0 : GameRandom.Range(halfSeconds - 0.5f, halfSeconds + 0.5f);
        minLoadSeconds = isFirst ? 0 : GameRandom.Range(minSeconds - 0.5f, minSeconds + 0.5f);
        SessionNotices.LoadingScreenCount++;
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
            load.AllowActivation = loadingSeconds >= minLoadSeconds && load.Progress >= 0.9f;
            yield return null;
        }
    }

    /// <summary>Returns the first scene after start-up. New players start directly in a battle.</summary>
    internal static string GetFirstScene()
    {
        if (GameContext.Instance.IsTutorial)
            return GameRelease.ShouldStartWithPvpTutorial ? "PVPTutorial" : "Level";
        return ProtectedData.Get(SaveKeys.CampaignLevel) > LastLevelStartingOnMap ? "Home" : "ChoseLevel";
    }
}
