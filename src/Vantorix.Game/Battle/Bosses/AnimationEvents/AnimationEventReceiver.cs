namespace Vantorix.Game;

/// <summary>Receives animation events that act on objects below it, which are addressed by path.</summary>
public class AnimationEventReceiver : Component
{
    public Transform? Root;

    readonly Dictionary<string, GameObject?> objectsByPath = [];

    public GameObject? ObjectAt(string path, Transform? from = null)
    {
        if (!objectsByPath.TryGetValue(path, out GameObject? target) || !target.IsAlive())
            objectsByPath[path] = target = (from ?? Root ?? Transform).Find(path)?.GameObject;
        return target;
    }

    /// <summary>Calls a method, given as "path|Method", on the object's first component that has it.</summary>
    public void OnInvoke(string path_method)
    {
        int separator = path_method.IndexOf('|');
        if (separator < 0 || ObjectAt(path_method[..separator]) is not { } target)
            return;
        string method = path_method[(separator + 1)..];
        foreach (Component component in target.GetAll<Component>())
        {
            if (component.Call(method))
                return;
        }
    }

    public void OnEnableObject(string objPath) => ObjectAt(objPath)?.SetActive(true);

    public void OnDisableObject(string objPath) => ObjectAt(objPath)?.SetActive(false);
}
