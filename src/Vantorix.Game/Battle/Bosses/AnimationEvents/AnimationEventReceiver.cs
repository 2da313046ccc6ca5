namespace Vantorix.Game;

/// <summary>
/// Receives the events of animation clips, which call its methods by name. They act on objects below it, given by their
/// paths.
/// </summary>
public class AnimationEventReceiver : Component
{
    /// <summary>The object at which the paths begin; this one if unset.</summary>
    public Transform? Root;

    readonly Dictionary<string, GameObject?> objectsByPath = [];

    /// <summary>Returns the object at a path, or null. Lookups are cached.</summary>
    /// <param name="from">Where the path begins, if this is not the root.</param>
    public GameObject? ObjectAt(string path, Transform? from = null)
    {
        if (!objectsByPath.TryGetValue(path, out GameObject? target) || !target.Exists())
            objectsByPath[path] = target = (from ?? Root ?? Transform).Find(path)?.GameObject;
        return target;
    }

    /// <summary>Calls a method, given as "path|Method", on the object's first component that has it.</summary>
    public void OnInvoke(string pathAndMethod)
    {
        int separator = pathAndMethod.IndexOf('|');
        if (separator < 0 || ObjectAt(pathAndMethod[..separator]) is not { } target)
            return;
        string method = pathAndMethod[(separator + 1)..];
        foreach (Component component in target.GetAll<Component>())
        {
            if (component.Call(method))
                return;
        }
    }

    public void OnEnableObject(string path) => ObjectAt(path)?.SetActive(true);

    public void OnDisableObject(string path) => ObjectAt(path)?.SetActive(false);
}
