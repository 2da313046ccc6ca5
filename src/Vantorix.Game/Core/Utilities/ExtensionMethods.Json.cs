using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

// Extension methods for JSON. Numbers may also be stored as strings. Methods for elements work with arrays, and with
// the members of objects.
public static partial class ExtensionMethods
{
    static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    static string ToText(JsonNode? value) =>
        value is JsonValue v && v.TryGetValue(out string? text) ? text : value?.ToString() ?? "";

    public static int ToInt(this JsonNode? value) => int.Parse(ToText(value), CultureInfo.InvariantCulture);

    public static long ToLong(this JsonNode? value) => long.Parse(ToText(value), CultureInfo.InvariantCulture);

    public static float ToFloat(this JsonNode? value) => float.Parse(ToText(value), CultureInfo.InvariantCulture);

    public static double ToDouble(this JsonNode? value) => double.Parse(ToText(value), CultureInfo.InvariantCulture);

    public static bool ToBool(this JsonNode? value) => bool.Parse(ToText(value));

    public static string[]? ToStrings(this JsonNode? value) => (value as JsonArray)?.Select(ToText).ToArray();

    public static float[]? ToFloats(this JsonNode? value) => (value as JsonArray)?.Select(ToFloat).ToArray();

    public static int[]? ToInts(this JsonNode? value) => (value as JsonArray)?.Select(ToInt).ToArray();

    public static Dictionary<string, float> ToFloatDictionary(this JsonNode value) =>
        value.AsObject().ToDictionary(member => member.Key, member => member.Value.ToFloat());

    public static Dictionary<string, long> ToLongDictionary(this JsonNode value) =>
        value.AsObject().ToDictionary(member => member.Key, member => member.Value.ToLong());

    public static JsonObject ToJsonObject(this Dictionary<string, float> values) =>
        new(values.Select(pair => KeyValuePair.Create(pair.Key, (JsonNode?)JsonValue.Create((double)pair.Value))));

    public static List<JsonNode?>? ToList(this JsonNode? value) => (value as JsonArray)?.ToList<JsonNode?>();

    static int CountItems(JsonNode value) => value is JsonObject o ? o.Count : value.AsArray().Count;

    public static int GetRandomIndex(this JsonNode value) => GameRandom.Range(0, CountItems(value));

    public static JsonNode? GetRandomElement(this JsonNode value)
    {
        int index = value.GetRandomIndex();
        return value is JsonObject o ? o.GetAt(index).Value : value.AsArray()[index];
    }

    public static string? GetKeyAt(this JsonNode jsonData, int index) =>
        jsonData is JsonObject o && index < o.Count ? o.GetAt(index).Key : null;

    public static bool ContainsKey(this JsonNode? data, string key) => data is JsonObject o && o.ContainsKey(key);

    public static int IndexOfKey(this JsonNode? data, string key) => data is JsonObject o ? o.IndexOf(key) : -1;

    /// <summary>
    /// Returns the index of the first object whose <paramref name="key"/> has the given value, or -1.
    /// </summary>
    public static int IndexOfObjectWithValue(this JsonNode? data, string value, string key) =>
        data is JsonArray a ? a.ToList<JsonNode?>().FindIndex(e => e.ContainsKey(key) && ToText(e![key]) == value) : -1;

    public static bool ContainsString(this JsonNode? data, string value) =>
        data switch
        {
            JsonArray a => a.Any(e => ToText(e) == value),
            JsonValue v when v.GetValueKind() == JsonValueKind.String => ToText(v)
                .Contains(value, StringComparison.Ordinal),
            _ => false,
        };

    /// <summary>Compares the elements of an array by content, but the members of an object by reference.</summary>
    public static int IndexOf(this JsonNode? data, object? obj) =>
        data switch
        {
            JsonArray a => a.ToList<JsonNode?>()
                .FindIndex(e => JsonNode.DeepEquals(e, obj as JsonNode ?? JsonValue.Create(obj))),
            JsonObject o => Enumerable
                .Range(0, o.Count)
                .FirstOrDefault(i => ReferenceEquals(o.GetAt(i).Value, obj), -1),
            _ => -1,
        };

    /// <summary>Like <see cref="IndexOfFirstBound"/>, but returns -1 if there is no array.</summary>
    public static int IndexOfFirstJsonBound(this float value, JsonNode? jsonArray) =>
        jsonArray.ToFloats() is { } bounds ? value.IndexOfFirstBound(bounds) : -1;

    /// <summary>Shuffles the array itself if <paramref name="apply"/> is set, otherwise a copy.</summary>
    public static JsonNode? Shuffle(this JsonNode? jsonData, bool apply)
    {
        if (jsonData is not JsonArray array)
            return jsonData;
        List<JsonNode?> elements = [.. array.Select(e => e?.DeepClone())];
        elements.Shuffle();
        if (!apply)
            return new JsonArray([.. elements]);
        array.Clear();
        elements.ForEach(array.Add);
        return array;
    }

    public static void RemoveAt(this JsonNode data, int index)
    {
        if (data is JsonObject o)
            o.RemoveAt(index);
        else
            data.AsArray().RemoveAt(index);
    }

    /// <summary>Removes a string, which must be in the array.</summary>
    public static JsonNode RemoveString(this JsonNode data, string value)
    {
        data.RemoveAt(data.IndexOf((object)value));
        return data;
    }

    public static void AddUniqueString(this JsonArray data, string value)
    {
        if (!data.ContainsString(value))
            data.Add(value);
    }

    /// <summary>
    /// Adds to the number under the key. With <paramref name="removeIfZero"/>, a sum of 0 or less removes the key.
    /// </summary>
    public static float AddToFloat(this JsonObject data, string key, float value, bool removeIfZero = false)
    {
        float sum = (data.ContainsKey(key) ? data[key].ToFloat() : 0) + value;
        data[key] = (double)sum;
        if (sum <= 0 && removeIfZero)
            data.Remove(key);
        return sum;
    }

    public static int AddToInt(this JsonObject data, string key, int value, bool removeIfZero = false)
    {
        int sum = (data.ContainsKey(key) ? data[key].ToInt() : 0).AddSaturated(value);
        data[key] = sum;
        if (sum < 1 && removeIfZero)
            data.Remove(key);
        return sum;
    }

    public static JsonArray AddLabelObjects(this JsonArray data, string[] strings)
    {
        foreach (string text in strings)
            data.Add(new JsonObject { ["label"] = text });
        return data;
    }

    public static JsonNode? CloneAll(this JsonNode? value) => value?.DeepClone();

    /// <summary>Copies an object's strings, numbers and booleans only. Numbers become doubles.</summary>
    public static JsonNode? CloneSimpleValues(this JsonNode? value)
    {
        if (value is not JsonObject source)
            return value is JsonArray ? value.DeepClone() : value;
        JsonObject copy = [];
        foreach ((string key, JsonNode? member) in source)
        {
            JsonNode? plain = member?.GetValueKind() switch
            {
                JsonValueKind.String => JsonValue.Create(ToText(member)),
                JsonValueKind.Number => JsonValue.Create((double)member.ToFloat()),
                JsonValueKind.True or JsonValueKind.False => JsonValue.Create(member.ToBool()),
                _ => null,
            };
            if (plain != null)
                copy[key] = plain;
        }
        return copy;
    }

    public static string ToFormattedJson(this JsonNode? data) => data?.ToJsonString(Indented) ?? "null";

    public static void LogLines(this JsonNode? data)
    {
        foreach (string line in data.ToFormattedJson().Split('\n'))
            Log.Info(line.TrimEnd('\r'));
    }
}
