using System.Text.Json;

namespace Vantorix.Protocol;

/// <summary>A player who is to be put into a team.</summary>
/// <param name="Values">What the player's game has told the room about him, by key.</param>
public sealed record TeamCandidate(int Number, IReadOnlyDictionary<string, JsonElement> Values);

/// <summary>
/// Divides players into teams. Strangers are placed so that both teams are equally strong. Friends choose their team
/// themselves, and those who do not choose fill the free places in order of arrival.
/// </summary>
public static class MatchTeams
{
    /// <summary>Key of the team that a player has chosen, among his values. Teams count from 0.</summary>
    public const string TeamKey = "side";

    /// <summary>Returns the player numbers of each team.</summary>
    /// <param name="players">In order of arrival. The first to arrive choose first.</param>
    public static int[][] Divide(MatchTerms terms, IReadOnlyCollection<TeamCandidate> players)
    {
        MatchFormat format = terms.Format;
        bool areStrangers = terms.RoomCode == "";
        // The only format with teams has four players.
        bool isFullMatchOfTeams = format.PlayersPerTeam > 1 && players.Count == format.PlayerCount;
        return areStrangers && isFullMatchOfTeams ? DivideFourEvenly(players) : DivideByChoice(format, players);
    }

    static int[][] DivideByChoice(MatchFormat format, IEnumerable<TeamCandidate> players)
    {
        int teamCount = format.PlayerCount / format.PlayersPerTeam;
        List<int>[] teams = [.. Enumerable.Range(0, teamCount).Select(static _ => new List<int>())];
        List<int> playersWithoutTeam = [];
        foreach (TeamCandidate player in players)
        {
            List<int>? chosenTeam = teams.ElementAtOrDefault(GetChosenTeam(player));
            if (chosenTeam != null && chosenTeam.Count < format.PlayersPerTeam)
                chosenTeam.Add(player.Number);
            else
                playersWithoutTeam.Add(player.Number);
        }
        foreach (int number in playersWithoutTeam)
            Array.Find(teams, team => team.Count < format.PlayersPerTeam)?.Add(number);
        return [.. teams.Select(static team => team.ToArray())];
    }

    /// <summary>Returns -1 if the player has not chosen a team.</summary>
    static int GetChosenTeam(TeamCandidate player)
    {
        bool hasChosen =
            player.Values.TryGetValue(TeamKey, out JsonElement choice) && choice.ValueKind == JsonValueKind.Number;
        return hasChosen && choice.TryGetInt32(out int team) ? team : -1;
    }

    /// <summary>Divides four players into two teams: the strongest and the weakest, and the two others.</summary>
    static int[][] DivideFourEvenly(IEnumerable<TeamCandidate> players)
    {
        int[] strongestFirst = [.. players.OrderByDescending(GetCombatPower).Select(static player => player.Number)];
        return
        [
            [strongestFirst[0], strongestFirst[^1]],
            strongestFirst[1..^1],
        ];
    }

    static int GetCombatPower(TeamCandidate player) =>
        player.Values.TryGetValue(MatchCard.Key, out JsonElement card) ? card.Deserialize<MatchCard>()!.CombatPower : 0;
}
