using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>Requests for tournaments: entries, scores, and points for the all-time leaderboard.</summary>
public sealed class TournamentRequests(
    ServerClock clock,
    Store store,
    Standings standings,
    SimulatedPlayers simulatedPlayers
) : RequestGroup
{
    const int MaxRows = 100;
    const int MaxNameLength = 30;
    const int MaxWaves = 500;
    const int SecondsPerDay = 86_400;
    const int MaxSimulatedWaves = 26;
    const int MinSecondsPerWave = 3;
    const int SimulatedCount = 60;
    const string AllTimeBoard = "tournaments";

    sealed class Entry
    {
        public string Name = "";
        public string Country = "";
        public string Time = "00:00";
        public int Avatar;
        public int Wave;

        [JsonPropertyName("Paid")]
        public int PaymentCount;
        public bool HasPoints;
    }

    sealed class Pool
    {
        [JsonPropertyName("Players")]
        public int PlayerCount;
        public int Gold;
    }

    sealed class Champion
    {
        public string Name = "";
        public string Country = "";
        public int Avatar;
    }

    public ReadTournamentDayResponse ReadDay(Call call, ReadTournamentDayRequest request)
    {
        int league = Math.Clamp(request.League, 1, TournamentSchedule.LeagueCount);
        int viewedLeague =
            request.ShownLeague == -1 ? league : Math.Clamp(request.ShownLeague, 1, TournamentSchedule.LeagueCount);
        return new()
        {
            Day = TournamentSchedule.DayAt(clock.UtcNow, viewedLeague),
            ServerTime = clock.UtcMilliseconds,
            League = league,
            PrizesByPlace = TournamentSchedule.Rewards,
        };
    }

    static string BoardOf(TournamentSlot slot, int league) =>
        string.Create(CultureInfo.InvariantCulture, $"tour{slot.Start:yyyyMMddHHmm}/{league}");

    static string KeyOf(string board, string player) => board + "/" + player;

    static (TournamentSlot Slot, string Board) Find(TournamentRequest request) =>
        TournamentSchedule.Find(request.Date, request.StartTime) is { } slot
        && request.League is >= 1 and <= TournamentSchedule.LeagueCount
            ? (slot, BoardOf(slot, request.League))
            : throw new Refusal(ReplyStatus.Refused);

    public PlayTournamentResponse PayEntry(Call call, PlayTournamentRequest request)
    {
        (TournamentSlot slot, string board) = Find(request);
        if (!slot.IsOpenAt(clock.UtcNow))
            throw new Refusal(ReplyStatus.Refused);
        Entry entry = store.Get<Entry>(KeyOf(board, call.PlayerId));
        Pool pool = store.Get<Pool>(board);
        if (entry.PaymentCount == 0)
            pool.PlayerCount++;
        pool.Gold += TournamentSchedule.FeeOf(request.League);
        entry.PaymentCount++;
        store.Put(KeyOf(board, call.PlayerId), entry);
        store.Put(board, pool);
        return new() { PlayerCount = pool.PlayerCount, TotalFees = pool.Gold };
    }

    /// <summary>
    /// Stores a player's best score. Players who have not paid get no place, and the wave is limited to what can be
    /// passed in that time.
    /// </summary>
    public UpdateTournamentScoreResponse UpdateScore(Call call, UpdateTournamentScoreRequest request)
    {
        (TournamentSlot slot, string board) = Find(request);
        Entry? entry = store.Find<Entry>(KeyOf(board, call.PlayerId));
        int seconds = SecondsOf(request.Score.DurationText);
        int wave = Math.Clamp(request.Score.Wave, 0, Math.Min(MaxWaves, 1 + seconds / MinSecondsPerWave));
        int maxSeconds = 60 * (TournamentSchedule.PlayMinutes + 1);
        if (entry == null || !slot.TakesScoresAt(clock.UtcNow) || seconds > maxSeconds)
            throw new Refusal(ReplyStatus.Refused);
        long score = ScoreOf(wave, seconds);
        if (score > (store.ScoreOf(board, call.PlayerId) ?? -1))
        {
            entry.Name = PlayerCards.CleanName(request.Score.PlayerName, MaxNameLength);
            entry.Country = request.Score.CountryCode.Length == 2 ? request.Score.CountryCode : "";
            entry.Avatar = Math.Clamp(request.Score.Avatar, 0, 99);
            entry.Wave = wave;
            entry.Time = TimeOf(seconds);
            store.Put(KeyOf(board, call.PlayerId), entry);
            store.SetScore(board, call.PlayerId, score);
        }
        return new() { Standing = StandingOf(slot, board, request.RowCount) };
    }

    static long ScoreOf(int wave, int seconds) => (long)wave * SecondsPerDay + seconds;

    static int SecondsOf(string time) =>
        time.Split(':') is [var minutes, var seconds]
        && int.TryParse(minutes, CultureInfo.InvariantCulture, out int m)
        && int.TryParse(seconds, CultureInfo.InvariantCulture, out int s)
        && m is >= 0 and < 600
        && s is >= 0 and < 60
            ? 60 * m + s
            : 0;

    static string TimeOf(int seconds) =>
        string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}");

    public ReadTournamentStandingResponse ReadStanding(Call call, ReadTournamentStandingRequest request)
    {
        (TournamentSlot slot, string board) = Find(request);
        return new() { Standing = StandingOf(slot, board, request.RowCount) };
    }

    TournamentStanding StandingOf(TournamentSlot slot, string board, int size)
    {
        Pool pool = store.Get<Pool>(board);
        int league = int.Parse(board[^1..], CultureInfo.InvariantCulture);
        int simulatedCount = simulatedPlayers.All.Count(rival => SimulatedScoreOf(rival, slot, board) > 0);
        return new()
        {
            PlayerCount = pool.PlayerCount + simulatedCount,
            TotalFees = pool.Gold + simulatedCount * TournamentSchedule.FeeOf(league),
            Records =
            [
                .. standings
                    .Top(board, Math.Clamp(size, 0, MaxRows), rival => SimulatedScoreOf(rival, slot, board))
                    .Select(place => RowOf(place, board)),
            ],
        };
    }

    TournamentScore RowOf(Place place, string board)
    {
        int wave = (int)(place.Score / SecondsPerDay);
        int seconds = (int)(place.Score % SecondsPerDay);
        if (simulatedPlayers.Find(place.Id) is { } rival)
            return new()
            {
                PlayerId = place.Id,
                PlayerName = rival.Name,
                CountryCode = rival.Card.CountryCode,
                Avatar = rival.Card.Avatar,
                Wave = wave,
                DurationText = TimeOf(seconds),
            };
        Entry entry = store.Get<Entry>(KeyOf(board, place.Id));
        return new()
        {
            PlayerId = place.Id,
            PlayerName = entry.Name,
            CountryCode = entry.Country,
            Avatar = entry.Avatar,
            Wave = entry.Wave,
            DurationText = entry.Time,
        };
    }

    /// <summary>
    /// Returns the score of a simulated player, or 0 if he does not take part. Some dozens of them do in each
    /// tournament. His skill does not matter, because whoever is in a league is good enough for it.
    /// </summary>
    long SimulatedScoreOf(SimulatedPlayer rival, TournamentSlot slot, string board)
    {
        if (rival.StableRandom(board) > SimulatedCount / (double)simulatedPlayers.All.Count)
            return 0;
        double best = MaxSimulatedWaves * (0.1 + 0.9 * rival.StableRandom(board, 100));
        // PointsAt scales with the square of the skill, which must not count here.
        long maxPoints = (long)(best / Math.Pow(rival.Skill, 2));
        int wave = (int)rival.PointsAt(clock.UtcNow, slot.Start, slot.PlayEnd, maxPoints, board);
        if (wave == 0)
            return 0;
        double secondsPerWave = 22 + 12 * rival.StableRandom(board, 101);
        return ScoreOf(wave, (int)(wave * secondsPerWave));
    }

    /// <summary>Adds the points for the player's place in a finished tournament, once.</summary>
    public AddTournamentPointsResponse AddPoints(Call call, AddTournamentPointsRequest request)
    {
        TournamentSlot slot = request.Date == "" ? TournamentSchedule.Current(clock.UtcNow) : Find(request).Slot;
        if (clock.UtcNow <= slot.PlayEnd)
            return new();
        for (int league = 1; league <= TournamentSchedule.LeagueCount; league++)
        {
            string board = BoardOf(slot, league);
            if (store.Find<Entry>(KeyOf(board, call.PlayerId)) is not { HasPoints: false } entry)
                continue;
            int place = standings.PlaceOf(board, call.PlayerId, rival => SimulatedScoreOf(rival, slot, board));
            int points = TournamentSchedule.PointsOf(place);
            if (points == 0)
                continue;
            entry.HasPoints = true;
            store.Put(KeyOf(board, call.PlayerId), entry);
            store.Put(
                call.PlayerId,
                new Champion
                {
                    Name = entry.Name,
                    Country = entry.Country,
                    Avatar = entry.Avatar,
                }
            );
            store.SetScore(AllTimeBoard, call.PlayerId, (store.ScoreOf(AllTimeBoard, call.PlayerId) ?? 0) + points);
        }
        return new();
    }

    public ReadTournamentTotalsResponse ReadTotals(Call call, ReadTournamentTotalsRequest request) =>
        new()
        {
            Records =
            [
                .. standings.Top(AllTimeBoard, Math.Clamp(request.RowCount, 0, MaxRows), PointsOf).Select(AllTimeRowOf),
            ],
            OwnPlace = standings.PlaceOf(AllTimeBoard, call.PlayerId, PointsOf) is > 0 and var rank
                ? rank.ToString(CultureInfo.InvariantCulture)
                : "",
        };

    TournamentTotalScore AllTimeRowOf(Place place)
    {
        Champion champion = simulatedPlayers.Find(place.Id) is { } rival
            ? new()
            {
                Name = rival.Name,
                Country = rival.Card.CountryCode,
                Avatar = rival.Card.Avatar,
            }
            : store.Get<Champion>(place.Id);
        return new()
        {
            Id = place.Id,
            UserId = place.Id,
            PlayerName = champion.Name,
            CountryCode = champion.Country,
            Avatar = champion.Avatar,
            Score = (int)place.Score,
        };
    }

    /// <summary>Returns the all-time points of a simulated player, who collects a few every day.</summary>
    long PointsOf(SimulatedPlayer rival) =>
        (long)(
            (clock.UtcNow - new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc)).TotalDays
            * 12
            * Math.Pow(rival.Skill, 3)
            * (0.5 + rival.StableRandom(AllTimeBoard))
        );
}
