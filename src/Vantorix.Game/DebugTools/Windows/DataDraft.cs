using System.Globalization;

namespace Vantorix.Game;

/// <summary>The table of the save data that holds an entry.</summary>
public enum FieldType
{
    floats = 0,
    ints = 1,
    strings = 2,
}

/// <summary>
/// Pending edits of the save data. They are kept apart because the running game may save at any time. A null value
/// removes the entry.
/// </summary>
sealed class DataDraft
{
    readonly Dictionary<(FieldType Type, string Key), string?> changes = [];

    static MGEncryptedData Data => MGEncryptedData.encData!;

    public bool IsEmpty => changes.Count == 0;

    public void Clear() => changes.Clear();

    /// <summary>Adds an edit. Returns false if the text is not a valid value of that type.</summary>
    public bool Put(FieldType type, string key, string? value)
    {
        bool isValid =
            value == null
            || type switch
            {
                FieldType.ints => int.TryParse(value, CultureInfo.InvariantCulture, out _),
                FieldType.floats => float.TryParse(value, CultureInfo.InvariantCulture, out _),
                _ => true,
            };
        if (isValid)
            changes[(type, key)] = value;
        return isValid;
    }

    /// <summary>Returns the save data as it will be with the edits.</summary>
    public Dictionary<(FieldType Type, string Key), string> Preview()
    {
        Dictionary<(FieldType, string), string> all = [];
        foreach ((string key, int value) in Data.ints)
            all[(FieldType.ints, key)] = value.ToString(CultureInfo.InvariantCulture);
        foreach ((string key, float value) in Data.floats)
            all[(FieldType.floats, key)] = value.ToString("R", CultureInfo.InvariantCulture);
        foreach ((string key, string value) in Data.strings)
            all[(FieldType.strings, key)] = value;
        foreach (((FieldType, string) entry, string? value) in changes)
        {
            if (value == null)
                all.Remove(entry);
            else
                all[entry] = value;
        }
        return all;
    }

    /// <summary>
    /// Applies the edits. Adds the original values to <paramref name="undo"/>, unless it already has older ones.
    /// </summary>
    public void Apply(DataDraft undo)
    {
        foreach (((FieldType type, string key), string? value) in changes)
        {
            undo.changes.TryAdd((type, key), Stored(type, key));
            DecodeData.DropCached(key);
            switch (type)
            {
                case FieldType.ints:
                    Write(Data.ints, key, value, static text => int.Parse(text, CultureInfo.InvariantCulture));
                    break;
                case FieldType.floats:
                    Write(Data.floats, key, value, static text => float.Parse(text, CultureInfo.InvariantCulture));
                    break;
                default:
                    Write(Data.strings, key, value, static text => text);
                    break;
            }
        }
        changes.Clear();
    }

    /// <summary>Returns the saved value as text, or null if there is no such entry.</summary>
    static string? Stored(FieldType type, string key) =>
        type switch
        {
            FieldType.ints => Data.ints.TryGetValue(key, out int integer)
                ? integer.ToString(CultureInfo.InvariantCulture)
                : null,
            FieldType.floats => Data.floats.TryGetValue(key, out float fraction)
                ? fraction.ToString("R", CultureInfo.InvariantCulture)
                : null,
            _ => Data.strings.GetValueOrDefault(key),
        };

    static void Write<T>(Dictionary<string, T> table, string key, string? value, Func<string, T> parse)
    {
        if (value == null)
            table.Remove(key);
        else
            table[key] = parse(value);
    }
}
