using System.Globalization;

namespace Vantorix.Game;

/// <summary>Phase of a tournament.</summary>
public enum EventState
{
    Ended = 0,
    OnGoing = 1,
    OnRewarding = 2,
    Coming = 3,
}

/// <summary>
/// One tournament of a day: players fight until <see cref="Reward"/>, and claim prizes until <see cref="End"/>.
/// </summary>
public sealed record TournamentTimeInfo(string Date, DateTime Start, DateTime Reward, DateTime End)
{
    /// <summary>Start time in the server's format.</summary>
    public string StartTime => Start.ToString("HH':'mm':'ss", CultureInfo.InvariantCulture);

    public string Id => $"{Date} {StartTime}";

    /// <summary>Returns the phase. The last moment of a phase still belongs to it.</summary>
    public EventState StateAt(DateTime now)
    {
        if (now < Start)
            return EventState.Coming;
        if (now <= Reward)
            return EventState.OnGoing;
        return now <= End ? EventState.OnRewarding : EventState.Ended;
    }

    /// <summary>Returns the end of a phase.</summary>
    public DateTime EndOf(EventState state) =>
        state switch
        {
            EventState.Coming => Start,
            EventState.OnGoing => Reward,
            _ => End,
        };

    public static IReadOnlyList<TournamentTimeInfo> ParseList(TournamentConfig config)
    {
        DateTime start = DateTime.ParseExact(
            $"{config.date} {config.startTime}",
            "yyyy'/'MM'/'dd HH':'mm':'ss",
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal
        );
        TimeSpan playTime = TimeSpan.FromMinutes(config.playDur);
        TimeSpan claimTime = TimeSpan.FromMinutes(config.rewardDur);
        TimeSpan pauseTime = TimeSpan.FromMinutes(config.waitDur);
        return
        [
            .. Enumerable
                .Range(0, Math.Max(0, config.numTour))
                .Select(number => start + number * (playTime + claimTime + pauseTime))
                .Select(begin => new TournamentTimeInfo(
                    config.date,
                    begin,
                    begin + playTime,
                    begin + playTime + claimTime
                )),
        ];
    }

    /// <summary>
    /// Returns the running tournament, or else the one whose prizes can be claimed, or else the next one.
    /// </summary>
    public static TournamentTimeInfo? Choose(IReadOnlyList<TournamentTimeInfo> slots, DateTime now) =>
        new[] { EventState.OnGoing, EventState.OnRewarding, EventState.Coming }
            .Select(state => slots.FirstOrDefault(slot => slot.StateAt(now) == state))
            .FirstOrDefault(static slot => slot != null);
}
