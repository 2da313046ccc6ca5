namespace Vantorix.Game;

/// <summary>The first screen of the game. Its loading bar starts to fill, then the start-up scene loads.</summary>
public class FirstScene : Component
{
    const float LoadDelaySeconds = 0.5f;
    const float FillSpeed = 0.5f;
    const string NextScene = "Startup";

    public Image ProgressBar = null!;

    /// <summary>Where the bar stops. The next scene continues from there.</summary>
    float targetFill;

    protected override void Start()
    {
        targetFill = GameRandom.Range(1, 3) / 10f;
        ProgressBar.Fill = 0;
        CallLater(LoadNextScene, LoadDelaySeconds);
    }

    protected override void Update()
    {
        ProgressBar.Fill = Math.Min(targetFill, ProgressBar.Fill + FillSpeed * Time.Delta);
        SaveData.SetFloat(LoadingScreen.StartFillKey, ProgressBar.Fill, save: false);
    }

    static void LoadNextScene() => Scenes.Load(NextScene);
}
