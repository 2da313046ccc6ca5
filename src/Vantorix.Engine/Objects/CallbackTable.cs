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
    public readonly bool AppPause;
    public readonly bool AppQuit;
    public readonly bool Spawned;
    public readonly bool Despawned;

    CallbackTable(Type type)
    {
        Type = type;
        Priority = type.GetCustomAttribute<PriorityAttribute>()?.Value ?? 0;
        Start = Has(nameof(Component.Start));
        PhysicsStep = Has(nameof(Component.PhysicsStep));
        Update = Has(nameof(Component.Update));
        LateUpdate = Has(nameof(Component.LateUpdate));
        EndOfFrame = Has(nameof(Component.EndOfFrame));
        ContactBegin = Has(nameof(Component.OnContactBegin));
        ContactStay = Has(nameof(Component.OnContactStay));
        ContactEnd = Has(nameof(Component.OnContactEnd));
        Pointer =
            Has(nameof(Component.OnPointerEnter))
            || Has(nameof(Component.OnPointerExit))
            || Has(nameof(Component.OnPointerDown))
            || Has(nameof(Component.OnPointerUp))
            || Has(nameof(Component.OnPointerClick));
        AppPause = Has(nameof(Component.OnAppPause));
        AppQuit = Has(nameof(Component.OnAppQuit));
        Spawned = Has(nameof(Component.OnSpawned));
        Despawned = Has(nameof(Component.OnDespawned));
    }

    /// <summary>Whether the type or one of its base types overrides this callback.</summary>
    bool Has(string callback)
    {
        const BindingFlags DeclaredMethods =
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (Type? type = Type; type != null && type != typeof(Component); type = type.BaseType)
        {
            foreach (MemberInfo member in type.GetMember(callback, MemberTypes.Method, DeclaredMethods))
            {
                bool isOverride = ((MethodInfo)member).GetBaseDefinition().DeclaringType == typeof(Component);
                if (isOverride)
                    return true;
            }
        }
        return false;
    }

    public static CallbackTable For(Type type)
    {
        if (Tables.TryGetValue(type, out CallbackTable? known))
            return known;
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
