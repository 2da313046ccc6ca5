/*
 * Turns the message format of the server assembly into strings, one per message, enum or set of
 * constants. Read finds the types by reflection, and Describe puts a title before the values of
 * each. The members of messages come from a packed sample that is read back, so they show the
 * names and types that are really sent rather than those declared in C#.
 */
using System.Reflection;
using MessagePack;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// The messages between game and server: the names and types of their members, and the numbers that stand for
/// something.
/// </summary>
static class ProtocolSummary
{
    static readonly Type[] Types = typeof(BaseRequest).Assembly.GetTypes();

    /// <summary>
    /// Only the handlers are sorted, since reflection promises no order for methods; the other
    /// groups keep the order in which the assembly lists its types.
    /// </summary>
    public static string[] Read() =>
        [
            .. RequestHandlers
                .GroupTypes.SelectMany(static group => group.GetMethods())
                .SelectMany(DescribeHandler)
                .Order(),
            .. Types
                .Where(static type => type.GetProperty("Code")?.PropertyType == typeof(int))
                .Select(static type => Describe(type.Name, DescribeMembers(type))),
            .. Types
                .Where(static type => type.IsEnum)
                .Select(static type =>
                    Describe(
                        type.Name,
                        Enum.GetValues(type).Cast<Enum>().Select(static value => $"{StoredNames.Get(value)} {value:D}")
                    )
                ),
            .. Types
                .Where(static type => type.Name.EndsWith("Protocol", StringComparison.Ordinal))
                .Select(static type =>
                    Describe(
                        type.Name,
                        type.GetFields().Select(static code => $"{code.Name} {code.GetRawConstantValue()}")
                    )
                ),
        ];

    /// <summary>Describes the request that a method of the server answers, and the response.</summary>
    static IEnumerable<string> DescribeHandler(MethodInfo method)
    {
        // GetMethods also returns what a class inherits from object, such as ToString. Only a
        // method with exactly two parameters, the first a Sender, passes as a handler.
        if (
            method.GetParameters() is not [{ ParameterType: var first }, { ParameterType: var request }]
            || first != typeof(Sender)
        )
            return [];
        // The request is created only to read its Type, so it needs a constructor without
        // parameters. The title holds the number of the enum value, not its name, so renaming a
        // value leaves the title alone.
        Enum type = (Enum)request.GetProperty("Type")!.GetValue(Activator.CreateInstance(request))!;
        string title = $"{type.GetType().Name} {type:D}";
        return
        [
            Describe(title, DescribeMembers(request)),
            Describe(title + " response", DescribeMembers(method.ReturnType)),
        ];
    }

    static string Describe(string title, IEnumerable<string> values) =>
        string.Join(Record.Separator, values.Prepend(title));

    static List<string> DescribeMembers(Type type)
    {
        List<string> members = [];
        // The sample decides what can be seen: an empty array adds no line, and a null is listed
        // as Nil.
        MessagePackReader reader = new(MessageFormat.Pack(SampleMessages.Create(type, SampleValues.Usual)));
        ReadValue(ref reader, "", members);
        return members;
    }

    /// <summary>Adds the type of a value, or those of its members or items.</summary>
    static void ReadValue(ref MessagePackReader reader, string name, List<string> members)
    {
        // The reader is a struct, so it is passed by reference to let nested calls move the same
        // position. A map with Rows, an array of one map with the integer Id, gives "Rows[].Id
        // Integer"; two such items give that line twice.
        switch (reader.NextMessagePackType)
        {
            case MessagePackType.Map:
                for (int left = reader.ReadMapHeader(); left > 0; left--)
                {
                    string member = reader.ReadString()!;
                    ReadValue(ref reader, name == "" ? member : $"{name}.{member}", members);
                }
                break;
            case MessagePackType.Array:
                for (int left = reader.ReadArrayHeader(); left > 0; left--)
                    ReadValue(ref reader, name + "[]", members);
                break;
            default:
                members.Add($"{name} {reader.NextMessagePackType}");
                // Looking at the next type does not move the reader, so the value must be skipped
                // before the next name can be read.
                reader.Skip();
                break;
        }
    }
}
