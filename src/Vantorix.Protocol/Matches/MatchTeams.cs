using System.Text.Json;

namespace Vantorix.Protocol;

/// <summary>
/// Divides players into teams. Friends choose their team or are placed in order of arrival; strangers are placed so
/// that both teams are equally strong.
/// </summary>
public static class MatchTeams
{
    /// <summary>Key of the wanted team among a player's values, from 0.</summary>
    public const string Key = "side";

    /// <param name="seats">
    /// Numbers and values of the players, in order of arrival. The first to arrive choose first.
    /// </param>
    public static int[][] Divide(
        MatchTerms terms,
        IReadOnlyCollection<(int Number, IReadOnlyDictionary<string, JsonElement> Values)> seats
    )
    {
        MatchFormat form = terms.Format;
        if (terms.RoomCode == "" && form.PlayersPerTeam > 1 && seats.Count == form.PlayerCount)
            return DivideEvenly(seats);
        List<int>[] sides =
        [
            .. Enumerable.Range(0, form.PlayerCount / form.PlayersPerTeam).Select(static _ => new List<int>()),
        ];
        List<int> others = [];
        foreach ((int number, IReadOnlyDictionary<string, JsonElement> values) in seats)
        {
            bool isWish = values.TryGetValue(Key, out JsonElement wish) && wish.ValueKind == JsonValueKind.Number;
            List<int>? side = isWish && wish.TryGetInt32(out int wanted) ? sides.ElementAtOrDefault(wanted) : null;
            (side?.Count < form.PlayersPerTeam ? side : others).Add(number);
        }
        foreach (int number in others)
            Array.Find(sides, side => side.Count < form.PlayersPerTeam)?.Add(number);
        return [.. sides.Select(static side => side.ToArray())];
    }

    /// <summary>Puts the strongest player in a team with the weakest.</summary>
    static int[][] DivideEvenly(IEnumerable<(int Number, IReadOnlyDictionary<string, JsonElement> Values)> seats)
    {
        int[] byPower =
        [
            .. seats
                .OrderByDescending(static seat =>
                    seat.Values.TryGetValue(MatchCard.Key, out JsonElement card)
                        ? card.Deserialize<MatchCard>()!.CombatPower
                        : 0
                )
                .Select(static seat => seat.Number),
        ];
        return
        [
            [byPower[0], byPower[^1]],
            byPower[1..^1],
        ];
    }
}
