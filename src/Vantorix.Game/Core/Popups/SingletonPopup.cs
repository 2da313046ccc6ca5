namespace Vantorix.Game;

/// <summary>
/// A popup with at most one instance, which is created on first use from the template "Popups/" + its name.
/// </summary>
public abstract class SingletonPopup<T> : BasePopup
    where T : BasePopup, new()
{
    static T? existingInstance;

    /// <summary>Whether the popup exists. Never creates it.</summary>
    public static bool HasInstance => existingInstance.Exists();

    public static T Instance =>
        existingInstance.Exists()
            ? existingInstance
            : existingInstance = GameObject.FindFirst<T>() ?? PopupManager.Instance.CreateFromTemplate<T>();
}
