/*
 * Converts texts and single hex digits to other notations, each method on its own and without
 * shared state. Text passes through UTF-8 bytes on its way to and from Base64.
 */
using System.Globalization;
using System.IO.Compression;
using System.Text;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>Encodes texts as hex digits, Base64 and JSON.</summary>
public static class TextEncoding
{
    const string HexDigits = "0123456789ABCDEF";

    /// <summary>
    /// Accepts both cases; a character that is no hex digit gives -1.
    /// </summary>
    public static int HexDigitToInt(char hexChar) => HexDigits.IndexOf(char.ToUpperInvariant(hexChar));

    public static char ToHexDigit(int digit) => digit is >= 0 and < 16 ? HexDigits[digit] : 'F';

    public static string Base64Encode(string plainText) => Convert.ToBase64String(Encoding.UTF8.GetBytes(plainText));

    public static string Base64Decode(string base64EncodedData) =>
        Encoding.UTF8.GetString(Convert.FromBase64String(base64EncodedData));

    /// <summary>Returns the text as compressed Base64, or unchanged if that is shorter.</summary>
    public static string Compress(string originalString)
    {
        using MemoryStream compressed = new();
        // The inner block closes the zip stream before the bytes are read, because GZip writes its
        // last data only then.
        using (GZipStream zip = new(compressed, CompressionLevel.Optimal))
            zip.Write(Encoding.UTF8.GetBytes(originalString));
        string text = Convert.ToBase64String(compressed.ToArray());
        return originalString.Length < text.Length ? originalString : text;
    }

    /// <summary>Builds a JSON object from alternating keys and values.</summary>
    public static string ToJsonFromPairs(params object?[] parameters)
    {
        JsonObject json = [];
        // A last key without a value is left out.
        for (int i = 0; i + 1 < parameters.Length; i += 2)
        {
            string key = Convert.ToString(parameters[i], CultureInfo.InvariantCulture) ?? "";
            // A repeated key replaces the earlier value, and null becomes a JSON null.
            json[key] = JsonValue.Create(parameters[i + 1]);
        }
        return json.ToJsonString();
    }
}
