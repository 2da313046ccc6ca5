using System.Collections;
using System.ComponentModel.DataAnnotations;
using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>A mistake in one of the operator's files.</summary>
public sealed class SettingsError(int line, string words) : Exception(words)
{
    public int Line => line;
}

/// <summary>
/// Reads an operator's file into any settings class. A mistake drops the entry that contains it and nothing else. An
/// entry is never read in part, so that no player gets half a gift.
/// </summary>
static class SettingsReader
{
    static readonly JsonReaderOptions Lenient = new()
    {
        AllowTrailingCommas = true,
        CommentHandling = JsonCommentHandling.Skip,
    };

    /// <summary>A value and its line number. Numbers are kept as they were written.</summary>
    sealed record Node(string Name, int Line, JsonTokenType Kind, string Text, List<Node> Inside);

    sealed record Member(
        string Name,
        Type Type,
        ValidationAttribute[] Rules,
        Func<object, object?> Get,
        Action<object, object> Set
    )
    {
        /// <summary>Also called for values that are missing from the file, because they may be required.</summary>
        public void Check(object? value, int line)
        {
            if (Array.Find(Rules, rule => !rule.IsValid(value)) is { } broken)
                throw new SettingsError(line, broken.FormatErrorMessage(Name));
        }
    }

    /// <param name="tell">Called for each mistake that drops an entry.</param>
    /// <exception cref="SettingsError">Nothing in the file can be read.</exception>
    public static T Read<T>(string text, Action<SettingsError> tell)
        where T : class => (T)ReadNode(typeof(T), Parse(text), tell);

    /// <summary>Adds the default entries that the operator's table or list does not name.</summary>
    public static T AddDefaults<T>(T own, T shipped)
        where T : class
    {
        if (own is IDictionary table)
        {
            foreach (DictionaryEntry entry in (IDictionary)shipped)
            {
                if (!table.Contains(entry.Key))
                    table.Add(entry.Key, entry.Value);
            }
        }
        else if (own is IList list && IdOf(ArgumentsOf(typeof(T), typeof(IList<>))[0]) is { } id)
        {
            HashSet<object?> named = [.. list.Cast<object>().Select(id.Get)];
            foreach (object entry in ((IList)shipped).Cast<object>().Where(entry => !named.Contains(id.Get(entry))))
                list.Add(entry);
        }
        return own;
    }

    static Member? IdOf(Type kind) =>
        MembersOf(kind).FirstOrDefault(static member => member.Name == nameof(Broadcast.Id));

    static Node Parse(string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        Utf8JsonReader json = new(bytes, Lenient);
        try
        {
            json.Read();
            Node all = Next("", ref json, bytes);
            json.Read();
            return all;
        }
        catch (JsonException error)
        {
            throw new SettingsError((int)(error.LineNumber ?? 0) + 1, error.Message.Split(" LineNumber")[0]);
        }
    }

    static Node Next(string name, ref Utf8JsonReader json, byte[] bytes)
    {
        Node node = new(
            name,
            1 + bytes.AsSpan(0, (int)json.TokenStartIndex).Count((byte)'\n'),
            json.TokenType,
            json.TokenType switch
            {
                JsonTokenType.String => json.GetString()!,
                JsonTokenType.Number => Encoding.ASCII.GetString(json.ValueSpan),
                _ => "",
            },
            []
        );
        while (
            node.Kind is JsonTokenType.StartObject or JsonTokenType.StartArray
            && json.Read()
            && json.TokenType is not (JsonTokenType.EndObject or JsonTokenType.EndArray)
        )
        {
            string inside = "";
            if (json.TokenType == JsonTokenType.PropertyName)
            {
                inside = json.GetString()!.Trim();
                json.Read();
            }
            node.Inside.Add(Next(inside, ref json, bytes));
        }
        return node;
    }

    static object ReadNode(Type type, Node node, Action<SettingsError>? tell = null)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        SettingsError Not(string what) =>
            new(node.Line, $"{(node.Name == "" ? "This" : $"\"{node.Name}\"")} must be {what}.");
        if (type == typeof(string))
            return node.Kind == JsonTokenType.String ? node.Text : throw Not("text in quotes");
        if (type == typeof(bool))
            return node.Kind is JsonTokenType.True or JsonTokenType.False
                ? node.Kind == JsonTokenType.True
                : throw Not("true or false");
        if (type == typeof(int))
            return
                node.Kind == JsonTokenType.Number
                && int.TryParse(node.Text, CultureInfo.InvariantCulture, out int whole)
                ? whole
                : throw Not("a whole number");
        if (type == typeof(float))
            return
                node.Kind == JsonTokenType.Number
                && float.TryParse(node.Text, CultureInfo.InvariantCulture, out float number)
                && float.IsFinite(number)
                ? number
                : throw Not("a number");
        if (type == typeof(DateOnly))
            return DateOnly.TryParseExact(
                node.Text,
                "yyyy-MM-dd",
                CultureInfo.InvariantCulture,
                DateTimeStyles.None,
                out DateOnly day
            )
                ? day
                : throw Not("a day such as \"2027-01-31\"");
        if (type.IsEnum)
            return node.Kind == JsonTokenType.String
                ? ParseEnum(type, node.Text, node.Line)
                : throw Not("a name in quotes");
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(PartialSettings<>))
            return node.Kind == JsonTokenType.StartObject
                ? ReadPartial(type, node)
                : throw Not("{ } with names and values");
        if (typeof(IDictionary).IsAssignableFrom(type))
            return node.Kind == JsonTokenType.StartObject
                ? ReadTable(type, node, tell)
                : throw Not("{ } with names and values");
        if (typeof(IList).IsAssignableFrom(type))
            return node.Kind == JsonTokenType.StartArray ? ReadList(type, node, tell) : throw Not("a list in [ ]");
        return node.Kind == JsonTokenType.StartObject
            ? ReadObject(type, node, tell)
            : throw Not("{ } with names and values");
    }

    static object ParseEnum(Type type, string text, int line) =>
        !int.TryParse(text, CultureInfo.InvariantCulture, out _)
        && Enum.TryParse(type, text, ignoreCase: true, out object? named)
            ? named
            : throw new SettingsError(
                line,
                $"\"{text}\" is not a valid name{(Enum.GetNames(type) is { Length: < 20 } names ? " here. Use one of: " + string.Join(", ", names) : "")}."
            );

    static void Try(Action<SettingsError>? tell, Action take)
    {
        try
        {
            take();
        }
        catch (SettingsError slip) when (tell != null)
        {
            tell(slip);
        }
    }

    static IDictionary ReadTable(Type type, Node node, Action<SettingsError>? tell)
    {
        IDictionary table = (IDictionary)Activator.CreateInstance(type)!;
        Type[] kinds = ArgumentsOf(type, typeof(IDictionary<,>));
        foreach (Node value in node.Inside)
        {
            Try(
                tell,
                () =>
                {
                    object key = kinds[0].IsEnum ? ParseEnum(kinds[0], value.Name, value.Line) : value.Name;
                    if (table.Contains(key))
                        throw new SettingsError(value.Line, $"\"{value.Name}\" appears twice.");
                    table[key] = key is RemoteConfigKey tuned
                        ? ReadTunedValue(tuned, value)
                        : ReadNode(kinds[1], value);
                }
            );
        }
        return table;
    }

    /// <summary>The type of the value depends on its key.</summary>
    static object ReadTunedValue(RemoteConfigKey key, Node value)
    {
        TunedValue known = TunedValue.All[key];
        object read = ReadNode(known.Plain.GetType(), value);
        return known.MistakeIn(read) is { } mistake ? throw new SettingsError(value.Line, $"{key} {mistake}") : read;
    }

    static IList ReadList(Type type, Node node, Action<SettingsError>? tell)
    {
        Type kind = ArgumentsOf(type, typeof(IList<>))[0];
        IList list = (IList)Activator.CreateInstance(type.IsArray ? typeof(List<>).MakeGenericType(kind) : type)!;
        Member? id = IdOf(kind);
        HashSet<object?> ids = [];
        foreach (Node value in node.Inside)
        {
            Try(
                tell,
                () =>
                {
                    object read = ReadNode(kind, value);
                    if (id != null && !ids.Add(id.Get(read)))
                        throw new SettingsError(
                            value.Line,
                            $"Another entry already has the {id.Name} \"{id.Get(read)}\"."
                        );
                    list.Add(read);
                }
            );
        }
        if (!type.IsArray)
            return list;
        Array fixedList = Array.CreateInstance(kind, list.Count);
        list.CopyTo(fixedList, 0);
        return fixedList;
    }

    static Type[] ArgumentsOf(Type type, Type form) =>
        type.GetInterfaces()
            .First(face => face.IsGenericType && face.GetGenericTypeDefinition() == form)
            .GetGenericArguments();

    static object ReadObject(Type type, Node node, Action<SettingsError>? tell)
    {
        object made = Activator.CreateInstance(type)!;
        Dictionary<string, Member> left = MembersOf(type)
            .ToDictionary(static member => member.Name, StringComparer.OrdinalIgnoreCase);
        foreach (Node value in node.Inside)
        {
            Try(
                tell,
                () =>
                {
                    if (!left.Remove(value.Name, out Member? member))
                        throw new SettingsError(value.Line, $"\"{value.Name}\" is unknown or appears twice.");
                    object read = ReadNode(member.Type, value);
                    member.Check(read, value.Line);
                    member.Set(made, read);
                }
            );
        }
        foreach (Member unnamed in left.Values)
            Try(tell, () => unnamed.Check(unnamed.Get(made), node.Line));
        return made;
    }

    static object ReadPartial(Type type, Node node)
    {
        object some = Activator.CreateInstance(type)!;
        List<Action<object>> changes =
            (List<Action<object>>)type.GetProperty(nameof(PartialSettings<object>.Changes))!.GetValue(some)!;
        Member[] all = [.. MembersOf(type.GetGenericArguments()[0])];
        foreach (Node value in node.Inside)
        {
            Member member =
                Array.Find(all, one => one.Name.Equals(value.Name, StringComparison.OrdinalIgnoreCase))
                ?? throw new SettingsError(value.Line, $"\"{value.Name}\" is unknown.");
            object read = ReadNode(member.Type, value);
            member.Check(read, value.Line);
            changes.Add(made => member.Set(made, read));
        }
        return some;
    }

    public static T Copy<T>(T settings)
        where T : class, new()
    {
        T copy = new();
        foreach (Member member in MembersOf(typeof(T)))
            member.Set(copy, member.Get(settings)!);
        return copy;
    }

    static IEnumerable<Member> MembersOf(Type type)
    {
        ValidationAttribute[] RulesOf(ICustomAttributeProvider member) =>
            [.. member.GetCustomAttributes(typeof(ValidationAttribute), inherit: true).Cast<ValidationAttribute>()];
        return type.GetFields(BindingFlags.Public | BindingFlags.Instance)
            .Select(field => new Member(field.Name, field.FieldType, RulesOf(field), field.GetValue, field.SetValue))
            .Concat(
                type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
                    .Where(static property => property.CanWrite)
                    .Select(property => new Member(
                        property.Name,
                        property.PropertyType,
                        RulesOf(property),
                        property.GetValue,
                        property.SetValue
                    ))
            );
    }
}
