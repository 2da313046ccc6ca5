using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Amounts and switches of a gift package, by the field names of its JSON text. Fields that are missing or 0 grant
/// nothing.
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

    /// <summary>Returns the numbers in the member "Data", or an empty list if the text is invalid.</summary>
    public static List<int> ParseList(string? json)
    {
        try
        {
            return JsonSerializer
                    .Deserialize<GiftPackageIds>(string.IsNullOrWhiteSpace(json) ? "{}" : json, JsonOptions)
                    ?.Ids
                ?? [];
        }
        catch (JsonException error)
        {
            Log.Warning("Cannot read the contents of a gift package: " + error.Message);
            return [];
        }
    }

    static readonly JsonSerializerOptions JsonOptions = new() { IncludeFields = true };
}
