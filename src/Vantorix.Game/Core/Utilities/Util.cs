/*
 * Reads loosely typed dictionaries, draws random values from the shared generator, and offers
 * routines for delays and JSON downloads. The number readers go through TryGetDictString, so a
 * missing key, null and unreadable text all end as 0. The routines must be run by a host that
 * advances them frame by frame, and they report through callbacks.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Tolerant reads, delays and other small help.</summary>
public static class Util
{
    /// <summary>
    /// The serializer skips public fields by default, so types that keep their data in fields would
    /// stay empty.
    /// </summary>
    static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    /// <summary>Both ends can come; any thread may ask.</summary>
    public static int RandomSyncLockInt(int min, int max) => (int)Random.Shared.NextInt64(min, (long)max + 1);

    public static int RandomSyncLockData(int[] datas) => datas[Random.Shared.Next(datas.Length)];

    /// <summary>Two decimals at most, up to just below the next whole number after the upper end.</summary>
    public static float RandomSyncLockFloat(float min, float max) =>
        Random.Shared.Next((int)MathF.Ceiling(min), (int)MathF.Ceiling(max + 1)) + Random.Shared.Next(100) * 0.01f;

    public static string TryGetDictString(IDictionary<string, object?> dict, string key) =>
        dict.TryGetValue(key, out object? value) ? Convert.ToString(value, CultureInfo.InvariantCulture) ?? "" : "";

    public static float TryGetDictFloat(IDictionary<string, object?> dict, string key) =>
        float.TryParse(TryGetDictString(dict, key), CultureInfo.InvariantCulture, out float value) ? value : 0;

    /// <summary>
    /// Accepts whole numbers only: "12" gives 12, but "2.5" gives 0.
    /// </summary>
    public static int TryGetDictInt(IDictionary<string, object?> dict, string key) =>
        int.TryParse(TryGetDictString(dict, key), CultureInfo.InvariantCulture, out int value) ? value : 0;

    /// <summary>
    /// Gives null if the key is missing or the value is no sequence; an element that is not a
    /// number throws.
    /// </summary>
    public static float[]? TryGetDictFloats(IDictionary<string, object?> dict, string key) =>
        dict.TryGetValue(key, out object? value) && value is IEnumerable items
            ? [.. items.Cast<object>().Select(i => float.Parse(Convert.ToString(i, CultureInfo.InvariantCulture)!, CultureInfo.InvariantCulture))]
            : null;

    /// <summary>
    /// The key must exist, as the indexer throws otherwise; a value of another type gives null.
    /// </summary>
    public static IDictionary<string, object?>? TryGetDictByDict(IDictionary<string, object?> topUser, string key) => topUser[key] as IDictionary<string, object?>;

    public static List<T> ArrayToList<T>(T[] arrays) => [.. arrays];

    public static T[] ListToArrays<T>(List<T> list) => [.. list];

    public static IEnumerator IDelayForSecond(float second, Action? callback)
    {
        yield return Wait.Seconds(second);
        callback?.Invoke();
        yield return null;
    }

    /// <summary>Downloads a text and reads it as a T.</summary>
    public static IEnumerator DownloadTxt<T>(string url, Action<T>? successCallback, Action<string>? faildCallback)
    {
        string? text = null;
        // The routine resumes after the download has ended, and text is still null if nothing
        // arrived.
        yield return MGUtils.DownloadText(url, t => text = t);
        if (text == null)
        {
            faildCallback?.Invoke("no answer");
            yield break;
        }
        T? value = default;
        string? failure = null;
        // Only the parsing is guarded, so an exception thrown by a callback is not reported as a
        // failed download.
        try
        {
            value = JsonSerializer.Deserialize<T>(text, Format);
        }
        catch (JsonException error)
        {
            failure = error.Message;
        }
        // The JSON text "null" parses without error but leaves no object, hence the separate test
        // of value.
        if (value == null || failure != null)
            faildCallback?.Invoke(failure ?? "empty answer");
        else
            successCallback?.Invoke(value);
    }
}
