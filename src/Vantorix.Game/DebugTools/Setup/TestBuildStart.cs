namespace Vantorix.Game;

/// <summary>Start screen of a test build. Continues to the game at once.</summary>
public sealed class TestBuildStart : Component
{
    protected override void Start()
    {
        Log.Info("LOADED TEST BUILD");
        Scenes.Load("Startup");
    }
}
