using System.Globalization;

namespace Vantorix.Server;

/// <summary>One tournament: when it is played, and how long its prizes can then be claimed.</summary>
public readonly record struct TournamentSlot(DateTime Start)
{
    public DateTime PlayEnd => Start.AddMinutes(TournamentSchedule.PlayMinutes);
    public DateTime RewardEnd => PlayEnd.AddMinutes(TournamentSchedule.RewardMinutes);

    /// <summary>Whether the tournament is being played, so that players can still enter it.</summary>
    public bool IsOpenAt(DateTime now) => now >= Start && now <= PlayEnd;

    /// <summary>
    /// Whether scores are still accepted. Battles end together with the tournament, so their scores arrive a little
    /// later, or when the player is connected again.
    /// </summary>
    public bool AcceptsScoresAt(DateTime now) => now >= Start && now <= RewardEnd;
}

/// <summary>Schedule and prizes of tournaments, which follow each other around the clock.</summary>
public static class TournamentSchedule
{
    /// <summary>How long a tournament lasts.</summary>
    public const int PlayMinutes = 20;

    /// <summary>How long players can claim their prizes after a tournament.</summary>
    public const int RewardMinutes = 7;

    /// <summary>How long it takes after that until the next tournament begins.</summary>
    public const int WaitMinutes = 3;

    public const int LeagueCount = 5;
    const int FeePerLeague = 1000;

    /// <summary>Time from the beginning of one tournament to that of the next.</summary>
    static int CycleMinutes => PlayMinutes + RewardMinutes + WaitMinutes;

    /// <summary>Prizes of the first ten places. The points are for the all-time leaderboard.</summary>
    static readonly (int Crystals, int Points)[] Prizes =
    [
        (Crystals: 3, Points: 100),
        (Crystals: 2, Points: 80),
        (Crystals: 2, Points: 65),
        (Crystals: 1, Points: 50),
        (Crystals: 1, Points: 40),
        (Crystals: 0, Points: 30),
        (Crystals: 0, Points: 25),
        (Crystals: 0, Points: 20),
        (Crystals: 0, Points: 15),
        (Crystals: 0, Points: 10),
    ];

    /// <summary>Returns the entry fee in gold.</summary>
    public static int GetFee(int league) => FeePerLeague * league;

    /// <summary>Returns the all-time points for a place.</summary>
    public static int GetPoints(int place) => place >= 1 && place <= Prizes.Length ? Prizes[place - 1].Points : 0;

    /// <summary>
    /// Returns the schedule of a day, as games read it. In the last minutes of a day, all its tournaments are over, so
    /// this is already the schedule of the next day.
    /// </summary>
    public static TournamentDay CreateDay(DateTime now, int league) =>
        new()
        {
            EntryFee = GetFee(league),
            Currency = "Gold",
            Date = now.AddMinutes(WaitMinutes).ToString("yyyy'/'MM'/'dd", CultureInfo.InvariantCulture),
            TournamentCount = 24 * 60 / CycleMinutes,
            FirstStartTime = "00:00:00",
            PlayMinutes = PlayMinutes,
            RewardMinutes = RewardMinutes,
            WaitMinutes = WaitMinutes,
        };

    /// <summary>The prizes for each place, as games read them.</summary>
    public static List<TournamentPlacePrizes> PrizesByPlace =>
        [.. Prizes.Select(static prize => CreatePrizes(prize.Crystals, prize.Points))];

    static TournamentPlacePrizes CreatePrizes(int crystals, int points)
    {
        TournamentPlacePrizes prizes = new();
        if (crystals > 0)
            prizes.Prizes.Add(new() { Type = TournamentPrizeType.Crystal, Amount = crystals });
        prizes.Prizes.Add(new() { Type = TournamentPrizeType.Score, Amount = points });
        return prizes;
    }

    /// <summary>Returns the tournament that begins at this date and time, or null if none does.</summary>
    public static TournamentSlot? Find(string date, string start)
    {
        bool isTime = DateTime.TryParseExact(
            $"{date} {start}",
            "yyyy'/'MM'/'dd HH':'mm':'ss",
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal,
            out DateTime startTime
        );
        bool isStart = isTime && startTime.TimeOfDay.TotalMinutes % CycleMinutes == 0;
        return isStart ? new TournamentSlot(startTime) : null;
    }

    /// <summary>Returns the latest tournament that has begun.</summary>
    public static TournamentSlot GetCurrentSlot(DateTime now)
    {
        double earlierTournaments = Math.Floor(now.TimeOfDay.TotalMinutes / CycleMinutes);
        return new(now.Date.AddMinutes(earlierTournaments * CycleMinutes));
    }
}
