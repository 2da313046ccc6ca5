using System.Text.Json;

namespace Vantorix.Server;

/// <summary>What a code brings: a title, and amounts by the names of <see cref="TypeRewardAll"/>.</summary>
public sealed record Gift(string Title, Dictionary<string, int> Goods);

/// <summary>
/// The codes in the operator's file. Small and capital letters are the same. A row with a mistake brings nothing and costs nobody
/// his code; the log says what is wrong, and where.
/// </summary>
public sealed class GiftBook(SettingsFiles files, ServerLog log)
{
    const string File = "GiftCodes";

    string read = "";
    Dictionary<string, Gift> gifts = [];

    public Gift? Find(string code)
    {
        string text = files.Read(File);
        if (text != read)
            (read, gifts) = (text, Read(text));
        return gifts.GetValueOrDefault(code);
    }

    Dictionary<string, Gift> Read(string text)
    {
        Dictionary<string, Gift> found = new(StringComparer.OrdinalIgnoreCase);
        try
        {
            using JsonDocument all = JsonDocument.Parse(text, new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
            foreach (JsonProperty row in all.RootElement.EnumerateObject())
            {
                if (MistakeIn(row.Value) is { } mistake)
                    log.Write($"{File}.json, line {LineOf(text, row.Name)}: {row.Name} {mistake}");
                else
                    found[row.Name.Trim()] = new(row.Value.GetProperty("title").GetString()!, row.Value.GetProperty("goods").Deserialize<Dictionary<string, int>>()!);
            }
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            log.Write($"{File}.json cannot be read, so no code works: {error.Message}");
        }
        return found;
    }

    static string? MistakeIn(JsonElement gift)
    {
        if (gift.ValueKind != JsonValueKind.Object || !gift.TryGetProperty("title", out JsonElement title) || title.ValueKind != JsonValueKind.String || title.GetString()!.Trim() == "")
            return "has no title";
        if (!gift.TryGetProperty("goods", out JsonElement goods) || goods.ValueKind != JsonValueKind.Object || !goods.EnumerateObject().Any())
            return "has no goods";
        foreach (JsonProperty good in goods.EnumerateObject())
        {
            if (!Enum.TryParse(good.Name, out TypeRewardAll _) || char.IsDigit(good.Name[0]))
                return $"brings {good.Name}, which does not exist";
            if (good.Value.ValueKind != JsonValueKind.Number || !good.Value.TryGetInt32(out int amount) || amount < 1)
                return $"brings {good.Value} of {good.Name}: that is no whole number above 0";
        }
        return null;
    }

    static int LineOf(string text, string name) => 1 + text.AsSpan(0, Math.Max(0, text.IndexOf($"\"{name}\"", StringComparison.Ordinal))).Count('\n');
}
