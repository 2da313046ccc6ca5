namespace Vantorix.Game;

/// <summary>A match in the history, seen from the side of one player.</summary>
/// <param name="PlayerId">Id of the player whose history this is.</param>
public sealed record PlayedMatch(MatchHistoryEntry Record, string PlayerId)
{
    /// <summary>The entry of that player.</summary>
    public MatchParticipant? Own => Record.Participants.Find(player => player.PlayerId == PlayerId);

    /// <summary>The best player on another side, or, if there is none, the best of all others.</summary>
    public MatchParticipant? Opponent =>
        Record.Participants.Find(player => player.PlayerId != PlayerId && player.Team != Own?.Team)
        ?? Record.Participants.Find(player => player.PlayerId != PlayerId);

    /// <summary>Returns the total number of waves that the player's side reached, which decided the match.</summary>
    public int CountTeamWaves(MatchParticipant? player) =>
        Record.Participants.Where(other => other.Team == player?.Team).Sum(static other => other.LastWave);

    public bool IsRace => Record.Kind.IsSurvivalRace();

    public string ModeName =>
        Record.Kind switch
        {
            MatchKind.Arena => Localize("arena_title"),
            MatchKind.Survival or MatchKind.SurvivalMaster => Localize("survival_title") + " 30",
            MatchKind.Survival100 or MatchKind.Survival100Master => Localize("survival_title") + " 100",
            MatchKind.SurvivalSquad or MatchKind.SurvivalSquadMaster => Localize("survival_squads"),
            _ => MatchFormat.ForKind(Record.Kind) switch
            {
                { PlayersPerTeam: > 1 } => Localize("match_teams"),
                { PlayerCount: > 2 } => Localize("txt_online_pvp1vs3"),
                _ => Localize("txt_online_pvp1vs1"),
            },
        };

    public TimeSpan TimeSinceMatch => TrustedTime.Instance.UtcNow - TrustedTime.ToDate(Record.Timestamp);

    public string TimeSinceMatchText =>
        TimeSinceMatch switch
        {
            { TotalDays: >= 1 } => Localize("match_history_days", (int)TimeSinceMatch.TotalDays),
            { TotalHours: >= 1 } => Localize("match_history_hours", (int)TimeSinceMatch.TotalHours),
            _ => Localize("match_history_minutes", Math.Max(1, (int)TimeSinceMatch.TotalMinutes)),
        };
}
