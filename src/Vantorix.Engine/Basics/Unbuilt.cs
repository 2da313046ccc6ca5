using System.Reflection;

namespace Vantorix.Engine;

/// <summary>Marks what stands in its final place with its true signature, but does nothing yet.</summary>
[AttributeUsage(AttributeTargets.All, Inherited = false)]
public sealed class UnbuiltAttribute(string what) : Attribute
{
    public string What { get; } = what;
}

public static class Unbuilt
{
    /// <summary>Ways to it are not offered.</summary>
    public static bool Is<T>() => Is(typeof(T));

    /// <inheritdoc cref="Is{T}"/>
    public static bool Is(Type type) => type.IsDefined(typeof(UnbuiltAttribute), inherit: false);

    /// <summary>Everything so marked, a line each.</summary>
    public static IEnumerable<string> All(params Assembly[] assemblies)
    {
        const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        foreach (Type type in assemblies.SelectMany(a => a.GetTypes()).OrderBy(t => t.FullName, StringComparer.Ordinal))
        {
            if (type.GetCustomAttribute<UnbuiltAttribute>(false) is { } whole)
                yield return $"{type.Name}: {whole.What}";
            foreach (MemberInfo member in type.GetMembers(Own))
            {
                if (member is not Type && member.GetCustomAttribute<UnbuiltAttribute>(false) is { } part)
                    yield return $"{type.Name}.{member.Name}: {part.What}";
            }
        }
    }
}
