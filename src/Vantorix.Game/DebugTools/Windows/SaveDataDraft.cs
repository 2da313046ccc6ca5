using System.Globalization;

namespace Vantorix.Game;

/// <summary>The table of the save data that holds an entry.</summary>
public enum SaveTable
{
    Floats = 0,
    Ints = 1,
    Strings = 2,
}

/// <summary>
/// Pending edits of the save data. They are kept apart because the running game may save at any time. A null value
/// removes the entry.
/// </summary>
sealed class SaveDataDraft
{
    readonly Dictionary<(SaveTable Table, string Key), string?> changes = [];

    static SaveData Data => SaveData.OpenStore!;

    public bool IsEmpty => changes.Count == 0;

    public void Clear() => changes.Clear();

    /// <summary>Adds an edit. Returns false if the table cannot contain the value.</summary>
    public bool TryPut(SaveTable table, string key, string? value)
    {
        bool isValid =
            value == null
            || table switch
            {
                SaveTable.Ints => int.TryParse(value, CultureInfo.InvariantCulture, out _),
                SaveTable.Floats => float.TryParse(value, CultureInfo.InvariantCulture, out _),
                _ => true,
            };
        if (isValid)
            changes[(table, key)] = value;
        return isValid;
    }

    /// <summary>Returns the save data as it will be with the edits.</summary>
    public Dictionary<(SaveTable Table, string Key), string> Preview()
    {
        Dictionary<(SaveTable Table, string Key), string> all = [];
        foreach ((string key, int value) in Data.IntByKey)
            all[(SaveTable.Ints, key)] = ToText(value);
        foreach ((string key, float value) in Data.FloatByKey)
            all[(SaveTable.Floats, key)] = ToText(value);
        foreach ((string key, string value) in Data.TextByKey)
            all[(SaveTable.Strings, key)] = value;
        foreach (((SaveTable, string) entry, string? value) in changes)
        {
            if (value == null)
                all.Remove(entry);
            else
                all[entry] = value;
        }
        return all;
    }

    /// <summary>Changes the save data.</summary>
    /// <param name="originals">
    /// Receives the value that each entry had before, so that applying this draft undoes everything. If it already has
    /// an older value of the entry, it keeps that one.
    /// </param>
    public void Apply(SaveDataDraft? originals = null)
    {
        foreach (((SaveTable table, string key), string? value) in changes)
        {
            originals?.changes.TryAdd((table, key), FindSavedValue(table, key));
            ProtectedData.ForgetCached(key);
            switch (table)
            {
                case SaveTable.Ints:
                    WriteValue(Data.IntByKey, key, value, static text => int.Parse(text, CultureInfo.InvariantCulture));
                    break;
                case SaveTable.Floats:
                    WriteValue(
                        Data.FloatByKey,
                        key,
                        value,
                        static text => float.Parse(text, CultureInfo.InvariantCulture)
                    );
                    break;
                default:
                    WriteValue(Data.TextByKey, key, value, static text => text);
                    break;
            }
        }
        changes.Clear();
    }

    /// <summary>Returns the saved value as text, or null if there is no such entry.</summary>
    static string? FindSavedValue(SaveTable table, string key) =>
        table switch
        {
            SaveTable.Ints => Data.IntByKey.TryGetValue(key, out int integer) ? ToText(integer) : null,
            SaveTable.Floats => Data.FloatByKey.TryGetValue(key, out float fraction) ? ToText(fraction) : null,
            _ => Data.TextByKey.GetValueOrDefault(key),
        };

    static string ToText(IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);

    static void WriteValue<T>(Dictionary<string, T> values, string key, string? value, Func<string, T> parse)
    {
        if (value == null)
            values.Remove(key);
        else
            values[key] = parse(value);
    }
}
