using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// A copy of the player's whole progress, which the server stores as JSON. It consists of the members that
/// <see cref="SavedGameLayout"/> lists, and of all other values from the local store, by their keys. A member has one
/// or more values. Important numbers are encoded as texts; see <see cref="ProtectedData"/>. The copy is independent of
/// the store, so any thread can use it.
/// </summary>
public sealed class PlayerProgress
{
    // JSON properties next to those of the members.
    const string WithoutMemberProperty = "rest";
    const string EventNamesProperty = "names";
    const int DigestLength = 32;

    /// <summary>The values of each member, by its name. A member that is not a list has a single value.</summary>
    readonly Dictionary<string, Array> members = [];

    /// <summary>
    /// Names of the events that were running when the copy was made; see
    /// <see cref="SavedGameLayout.GetCurrentEventNames"/>. Null if the saved game is too old to contain them.
    /// </summary>
    internal Dictionary<string, string>? EventNames;

    // Values that have no member of their own, by key. Null if the saved game is too old to contain them.
    internal Dictionary<string, int>? IntsWithoutMember;
    internal Dictionary<string, float>? FloatsWithoutMember;
    internal Dictionary<string, string>? TextsWithoutMember;

    public int CampaignLevel => GetProtectedInt("LevelDC", "level");
    public int Gold => GetProtectedInt("goldDC", "gold");
    public int Crystals => GetProtectedInt("CrystalDC", "crystals");
    public int VipLevel => GetProtectedInt("vipDC", "vip");
    public int VipPoints => GetProtectedInt("vipPointDC", "vipPoint");
    public int CombatPower => Get<int>("combatPower");
    public string PlayerName => Get<string>("userName") ?? "";

    /// <summary>Returns an encoded number. Older saved games contain it only as it is.</summary>
    int GetProtectedInt(string encodedMember, string plainMember) =>
        Get<string>(encodedMember) is { Length: > 0 } text ? ProtectedData.DecodeValue(text) : Get<int>(plainMember);

    T? Get<T>(string name) => GetList<T>(name) is [var first, ..] ? first : default;

    /// <summary>Returns the values of a member, in the order of their keys. Empty if the member is missing.</summary>
    internal T[] GetList<T>(string name) => members.GetValueOrDefault(name) as T[] ?? [];

    internal void Set<T>(string name, params T[] values) => members[name] = values;

    /// <summary>Returns the progress of a new player.</summary>
    public static PlayerProgress CreateEmpty()
    {
        PlayerProgress data = new();
        foreach (SavedGameLayout.Row row in SavedGameLayout.Rows.Where(static row => row.Kind == typeof(string)))
            data.Set(row.Name, Array.ConvertAll(row.StoreKeys, _ => row.Default));
        return data;
    }

    /// <summary>
    /// Finds the encoded number that has this key in the local store. Returns its member, and its index there.
    /// </summary>
    (SavedGameLayout.Row Row, int Index) FindProtected(string key)
    {
        SavedGameLayout.Row row =
            Array.Find(SavedGameLayout.Rows, row => row.Kind == typeof(string) && GetKeys(row).Contains(key))
            ?? throw new KeyNotFoundException($"The saved progress has no key \"{key}\".");
        return (row, Array.IndexOf(GetKeys(row), key));
    }

    string[] GetKeys(SavedGameLayout.Row row) => EventNames == null ? row.StoreKeys : row.GetKeys(EventNames);

    internal int GetProtected(string key)
    {
        (SavedGameLayout.Row row, int index) = FindProtected(key);
        return ProtectedData.DecodeValue(GetList<string>(row.Name).ElementAtOrDefault(index));
    }

    internal void SetProtected(string key, int value)
    {
        (SavedGameLayout.Row row, int index) = FindProtected(key);
        string[] values = GetList<string>(row.Name);
        int missingCount = GetKeys(row).Length - values.Length;
        if (missingCount > 0)
            values = [.. values, .. Enumerable.Repeat(row.Default, missingCount)];
        values[index] = ProtectedData.EncodeValue(value);
        Set(row.Name, values);
    }

    public string ToJson()
    {
        using MemoryStream bytes = new();
        using (Utf8JsonWriter json = new(bytes))
        {
            json.WriteStartObject();
            foreach (SavedGameLayout.Row row in SavedGameLayout.Rows)
            {
                json.WritePropertyName(row.Name);
                WriteValues(json, members.GetValueOrDefault(row.Name) ?? Array.CreateInstance(row.Kind, 0), row.IsList);
            }
            if (EventNames != null)
            {
                json.WritePropertyName(EventNamesProperty);
                JsonSerializer.Serialize(json, EventNames);
            }
            if (IntsWithoutMember != null)
                WriteValuesWithoutMember(json);
            json.WriteEndObject();
        }
        return Encoding.UTF8.GetString(bytes.GetBuffer(), 0, (int)bytes.Length);
    }

    void WriteValuesWithoutMember(Utf8JsonWriter json)
    {
        json.WritePropertyName(WithoutMemberProperty);
        JsonSerializer.Serialize(
            json,
            new Dictionary<string, object?>
            {
                ["ints"] = IntsWithoutMember,
                ["floats"] = FloatsWithoutMember,
                ["texts"] = TextsWithoutMember,
            }
        );
    }

    /// <summary>
    /// Returns a hash that changes only when something is won, bought or spent. Two saved games with the same digest
    /// contain the same possessions.
    /// </summary>
    public string CalculateDigest()
    {
        IEnumerable<string> lines = SavedGameLayout.WonRows.Select(row =>
            $"{row.Name} {string.Join(' ', GetValues(row).Select(ToTextOrZero))}"
        );
        string text = string.Join('\n', lines.Concat(ListWonValues()));
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(text));
        return Convert.ToHexString(hash)[..DigestLength];
    }

    IEnumerable<object?> GetValues(SavedGameLayout.Row row) =>
        (members.GetValueOrDefault(row.Name) ?? Array.Empty<int>()).Cast<object?>();

    /// <summary>
    /// Lists the keys and values of everything won that has no member, or that belongs to an event. Each new event uses
    /// the same members as the last one, so only a key tells to which event a value belongs.
    /// </summary>
    IEnumerable<string> ListWonValues()
    {
        IEnumerable<(string Key, object? Value)> candidates =
        [
            .. (IntsWithoutMember ?? []).Select(static entry => (entry.Key, (object?)entry.Value)),
            .. (TextsWithoutMember ?? []).Select(static entry => (entry.Key, (object?)entry.Value)),
            .. SavedGameLayout
                .Rows.Where(static row => row.DependsOnEvent)
                .SelectMany(row => row.GetKeys(EventNames ?? []).Zip(GetValues(row))),
        ];
        return candidates
            .Where(static entry => SavedGameLayout.IsWonKey(entry.Key) && ToTextOrZero(entry.Value) != "0")
            .Select(static entry => $"{entry.Key} {entry.Value}")
            .Order(StringComparer.Ordinal);
    }

    /// <summary>Returns the value as text. A zero, an encoded zero and a missing value all become "0".</summary>
    static string ToTextOrZero(object? value) =>
        value?.ToString() is { Length: > 0 } text && text != EncodedZero ? text : "0";

    static readonly string EncodedZero = ProtectedData.EncodeValue(0);

    static void WriteValues(Utf8JsonWriter json, Array values, bool isList)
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
    public static PlayerProgress? Parse(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            using JsonDocument json = JsonDocument.Parse(text);
            PlayerProgress data = new();
            foreach (SavedGameLayout.Row row in SavedGameLayout.Rows)
            {
                if (json.RootElement.TryGetProperty(row.Name, out JsonElement member))
                    data.members[row.Name] = ReadValues(member, row.Kind);
            }
            if (json.RootElement.TryGetProperty(EventNamesProperty, out JsonElement names))
                data.EventNames = names.Deserialize<Dictionary<string, string>>();
            if (json.RootElement.TryGetProperty(WithoutMemberProperty, out JsonElement rest))
            {
                data.IntsWithoutMember = rest.GetProperty("ints").Deserialize<Dictionary<string, int>>();
                data.FloatsWithoutMember = rest.GetProperty("floats").Deserialize<Dictionary<string, float>>();
                data.TextsWithoutMember = rest.GetProperty("texts").Deserialize<Dictionary<string, string>>();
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

    static Array ReadValues(JsonElement member, Type kind)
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
