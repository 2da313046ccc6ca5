namespace Vantorix.Game;

/// <summary>Progress bar for the objects that the battle still has to create. Hidden when there are none.</summary>
public sealed class ProgPoolUI : Component
{
    const string Template = "MG/UI/ProgPoolUI";

    static ProgPoolUI? _instance;

    public MGProgressBar progBar = null!;

    /// <summary>Created on first use; null if there is no canvas.</summary>
    public static ProgPoolUI? instance
    {
        get
        {
            if (!_instance.IsAlive())
                _instance = MainCanvas.instance.IsAlive()
                    ? Templates.Create(Template, parent: MainCanvas.instance.Transform).Get<ProgPoolUI>()
                    : null;
            return _instance;
        }
    }

    public void SetProg(int current, int total)
    {
        float progress = total < 1 ? 1 : (float)current / total;
        progBar.progress = progress;
        bool isShown = progress < 1;
        if (GameObject.ActiveSelf != isShown)
            GameObject.SetActive(isShown);
    }
}
