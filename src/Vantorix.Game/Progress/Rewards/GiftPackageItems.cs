using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The items of a gift package, read from a JSON text such as <c>{"gold": 500}</c>. Most fields contain an amount. In
/// others, 1 stands for an item that the player can own only once.
/// </summary>
public class GiftPackageItems
{
    readonly Dictionary<string, int> amountsByField = [];

    /// <summary>Returns the value of a field, or 0 if the package does not contain it.</summary>
    public int this[string field] => amountsByField.GetValueOrDefault(field);

    /// <summary>Returns an empty set if the text is invalid.</summary>
    public static GiftPackageItems Parse(string? json)
    {
        GiftPackageItems items = new();
        try
        {
            using JsonDocument document = JsonDocument.Parse(string.IsNullOrWhiteSpace(json) ? "{}" : json);
            if (document.RootElement.ValueKind != JsonValueKind.Object)
                return items;
            foreach (JsonProperty field in document.RootElement.EnumerateObject())
            {
                if (field.Value.ValueKind == JsonValueKind.Number && field.Value.TryGetInt32(out int value))
                    items.amountsByField[field.Name] = value;
            }
        }
        catch (JsonException error)
        {
            Log.Warning("Cannot read the contents of a gift package: " + error.Message);
        }
        return items;
    }
}
