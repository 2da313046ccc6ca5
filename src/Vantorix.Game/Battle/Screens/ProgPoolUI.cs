namespace Vantorix.Game;

/// <summary>How far the battle has readied its things. It is seen only while there is something to wait for.</summary>
public sealed class ProgPoolUI : Component
{
    const string Template = "MG/UI/ProgPoolUI";

    static ProgPoolUI? _instance;

    public MGProgressBar progBar = null!;

    /// <summary>Made on first use; none without a screen to put it on.</summary>
    public static ProgPoolUI? instance
    {
        get
        {
            if (!_instance.IsAlive())
                _instance = MainCanvas.instance.IsAlive() ? Templates.Create(Template, parent: MainCanvas.instance.Transform).Get<ProgPoolUI>() : null;
            return _instance;
        }
    }

    public void SetProg(int current, int total)
    {
        float done = total < 1 ? 1 : (float)current / total;
        progBar.progress = done;
        if (GameObject.ActiveSelf != done < 1)
            GameObject.SetActive(done < 1);
    }
}
