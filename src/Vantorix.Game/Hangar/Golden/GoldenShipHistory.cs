using System.Text.Json;

namespace Vantorix.Game;

public enum GoldenShipActionType
{
    OpenChest = 0,
    BuildShip = 1,
    MergeParts = 2,
}

/// <summary>What the player has done lately with the chests and parts of golden ships.</summary>
public static class GoldenShipHistory
{
    const string Key = "HextechHistory";
    const int MaxEntries = 60;

    /// <param name="Parts">
    /// The reward ids of the parts that the player has gained or used up. Used ones are negative.
    /// </param>
    public sealed record Entry(GoldenShipActionType Type, DateTime Time, int[] Parts);

    public static List<Entry> Entries
    {
        get
        {
            string text = SaveData.GetString(Key);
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
    public static void Add(GoldenShipActionType type, IEnumerable<int> parts) =>
        SaveData.SetString(
            Key,
            JsonSerializer.Serialize(
                Entries.Prepend(new Entry(type, TrustedTime.Instance.UtcNow, [.. parts])).Take(MaxEntries)
            )
        );
}
