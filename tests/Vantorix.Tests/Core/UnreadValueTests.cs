using System.Reflection;

namespace Vantorix.Tests;

public class UnreadValueTests
{
    /// <summary>
    /// A shared field looks like a switch, so developers would search in vain for the effect of one that is never read.
    /// </summary>
    [Fact]
    public void Every_field_of_the_shared_state_classes_is_read_somewhere()
    {
        HashSet<MemberInfo> read =
        [
            .. MembersInCode
                .Find(typeof(GameStart).Assembly)
                .Where(static reference => reference.IsRead)
                .Select(static reference => reference.Member),
        ];
        IEnumerable<string> unread = StaticFieldReset
            .ResetTypes.Append(typeof(GameContext))
            .SelectMany(static type =>
                type.GetFields(
                    BindingFlags.DeclaredOnly
                        | BindingFlags.Instance
                        | BindingFlags.Static
                        | BindingFlags.Public
                        | BindingFlags.NonPublic
                )
            )
            .Where(field => !field.IsLiteral && !read.Contains(field))
            .Select(static field => $"{field.DeclaringType!.Name}.{field.Name}");
        Assert.True(!unread.Any(), "nobody reads these: " + string.Join(' ', unread.Order()));
    }
}
