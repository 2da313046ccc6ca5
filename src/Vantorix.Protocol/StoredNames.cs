using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// The name under which the server stores records of a class. It must stay the same when the class is renamed.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StoredAsAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>
/// The names of classes, their members and the values of enums in messages, files and the server's database.
/// </summary>
public static class StoredNames
{
    static readonly ConcurrentDictionary<Enum, string> NamesByValue = [];
    static readonly ConcurrentDictionary<Type, Dictionary<string, Enum>> ValuesByName = [];

    public static string Get(Type type) => type.GetCustomAttribute<StoredAsAttribute>()?.Name ?? type.Name;

    public static string Get(MemberInfo member) =>
        member.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? member.Name;

    /// <summary>Returns the name in <see cref="JsonStringEnumMemberNameAttribute"/>, or that in the code.</summary>
    public static string Get(Enum value) =>
        NamesByValue.GetOrAdd(
            value,
            static value =>
            {
                string name = value.ToString();
                FieldInfo? field = value.GetType().GetField(name);
                return field?.GetCustomAttribute<JsonStringEnumMemberNameAttribute>()?.Name ?? name;
            }
        );

    public static T Parse<T>(string name)
        where T : struct, Enum =>
        TryParse(name, out T value) ? value : throw new FormatException($"\"{name}\" is not a {typeof(T).Name}.");

    public static bool TryParse<T>(string name, out T value)
        where T : struct, Enum
    {
        bool isKnown = TryParse(typeof(T), name, out object? found);
        value = isKnown ? (T)found! : default;
        return isKnown;
    }

    /// <summary>Finds the value of an enum by its stored name, its name in the code or its number.</summary>
    public static bool TryParse(Type type, string name, [NotNullWhen(true)] out object? value)
    {
        Dictionary<string, Enum> values = ValuesByName.GetOrAdd(
            type,
            static type =>
                Enum.GetValues(type)
                    .Cast<Enum>()
                    .Distinct()
                    .ToDictionary(static value => Get(value), StringComparer.OrdinalIgnoreCase)
        );
        value = values.GetValueOrDefault(name);
        return value != null || Enum.TryParse(type, name, ignoreCase: true, out value);
    }
}
