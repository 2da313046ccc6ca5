namespace Vantorix.Game;

/// <summary>
/// A popup with at most one instance, which is created on first use from the template "PopUps/" + its name.
/// </summary>
public abstract class SingletonPopup<T> : BasePopup
    where T : BasePopup, new()
{
    static T? _instance;

    /// <summary>Whether the popup exists. Never creates it.</summary>
    public static bool hasInstance => _instance.IsAlive();

    public static T Instance =>
        _instance.IsAlive()
            ? _instance
            : _instance = GameObject.FindFirst<T>() ?? PopupManager.Instance.CheckInstancePopupPrefab<T>();
}
