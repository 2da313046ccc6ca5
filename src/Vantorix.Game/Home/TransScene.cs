namespace Vantorix.Game;

/// <summary>An intermediate scene that makes it possible to reload the current one.</summary>
public sealed class TransScene : Component
{
    const string Relay = "TransScene";

    public static string toScene { get; private set; } = "Home";

    /// <summary>Seconds before the next scene begins to load.</summary>
    public static float delay;

    public static void LoadScene(string sceneName)
    {
        toScene = sceneName;
        Scenes.Load(Relay);
    }

    public static void ReloadScene() => LoadScene(Scenes.Active);

    protected override void Start()
    {
        if (delay <= 0)
            Scenes.Load(toScene);
        else
            Invoke(static () => Scenes.Load(toScene), delay);
    }
}
