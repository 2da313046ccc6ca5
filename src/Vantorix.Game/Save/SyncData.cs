using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// A copy of the player's whole progress, independent of the local store: the members of <see cref="SaveRecord"/>, and
/// everything else that the store contains. It can be written and read on any thread.
/// </summary>
public sealed class SyncData
{
    const string RestProperty = "rest";
    const string EventNamesProperty = "names";

    readonly Dictionary<string, Array> members = [];

    /// <summary>
    /// Names of the events that were running when the copy was made. Null if the saved game has none.
    /// </summary>
    internal Dictionary<string, string>? Names;

    /// <summary>Values that have no member of their own, by key. Null if the saved game has none.</summary>
    internal Dictionary<string, int>? RestOfInts;
    internal Dictionary<string, float>? RestOfFloats;
    internal Dictionary<string, string>? RestOfTexts;

    public int level => Decoded("LevelDC", "level");
    public int gold => Decoded("goldDC", "gold");
    public int crystals => Decoded("CrystalDC", "crystals");
    public int vip => Decoded("vipDC", "vip");
    public int vipPoints => Decoded("vipPointDC", "vipPoint");
    public int combatPower => Get<int>("combatPower");
    public string userName => Get<string>("userName") ?? "";

    int Decoded(string coded, string plain) =>
        Get<string>(coded) is { Length: > 0 } text ? DecodeData.DecodeValue(text) : Get<int>(plain);

    T? Get<T>(string name) => List<T>(name) is [var first, ..] ? first : default;

    /// <summary>
    /// Returns the values of a member in the order of their keys. A single value is returned as a list of one. Empty if
    /// the member is missing.
    /// </summary>
    internal T[] List<T>(string name) => members.GetValueOrDefault(name) as T[] ?? [];

    internal void Set<T>(string name, params T[] values) => members[name] = values;

    /// <summary>Returns the progress of a new player.</summary>
    public static SyncData Empty()
    {
        SyncData data = new();
        foreach (SaveRecord.Row row in SaveRecord.Rows.Where(static row => row.Kind == typeof(string)))
            data.Set(row.Name, Array.ConvertAll(row.StoreKeys, _ => row.Default));
        return data;
    }

    /// <summary>Returns the member and the index of the encoded number with this key.</summary>
    (SaveRecord.Row Row, int Place) FindEncoded(string key)
    {
        SaveRecord.Row row =
            Array.Find(SaveRecord.Rows, row => row.Kind == typeof(string) && KeysOf(row).Contains(key))
            ?? throw new KeyNotFoundException($"The saved progress has no key \"{key}\".");
        return (row, Array.IndexOf(KeysOf(row), key));
    }

    string[] KeysOf(SaveRecord.Row row) => Names == null ? row.StoreKeys : row.KeysWith(Names);

    internal int GetEncoded(string key)
    {
        (SaveRecord.Row row, int place) = FindEncoded(key);
        return DecodeData.DecodeValue(List<string>(row.Name).ElementAtOrDefault(place));
    }

    internal void SetEncoded(string key, int value)
    {
        (SaveRecord.Row row, int place) = FindEncoded(key);
        string[] values = List<string>(row.Name);
        if (values.Length < KeysOf(row).Length)
            values = [.. values, .. Enumerable.Repeat(row.Default, KeysOf(row).Length - values.Length)];
        values[place] = DecodeData.EncodeValue(value);
        Set(row.Name, values);
    }

    public string ToJson()
    {
        using MemoryStream bytes = new();
        using (Utf8JsonWriter json = new(bytes))
        {
            json.WriteStartObject();
            foreach (SaveRecord.Row row in SaveRecord.Rows)
            {
                json.WritePropertyName(row.Name);
                Write(json, members.GetValueOrDefault(row.Name) ?? Array.CreateInstance(row.Kind, 0), row.IsList);
            }
            if (Names != null)
            {
                json.WritePropertyName(EventNamesProperty);
                JsonSerializer.Serialize(json, Names);
            }
            if (RestOfInts != null)
            {
                json.WritePropertyName(RestProperty);
                JsonSerializer.Serialize(
                    json,
                    new Dictionary<string, object?>
                    {
                        ["ints"] = RestOfInts,
                        ["floats"] = RestOfFloats,
                        ["texts"] = RestOfTexts,
                    }
                );
            }
            json.WriteEndObject();
        }
        return Encoding.UTF8.GetString(bytes.GetBuffer(), 0, (int)bytes.Length);
    }

    /// <summary>Returns a hash that changes only when something is won, bought or spent.</summary>
    public string Digest()
    {
        IEnumerable<string> lines = SaveRecord.WonRows.Select(row =>
            $"{row.Name} {string.Join(' ', ValuesOf(row).Select(ZeroIfEmpty))}"
        );
        string text = string.Join('\n', lines.Concat(WonValuesWithoutMember()));
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(text));
        return Convert.ToHexString(hash)[..32];
    }

    IEnumerable<object?> ValuesOf(SaveRecord.Row row) =>
        (members.GetValueOrDefault(row.Name) ?? Array.Empty<int>()).Cast<object?>();

    /// <summary>
    /// Uses keys instead of members, so that the values of an event stay the same when another event begins.
    /// </summary>
    IEnumerable<string> WonValuesWithoutMember()
    {
        IEnumerable<(string Key, object? Value)> all =
        [
            .. (RestOfInts ?? []).Select(static entry => (entry.Key, (object?)entry.Value)),
            .. (RestOfTexts ?? []).Select(static entry => (entry.Key, (object?)entry.Value)),
            .. SaveRecord
                .Rows.Where(static row => row.DependsOnEvent)
                .SelectMany(row => row.KeysWith(Names ?? []).Zip(ValuesOf(row))),
        ];
        return all.Where(static entry => SaveRecord.IsWon(entry.Key) && ZeroIfEmpty(entry.Value) != "0")
            .Select(static entry => $"{entry.Key} {entry.Value}")
            .Order(StringComparer.Ordinal);
    }

    static string ZeroIfEmpty(object? value) =>
        value?.ToString() is { Length: > 0 } text && text != Nothing ? text : "0";

    /// <summary>An encoded zero. It is treated like a value that was never written.</summary>
    static readonly string Nothing = DecodeData.EncodeValue(0);

    static void Write(Utf8JsonWriter json, Array values, bool isList)
    {
        if (isList)
            json.WriteStartArray();
        foreach (object? value in values)
        {
            if (value is int whole)
                json.WriteNumberValue(whole);
            else if (value is float number)
                json.WriteNumberValue(float.IsFinite(number) ? number : 0);
            else if (value is bool flag)
                json.WriteBooleanValue(flag);
            else
                json.WriteStringValue(value as string);
        }
        if (isList)
            json.WriteEndArray();
        else if (values.Length == 0)
            json.WriteNullValue();
    }

    /// <summary>Returns null if the text is not a saved game.</summary>
    public static SyncData? Parse(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            using JsonDocument json = JsonDocument.Parse(text);
            SyncData data = new();
            foreach (SaveRecord.Row row in SaveRecord.Rows)
            {
                if (json.RootElement.TryGetProperty(row.Name, out JsonElement member))
                    data.members[row.Name] = Read(member, row.Kind);
            }
            if (json.RootElement.TryGetProperty(EventNamesProperty, out JsonElement names))
                data.Names = names.Deserialize<Dictionary<string, string>>();
            if (json.RootElement.TryGetProperty(RestProperty, out JsonElement rest))
            {
                data.RestOfInts = rest.GetProperty("ints").Deserialize<Dictionary<string, int>>();
                data.RestOfFloats = rest.GetProperty("floats").Deserialize<Dictionary<string, float>>();
                data.RestOfTexts = rest.GetProperty("texts").Deserialize<Dictionary<string, string>>();
            }
            return data;
        }
        catch (Exception error)
            when (error is JsonException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            Log.Error("Cannot read the saved progress: " + error.Message);
            return null;
        }
    }

    static Array Read(JsonElement member, Type kind)
    {
        JsonElement[] values = member.ValueKind switch
        {
            JsonValueKind.Array => [.. member.EnumerateArray()],
            JsonValueKind.Null => [],
            _ => [member],
        };
        if (kind == typeof(int))
            return Array.ConvertAll(values, static value => value.GetInt32());
        if (kind == typeof(float))
            return Array.ConvertAll(values, static value => value.GetSingle());
        if (kind == typeof(bool))
            return Array.ConvertAll(values, static value => value.GetBoolean());
        return Array.ConvertAll(values, ReadText);
    }

    static string ReadText(JsonElement value) =>
        value.ValueKind == JsonValueKind.Number
            ? value.GetInt32().ToString(CultureInfo.InvariantCulture)
            : value.GetString() ?? "";
}
