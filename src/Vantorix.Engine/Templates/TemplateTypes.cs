using System.Collections;
using System.Reflection;

namespace Vantorix.Engine;

/// <summary>A field or property that a template can set.</summary>
sealed record TemplateMember(Type Type, Action<object, object?> Set, Func<object, object?> Get);

/// <summary>Types and members by the names that templates use.</summary>
static class TemplateTypes
{
    static readonly Dictionary<(Type, string), TemplateMember?> Members = [];
    static Dictionary<string, Type>? components;

    public static Type? Component(string name)
    {
        components ??= AppDomain.CurrentDomain.GetAssemblies()
            .Where(a => a.GetName().Name is { } n && n.StartsWith("vantorix", StringComparison.OrdinalIgnoreCase))
            .SelectMany(a => a.GetTypes())
            .Where(t => !t.IsAbstract && t.IsSubclassOf(typeof(Component)))
            .GroupBy(t => t.Name).ToDictionary(g => g.Key, g => g.First());
        return components.GetValueOrDefault(name);
    }

    public static TemplateMember? Member(Type type, string name)
    {
        if (Members.TryGetValue((type, name), out TemplateMember? member))
            return member;
        const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;
        if (type.GetField(name, Public) is { } field)
            member = new TemplateMember(field.FieldType, field.SetValue, field.GetValue);
        else if (type.GetProperties(Public).FirstOrDefault(p => p.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) is { } property)
            member = new TemplateMember(property.PropertyType, Setter(property), property.GetValue);
        Members[(type, name)] = member;
        return member;
    }

    /// <summary>A list that can only be read is filled instead of replaced.</summary>
    static Action<object, object?> Setter(PropertyInfo property)
    {
        if (property.SetMethod is { IsPublic: true })
            return property.SetValue;
        return (target, value) =>
        {
            if (property.GetValue(target) is not IList list || value is not IEnumerable items)
                return;
            list.Clear();
            foreach (object? item in items)
                list.Add(item);
        };
    }

    public static bool IsReference(Type type)
    {
        Type single = ElementOf(type) ?? type;
        return single == typeof(GameObject) || single == typeof(Transform) || typeof(Component).IsAssignableFrom(single);
    }

    public static Type? ElementOf(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() is { } open && (open == typeof(List<>) || open == typeof(IReadOnlyList<>)) ? type.GetGenericArguments()[0]
        : null;

    public static object ListOf(Type type, Type element, IReadOnlyList<object?> items)
    {
        Array array = Array.CreateInstance(element, items.Count);
        for (int i = 0; i < items.Count; i++)
            array.SetValue(items[i], i);
        return type.IsArray ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(element), array)!;
    }

    public static object CopyOf(IList list) => Activator.CreateInstance(list.GetType(), list)!;

    public static string NameOf(Type type) =>
        type == typeof(float) || type == typeof(int) ? "number"
        : type == typeof(bool) ? "true or false"
        : type.IsEnum ? $"{type.Name} ({string.Join(", ", Enum.GetNames(type).Take(12))})"
        : type.Name;
}
