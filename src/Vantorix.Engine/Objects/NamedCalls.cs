using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Vantorix.Engine;

/// <summary>Calls methods of components by name. Each method is looked up once per type and then cached.</summary>
public static class NamedCalls
{
    /// <summary>A method, with the type and default value of its parameter if it has one.</summary>
    sealed record CachedMethod(MethodInvoker Invoker, Type? Parameter, object? Default);

    /// <summary>By type and name. Null if the type has no such method.</summary>
    static readonly Dictionary<(Type, string), CachedMethod?> CachedMethods = [];

    public static bool Exists(Type type, string method) => Find(type, method) != null;

    /// <summary>
    /// Calls a method, and starts it as a routine if it is one. A method without a parameter ignores the argument.
    /// Returns false if there is no such method.
    /// </summary>
    internal static bool Run(Component target, string name, object? argument)
    {
        if (Find(target.GetType(), name) is not { } method)
            return false;
        try
        {
            object? result =
                method.Parameter == null
                    ? method.Invoker.Invoke(target)
                    : method.Invoker.Invoke(target, ConvertArgument(argument, method));
            if (result is IEnumerator steps)
                target.StartRoutine(steps);
        }
        catch (Exception error)
        {
            Log.Exception(error, target);
        }
        return true;
    }

    static CachedMethod? Find(Type type, string name)
    {
        if (CachedMethods.TryGetValue((type, name), out CachedMethod? cached))
            return cached;
        CachedMethod? method = null;
        if (FindMethod(type, name) is { } found)
        {
            ParameterInfo? parameter = found.GetParameters().FirstOrDefault();
            method = new CachedMethod(
                MethodInvoker.Create(found),
                parameter?.ParameterType,
                parameter is { HasDefaultValue: true } ? parameter.DefaultValue : null
            );
        }
        CachedMethods[(type, name)] = method;
        return method;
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

    static object? ConvertArgument(object? argument, CachedMethod method)
    {
        Type targetType = method.Parameter!;
        if (argument == null)
            return method.Default ?? (targetType.IsValueType ? Activator.CreateInstance(targetType) : null);
        if (targetType.IsInstanceOfType(argument))
            return argument;
        if (targetType.IsEnum)
            return argument is string name
                ? Enum.Parse(targetType, name, ignoreCase: true)
                : Enum.ToObject(targetType, argument);
        return Convert.ChangeType(argument, targetType, CultureInfo.InvariantCulture);
    }
}
