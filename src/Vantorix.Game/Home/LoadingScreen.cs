using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The loading screen with a progress bar. Before a battle, it shows a tip and loads the battle of <see cref="Mode"/>.
/// At start-up, it waits for the <see cref="StartupLoader"/> and then opens the first real scene.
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

    bool isLoading;
    float loadingSeconds;

    /// <summary>The fill at the beginning. At start-up, the bar continues from the previous scene.</summary>
    float initialFill;

    /// <summary>Seconds until the bar is half full.</summary>
    float secondsToHalfFill = 3;

    /// <summary>Seconds before the next scene may appear.</summary>
    float minLoadSeconds = 5;

    protected override void Start()
    {
        if (IsStartUp)
        {
            initialFill = SaveData.GetFloat(StartFillKey);
            ProgressBar.Fill = initialFill;
            StartupLoader.Released.SetOnlyListener(() => BeginLoading(GetFirstScene(), minSeconds: 5, halfSeconds: 3));
        }
        else
        {
            ShowTipOrBoss();
            BeginLoading(Mode.Scene, minSeconds: 3, halfSeconds: 2);
        }
    }

    void BeginLoading(string sceneName, float minSeconds, float halfSeconds)
    {
        isLoading = true;
        StartRoutine(LoadScene(sceneName, minSeconds, halfSeconds));
    }

    protected override void Update()
    {
        if (!isLoading)
            return;
        loadingSeconds += Time.Delta;
        ProgressBar.Fill = CalculateFill();
    }

    float CalculateFill()
    {
        const float Half = 0.5f;
        if (loadingSeconds <= secondsToHalfFill)
            return initialFill + Half * loadingSeconds / secondsToHalfFill;
        float secondsLeft = minLoadSeconds - secondsToHalfFill;
        if (secondsLeft <= 0)
            return 1;
        // The second half takes only half of the time that is left. The full bar is visible until the scene appears.
        float secondsForSecondHalf = Half * secondsLeft;
        return Math.Min(1, initialFill + Half + Half * (loadingSeconds - secondsToHalfFill) / secondsForSecondHalf);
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
            return GameRelease.ShouldStartWithPvpTutorial ? "FirstMatchIntro" : "Campaign";
        return ProtectedData.Get(SaveKeys.CampaignLevel) > LastLevelStartingOnMap ? "Home" : "CampaignMap";
    }
}
