using System.Text.Json;

namespace Vantorix.Game;

public enum HextechHistoryType
{
    OpenChest = 0,
    CraftShip = 1,
    MergePart = 2,
}

/// <summary>
/// The latest opened chests, built ships and merged parts. Parts that were used up have negative ids.
/// </summary>
public static class HextechHistory
{
    const string Key = "HextechHistory";
    const int MaxEntries = 60;

    public sealed record Entry(HextechHistoryType Type, DateTime Time, int[] Parts);

    public static List<Entry> Entries
    {
        get
        {
            string text = MGEncryptedData.GetString(Key);
            try
            {
                return text.Length == 0 ? [] : JsonSerializer.Deserialize<List<Entry>>(text) ?? [];
            }
            catch (JsonException)
            {
                return [];
            }
        }
    }

    /// <summary>Adds the entry at the start of the list.</summary>
    public static void Add(HextechHistoryType type, IEnumerable<int> parts) =>
        MGEncryptedData.SetString(
            Key,
            JsonSerializer.Serialize(
                Entries.Prepend(new Entry(type, TrustedTime.Instance.UtcNow, [.. parts])).Take(MaxEntries)
            )
        );
}
