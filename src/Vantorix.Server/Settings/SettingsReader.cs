using System.Collections;
using System.ComponentModel.DataAnnotations;
using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>A mistake in one of the operator's files.</summary>
public sealed class SettingsError(int line, string message) : Exception(message)
{
    public int Line => line;
}

/// <summary>
/// Reads an operator's file into any settings class. The text is first parsed into <see cref="SettingsNode"/>s, which
/// know their lines, and these are then converted into objects. A mistake drops the entry that contains it and nothing
/// else. An entry is never read in part, so that no player gets half a gift.
/// </summary>
static class SettingsReader
{
    /// <summary>A field or property of a settings class.</summary>
    /// <param name="Name">The name that it has in the file.</param>
    /// <param name="Rules">Attributes that define which values are valid.</param>
    sealed record Member(
        string Name,
        Type Type,
        ValidationAttribute[] Rules,
        Func<object, object?> Get,
        Action<object, object> Set
    )
    {
        /// <summary>
        /// Checks a value from the file or, if it is missing there, the default. Some values are required.
        /// </summary>
        /// <exception cref="SettingsError">The value breaks a rule.</exception>
        public void Check(object? value, int line)
        {
            if (Array.Find(Rules, rule => !rule.IsValid(value)) is { } broken)
                throw new SettingsError(line, broken.FormatErrorMessage(Name));
        }
    }

    /// <param name="report">Called for each mistake that drops an entry.</param>
    /// <exception cref="SettingsError">Nothing in the file can be read.</exception>
    public static T Read<T>(string text, Action<SettingsError> report)
        where T : class => (T)ReadNode(typeof(T), SettingsNode.Parse(text), report);

    /// <summary>
    /// Adds the default entries that are missing from the operator's table or list. Entries of a list are compared by
    /// their ids. Other settings stay as they are.
    /// </summary>
    public static T AddDefaults<T>(T edited, T defaults)
        where T : class
    {
        if (edited is IDictionary table)
        {
            foreach (DictionaryEntry entry in (IDictionary)defaults)
            {
                if (!table.Contains(entry.Key))
                    table.Add(entry.Key, entry.Value);
            }
        }
        else if (edited is IList list && FindIdMember(GetTypeArguments(typeof(T), typeof(IList<>))[0]) is { } id)
        {
            HashSet<object?> editedIds = [.. list.Cast<object>().Select(id.Get)];
            foreach (object entry in (IList)defaults)
            {
                if (!editedIds.Contains(id.Get(entry)))
                    list.Add(entry);
            }
        }
        return edited;
    }

    /// <summary>Returns the member with the id of a list's entry, if its class has one.</summary>
    static Member? FindIdMember(Type type) => GetMembers(type).FirstOrDefault(static member => member.Name == "Id");

    /// <summary>Converts a node into an object of this type.</summary>
    /// <param name="report">
    /// Called for each mistake in a list or object, which then lacks only the entry with the mistake. Without it, the
    /// first mistake is thrown.
    /// </param>
    static object ReadNode(Type type, SettingsNode node, Action<SettingsError>? report = null)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (ReadSingleValue(type, node) is { } value)
            return value;
        if (typeof(IList).IsAssignableFrom(type))
        {
            Require(node.Kind == JsonTokenType.StartArray, node, "a list in [ ]");
            return ReadList(type, node, report);
        }
        Require(node.Kind == JsonTokenType.StartObject, node, "{ } with names and values");
        if (typeof(IDictionary).IsAssignableFrom(type))
            return ReadTable(type, node, report);
        bool isPartial = type.IsGenericType && type.GetGenericTypeDefinition() == typeof(PartialSettings<>);
        return isPartial ? ReadPartial(type, node) : ReadObject(type, node, report);
    }

    /// <summary>
    /// Reads a text, a number or another single value. Returns null if the type is a list or an object.
    /// </summary>
    static object? ReadSingleValue(Type type, SettingsNode node)
    {
        if (type == typeof(string))
        {
            Require(node.Kind == JsonTokenType.String, node, "text in quotes");
            return node.Text;
        }
        if (type == typeof(bool))
        {
            Require(node.Kind is JsonTokenType.True or JsonTokenType.False, node, "true or false");
            return node.Kind == JsonTokenType.True;
        }
        if (type == typeof(int))
        {
            bool isWhole = int.TryParse(node.Text, CultureInfo.InvariantCulture, out int number);
            Require(node.Kind == JsonTokenType.Number && isWhole, node, "a whole number");
            return number;
        }
        if (type == typeof(float))
        {
            bool isNumber = float.TryParse(node.Text, CultureInfo.InvariantCulture, out float number);
            Require(node.Kind == JsonTokenType.Number && isNumber && float.IsFinite(number), node, "a number");
            return number;
        }
        if (type == typeof(DateOnly))
            return ParseDay(node);
        if (type.IsEnum)
        {
            Require(node.Kind == JsonTokenType.String, node, "a name in quotes");
            return ParseEnum(type, node.Text, node.Line);
        }
        return null;
    }

    /// <summary>Throws an error that tells what the value must be, unless it is valid.</summary>
    static void Require(bool isValid, SettingsNode node, string expected)
    {
        if (isValid)
            return;
        string subject = node.Name == "" ? "This" : $"\"{node.Name}\"";
        throw new SettingsError(node.Line, $"{subject} must be {expected}.");
    }

    static DateOnly ParseDay(SettingsNode node)
    {
        bool isDay = DateOnly.TryParseExact(
            node.Text,
            "yyyy-MM-dd",
            CultureInfo.InvariantCulture,
            DateTimeStyles.None,
            out DateOnly day
        );
        Require(isDay, node, "a day such as \"2027-01-31\"");
        return day;
    }

    static object ParseEnum(Type type, string text, int line)
    {
        const int TooManyNames = 20;
        bool isNumber = int.TryParse(text, CultureInfo.InvariantCulture, out _);
        if (!isNumber && StoredNames.TryParse(type, text, out object? value))
            return value;
        string[] names = [.. Enum.GetValues(type).Cast<Enum>().Select(StoredNames.Get)];
        string advice = names.Length < TooManyNames ? " here. Use one of: " + string.Join(", ", names) : "";
        throw new SettingsError(line, $"\"{text}\" is not a valid name{advice}.");
    }

    /// <summary>
    /// Reads one entry. If it contains a mistake that can be reported, the next entries are still read.
    /// </summary>
    static void ReadEntry(Action<SettingsError>? report, Action read)
    {
        try
        {
            read();
        }
        catch (SettingsError mistake) when (report != null)
        {
            report(mistake);
        }
    }

    static IDictionary ReadTable(Type type, SettingsNode node, Action<SettingsError>? report)
    {
        IDictionary table = (IDictionary)Activator.CreateInstance(type)!;
        Type[] arguments = GetTypeArguments(type, typeof(IDictionary<,>));
        Type keyType = arguments[0];
        Type valueType = arguments[1];
        foreach (SettingsNode value in node.Children)
        {
            ReadEntry(
                report,
                () =>
                {
                    object key = keyType.IsEnum ? ParseEnum(keyType, value.Name, value.Line) : value.Name;
                    if (table.Contains(key))
                        throw new SettingsError(value.Line, $"\"{value.Name}\" appears twice.");
                    // Only remote settings have values of different types in one table.
                    table[key] = key is RemoteSettingKey remoteKey
                        ? ReadRemoteSetting(remoteKey, value)
                        : ReadNode(valueType, value);
                }
            );
        }
        return table;
    }

    /// <summary>Reads one of the game's remote settings. Their keys decide which values they can have.</summary>
    static object ReadRemoteSetting(RemoteSettingKey key, SettingsNode value)
    {
        SettingRule rule = SettingRule.RulesByKey[key];
        object read = ReadNode(rule.DefaultValue.GetType(), value);
        if (rule.FindMistake(read) is { } mistake)
            throw new SettingsError(value.Line, $"{key} {mistake}");
        return read;
    }

    static IList ReadList(Type type, SettingsNode node, Action<SettingsError>? report)
    {
        Type elementType = GetTypeArguments(type, typeof(IList<>))[0];
        Type listType = type.IsArray ? typeof(List<>).MakeGenericType(elementType) : type;
        IList list = (IList)Activator.CreateInstance(listType)!;
        Member? id = FindIdMember(elementType);
        HashSet<object?> ids = [];
        foreach (SettingsNode value in node.Children)
        {
            ReadEntry(
                report,
                () =>
                {
                    object read = ReadNode(elementType, value);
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
        Array array = Array.CreateInstance(elementType, list.Count);
        list.CopyTo(array, 0);
        return array;
    }

    /// <summary>
    /// Returns the type arguments with which a type implements an interface, such as the type of a list's elements.
    /// </summary>
    static Type[] GetTypeArguments(Type type, Type genericInterface) =>
        type.GetInterfaces()
            .First(candidate => candidate.IsGenericType && candidate.GetGenericTypeDefinition() == genericInterface)
            .GetGenericArguments();

    static object ReadObject(Type type, SettingsNode node, Action<SettingsError>? report)
    {
        object settings = Activator.CreateInstance(type)!;
        Dictionary<string, Member> unreadMembers = GetMembers(type)
            .ToDictionary(static member => member.Name, StringComparer.OrdinalIgnoreCase);
        foreach (SettingsNode value in node.Children)
        {
            ReadEntry(
                report,
                () =>
                {
                    if (!unreadMembers.Remove(value.Name, out Member? member))
                        throw new SettingsError(value.Line, $"\"{value.Name}\" is unknown or appears twice.");
                    object read = ReadNode(member.Type, value);
                    member.Check(read, value.Line);
                    member.Set(settings, read);
                }
            );
        }
        foreach (Member member in unreadMembers.Values)
            ReadEntry(report, () => member.Check(member.Get(settings), node.Line));
        return settings;
    }

    /// <summary>Reads new values for some members of a class, as a <see cref="PartialSettings{T}"/>.</summary>
    static object ReadPartial(Type type, SettingsNode node)
    {
        object partial = Activator.CreateInstance(type)!;
        List<Action<object>> changes =
            (List<Action<object>>)type.GetProperty(nameof(PartialSettings<object>.Changes))!.GetValue(partial)!;
        Member[] members = [.. GetMembers(type.GetGenericArguments()[0])];
        foreach (SettingsNode value in node.Children)
        {
            Member member =
                Array.Find(members, candidate => candidate.Name.Equals(value.Name, StringComparison.OrdinalIgnoreCase))
                ?? throw new SettingsError(value.Line, $"\"{value.Name}\" is unknown.");
            object read = ReadNode(member.Type, value);
            member.Check(read, value.Line);
            changes.Add(settings => member.Set(settings, read));
        }
        return partial;
    }

    public static T Copy<T>(T settings)
        where T : class, new()
    {
        T copy = new();
        foreach (Member member in GetMembers(typeof(T)))
            member.Set(copy, member.Get(settings)!);
        return copy;
    }

    static IEnumerable<Member> GetMembers(Type type)
    {
        ValidationAttribute[] GetRules(ICustomAttributeProvider member) =>
            [.. member.GetCustomAttributes(typeof(ValidationAttribute), inherit: true).Cast<ValidationAttribute>()];
        return type.GetFields(BindingFlags.Public | BindingFlags.Instance)
            .Select(field => new Member(
                StoredNames.Get(field),
                field.FieldType,
                GetRules(field),
                field.GetValue,
                field.SetValue
            ))
            .Concat(
                type.GetProperties(BindingFlags.Public | BindingFlags.Instance)
                    .Where(static property => property.CanWrite)
                    .Select(property => new Member(
                        StoredNames.Get(property),
                        property.PropertyType,
                        GetRules(property),
                        property.GetValue,
                        property.SetValue
                    ))
            );
    }
}
