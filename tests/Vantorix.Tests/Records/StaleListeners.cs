using System.Reflection;

namespace Vantorix.Tests;

/// <summary>
/// Finds signals that still call objects which no longer exist. Such a call may fail, or do something a second time.
/// </summary>
static class StaleListeners
{
    const BindingFlags OwnFields =
        BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Instance
        | BindingFlags.Static
        | BindingFlags.DeclaredOnly;

    static readonly Dictionary<Type, FieldInfo[]> SignalFields = [];

    /// <summary>Static fields with a signal, or with an object that has some.</summary>
    static readonly FieldInfo[] StaticFields =
    [
        .. new[] { typeof(BattleManager).Assembly, typeof(World).Assembly }
            .SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => !type.ContainsGenericParameters)
            .SelectMany(static type => type.GetFields(OwnFields))
            .Where(static field => field is { IsStatic: true, IsLiteral: false })
            .Where(static field => IsSignal(field.FieldType) || GetSignalFields(field.FieldType).Length > 0),
    ];

    /// <summary>Returns the signals and their listeners, by the names of their classes.</summary>
    public static string[] Find()
    {
        IEnumerable<object> owners = StaticFields
            .Select(static field => field.GetValue(null))
            .OfType<object>()
            .Where(static value => value is not Component { IsDestroyed: true })
            .Concat(GameObject.FindAll<Component>());
        return
        [
            .. owners
                .SelectMany(static owner =>
                    IsSignal(owner.GetType())
                        ? [owner]
                        : GetSignalFields(owner.GetType()).Select(field => field.GetValue(owner)!)
                )
                .SelectMany(static signal => GetListeners(signal))
                .Where(static listener => FindReceiver(listener.Target) is { IsDestroyed: true })
                .Select(static listener => $"{listener.Method.DeclaringType}.{listener.Method.Name}")
                .Distinct(),
        ];
    }

    static bool IsSignal(Type type) =>
        type == typeof(Signal) || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Signal<>));

    static FieldInfo[] GetSignalFields(Type type)
    {
        if (SignalFields.TryGetValue(type, out FieldInfo[]? fields))
            return fields;
        IEnumerable<FieldInfo> inherited = type.BaseType == null ? [] : GetSignalFields(type.BaseType);
        IEnumerable<FieldInfo> own = type.GetFields(OwnFields)
            .Where(static field => !field.IsStatic && IsSignal(field.FieldType));
        return SignalFields[type] = [.. inherited, .. own];
    }

    static IEnumerable<Delegate> GetListeners(object signal) =>
        ((Array)signal.GetType().GetField("listeners", OwnFields)!.GetValue(signal)!).Cast<Delegate>();

    /// <summary>Returns the component to which a listener belongs, even if it is a lambda that uses other values, too.</summary>
    static Component? FindReceiver(object? target) =>
        target as Component
        ?? target
            ?.GetType()
            .GetFields(OwnFields)
            .Where(static field => field.Name.EndsWith("__this", StringComparison.Ordinal))
            .Select(field => field.GetValue(target) as Component)
            .FirstOrDefault();
}
