namespace Vantorix.Game;

/// <summary>An intermediate scene that makes it possible to reload the current one.</summary>
public sealed class SceneReloader : Component
{
    const string RelayScene = "SceneReloader";

    public static string NextScene { get; private set; } = "Home";

    /// <summary>Seconds before the next scene begins to load.</summary>
    public static float DelaySeconds;

    public static void LoadThroughRelay(string scene)
    {
        NextScene = scene;
        Scenes.Load(RelayScene);
    }

    public static void ReloadCurrentScene() => LoadThroughRelay(Scenes.ActiveName);

    protected override void Start()
    {
        if (DelaySeconds <= 0)
            Scenes.Load(NextScene);
        else
            CallLater(static () => Scenes.Load(NextScene), DelaySeconds);
    }
}
