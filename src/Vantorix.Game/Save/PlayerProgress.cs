using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// A copy of the player's whole progress, which the server stores as JSON. It is independent of the local store, so any
/// thread can use it. It contains two kinds of values:
/// <list type="bullet">
/// <item>The members of a saved game, which <see cref="SavedGameLayout"/> lists. Each is a JSON property with one or
/// more values. Important numbers are encoded as texts; see <see cref="ProtectedData"/>.</item>
/// <item>Keyed values: all others, together with their keys in the local store.</item>
/// </list>
/// </summary>
public sealed class PlayerProgress
{
    // JSON properties next to those of the members.
    const string KeyedValuesProperty = "rest";
    const string EventNamesProperty = "names";
    const int DigestLength = 32;

    static readonly string EncodedZero = ProtectedData.EncodeValue(0);

    /// <summary>The values of each member, by its name. A member that is not a list has a single value.</summary>
    readonly Dictionary<string, Array> members = [];

    /// <summary>
    /// Names of the events that were running when the copy was made; see
    /// <see cref="StoreKeyPattern.GetCurrentEventNames"/>. Null if the saved game is too old to contain them.
    /// </summary>
    internal Dictionary<string, string>? EventNames;

    // The keyed values. Null if the saved game is too old to contain them.
    internal Dictionary<string, int>? KeyedInts;
    internal Dictionary<string, float>? KeyedFloats;
    internal Dictionary<string, string>? KeyedTexts;

    public int CampaignLevel => GetProtectedInt("LevelDC", "level");

    /// <summary>
    /// How many campaign levels are won. After the last one, no other is open until a version with more levels comes.
    /// </summary>
    public int WonLevels
    {
        get
        {
            // Levels that later versions add have no place in the member.
            string? stars =
                KeyedTexts?.GetValueOrDefault(SaveKeys.LevelStars + CampaignLevel)
                ?? GetList<string>("PassCampaignDC").ElementAtOrDefault(CampaignLevel - 1);
            return ProtectedData.DecodeValue(stars) > 0 ? CampaignLevel : CampaignLevel - 1;
        }
    }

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
        foreach (SavedGameLayout.Member member in SavedGameLayout.Members)
        {
            if (member.Kind == typeof(string))
                data.Set(member.Name, Array.ConvertAll(member.StoreKeys, _ => member.Default));
        }
        return data;
    }

    /// <summary>Returns the encoded number that has this key in the local store.</summary>
    internal int GetProtected(string key)
    {
        (SavedGameLayout.Member member, int index) = FindProtected(key);
        return ProtectedData.DecodeValue(GetList<string>(member.Name).ElementAtOrDefault(index));
    }

    internal void SetProtected(string key, int value)
    {
        (SavedGameLayout.Member member, int index) = FindProtected(key);
        string[] values = GetList<string>(member.Name);
        int missingCount = GetKeys(member).Length - values.Length;
        if (missingCount > 0)
            values = [.. values, .. Enumerable.Repeat(member.Default, missingCount)];
        values[index] = ProtectedData.EncodeValue(value);
        Set(member.Name, values);
    }

    /// <summary>Finds the member that contains an encoded number, and the index of the number there.</summary>
    (SavedGameLayout.Member Member, int Index) FindProtected(string key)
    {
        SavedGameLayout.Member member =
            Array.Find(SavedGameLayout.Members, ContainsKey)
            ?? throw new KeyNotFoundException($"The saved progress has no key \"{key}\".");
        return (member, Array.IndexOf(GetKeys(member), key));

        bool ContainsKey(SavedGameLayout.Member candidate) =>
            candidate.Kind == typeof(string) && GetKeys(candidate).Contains(key);
    }

    string[] GetKeys(SavedGameLayout.Member member) =>
        EventNames == null ? member.StoreKeys : member.Keys.GetKeys(EventNames);

    /// <summary>
    /// Returns a hash of the player's possessions: everything won, bought or reached. If two saved games have the same
    /// one, no progress is lost when one replaces the other.
    /// </summary>
    public string CalculatePossessionsDigest()
    {
        IEnumerable<string> lines = SavedGameLayout.PossessionMembers.Select(member =>
            $"{member.Name} {string.Join(' ', GetValues(member).Select(ToTextOrZero))}"
        );
        string text = string.Join('\n', lines.Concat(ListPossessionsByKey()));
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(text));
        return Convert.ToHexString(hash)[..DigestLength];
    }

    IEnumerable<object?> GetValues(SavedGameLayout.Member member) =>
        (members.GetValueOrDefault(member.Name) ?? Array.Empty<int>()).Cast<object?>();

    /// <summary>
    /// Lists keys and values of the possessions that have no member, or that belong to an event. Each new event uses
    /// the same members as the last one, so only a key tells to which event a value belongs.
    /// </summary>
    IEnumerable<string> ListPossessionsByKey()
    {
        IEnumerable<(string Key, object? Value)> candidates =
        [
            .. (KeyedInts ?? []).Select(static entry => (entry.Key, (object?)entry.Value)),
            .. (KeyedTexts ?? []).Select(static entry => (entry.Key, (object?)entry.Value)),
            .. SavedGameLayout
                .Members.Where(static member => member.Keys.DependsOnEvent)
                .SelectMany(member => member.Keys.GetKeys(EventNames ?? []).Zip(GetValues(member))),
        ];
        return candidates
            .Where(static entry => SavedGameLayout.IsPossessionKey(entry.Key) && ToTextOrZero(entry.Value) != "0")
            .Select(static entry => $"{entry.Key} {entry.Value}")
            .Order(StringComparer.Ordinal);
    }

    /// <summary>Returns the value as text. A zero, an encoded zero and a missing value all become "0".</summary>
    static string ToTextOrZero(object? value) =>
        value?.ToString() is { Length: > 0 } text && text != EncodedZero ? text : "0";

    public string ToJson()
    {
        using MemoryStream bytes = new();
        using (Utf8JsonWriter json = new(bytes))
        {
            json.WriteStartObject();
            foreach (SavedGameLayout.Member member in SavedGameLayout.Members)
            {
                json.WritePropertyName(member.Name);
                WriteValues(json, members.GetValueOrDefault(member.Name) ?? Array.Empty<int>(), member.Keys.IsList);
            }
            if (EventNames != null)
            {
                json.WritePropertyName(EventNamesProperty);
                JsonSerializer.Serialize(json, EventNames);
            }
            if (KeyedInts != null)
                WriteKeyedValues(json);
            json.WriteEndObject();
        }
        return Encoding.UTF8.GetString(bytes.GetBuffer(), 0, (int)bytes.Length);
    }

    void WriteKeyedValues(Utf8JsonWriter json)
    {
        json.WritePropertyName(KeyedValuesProperty);
        JsonSerializer.Serialize(
            json,
            new Dictionary<string, object?>
            {
                ["ints"] = KeyedInts,
                ["floats"] = KeyedFloats,
                ["texts"] = KeyedTexts,
            }
        );
    }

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
            foreach (SavedGameLayout.Member member in SavedGameLayout.Members)
            {
                if (json.RootElement.TryGetProperty(member.Name, out JsonElement values))
                    data.members[member.Name] = ReadValues(values, member.Kind);
            }
            if (json.RootElement.TryGetProperty(EventNamesProperty, out JsonElement names))
                data.EventNames = names.Deserialize<Dictionary<string, string>>();
            if (json.RootElement.TryGetProperty(KeyedValuesProperty, out JsonElement keyedValues))
            {
                data.KeyedInts = keyedValues.GetProperty("ints").Deserialize<Dictionary<string, int>>();
                data.KeyedFloats = keyedValues.GetProperty("floats").Deserialize<Dictionary<string, float>>();
                data.KeyedTexts = keyedValues.GetProperty("texts").Deserialize<Dictionary<string, string>>();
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
