/*
 * Resolves a dotted text address to a live object or a type by reflection, then reads a member of
 * it as text or calls a method on it. Read splits the address, Owner finds what holds the member,
 * Value fetches it and Show formats it; Call shares the first two steps but accepts only a
 * component. Compare is separate and judges two such texts. Nothing is cached, so each call
 * searches the running game again, and failures that the code foresees surface as ScriptException.
 */
using System.Globalization;
using System.Reflection;

namespace Vantorix.Desktop;

/// <summary>Reads any member of the running game by text: "Path/Of/Object.Component.member" or "Type.member".</summary>
static class Probe
{
    const BindingFlags Any =
        BindingFlags.Public
        | BindingFlags.NonPublic
        | BindingFlags.Instance
        | BindingFlags.Static
        | BindingFlags.FlattenHierarchy;

    public static string Read(string address)
    {
        string[] parts = address.Split('.');
        if (parts.Length < 2)
            throw new ScriptException($"\"{address}\" is not a member; write PATH.Component.member or Type.member");
        string member = parts[^1];
        string type = parts[^2];
        // Only the last two parts are fixed, so object names may contain dots: "A.B/C.Wallet.Gold"
        // gives path "A.B/C", type "Wallet" and member "Gold".
        string path = string.Join('.', parts[..^2]);
        return Show(Value(Owner(path, type), member));
    }

    /// <summary>Calls a method of a component, with one argument at most.</summary>
    public static void Call(string address, string argument)
    {
        string[] parts = address.Split('.');
        // The length test must come first, since parts[^2] needs two parts. An empty argument is
        // passed on as null.
        if (
            parts.Length < 2
            || Owner(string.Join('.', parts[..^2]), parts[^2]) is not Component owner
            || !owner.Call(parts[^1], argument == "" ? null : argument)
        )
            throw new ScriptException("there is no such method, or it does not take this argument");
    }

    static object Owner(string path, string type)
    {
        if (path != "")
        {
            GameObject thing =
                GameObject.Find(path) ?? throw new ScriptException($"there is no active object \"{path}\"");
            return type == nameof(GameObject) ? thing
                : type == nameof(Transform) ? thing.Transform
                : thing.GetAll<Component>().Find(c => IsNamed(c.GetType(), type))
                    ?? throw new ScriptException($"\"{path}\" has no component {type}");
        }
        // An active component wins over the bare type, because instance members can be read only
        // through an object.
        if (GameObject.FindAll<Component>().FirstOrDefault(c => IsNamed(c.GetType(), type)) is { } live)
            return live;
        return AppDomain
                .CurrentDomain.GetAssemblies()
                .Where(a => a.GetName().Name!.StartsWith("vantorix", StringComparison.OrdinalIgnoreCase))
                .SelectMany(a => a.GetTypes())
                .FirstOrDefault(t => t.Name == type)
            ?? throw new ScriptException($"there is no component or type {type}");
    }

    static bool IsNamed(Type? type, string name)
    {
        for (; type != null; type = type.BaseType)
        {
            if (type.Name == name)
                return true;
        }
        return false;
    }

    static object? Value(object owner, string member)
    {
        try
        {
            return ValueOf(owner, member);
        }
        catch (TargetException)
        {
            // Reflection throws TargetException when an instance member is read without an object.
            // That happens only if the owner is a Type, so the cast holds.
            throw new ScriptException($"there is no active {((Type)owner).Name}");
        }
    }

    static object? ValueOf(object owner, string member)
    {
        object? target = owner is Type ? null : owner;
        // Climbs the base types one by one, because reflection on a derived type leaves out the
        // private members of its bases.
        for (Type? at = owner as Type ?? owner.GetType(); at != null; at = at.BaseType)
        {
            if (at.GetProperty(member, Any) is { } property)
                return property.GetValue(target);
            if (at.GetField(member, Any) is { } field)
                return field.GetValue(target);
            // The empty parameter list selects the overload without parameters.
            if (at.GetMethod(member, Any, []) is { } method)
                return method.Invoke(target, null);
        }
        throw new ScriptException($"{(owner as Type ?? owner.GetType()).Name} has no member {member}");
    }

    /// <summary>
    /// Numbers use the invariant culture, as the parsing in Compare does, and booleans become lower
    /// case.
    /// </summary>
    static string Show(object? value) =>
        value switch
        {
            null => "none",
            bool yes => yes ? "true" : "false",
            IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
            _ => value.ToString() ?? "",
        };

    /// <summary>
    /// Compares as numbers if both sides parse, so "1.0" equals "1", and 100 equals 100.00005
    /// because they differ by less than 0.0001. Otherwise the texts must match exactly, including
    /// case, and ordering is refused.
    /// </summary>
    public static bool Compare(string left, string sign, string right)
    {
        if (
            double.TryParse(left, CultureInfo.InvariantCulture, out double a)
            && double.TryParse(right, CultureInfo.InvariantCulture, out double b)
        )
        {
            return sign switch
            {
                "==" => Math.Abs(a - b) < 1e-4,
                "!=" => Math.Abs(a - b) >= 1e-4,
                "<" => a < b,
                ">" => a > b,
                _ => throw new ScriptException($"unknown operator \"{sign}\"; use ==, !=, < or >"),
            };
        }
        return sign switch
        {
            "==" => left == right,
            "!=" => left != right,
            _ => throw new ScriptException($"{sign} compares only numbers, not \"{left}\" and \"{right}\""),
        };
    }
}

sealed class ScriptException(string message) : Exception(message);
