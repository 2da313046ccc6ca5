using System.Reflection;

namespace Vantorix.Engine;

/// <summary>
/// The callbacks that a component type overrides. Determined once per type, so that the others are never called.
/// </summary>
sealed class CallbackTable
{
    static readonly Dictionary<Type, CallbackTable> Tables = [];

    public readonly Type Type;
    public readonly int Priority;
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
        Start = Has("Start");
        PhysicsStep = Has("PhysicsStep");
        Update = Has("Update");
        LateUpdate = Has("LateUpdate");
        EndOfFrame = Has("EndOfFrame");
        ContactBegin = Has("OnContactBegin");
        ContactStay = Has("OnContactStay");
        ContactEnd = Has("OnContactEnd");
        Pointer =
            Has("OnPointerEnter")
            || Has("OnPointerExit")
            || Has("OnPointerDown")
            || Has("OnPointerUp")
            || Has("OnPointerClick");
        AppPause = Has("OnAppPause");
        AppQuit = Has("OnAppQuit");
        Spawned = Has("OnSpawned");
        Despawned = Has("OnDespawned");
    }

    bool Has(string callback)
    {
        const BindingFlags DeclaredMethods =
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (Type? type = Type; type != null && type != typeof(Component); type = type.BaseType)
        {
            foreach (MemberInfo member in type.GetMember(callback, MemberTypes.Method, DeclaredMethods))
            {
                if (((MethodInfo)member).GetBaseDefinition().DeclaringType == typeof(Component))
                    return true;
            }
        }
        return false;
    }

    public static CallbackTable For(Type type)
    {
        if (!Tables.TryGetValue(type, out CallbackTable? table))
            Tables[type] = table = new CallbackTable(type);
        return table;
    }
}

/// <summary>Lower priorities start and update earlier; 0 is the default.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PriorityAttribute(int value) : Attribute
{
    public int Value { get; } = value;
}
