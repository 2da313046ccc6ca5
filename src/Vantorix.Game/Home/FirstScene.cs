namespace Vantorix.Game;

/// <summary>The first screen of the game. Its loading bar starts to fill, then the start-up scene loads.</summary>
public class FirstScene : Component
{
    const float LoadDelay = 0.5f;
    const float Speed = 0.5f;
    const string NextScene = "LoadStart";

    public Image bar = null!;
    float targetLoad;

    protected override void Start()
    {
        targetLoad = Rng.Range(1, 3) / 10f;
        bar.Fill = 0;
        Invoke(LoadNextScene, LoadDelay);
    }

    protected override void Update()
    {
        bar.Fill = Math.Min(targetLoad, bar.Fill + Speed * Time.Delta);
        MGEncryptedData.SetFloat(LoadingController.FillKey, bar.Fill, save: false);
    }

    static void LoadNextScene() => Scenes.Load(NextScene);
}
