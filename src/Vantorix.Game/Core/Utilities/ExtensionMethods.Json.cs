using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

// Extension methods for JSON. Numbers may also be stored as strings. Methods for elements work with arrays, and with
// the members of objects.
public static partial class ExtensionMethods
{
    static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    static string ToText(JsonNode? json) =>
        json is JsonValue value && value.TryGetValue(out string? text) ? text : json?.ToString() ?? "";

    public static int ToInt(this JsonNode? json) => int.Parse(ToText(json), CultureInfo.InvariantCulture);

    public static long ToLong(this JsonNode? json) => long.Parse(ToText(json), CultureInfo.InvariantCulture);

    public static float ToFloat(this JsonNode? json) => float.Parse(ToText(json), CultureInfo.InvariantCulture);

    public static double ToDouble(this JsonNode? json) => double.Parse(ToText(json), CultureInfo.InvariantCulture);

    public static bool ToBool(this JsonNode? json) => bool.Parse(ToText(json));

    // The following methods return null if there is no array.

    public static string[]? ToStrings(this JsonNode? json) => (json as JsonArray)?.Select(ToText).ToArray();

    public static float[]? ToFloats(this JsonNode? json) => (json as JsonArray)?.Select(ToFloat).ToArray();

    public static int[]? ToInts(this JsonNode? json) => (json as JsonArray)?.Select(ToInt).ToArray();

    public static List<JsonNode?>? ToList(this JsonNode? json) => (json as JsonArray)?.ToList<JsonNode?>();

    public static Dictionary<string, float> ToFloatDictionary(this JsonNode json) =>
        json.AsObject().ToDictionary(static member => member.Key, static member => member.Value.ToFloat());

    public static Dictionary<string, long> ToLongDictionary(this JsonNode json) =>
        json.AsObject().ToDictionary(static member => member.Key, static member => member.Value.ToLong());

    public static JsonObject ToJsonObject(this Dictionary<string, float> values) =>
        new(values.Select(pair => KeyValuePair.Create(pair.Key, (JsonNode?)JsonValue.Create((double)pair.Value))));

    static int CountElements(JsonNode json) => json is JsonObject members ? members.Count : json.AsArray().Count;

    public static int GetRandomIndex(this JsonNode json) => GameRandom.Range(0, CountElements(json));

    public static JsonNode? GetRandomElement(this JsonNode json)
    {
        int index = json.GetRandomIndex();
        return json is JsonObject members ? members.GetAt(index).Value : json.AsArray()[index];
    }

    /// <summary>Returns null if there is no object, or if it has fewer members.</summary>
    public static string? GetKeyAt(this JsonNode json, int index) =>
        json is JsonObject members && index < members.Count ? members.GetAt(index).Key : null;

    public static bool ContainsKey(this JsonNode? json, string key) =>
        json is JsonObject members && members.ContainsKey(key);

    public static int IndexOfKey(this JsonNode? json, string key) =>
        json is JsonObject members ? members.IndexOf(key) : -1;

    /// <summary>
    /// Returns the index of the first object whose <paramref name="key"/> has the given value, or -1.
    /// </summary>
    public static int IndexOfObjectWithValue(this JsonNode? json, string value, string key) =>
        json is JsonArray array
            ? array.ToList<JsonNode?>().FindIndex(element => element.ContainsKey(key) && ToText(element![key]) == value)
            : -1;

    /// <summary>Searches the elements of an array, or the text itself if it is a string.</summary>
    public static bool ContainsString(this JsonNode? json, string text) =>
        json switch
        {
            JsonArray array => array.Any(element => ToText(element) == text),
            JsonValue value when value.GetValueKind() == JsonValueKind.String => ToText(value)
                .Contains(text, StringComparison.Ordinal),
            _ => false,
        };

    /// <summary>
    /// Returns -1 if there is no such element. In an array, an equal element is enough. In an object, it must be the
    /// same one.
    /// </summary>
    public static int IndexOf(this JsonNode? json, object? element) =>
        json switch
        {
            JsonArray array => array
                .ToList<JsonNode?>()
                .FindIndex(other => JsonNode.DeepEquals(other, element as JsonNode ?? JsonValue.Create(element))),
            JsonObject members => Enumerable
                .Range(0, members.Count)
                .FirstOrDefault(index => ReferenceEquals(members.GetAt(index).Value, element), -1),
            _ => -1,
        };

    /// <summary>Like <see cref="FindRangeIndex"/>, but returns -1 if there is no array.</summary>
    public static int FindJsonRangeIndex(this float value, JsonNode? json) =>
        json.ToFloats() is { } bounds ? value.FindRangeIndex(bounds) : -1;

    /// <summary>Returns the array in random order. Anything else is returned unchanged.</summary>
    /// <param name="inPlace">Whether to shuffle the array itself, instead of a copy.</param>
    public static JsonNode? Shuffle(this JsonNode? json, bool inPlace)
    {
        if (json is not JsonArray array)
            return json;
        List<JsonNode?> elements = [.. array.Select(static element => element?.DeepClone())];
        elements.Shuffle();
        if (!inPlace)
            return new JsonArray([.. elements]);
        array.Clear();
        elements.ForEach(array.Add);
        return array;
    }

    public static void RemoveAt(this JsonNode json, int index)
    {
        if (json is JsonObject members)
            members.RemoveAt(index);
        else
            json.AsArray().RemoveAt(index);
    }

    /// <summary>Removes a string, which must be in the array.</summary>
    public static JsonNode RemoveString(this JsonNode json, string text)
    {
        json.RemoveAt(json.IndexOf((object)text));
        return json;
    }

    public static void AddUniqueString(this JsonArray array, string text)
    {
        if (!array.ContainsString(text))
            array.Add(text);
    }

    /// <summary>
    /// Adds to the number under the key. With <paramref name="removeIfZero"/>, a sum of 0 or less removes the key.
    /// </summary>
    public static float AddToFloat(this JsonObject members, string key, float amount, bool removeIfZero = false)
    {
        float sum = (members.ContainsKey(key) ? members[key].ToFloat() : 0) + amount;
        members[key] = (double)sum;
        if (sum <= 0 && removeIfZero)
            members.Remove(key);
        return sum;
    }

    /// <inheritdoc cref="AddToFloat"/>
    public static int AddToInt(this JsonObject members, string key, int amount, bool removeIfZero = false)
    {
        int sum = (members.ContainsKey(key) ? members[key].ToInt() : 0).AddSaturated(amount);
        members[key] = sum;
        if (sum < 1 && removeIfZero)
            members.Remove(key);
        return sum;
    }

    /// <summary>Adds an object for each text, such as <c>{ "label": "first" }</c>.</summary>
    public static JsonArray AddLabelObjects(this JsonArray array, string[] texts)
    {
        foreach (string text in texts)
            array.Add(new JsonObject { ["label"] = text });
        return array;
    }

    /// <summary>Copies everything, unlike <see cref="CloneSimpleValues"/>.</summary>
    public static JsonNode? CloneAll(this JsonNode? json) => json?.DeepClone();

    /// <summary>Copies an object's strings, numbers and booleans only. Numbers become doubles.</summary>
    public static JsonNode? CloneSimpleValues(this JsonNode? json)
    {
        if (json is not JsonObject source)
            return json is JsonArray ? json.DeepClone() : json;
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

    public static string ToFormattedJson(this JsonNode? json) => json?.ToJsonString(Indented) ?? "null";

    public static void LogLines(this JsonNode? json)
    {
        foreach (string line in json.ToFormattedJson().Split('\n'))
            Log.Info(line.TrimEnd('\r'));
    }
}
