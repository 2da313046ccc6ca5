namespace Vantorix.Game;

/// <summary>Progress bar for the objects that the battle still has to create. Hidden when there are none.</summary>
public sealed class PoolProgressBar : Component
{
    const string Template = "Battle/ProgPoolUI";

    static PoolProgressBar? instance;

    public ProgressBar Bar = null!;

    /// <summary>Created on first use; null if there is no canvas.</summary>
    public static PoolProgressBar? Instance
    {
        get
        {
            if (!instance.IsAlive())
                instance = Create();
            return instance;
        }
    }

    static PoolProgressBar? Create() =>
        MainCanvas.Instance.IsAlive()
            ? Templates.Create(Template, parent: MainCanvas.Instance.Transform).Get<PoolProgressBar>()
            : null;

    public void ShowProgress(int current, int total)
    {
        float progress = total < 1 ? 1 : (float)current / total;
        Bar.Progress = progress;
        bool isShown = progress < 1;
        if (GameObject.IsActiveItself != isShown)
            GameObject.SetActive(isShown);
    }
}
