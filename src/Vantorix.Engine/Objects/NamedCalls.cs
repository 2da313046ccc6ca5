using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Vantorix.Engine;

/// <summary>Calls methods of components by name. Each method is looked up once per type and then cached.</summary>
public static class NamedCalls
{
    /// <summary>By type and method. Null if the type has no such method.</summary>
    static readonly Dictionary<(Type, string), Entry?> Entries = [];

    /// <summary>A method, with the type and default value of its parameter if it has one.</summary>
    sealed record Entry(MethodInvoker Invoker, Type? Parameter, object? Default);

    public static bool Exists(Type type, string method) => Find(type, method) != null;

    /// <summary>
    /// Calls a method, and starts it as a routine if it is one. Returns false if there is no such method.
    /// </summary>
    internal static bool Run(Component target, string method, object? argument)
    {
        if (Find(target.GetType(), method) is not { } entry)
            return false;
        try
        {
            object? result =
                entry.Parameter == null
                    ? entry.Invoker.Invoke(target)
                    : entry.Invoker.Invoke(target, ConvertArgument(argument, entry));
            if (result is IEnumerator steps)
                target.StartRoutine(steps);
        }
        catch (Exception error)
        {
            Log.Exception(error, target);
        }
        return true;
    }

    static Entry? Find(Type type, string method)
    {
        if (Entries.TryGetValue((type, method), out Entry? cached))
            return cached;
        Entry? entry = null;
        if (FindMethod(type, method) is { } found)
        {
            ParameterInfo? parameter = found.GetParameters().FirstOrDefault();
            entry = new Entry(
                MethodInvoker.Create(found),
                parameter?.ParameterType,
                parameter is { HasDefaultValue: true } ? parameter.DefaultValue : null
            );
        }
        Entries[(type, method)] = entry;
        return entry;
    }

    /// <summary>
    /// Returns the method of the type itself or of its nearest base type. If there is one with a parameter and one
    /// without, prefers the former.
    /// </summary>
    static MethodInfo? FindMethod(Type type, string name)
    {
        const BindingFlags DeclaredMethods =
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (Type? current = type; current != null && current != typeof(object); current = current.BaseType)
        {
            MethodInfo? found = current
                .GetMethods(DeclaredMethods)
                .Where(m => m.Name == name && m.GetParameters().Length <= 1 && !m.IsGenericMethod)
                .MaxBy(m => m.GetParameters().Length);
            if (found != null)
                return found;
        }
        return null;
    }

    static object? ConvertArgument(object? argument, Entry entry)
    {
        Type targetType = entry.Parameter!;
        if (argument == null)
            return entry.Default ?? (targetType.IsValueType ? Activator.CreateInstance(targetType) : null);
        if (targetType.IsInstanceOfType(argument))
            return argument;
        if (targetType.IsEnum)
            return argument is string name
                ? Enum.Parse(targetType, name, ignoreCase: true)
                : Enum.ToObject(targetType, argument);
        return Convert.ChangeType(argument, targetType, CultureInfo.InvariantCulture);
    }
}
