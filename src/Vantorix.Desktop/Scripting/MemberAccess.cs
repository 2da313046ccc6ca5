using System.Globalization;
using System.Reflection;

namespace Vantorix.Desktop;

/// <summary>
/// Lets a script use any member of the running game. Its address is "Path/Of/Object.Component.member" or "Type.member".
/// </summary>
static class MemberAccess
{
    const BindingFlags AnyMember =
        BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Instance
        | BindingFlags.Static
        | BindingFlags.FlattenHierarchy;

    /// <summary>Returns the value of a field or property as a text. A method without parameters is called.</summary>
    public static string Read(string address)
    {
        if (Parse(address) is not { } member)
            throw new ScriptException($"\"{address}\" is not a member; write PATH.Component.member or Type.member");
        return ToText(ReadValue(FindOwner(member.Path, member.Type), member.Name));
    }

    /// <summary>Calls a method of a component, with one argument at most.</summary>
    public static void Call(string address, string argument)
    {
        bool isDone = false;
        if (Parse(address) is { } method)
        {
            if (FindOwner(method.Path, method.Type) is not Component owner)
                throw new ScriptException($"there is no active component {method.Type}");
            isDone = owner.Call(method.Name, argument == "" ? null : argument);
        }
        if (!isDone)
            throw new ScriptException("there is no such method, or it does not take this argument");
    }

    /// <summary>Returns null if the address does not have a type and a member. The path may be empty.</summary>
    static (string Path, string Type, string Name)? Parse(string address)
    {
        string[] parts = address.Split('.');
        if (parts.Length < 2)
            return null;
        // Names of objects may contain dots, so all that comes before the type is the path.
        string path = string.Join('.', parts.SkipLast(2));
        return (path, parts[^2], parts[^1]);
    }

    /// <summary>
    /// Returns the component or object at a path. Without a path, returns any active component of the type, or else the
    /// type itself, for its static members.
    /// </summary>
    static object FindOwner(string path, string type)
    {
        if (path != "")
            return FindOwnerAt(path, type);
        if (GameObject.FindAll<Component>().FirstOrDefault(c => IsNamed(c.GetType(), type)) is { } component)
            return component;
        return AppDomain
                .CurrentDomain.GetAssemblies()
                .Where(a => a.GetName().Name!.StartsWith("vantorix", StringComparison.OrdinalIgnoreCase))
                .SelectMany(a => a.GetTypes())
                .FirstOrDefault(t => t.Name == type)
            ?? throw new ScriptException($"there is no component or type {type}");
    }

    static object FindOwnerAt(string path, string type)
    {
        GameObject target = GameObject.Find(path) ?? throw new ScriptException($"there is no active object \"{path}\"");
        if (type == nameof(GameObject))
            return target;
        if (type == nameof(Transform))
            return target.Transform;
        return target.GetAll<Component>().Find(c => IsNamed(c.GetType(), type))
            ?? throw new ScriptException($"\"{path}\" has no component {type}");
    }

    /// <summary>Whether the type or one of its base types has that name.</summary>
    static bool IsNamed(Type type, string name)
    {
        for (Type? current = type; current != null; current = current.BaseType)
        {
            if (current.Name == name)
                return true;
        }
        return false;
    }

    static object? ReadValue(object owner, string member)
    {
        try
        {
            return GetValue(owner, member);
        }
        catch (TargetException)
        {
            // The member is not static, and no component of the type is active.
            throw new ScriptException($"there is no active {((Type)owner).Name}");
        }
    }

    static object? GetValue(object owner, string member)
    {
        // A type stands for its static members, which belong to no object.
        object? target = owner is Type ? null : owner;
        Type type = owner as Type ?? owner.GetType();
        for (Type? current = type; current != null; current = current.BaseType)
        {
            if (current.GetProperty(member, AnyMember) is { } property)
                return property.GetValue(target);
            if (current.GetField(member, AnyMember) is { } field)
                return field.GetValue(target);
            if (current.GetMethod(member, AnyMember, []) is { } method)
                return method.Invoke(target, null);
        }
        throw new ScriptException($"{type.Name} has no member {member}, or it needs arguments");
    }

    static string ToText(object? value) =>
        value switch
        {
            null => "none",
            bool flag => flag ? "true" : "false",
            IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
            _ => value.ToString() ?? "",
        };
}

/// <summary>A command of a script has failed, which ends the run. The message says why.</summary>
sealed class ScriptException(string message) : Exception(message);
