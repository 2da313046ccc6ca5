namespace Vantorix.Game;

/// <summary>A popup of which there is one at most. Asking for it makes it from the template "PopUps/" + its name.</summary>
public abstract class SingletonPopup<T> : BasePopup where T : BasePopup, new()
{
    static T? _instance;

    /// <summary>Never makes one.</summary>
    public static bool hasInstance => _instance.IsAlive();

    public static T Instance =>
        _instance.IsAlive() ? _instance : _instance = GameObject.FindFirst<T>() ?? PopupManager.Instance.CheckInstancePopupPrefab<T>();
}
