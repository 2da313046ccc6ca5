using System.Globalization;
using System.IO.Compression;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>
/// Decodes texts that players send to support, step by step. Each step reads the clipboard and writes its result back
/// to it.
/// </summary>
public static class SupportDecoder
{
    /// <summary>Key of the time in an entry of the profile log.</summary>
    const string TimestampKey = "t";

    /// <summary>Keeps quotation marks in nested texts readable instead of writing them as \u0022.</summary>
    static readonly JsonSerializerOptions ReadableJsonOptions = new()
    {
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    public static void Compress()
    {
        using MemoryStream packed = new();
        using (GZipStream zip = new(packed, CompressionLevel.Optimal))
            zip.Write(Encoding.UTF8.GetBytes(Input.Clipboard));
        CopyToClipboard(Convert.ToBase64String(packed.ToArray()), "Copied to clipboard compressed string length: ");
    }

    /// <summary>
    /// Unpacks the clipboard's text. Players often add lines of their own, so this uses the longest beginning that can
    /// be unpacked.
    /// </summary>
    public static void Decompress()
    {
        string[] lines = Input.Clipboard.Split('\n');
        Log.Info($"Trying to decompress {lines.Length} lines");
        for (int lineCount = lines.Length; lineCount > 0; lineCount--)
        {
            string beginning = string.Join(Environment.NewLine, lines[..lineCount]);
            if (TryDecompress(beginning) is not { Length: > 0 } text)
                continue;
            Log.Info($"Decompressed {lineCount} of {lines.Length} lines");
            CopyToClipboard(text, "Decompressed length: ");
            return;
        }
        Log.Error("No valid compressed string found.");
    }

    /// <summary>Returns null if the text is not compressed.</summary>
    public static string? TryDecompress(string text)
    {
        try
        {
            using GZipStream zip = new(new MemoryStream(Convert.FromBase64String(text)), CompressionMode.Decompress);
            using StreamReader reader = new(zip, Encoding.UTF8);
            return reader.ReadToEnd();
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>Extracts the profile log from a player's save data.</summary>
    public static void ExtractProfileLog()
    {
        if (Input.Clipboard == "")
        {
            Log.Error("The clipboard is empty");
            return;
        }
        if (ParseJson(Input.Clipboard) is not JsonObject data || FindProfileLog(data) is not { } log)
        {
            Log.Error("The clipboard holds no data with a profile log");
            return;
        }
        string readableLog = ParseJson(log)?.ToJsonString(ReadableJsonOptions) ?? Unescape(log);
        CopyToClipboard(readableLog, "Length of the profile log: ");
    }

    static JsonNode? ParseJson(string text)
    {
        try
        {
            return JsonNode.Parse(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Returns the profile log, or null if neither the object nor one inside it contains it.</summary>
    static string? FindProfileLog(JsonObject data)
    {
        foreach ((string key, JsonNode? value) in data)
        {
            string? found = null;
            if (value is JsonObject inner)
                found = FindProfileLog(inner);
            else if (key == ProfileChangeLog.QueueKey)
                found = value?.ToString();
            if (found != null)
                return found;
        }
        return null;
    }

    /// <summary>
    /// Removes one level of escaping, that is all single backslashes, from text that is not valid JSON.
    /// </summary>
    static string Unescape(string text)
    {
        StringBuilder result = new();
        for (int i = 0; i < text.Length; i++)
        {
            bool isSingleBackslash = IsBackslash(i) && !IsBackslash(i - 1) && !IsBackslash(i + 1);
            if (!isSingleBackslash)
                result.Append(text[i]);
        }
        return result.ToString();

        bool IsBackslash(int index) => index >= 0 && index < text.Length && text[index] == '\\';
    }

    /// <summary>Replaces timestamps in milliseconds with readable dates.</summary>
    public static void ConvertTimestamps()
    {
        if (ParseJson(Input.Clipboard) is not { } tree)
        {
            Log.Error("The clipboard holds no JSON");
            return;
        }
        ConvertTimestampsIn(tree);
        CopyToClipboard(tree.ToJsonString(ReadableJsonOptions), "Length with readable dates: ");
    }

    static void ConvertTimestampsIn(JsonNode? node)
    {
        if (node is JsonArray list)
        {
            foreach (JsonNode? item in list)
                ConvertTimestampsIn(item);
        }
        else if (node is JsonObject data)
        {
            // The loop changes the object, so it goes through a copy.
            foreach ((string key, JsonNode? value) in data.ToArray())
            {
                if (key == TimestampKey && value is JsonValue number && number.TryGetValue(out long time))
                    data[key] = DateTime
                        .UnixEpoch.AddMilliseconds(time)
                        .ToString("MM/dd/yyyy h:mm:ss.fff", CultureInfo.InvariantCulture);
                else
                    ConvertTimestampsIn(value);
            }
        }
    }

    static void CopyToClipboard(string text, string message)
    {
        Input.Clipboard = text;
        Log.Info(message + text.Length);
        ToastManager.Instance.Show(message + text.Length);
    }
}
