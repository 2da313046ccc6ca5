using System.Reflection;
using System.Reflection.Emit;

namespace Vantorix.Tests;

public class UnreadValueTests
{
    const BindingFlags All =
        BindingFlags.DeclaredOnly
        | BindingFlags.Instance
        | BindingFlags.Static
        | BindingFlags.Public
        | BindingFlags.NonPublic;

    /// <summary>
    /// A shared field looks like a switch, so developers would search in vain for the effect of one that is never read.
    /// </summary>
    [Fact]
    public void Every_field_of_the_shared_state_classes_is_read_somewhere()
    {
        HashSet<FieldInfo> read =
        [
            .. typeof(GameStart)
                .Assembly.GetTypes()
                .SelectMany(static type => type.GetMembers(All))
                .OfType<MethodBase>()
                .SelectMany(FieldsReadBy),
        ];
        IEnumerable<string> unread = StaticFieldReset
            .ResetTypes.Append(typeof(GameContext))
            .SelectMany(static type => type.GetFields(All))
            .Where(field => !field.IsLiteral && !read.Contains(field))
            .Select(static field => $"{field.DeclaringType!.Name}.{field.Name}");
        Assert.True(!unread.Any(), "nobody reads these: " + string.Join(' ', unread.Order()));
    }

    static IEnumerable<FieldInfo> FieldsReadBy(MethodBase method)
    {
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (int i = 0; i + 4 < code.Length; i++)
        {
            if (
                (
                    code[i] == OpCodes.Ldsfld.Value
                    || code[i] == OpCodes.Ldsflda.Value
                    || code[i] == OpCodes.Ldfld.Value
                    || code[i] == OpCodes.Ldflda.Value
                ) && FieldAt(method, BitConverter.ToInt32(code, i + 1)) is { } field
            )
                yield return field;
        }
    }

    /// <summary>Returns null if the bytes are not a field token.</summary>
    static FieldInfo? FieldAt(MethodBase method, int token)
    {
        try
        {
            return method.Module.ResolveField(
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
}
