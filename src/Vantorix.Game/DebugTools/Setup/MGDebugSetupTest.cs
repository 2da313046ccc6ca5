using System.Collections;

namespace Vantorix.Game;

/// <summary>A test build's plain start: the developers' panel, and on into the game.</summary>
public sealed class MGDebugSetupTest : Component
{
    protected override void Start()
    {
        Log.Info("LOADED TEST BUILD");
        LoadNextScene(true);
    }

    public void LoadNextScene(bool skipWarning) => Scenes.Load("LoadStart");

    public IEnumerator CorDelayNextScene()
    {
        yield return Wait.Seconds(1);
        LoadNextScene(true);
    }

    public void OnSave() => MGEncryptedData.Save(false);

    public void CopyData() => MGDebugSetup.CopyStore();
}
