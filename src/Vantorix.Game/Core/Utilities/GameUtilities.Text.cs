using System.Globalization;
using System.IO.Compression;
using System.Reflection;
using System.Text;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

// Helpers for numbers as text, and for encoding texts.
public partial class GameUtilities
{
    const string HexDigits = "0123456789ABCDEF";

    /// <summary>Smallest number that is shown in each unit.</summary>
    static readonly (float From, string Unit)[] UnitsByMinNumber = [(1e9f, "B"), (1e6f, "M"), (1e3f, "K")];

    /// <summary>Returns texts such as 999, 1.2K or 2.5M.</summary>
    public static string GetCompactNumber(float rawNumber)
    {
        foreach ((float from, string unit) in UnitsByMinNumber)
        {
            if (rawNumber >= from)
                return (rawNumber / from).ToString("F1", CultureInfo.InvariantCulture) + unit;
        }
        return MathF.Floor(rawNumber).ToString("F0", CultureInfo.InvariantCulture);
    }

    public static float RoundToOneDecimal(float value) => MathF.Round(value * 10) / 10;

    public static float RoundToTwoDecimals(float value) => MathF.Round(value * 100) / 100;

    /// <summary>Returns a price that grows exponentially with the level, rounded to a multiple of 10.</summary>
    public static int GetUpgradePrice(int level, float basePrice, float rate) =>
        (int)MathF.Round(MathF.Pow(rate, level - 1) * basePrice / 10) * 10;

    public static int HexDigitToInt(char hexChar) => HexDigits.IndexOf(char.ToUpperInvariant(hexChar));

    public static char ToHexDigit(int digit) => digit is >= 0 and < 16 ? HexDigits[digit] : 'F';

    public static string Base64Encode(string plainText) => Convert.ToBase64String(Encoding.UTF8.GetBytes(plainText));

    public static string Base64Decode(string base64EncodedData) =>
        Encoding.UTF8.GetString(Convert.FromBase64String(base64EncodedData));

    /// <summary>Returns the text as compressed Base64, or unchanged if that is shorter.</summary>
    public static string CompressString(string originalString)
    {
        using MemoryStream compressed = new();
        using (GZipStream zip = new(compressed, CompressionLevel.Optimal))
            zip.Write(Encoding.UTF8.GetBytes(originalString));
        string text = Convert.ToBase64String(compressed.ToArray());
        return originalString.Length < text.Length ? originalString : text;
    }

    /// <summary>Builds a JSON object from alternating keys and values.</summary>
    public static string ToJsonFromPairs(params object?[] parameters)
    {
        JsonObject json = [];
        for (int i = 0; i + 1 < parameters.Length; i += 2)
        {
            string key = Convert.ToString(parameters[i], CultureInfo.InvariantCulture) ?? "";
            json[key] = JsonValue.Create(parameters[i + 1]);
        }
        return json.ToJsonString();
    }

    /// <summary>Lists the public fields of an object, for logging.</summary>
    public static string FieldsToText(object source, bool valuesOnly = false)
    {
        StringBuilder text = new();
        foreach (FieldInfo field in source.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            object? value = field.GetValue(source);
            string valueText = value is float or double
                ? Convert.ToDouble(value, CultureInfo.InvariantCulture).ToString("F2", CultureInfo.InvariantCulture)
                : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
            text.Append(valuesOnly ? "" : field.Name + ": ").Append(valueText).Append(", ");
        }
        return text.ToString().TrimEnd(',', ' ');
    }
}
