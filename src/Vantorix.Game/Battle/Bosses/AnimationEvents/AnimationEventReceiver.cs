using System.Diagnostics.CodeAnalysis;

namespace Vantorix.Game;

/// <summary>
/// Receives the events of animation clips, which call its methods by name. It sits on the same object as the animator.
/// Values in an argument are separated by "|", and paths lead to objects below the root. Missing targets and malformed
/// arguments are ignored.
/// </summary>
public class AnimationEventReceiver : Component, IAnimationEventCheck
{
    /// <summary>The object at which the paths begin; this one if unset.</summary>
    public Transform? Root;

    readonly Dictionary<string, GameObject?> objectsByPath = [];
    readonly Dictionary<(Type, string), Component?> componentsByPath = [];

    /// <summary>Calls a method, given as "path|Method", on the object's first component that has it.</summary>
    public void OnInvoke(string pathAndMethod)
    {
        if (!SplitArgument(pathAndMethod, out string path, out string method) || FindObject(path) is not { } target)
            return;
        foreach (Component component in target.GetAll<Component>())
        {
            if (component.Call(method))
                return;
        }
    }

    public virtual string? FindMistake(AnimationEvent animationEvent)
    {
        if (animationEvent.Method != nameof(OnInvoke))
            return null;
        if (!SplitArgument(animationEvent.Argument ?? "", out string path, out string method))
            return $"{nameof(OnInvoke)} needs a path and a method, separated by \"|\"";
        if (FindObject(path) is not { } target)
            return $"there is no object {path}";
        return target.GetAll<Component>().Any(component => NamedCalls.Exists(component.GetType(), method))
            ? null
            : $"no component of {path} has the method {method}";
    }

    public void OnEnableObject(string path) => FindObject(path)?.SetActive(true);

    public void OnDisableObject(string path) => FindObject(path)?.SetActive(false);

    /// <summary>Returns the object at the path, or null. Lookups are cached.</summary>
    public GameObject? FindObject(string path)
    {
        if (!objectsByPath.TryGetValue(path, out GameObject? target) || !target.Exists())
            objectsByPath[path] = target = (Root ?? Transform).Find(path)?.GameObject;
        return target;
    }

    /// <summary>Returns the component at the path, or null. Lookups are cached.</summary>
    public T? FindComponent<T>(string path)
        where T : Component
    {
        bool isKnown = componentsByPath.TryGetValue((typeof(T), path), out Component? component);
        bool isDestroyed = component != null && !component.Exists();
        if (!isKnown || isDestroyed)
            componentsByPath[(typeof(T), path)] = component = FindObject(path)?.Get<T>();
        return component as T;
    }

    /// <summary>
    /// Reads "path|word", where the path leads to a component. Returns false if there is no word or no such component.
    /// </summary>
    public bool TryReadTarget<T>(string argument, [NotNullWhen(true)] out T? target, out string word)
        where T : Component
    {
        bool hasWord = SplitArgument(argument, out string path, out word);
        target = hasWord ? FindComponent<T>(path) : null;
        return target != null;
    }

    /// <summary>Splits an argument into its first two words. Returns false if there is only one.</summary>
    public static bool SplitArgument(string text, out string path, out string word)
    {
        string[] words = text.Split('|');
        bool hasSeparator = words.Length > 1;
        path = words[0];
        word = hasSeparator ? words[1] : "";
        return hasSeparator;
    }
}
