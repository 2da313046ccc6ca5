using System.Text.Json;

namespace Vantorix.Protocol;

/// <summary>
/// Divides players into teams. Strangers are placed so that both teams are equally strong. Friends choose their team
/// themselves, and those who do not choose fill the free places in order of arrival.
/// </summary>
public static class MatchTeams
{
    /// <summary>Key of the team that a player has chosen, among his values. Teams count from 0.</summary>
    public const string Key = "side";

    /// <summary>Returns the player numbers of each team.</summary>
    /// <param name="seats">
    /// Numbers and values of the players, in order of arrival. The first to arrive choose first.
    /// </param>
    public static int[][] Divide(
        MatchTerms terms,
        IReadOnlyCollection<(int Number, IReadOnlyDictionary<string, JsonElement> Values)> seats
    )
    {
        MatchFormat format = terms.Format;
        bool areStrangers = terms.RoomCode == "";
        bool isFullMatchOfTeams = format.PlayersPerTeam > 1 && seats.Count == format.PlayerCount;
        return areStrangers && isFullMatchOfTeams ? DivideEvenly(seats) : DivideByChoice(format, seats);
    }

    static int[][] DivideByChoice(
        MatchFormat format,
        IEnumerable<(int Number, IReadOnlyDictionary<string, JsonElement> Values)> seats
    )
    {
        int teamCount = format.PlayerCount / format.PlayersPerTeam;
        List<int>[] teams = [.. Enumerable.Range(0, teamCount).Select(static _ => new List<int>())];
        List<int> playersWithoutTeam = [];
        foreach ((int number, IReadOnlyDictionary<string, JsonElement> values) in seats)
        {
            List<int>? chosenTeam = teams.ElementAtOrDefault(GetChosenTeam(values));
            if (chosenTeam != null && chosenTeam.Count < format.PlayersPerTeam)
                chosenTeam.Add(number);
            else
                playersWithoutTeam.Add(number);
        }
        foreach (int number in playersWithoutTeam)
            Array.Find(teams, team => team.Count < format.PlayersPerTeam)?.Add(number);
        return [.. teams.Select(static team => team.ToArray())];
    }

    /// <summary>Returns -1 if the player has not chosen a team.</summary>
    static int GetChosenTeam(IReadOnlyDictionary<string, JsonElement> values)
    {
        bool hasChosen = values.TryGetValue(Key, out JsonElement choice) && choice.ValueKind == JsonValueKind.Number;
        return hasChosen && choice.TryGetInt32(out int team) ? team : -1;
    }

    /// <summary>Divides four players into two teams: the strongest and the weakest, and the two others.</summary>
    static int[][] DivideEvenly(IEnumerable<(int Number, IReadOnlyDictionary<string, JsonElement> Values)> seats)
    {
        int[] strongestFirst =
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
            [strongestFirst[0], strongestFirst[^1]],
            strongestFirst[1..^1],
        ];
    }
}
