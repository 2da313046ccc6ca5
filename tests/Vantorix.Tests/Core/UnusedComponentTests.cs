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
        used.UnionWith(
            game.SelectMany(static type =>
                    type.GetMembers(
                        BindingFlags.DeclaredOnly
                            | BindingFlags.Instance
                            | BindingFlags.Static
                            | BindingFlags.Public
                            | BindingFlags.NonPublic
                    )
                )
                .OfType<MethodBase>()
                .SelectMany(FindUsedTypes)
        );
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
    /// Returns the types that a method passes to generic calls, those whose static members it uses, and those that it
    /// names with typeof.
    /// </summary>
    static IEnumerable<string> FindUsedTypes(MethodBase method)
    {
        const byte NamedType = 0x02;
        const byte Field = 0x04;
        const byte Call = 0x06;
        const byte GenericCall = 0x2B;
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (int i = 0; i + 3 < code.Length; i++)
        {
            if (
                code[i + 3] is not (NamedType or Field or Call or GenericCall)
                || Find(method, BitConverter.ToInt32(code, i)) is not { } found
            )
                continue;
            if (
                found is MethodBase { IsStatic: true } or FieldInfo { IsStatic: true }
                && found.DeclaringType != method.DeclaringType
            )
                yield return found.DeclaringType!.Name;
            if (
                found is MethodInfo { IsGenericMethod: true } call
                && call.Module.Name.StartsWith("Vantorix", StringComparison.Ordinal)
                && !Queries.Contains(call.Name)
            )
            {
                foreach (Type type in call.GetGenericArguments())
                    yield return type.Name;
            }
            else if (found is Type type && i > 0 && code[i - 1] == System.Reflection.Emit.OpCodes.Ldtoken.Value)
            {
                yield return type.Name;
            }
        }
    }

    /// <summary>Returns null if the bytes are not a metadata token.</summary>
    static System.Reflection.MemberInfo? Find(MethodBase method, int token)
    {
        try
        {
            return method.Module.ResolveMember(
                token,
                method.DeclaringType?.GetGenericArguments(),
                method.IsGenericMethod ? method.GetGenericArguments() : null
            );
        }
        catch (ArgumentException)
        {
            return null;
        }
    }

    [GeneratedRegex(@"<(\w+)")]
    private static partial Regex Element();
}
