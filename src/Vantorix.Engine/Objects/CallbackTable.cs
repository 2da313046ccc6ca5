/*
 * Uses reflection to find out which of Component's virtual callbacks a class overrides. The
 * Component constructor passes its runtime type to For, which builds a table on the first request
 * and then returns the same one from a static dictionary. Building runs Overrides on the callback
 * names and keeps the answers in read-only fields. GameObject, for example, checks Spawned before
 * it calls OnSpawned.
 */
using System.Reflection;

namespace Vantorix.Engine;

/// <summary>
/// The callbacks that a component type overrides. Determined once per type, so that the others are never called.
/// </summary>
sealed class CallbackTable
{
    static readonly Dictionary<Type, CallbackTable> Tables = [];

    public readonly Type Type;

    /// <summary>See <see cref="PriorityAttribute"/>.</summary>
    public readonly int Priority;

    // Whether the type overrides each callback. "Pointer" stands for all of the pointer's events.
    public readonly bool Start;
    public readonly bool PhysicsStep;
    public readonly bool Update;
    public readonly bool LateUpdate;
    public readonly bool EndOfFrame;
    public readonly bool ContactBegin;
    public readonly bool ContactStay;
    public readonly bool ContactEnd;
    public readonly bool Pointer;
    public readonly bool BackgroundChanged;
    public readonly bool Quit;
    public readonly bool Spawned;
    public readonly bool Despawned;

    CallbackTable(Type type)
    {
        Type = type;
        // The lookup includes base classes, so a class without its own attribute inherits the
        // priority of the nearest one that has it.
        Priority = type.GetCustomAttribute<PriorityAttribute>()?.Value ?? 0;
        Start = Overrides(nameof(Component.Start));
        PhysicsStep = Overrides(nameof(Component.PhysicsStep));
        Update = Overrides(nameof(Component.Update));
        LateUpdate = Overrides(nameof(Component.LateUpdate));
        EndOfFrame = Overrides(nameof(Component.EndOfFrame));
        ContactBegin = Overrides(nameof(Component.OnContactBegin));
        ContactStay = Overrides(nameof(Component.OnContactStay));
        ContactEnd = Overrides(nameof(Component.OnContactEnd));
        // Overriding OnPointerClick alone sets this flag, so it does not tell which of the five
        // events is handled.
        Pointer =
            Overrides(nameof(Component.OnPointerEnter))
            || Overrides(nameof(Component.OnPointerExit))
            || Overrides(nameof(Component.OnPointerDown))
            || Overrides(nameof(Component.OnPointerUp))
            || Overrides(nameof(Component.OnPointerClick));
        BackgroundChanged = Overrides(nameof(Component.OnBackgroundChanged));
        Quit = Overrides(nameof(Component.OnQuit));
        Spawned = Overrides(nameof(Component.OnSpawned));
        Despawned = Overrides(nameof(Component.OnDespawned));
    }

    /// <summary>Whether the type or one of its base types overrides this callback.</summary>
    bool Overrides(string callback)
    {
        // The callbacks are protected internal, so NonPublic is needed to see them.
        const BindingFlags DeclaredMethods =
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Stops before Component, whose own empty methods would pass the test below and set every
        // flag. For B : A : Component, it examines B, then A.
        for (Type? type = Type; type != null && type != typeof(Component); type = type.BaseType)
        {
            foreach (MemberInfo member in type.GetMember(callback, MemberTypes.Method, DeclaredMethods))
            {
                // A new overload such as Update(int), or a method that hides the callback, is its
                // own base definition and does not count.
                bool isOverride = ((MethodInfo)member).GetBaseDefinition().DeclaringType == typeof(Component);
                if (isOverride)
                    return true;
            }
        }
        return false;
    }

    public static CallbackTable For(Type type)
    {
        if (Tables.TryGetValue(type, out CallbackTable? cached))
            return cached;
        CallbackTable table = new(type);
        Tables[type] = table;
        return table;
    }
}

/// <summary>Lower priorities start and update earlier; 0 is the default.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PriorityAttribute(int value) : Attribute
{
    public int Value { get; } = value;
}
