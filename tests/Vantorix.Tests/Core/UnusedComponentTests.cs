using System.Reflection;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public partial class UnusedComponentTests
{
    /// <summary>
    /// Generic methods that only look for existing components. Calling them does not count as a use, and neither does
    /// calling methods of .NET.
    /// </summary>
    static readonly HashSet<string> Queries =
    [
        "Get",
        "GetAll",
        "GetInChildren",
        "GetAllInChildren",
        "GetInParent",
        "FindFirst",
        "FindAll",
        "TryReadTarget",
    ];

    /// <summary>
    /// A component that no template and no code creates is dead: use it, delete it, or mark a reusable one as spare.
    /// </summary>
    [Fact]
    public void Every_component_is_created_by_a_template_or_by_code()
    {
        Type[] game = typeof(GameStart).Assembly.GetTypes();
        HashSet<string> used =
        [
            .. Directory
                .EnumerateFiles(Assets.DataFolder, "*.xml", SearchOption.AllDirectories)
                .SelectMany(static file => Element().Matches(File.ReadAllText(file)))
                .Select(static match => match.Groups[1].Value),
        ];
        used.UnionWith(MembersInCode.Find(typeof(GameStart).Assembly).SelectMany(FindUsedTypes));
        Type[] components =
        [
            .. game.Where(static type =>
                type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !type.IsGenericType
            ),
        ];
        bool IsMet(Type type) =>
            used.Contains(type.Name)
            || MakesItself(type)
            || Array.Exists(components, kind => kind.BaseType == type && IsMet(kind));
        ILookup<bool, string> wrong = components
            .Where(type => IsMet(type) == type.IsDefined(typeof(AvailableForTemplatesAttribute), false))
            .ToLookup(IsMet, static type => type.Name);
        Assert.True(
            !wrong[false].Any(),
            "no template names these and no code adds them: " + string.Join(' ', wrong[false].Order())
        );
        Assert.True(
            !wrong[true].Any(),
            "these are used, and no longer spare: " + string.Join(' ', wrong[true].Order())
        );
    }

    /// <summary>
    /// Whether the component creates itself, as a singleton does whose base class is generic in its own type.
    /// </summary>
    static bool MakesItself(Type type) =>
        type.BaseType is { IsGenericType: true } kind && kind.GetGenericArguments()[0] == type;

    /// <summary>
    /// Returns the types that are passed to a generic call, whose static member is used, or that are named with typeof.
    /// </summary>
    static IEnumerable<string> FindUsedTypes(CodeReference reference)
    {
        MemberInfo member = reference.Member;
        if (
            member is MethodBase { IsStatic: true } or FieldInfo { IsStatic: true }
            && member.DeclaringType != reference.User.DeclaringType
        )
            yield return member.DeclaringType!.Name;
        if (reference.IsTypeOf)
            yield return member.Name;
        if (
            member is MethodInfo { IsGenericMethod: true } call
            && call.Module.Name.StartsWith("Vantorix", StringComparison.Ordinal)
            && !Queries.Contains(call.Name)
        )
        {
            foreach (Type type in call.GetGenericArguments())
                yield return type.Name;
        }
    }

    [GeneratedRegex(@"<(\w+)")]
    private static partial Regex Element();
}
