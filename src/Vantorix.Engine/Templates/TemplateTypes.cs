using System.Collections;
using System.Reflection;

namespace Vantorix.Engine;

/// <summary>A field or property that a data file can set.</summary>
sealed record TemplateMember(Type Type, Action<object, object?> Set, Func<object, object?> Get);

/// <summary>Finds types and members by the names used in data files.</summary>
static class TemplateTypes
{
    static readonly Dictionary<(Type, string), TemplateMember?> Members = [];
    static readonly Dictionary<(string, Type), Type?> TypesByName = [];

    /// <summary>Returns the class with that name that can be created and is assignable to the given type.</summary>
    public static Type? Find(string name, Type kind)
    {
        if (!TypesByName.TryGetValue((name, kind), out Type? type))
            TypesByName[(name, kind)] = type = Search(name, kind);
        return type;
    }

    /// <summary>
    /// All types of an assembly are in one namespace, so most names are found without searching through all types.
    /// </summary>
    static Type? Search(string name, Type kind)
    {
        Assembly[] own =
        [
            .. AppDomain
                .CurrentDomain.GetAssemblies()
                .Where(a => a.GetName().Name is { } n && n.StartsWith("vantorix", StringComparison.OrdinalIgnoreCase)),
        ];
        foreach (Assembly assembly in own)
        {
            if (assembly.GetType($"{assembly.GetName().Name}.{name}") is { } direct && Fits(direct))
                return direct;
        }
        if (kind.Assembly.GetType(kind.FullName![..^kind.Name.Length] + name) is { } neighbour && Fits(neighbour))
            return neighbour;
        // Loading all types is slow, so do it only for an abstract type, where a derived class is required. Records in
        // a list often have a name like "Item", which is no type at all.
        return kind.IsAbstract
            ? own.SelectMany(a => a.GetTypes()).FirstOrDefault(t => t.Name == name && Fits(t))
            : null;

        bool Fits(Type type) => !type.IsAbstract && !type.ContainsGenericParameters && kind.IsAssignableFrom(type);
    }

    /// <summary>Ignores case, so "power" finds Power, but an exact match takes precedence.</summary>
    public static TemplateMember? Member(Type type, string name)
    {
        if (!Members.TryGetValue((type, name), out TemplateMember? member))
            Members[(type, name)] = member =
                FindMember(type, name, StringComparison.Ordinal)
                ?? FindMember(type, name, StringComparison.OrdinalIgnoreCase);
        return member;
    }

    static TemplateMember? FindMember(Type type, string name, StringComparison spelling)
    {
        const BindingFlags Own = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        for (Type? at = type; at != null && at != typeof(object); at = at.BaseType)
        {
            if (at.GetFields(Own).FirstOrDefault(f => f.Name.Equals(name, spelling)) is { } field)
                return new TemplateMember(field.FieldType, field.SetValue, field.GetValue);
            if (
                at.GetProperties(Own)
                    .FirstOrDefault(p => p.Name.Equals(name, spelling) && p.GetIndexParameters().Length == 0)
                    is { } property
                && Setter(property) is { } set
            )
                return new TemplateMember(property.PropertyType, set, property.GetValue);
        }
        return null;
    }

    /// <summary>A list without a public setter is filled instead of replaced.</summary>
    static Action<object, object?>? Setter(PropertyInfo property)
    {
        if (property.SetMethod is { IsPublic: true })
            return property.SetValue;
        if (!property.PropertyType.IsAssignableTo(typeof(IList)) && !IsSignal(property.PropertyType))
            return null;
        return (target, value) =>
        {
            if (property.GetValue(target) is not IList list || value is not IEnumerable items)
                return;
            list.Clear();
            foreach (object? item in items)
                list.Add(item);
        };
    }

    public static bool IsSignal(Type type) =>
        type == typeof(Signal) || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Signal<>);

    /// <summary>Whether a value of this type is given as the path of an object or component.</summary>
    public static bool IsReference(Type type) =>
        type == typeof(GameObject)
        || type == typeof(Transform)
        || typeof(Component).IsAssignableFrom(type)
        || type.IsInterface && !type.IsGenericType;

    public static Type? ElementOf(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType
        && type.GetGenericTypeDefinition() is { } open
        && (open == typeof(List<>) || open == typeof(IReadOnlyList<>) || open == typeof(IList<>))
            ? type.GetGenericArguments()[0]
        : null;

    public static object ListOf(Type type, Type element, IReadOnlyList<object?> items)
    {
        Array array = Array.CreateInstance(element, items.Count);
        for (int i = 0; i < items.Count; i++)
            array.SetValue(items[i], i);
        return type.IsArray ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(element), array)!;
    }

    public static string NameOf(Type type) =>
        Nullable.GetUnderlyingType(type) is { } inner ? NameOf(inner)
        : type == typeof(float) || type == typeof(double) ? "number"
        : type == typeof(int) || type == typeof(long) ? "whole number"
        : type == typeof(bool) ? "true or false"
        : type == typeof(Color) ? "colour (#RRGGBB or #RRGGBBAA)"
        : type == typeof(System.Numerics.Vector2) ? "pair of numbers (x,y)"
        : type.IsEnum ? $"{type.Name} ({string.Join(", ", Enum.GetNames(type).Take(16))})"
        : ElementOf(type) is { } element ? $"list of {NameOf(element)}"
        : type.Name;
}
