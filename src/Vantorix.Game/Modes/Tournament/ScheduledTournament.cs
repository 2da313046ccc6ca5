using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Phase of a tournament.</summary>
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

    public string Id => $"{Date} {StartTime}";

    /// <summary>Returns the phase. The last moment of a phase still belongs to it.</summary>
    public TournamentPhase PhaseAt(DateTime now)
    {
        if (now < Start)
            return TournamentPhase.Upcoming;
        if (now <= PlayEnd)
            return TournamentPhase.Running;
        return now <= ClaimEnd ? TournamentPhase.Claiming : TournamentPhase.Ended;
    }

    /// <summary>Returns the end of a phase.</summary>
    public DateTime EndOf(TournamentPhase state) =>
        state switch
        {
            TournamentPhase.Upcoming => Start,
            TournamentPhase.Running => PlayEnd,
            _ => ClaimEnd,
        };

    public static IReadOnlyList<ScheduledTournament> ParseList(TournamentDay config)
    {
        DateTime start = DateTime.ParseExact(
            $"{config.Date} {config.FirstStartTime}",
            "yyyy'/'MM'/'dd HH':'mm':'ss",
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal
        );
        TimeSpan playTime = TimeSpan.FromMinutes(config.PlayMinutes);
        TimeSpan claimTime = TimeSpan.FromMinutes(config.RewardMinutes);
        TimeSpan pauseTime = TimeSpan.FromMinutes(config.WaitMinutes);
        return
        [
            .. Enumerable
                .Range(0, Math.Max(0, config.TournamentCount))
                .Select(number => start + number * (playTime + claimTime + pauseTime))
                .Select(begin => new ScheduledTournament(
                    config.Date,
                    begin,
                    begin + playTime,
                    begin + playTime + claimTime
                )),
        ];
    }

    /// <summary>
    /// Returns the running tournament, or else the one whose prizes can be claimed, or else the next one.
    /// </summary>
    public static ScheduledTournament? Choose(IReadOnlyList<ScheduledTournament> slots, DateTime now) =>
        new[] { TournamentPhase.Running, TournamentPhase.Claiming, TournamentPhase.Upcoming }
            .Select(state => slots.FirstOrDefault(slot => slot.PhaseAt(now) == state))
            .FirstOrDefault(static slot => slot != null);
}
