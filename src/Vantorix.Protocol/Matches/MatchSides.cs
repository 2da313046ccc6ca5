using System.Text.Json;

namespace Vantorix.Protocol;

/// <summary>Who flies with whom: as they wish, and where nobody minds, as they came.</summary>
public static class MatchSides
{
    /// <summary>Under this name the side on which somebody wants to fly stands at his seat, from 0.</summary>
    public const string Key = "side";

    /// <param name="seats">Their numbers and values, in the order in which they came. Who came first chooses first.</param>
    public static int[][] Of(MatchForm form, IEnumerable<(int Number, IReadOnlyDictionary<string, JsonElement> Values)> seats)
    {
        List<int>[] sides = [.. Enumerable.Range(0, form.Seats / form.Team).Select(static _ => new List<int>())];
        List<int> others = [];
        foreach ((int number, IReadOnlyDictionary<string, JsonElement> values) in seats)
        {
            bool isWish = values.TryGetValue(Key, out JsonElement wish) && wish.ValueKind == JsonValueKind.Number;
            List<int>? side = isWish && wish.TryGetInt32(out int wanted) ? sides.ElementAtOrDefault(wanted) : null;
            (side?.Count < form.Team ? side : others).Add(number);
        }
        foreach (int number in others)
            Array.Find(sides, side => side.Count < form.Team)?.Add(number);
        return [.. sides.Select(static side => side.ToArray())];
    }
}
