using System.Collections;

namespace Vantorix.Game;

/// <summary>Start screen of a test build. Continues to the game at once.</summary>
public sealed class TestBuildStart : Component
{
    protected override void Start()
    {
        Log.Info("LOADED TEST BUILD");
        LoadNextScene(true);
    }

    public void LoadNextScene(bool skipWarning) => Scenes.Load("LoadStart");

    public IEnumerator LoadNextSceneLater()
    {
        yield return Wait.Seconds(1);
        LoadNextScene(true);
    }

    public void SaveSettings() => SaveData.Save(false);

    public void CopyData() => DebugSetup.CopySaveData();
}
