/*
 * Converts objects of one class to and from MessagePack maps by reflection. The constructor
 * collects the members once; Write then emits them all, and Read looks up each incoming name. Both
 * leave the values to the format that GetFormat returns for the member's declared type, so nested
 * objects recurse.
 */
using System.Reflection;
using MessagePack;

namespace Vantorix.Protocol;

/// <summary>
/// Format of a class: a map from the names of its public fields and properties, including inherited ones, to their
/// values.
/// </summary>
sealed class RecordFormat : ValueFormat
{
    /// <param name="Set">Null for a property that cannot be set. It is written, but skipped when reading.</param>
    sealed record Member(string Name, Type Type, Func<object, object?> Get, Action<object, object?>? Set);

    readonly Type type;
    readonly Member[] members;
    readonly Dictionary<string, Member> membersByName;

    public RecordFormat(Type type)
    {
        this.type = type;
        members =
        [
            .. type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
                .Where(static p => p.CanRead && p.GetIndexParameters().Length == 0)
                .Select(static p => new Member(
                    StoredNames.Get(p),
                    p.PropertyType,
                    p.GetValue,
                    p.CanWrite ? p.SetValue : null
                )),
            .. type.GetFields(BindingFlags.Public | BindingFlags.Instance)
                .Select(static f => new Member(StoredNames.Get(f), f.FieldType, f.GetValue, f.SetValue)),
        ];
        // Throws if two members share a stored name, since a map could not tell them apart.
        membersByName = members.ToDictionary(static m => m.Name);
    }

    public override void Write(ref MessagePackWriter writer, object? value)
    {
        if (value == null)
        {
            writer.WriteNil();
            return;
        }
        // The header announces the exact number of pairs, so the loop must not leave out any
        // member, not even null ones.
        writer.WriteMapHeader(members.Length);
        foreach (Member member in members)
        {
            writer.Write(member.Name);
            GetFormat(member.Type).Write(ref writer, member.Get(value));
        }
    }

    public override object? Read(ref MessagePackReader reader)
    {
        if (reader.TryReadNil())
            return null;
        EnterLevel(ref reader);
        // Needs a parameterless constructor. Its defaults remain for members that the map lacks.
        object record = Activator.CreateInstance(type)!;
        for (int membersLeft = reader.ReadMapHeader(); membersLeft > 0; membersLeft--)
        {
            string name = reader.ReadString() ?? "";
            Member? member = membersByName.GetValueOrDefault(name);
            if (member?.Set == null)
            {
                // The value of an unknown or read-only member must still be consumed, or the next
                // read would take it for a name.
                reader.Skip();
                continue;
            }
            object? value = GetFormat(member.Type).Read(ref reader);
            // Nil keeps the constructor's default, so a list initialized to empty does not become
            // null.
            if (value != null)
                member.Set(record, value);
        }
        // Leaves the level entered above, so that sibling records do not add up as nesting.
        reader.Depth--;
        return record;
    }
}
