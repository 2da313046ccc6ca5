using System.Globalization;

namespace Vantorix.Server;

/// <summary>When a tournament is played, and when its prizes are paid.</summary>
public readonly record struct TournamentSlot(DateTime Start)
{
    public DateTime Reward => Start.AddMinutes(TournamentSchedule.Play);
    public DateTime End => Reward.AddMinutes(TournamentSchedule.Pay);

    public bool IsOpenAt(DateTime now) => now >= Start && now <= Reward;

    /// <summary>
    /// Whether scores are still accepted. Battles end together with the tournament, so their scores arrive a little
    /// later, or when the player is connected again.
    /// </summary>
    public bool TakesScoresAt(DateTime now) => now >= Start && now <= End;
}

/// <summary>Schedule and prizes of tournaments, which follow each other around the clock.</summary>
public static class TournamentSchedule
{
    /// <summary>Minutes to play, then to claim prizes, and then until the next tournament.</summary>
    public const int Play = 20;
    public const int Pay = 7;
    public const int Pause = 3;

    public const int Leagues = 5;
    const int FeeByLeague = 1000;

    static int Cycle => Play + Pay + Pause;

    /// <summary>By place: crystals, and points for the all-time leaderboard.</summary>
    static readonly (int Crystals, int Points)[] Prizes =
    [
        (3, 100),
        (2, 80),
        (2, 65),
        (1, 50),
        (1, 40),
        (0, 30),
        (0, 25),
        (0, 20),
        (0, 15),
        (0, 10),
    ];

    public static int FeeOf(int league) => FeeByLeague * league;

    public static int PointsOf(int place) => place >= 1 && place <= Prizes.Length ? Prizes[place - 1].Points : 0;

    /// <summary>Returns the settings for a day. In the last pause of a day, these are already the next day's.</summary>
    public static TournamentConfig At(DateTime now, int league) =>
        new()
        {
            req = FeeOf(league),
            bonusType = "Gold",
            date = now.AddMinutes(Pause).ToString("yyyy'/'MM'/'dd", CultureInfo.InvariantCulture),
            numTour = 24 * 60 / Cycle,
            startTime = "00:00:00",
            playDur = Play,
            rewardDur = Pay,
            waitDur = Pause,
        };

    public static List<TournamentReward> Rewards =>
        [
            .. Prizes.Select(static prize => new TournamentReward
            {
                rewards =
                [
                    .. new Reward[]
                    {
                        new() { rewardType = RewardType.CRYSTAL, amount = prize.Crystals },
                        new() { rewardType = RewardType.SCORE, amount = prize.Points },
                    }.Where(static reward => reward.amount > 0),
                ],
            }),
        ];

    /// <summary>Returns null if no tournament begins at that time.</summary>
    public static TournamentSlot? Find(string date, string start) =>
        DateTime.TryParseExact(
            $"{date} {start}",
            "yyyy'/'MM'/'dd HH':'mm':'ss",
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal,
            out DateTime begin
        )
        && begin.TimeOfDay.TotalMinutes % Cycle == 0
            ? new TournamentSlot(begin)
            : null;

    /// <summary>Returns the latest tournament that has begun.</summary>
    public static TournamentSlot Current(DateTime now) =>
        new(now.Date.AddMinutes(Math.Floor(now.TimeOfDay.TotalMinutes / Cycle) * Cycle));
}
