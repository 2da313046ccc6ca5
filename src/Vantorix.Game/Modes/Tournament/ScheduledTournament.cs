using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

public enum TournamentPhase
{
    Ended = 0,
    Running = 1,
    Claiming = 2,
    Upcoming = 3,
}

/// <summary>
/// One tournament of a day: players fight until <see cref="PlayEnd"/>, and claim prizes until <see cref="ClaimEnd"/>.
/// </summary>
public sealed record ScheduledTournament(
    string Date,
    DateTime Start,
    [property: JsonPropertyName("Reward")] DateTime PlayEnd,
    [property: JsonPropertyName("End")] DateTime ClaimEnd
)
{
    /// <summary>Start time in the server's format.</summary>
    public string StartTime => Start.ToString("HH':'mm':'ss", CultureInfo.InvariantCulture);

    /// <summary>Date and start time, which no other tournament has.</summary>
    public string Id => $"{Date} {StartTime}";

    /// <summary>Returns the phase. The last moment of a phase still belongs to it.</summary>
    public TournamentPhase GetPhase(DateTime now)
    {
        if (now < Start)
            return TournamentPhase.Upcoming;
        if (now <= PlayEnd)
            return TournamentPhase.Running;
        return now <= ClaimEnd ? TournamentPhase.Claiming : TournamentPhase.Ended;
    }

    public DateTime GetPhaseEnd(TournamentPhase phase) =>
        phase switch
        {
            TournamentPhase.Upcoming => Start,
            TournamentPhase.Running => PlayEnd,
            _ => ClaimEnd,
        };

    /// <summary>
    /// Returns the tournaments of a day in order. Each starts some minutes after the claim time of the last.
    /// </summary>
    public static IReadOnlyList<ScheduledTournament> CreateSchedule(TournamentDay day)
    {
        DateTime start = DateTime.ParseExact(
            $"{day.Date} {day.FirstStartTime}",
            "yyyy'/'MM'/'dd HH':'mm':'ss",
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal
        );
        List<ScheduledTournament> tournaments = [];
        for (int i = 0; i < day.TournamentCount; i++)
        {
            DateTime playEnd = start + TimeSpan.FromMinutes(day.PlayMinutes);
            DateTime claimEnd = playEnd + TimeSpan.FromMinutes(day.RewardMinutes);
            tournaments.Add(new(day.Date, start, playEnd, claimEnd));
            start = claimEnd + TimeSpan.FromMinutes(day.WaitMinutes);
        }
        return tournaments;
    }

    /// <summary>
    /// Returns the running tournament, or else the one whose prizes can be claimed, or else the next one.
    /// </summary>
    public static ScheduledTournament? ChooseCurrent(IReadOnlyList<ScheduledTournament> tournaments, DateTime now)
    {
        return FindFirst(TournamentPhase.Running)
            ?? FindFirst(TournamentPhase.Claiming)
            ?? FindFirst(TournamentPhase.Upcoming);

        ScheduledTournament? FindFirst(TournamentPhase phase) =>
            tournaments.FirstOrDefault(tournament => tournament.GetPhase(now) == phase);
    }
}
