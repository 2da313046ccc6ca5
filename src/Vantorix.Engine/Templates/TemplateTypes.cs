using System.Collections;
using System.Numerics;
using System.Reflection;

namespace Vantorix.Engine;

/// <summary>A field or property that a data file can set.</summary>
/// <param name="IsOwned">
/// Whether the component creates the object in this member itself and never replaces it, as in "readonly Fire Fire =
/// new()". Data files can then only set the fields of this object: &lt;Fire Interval="2"/&gt;. The value to set is a
/// <see cref="OwnedFieldValues"/>.
/// </param>
sealed record TemplateMember(Type Type, Action<object, object?> Set, Func<object, object?> Get, bool IsOwned = false);

/// <summary>Finds types and members by the names used in data files.</summary>
static class TemplateTypes
{
    static readonly Dictionary<(Type, string), TemplateMember?> Members = [];
    static readonly Dictionary<(string, Type), Type?> TypesByName = [];

    /// <summary>
    /// Returns the class with that name, if it can be created and is of this kind or derived from it. Otherwise returns
    /// null.
    /// </summary>
    public static Type? Find(string name, Type kind)
    {
        if (!TypesByName.TryGetValue((name, kind), out Type? type))
            TypesByName[(name, kind)] = type = Search(name, kind);
        return type;
    }

    /// <summary>
    /// Looks for a class of the game's assemblies by its full name, then for one that is nested in the same class as
    /// the kind, and then, for some kinds, among all types.
    /// </summary>
    static Type? Search(string name, Type kind)
    {
        Assembly[] gameAssemblies =
        [
            .. AppDomain
                .CurrentDomain.GetAssemblies()
                .Where(a => a.GetName().Name?.StartsWith("vantorix", StringComparison.OrdinalIgnoreCase) == true),
        ];
        // All types of an assembly are in the namespace that is named after it.
        foreach (Assembly assembly in gameAssemblies)
        {
            if (assembly.GetType($"{assembly.GetName().Name}.{name}") is { } type && Fits(type))
                return type;
        }
        // A nested class has the full name Outer+Name, so replace only the last part.
        string outerName = kind.FullName![..^kind.Name.Length];
        if (kind.Assembly.GetType(outerName + name) is { } sibling && Fits(sibling))
            return sibling;
        // Searching through all types is slow, and often useless, because records in a list may have any name, such as
        // "Item". So do it only for an abstract kind, where the name must be that of a derived class.
        return kind.IsAbstract
            ? gameAssemblies.SelectMany(a => a.GetTypes()).FirstOrDefault(t => t.Name == name && Fits(t))
            : null;

        bool Fits(Type type) => !type.IsAbstract && !type.ContainsGenericParameters && kind.IsAssignableFrom(type);
    }

    /// <summary>
    /// Returns the field or property with that name. Ignores case, so "power" finds Power, but an exact match takes
    /// precedence.
    /// </summary>
    public static TemplateMember? GetMember(Type type, string name)
    {
        if (!Members.TryGetValue((type, name), out TemplateMember? member))
            Members[(type, name)] = member =
                FindMember(type, name, StringComparison.Ordinal)
                ?? FindMember(type, name, StringComparison.OrdinalIgnoreCase);
        return member;
    }

    static TemplateMember? FindMember(Type type, string name, StringComparison comparison)
    {
        const BindingFlags Declared = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        for (Type? current = type; current != null && current != typeof(object); current = current.BaseType)
        {
            FieldInfo? field = current.GetFields(Declared).FirstOrDefault(f => f.Name.Equals(name, comparison));
            if (field != null)
                return CreateMember(field);
            PropertyInfo? property = current
                .GetProperties(Declared)
                .FirstOrDefault(p => p.Name.Equals(name, comparison) && p.GetIndexParameters().Length == 0);
            if (property != null && CreateMember(property) is { } member)
                return member;
        }
        return null;
    }

    static TemplateMember CreateMember(FieldInfo field) =>
        field.IsInitOnly && CanBeOwned(field.FieldType)
            ? CreateOwnedMember(field.FieldType, field.GetValue)
            : new TemplateMember(field.FieldType, field.SetValue, field.GetValue);

    /// <summary>Returns null if a data file cannot set the property.</summary>
    static TemplateMember? CreateMember(PropertyInfo property)
    {
        if (FindSetter(property) is { } set)
            return new TemplateMember(property.PropertyType, set, property.GetValue);
        return property.SetMethod == null && CanBeOwned(property.PropertyType)
            ? CreateOwnedMember(property.PropertyType, property.GetValue)
            : null;
    }

    /// <summary>Creates a member whose object stays the same, and of which only the fields are set.</summary>
    static TemplateMember CreateOwnedMember(Type type, Func<object, object?> get) =>
        new(type, (target, values) => ((OwnedFieldValues)values!).SetIn(get(target)!), get, IsOwned: true);

    /// <summary>Whether the type is a class with fields that a data file can set.</summary>
    static bool CanBeOwned(Type type) =>
        type.IsClass
        && !IsReference(type)
        && !IsSignal(type)
        && !TemplateValues.CanParse(type)
        && !type.IsAssignableTo(typeof(IEnumerable))
        && !type.IsAssignableTo(typeof(Delegate));

    /// <summary>Returns what sets a property, or null if a data file cannot set it.</summary>
    static Action<object, object?>? FindSetter(PropertyInfo property)
    {
        if (property.SetMethod is { IsPublic: true })
            return property.SetValue;
        // A signal only gets listeners. It counts as a member so that a template can find it.
        if (IsSignal(property.PropertyType))
            return static (_, _) => { };
        // A list without a public setter is filled instead of replaced.
        if (property.PropertyType.IsAssignableTo(typeof(IList)))
            return (target, value) => Refill(property.GetValue(target) as IList, value as IEnumerable);
        return null;
    }

    static void Refill(IList? list, IEnumerable? items)
    {
        if (list == null || items == null)
            return;
        list.Clear();
        foreach (object? item in items)
            list.Add(item);
    }

    public static bool IsSignal(Type type) =>
        type == typeof(Signal) || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Signal<>);

    /// <summary>Whether a value of this type is given as the path of an object or component.</summary>
    public static bool IsReference(Type type) =>
        type == typeof(GameObject)
        || type == typeof(Transform)
        || typeof(Component).IsAssignableFrom(type)
        || type.IsInterface && !type.IsGenericType;

    /// <summary>Returns the type of the elements of an array or a list, or null for any other type.</summary>
    public static Type? GetItemType(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        if (!type.IsGenericType)
            return null;
        Type definition = type.GetGenericTypeDefinition();
        bool isList =
            definition == typeof(List<>) || definition == typeof(IReadOnlyList<>) || definition == typeof(IList<>);
        return isList ? type.GetGenericArguments()[0] : null;
    }

    /// <summary>Creates an array or a list, whichever the type is.</summary>
    public static object CreateList(Type type, Type element, IReadOnlyList<object?> items)
    {
        Array array = Array.CreateInstance(element, items.Count);
        for (int i = 0; i < items.Count; i++)
            array.SetValue(items[i], i);
        return type.IsArray ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(element), array)!;
    }

    /// <summary>Describes for an error message what must be written for a value of this type.</summary>
    public static string DescribeFormat(Type type)
    {
        const int MaxEnumNames = 16;
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return DescribeFormat(inner);
        if (type == typeof(float) || type == typeof(double))
            return "number";
        if (type == typeof(int) || type == typeof(long))
            return "whole number";
        if (type == typeof(bool))
            return "true or false";
        if (type == typeof(Color))
            return "colour (#RRGGBB or #RRGGBBAA)";
        if (type == typeof(Vector2))
            return "pair of numbers (x,y)";
        if (type.IsEnum)
            return $"{type.Name} ({string.Join(", ", Enum.GetNames(type).Take(MaxEnumNames))})";
        return GetItemType(type) is { } element ? $"list of {DescribeFormat(element)}" : type.Name;
    }
}
