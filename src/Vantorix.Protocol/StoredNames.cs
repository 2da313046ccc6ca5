using System.Reflection;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Keeps the name under which the server stores records of a class when the class is renamed.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StoredAsAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>The names of classes and their members in messages, files and the server's database.</summary>
public static class StoredNames
{
    public static string Of(Type type) => type.GetCustomAttribute<StoredAsAttribute>()?.Name ?? type.Name;

    public static string Of(MemberInfo member) =>
        member.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? member.Name;
}
