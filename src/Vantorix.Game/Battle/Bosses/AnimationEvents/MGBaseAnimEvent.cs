namespace Vantorix.Game;

/// <summary>Receives animation events that act on objects below it, which are addressed by path.</summary>
public class MGBaseAnimEvent : Component
{
    public Transform? root;

    readonly Dictionary<string, GameObject?> found = [];

    public GameObject? GetObject(string path, Transform? from = null)
    {
        if (!found.TryGetValue(path, out GameObject? thing) || !thing.IsAlive())
            found[path] = thing = (from ?? root ?? Transform).Find(path)?.GameObject;
        return thing;
    }

    /// <summary>Calls a method, given as "path|Method", on the object's first component that has it.</summary>
    public void OnInvoke(string path_method)
    {
        int bar = path_method.IndexOf('|');
        if (bar < 0 || GetObject(path_method[..bar]) is not { } thing)
            return;
        foreach (Component component in thing.GetAll<Component>())
        {
            if (component.Call(path_method[(bar + 1)..]))
                return;
        }
    }

    public void OnEnableObject(string objPath) => GetObject(objPath)?.SetActive(true);

    public void OnDisableObject(string objPath) => GetObject(objPath)?.SetActive(false);
}
