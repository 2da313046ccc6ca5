using System.Globalization;

namespace Vantorix.Server;

/// <summary>Requests for tournaments: entries, scores, and points for the all-time leaderboard.</summary>
public sealed class TournamentRequests(
    ServerClock clock,
    Store store,
    Standings standings,
    SimulatedPlayers simulatedPlayers
) : Requests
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
        public int Paid;
        public bool HasPoints;
    }

    sealed class Pool
    {
        public int Players;
        public int Gold;
    }

    sealed class Champion
    {
        public string Name = "";
        public string Country = "";
        public int Avatar;
    }

    public ReadTournamentConfigResponse Config(Call call, ReadTournamentConfigRequest request)
    {
        int league = Math.Clamp(request.league, 1, TournamentSchedule.Leagues);
        int viewedLeague =
            request.viewLeague == -1 ? league : Math.Clamp(request.viewLeague, 1, TournamentSchedule.Leagues);
        return new()
        {
            config = TournamentSchedule.At(clock.UtcNow, viewedLeague),
            now = clock.UtcMilliseconds,
            league = league,
            rankRewards = TournamentSchedule.Rewards,
        };
    }

    static string BoardOf(TournamentSlot slot, int league) =>
        string.Create(CultureInfo.InvariantCulture, $"tour{slot.Start:yyyyMMddHHmm}/{league}");

    static string KeyOf(string board, string player) => board + "/" + player;

    static (TournamentSlot Slot, string Board) Find(TournamentRequest request) =>
        TournamentSchedule.Find(request.date, request.start) is { } slot
        && request.league is >= 1 and <= TournamentSchedule.Leagues
            ? (slot, BoardOf(slot, request.league))
            : throw new Refusal(ReplyStatus.Refused);

    public PlayTournamentResponse Play(Call call, PlayTournamentRequest request)
    {
        (TournamentSlot slot, string board) = Find(request);
        if (!slot.IsOpenAt(clock.UtcNow))
            throw new Refusal(ReplyStatus.Refused);
        Entry entry = store.Get<Entry>(KeyOf(board, call.Id));
        Pool pool = store.Get<Pool>(board);
        if (entry.Paid == 0)
            pool.Players++;
        pool.Gold += TournamentSchedule.FeeOf(request.league);
        entry.Paid++;
        store.Put(KeyOf(board, call.Id), entry);
        store.Put(board, pool);
        return new() { players = pool.Players, rewards = pool.Gold };
    }

    /// <summary>
    /// Stores a player's best score. Players who have not paid get no place, and the wave is limited to what can be
    /// passed in that time.
    /// </summary>
    public UpdateTopTournamentResponse Score(Call call, UpdateTopTournamentRequest request)
    {
        (TournamentSlot slot, string board) = Find(request);
        Entry? entry = store.Find<Entry>(KeyOf(board, call.Id));
        int seconds = SecondsOf(request.score.maTime);
        int wave = Math.Clamp(request.score.wave, 0, Math.Min(MaxWaves, 1 + seconds / MinSecondsPerWave));
        int maxSeconds = 60 * (TournamentSchedule.Play + 1);
        if (entry == null || !slot.TakesScoresAt(clock.UtcNow) || seconds > maxSeconds)
            throw new Refusal(ReplyStatus.Refused);
        long score = ScoreOf(wave, seconds);
        if (score > (store.ScoreOf(board, call.Id) ?? -1))
        {
            entry.Name = PlayerCards.CleanName(request.score.nickname, MaxNameLength);
            entry.Country = request.score.countryCode.Length == 2 ? request.score.countryCode : "";
            entry.Avatar = Math.Clamp(request.score.ava, 0, 99);
            entry.Wave = wave;
            entry.Time = TimeOf(seconds);
            store.Put(KeyOf(board, call.Id), entry);
            store.SetScore(board, call.Id, score);
        }
        return new() { detail = DetailOf(slot, board, request.size) };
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

    public ReadTournamentDetailResponse Detail(Call call, ReadTournamentDetailRequest request)
    {
        (TournamentSlot slot, string board) = Find(request);
        return new() { detail = DetailOf(slot, board, request.size) };
    }

    TournamentDetail DetailOf(TournamentSlot slot, string board, int size)
    {
        Pool pool = store.Get<Pool>(board);
        int league = int.Parse(board[^1..], CultureInfo.InvariantCulture);
        int simulatedCount = simulatedPlayers.All.Count(rival => SimulatedScoreOf(rival, slot, board) > 0);
        return new()
        {
            players = pool.Players + simulatedCount,
            rewards = pool.Gold + simulatedCount * TournamentSchedule.FeeOf(league),
            records =
            [
                .. standings
                    .Top(board, Math.Clamp(size, 0, MaxRows), rival => SimulatedScoreOf(rival, slot, board))
                    .Select(place => RowOf(place, board)),
            ],
        };
    }

    TournamentUserScore RowOf(Place place, string board)
    {
        int wave = (int)(place.Score / SecondsPerDay);
        int seconds = (int)(place.Score % SecondsPerDay);
        if (simulatedPlayers.Find(place.Id) is { } rival)
            return new()
            {
                id = place.Id,
                nickname = rival.Name,
                countryCode = rival.Card.idCountry,
                ava = rival.Card.offlineAvatar,
                wave = wave,
                maTime = TimeOf(seconds),
            };
        Entry entry = store.Get<Entry>(KeyOf(board, place.Id));
        return new()
        {
            id = place.Id,
            nickname = entry.Name,
            countryCode = entry.Country,
            ava = entry.Avatar,
            wave = entry.Wave,
            maTime = entry.Time,
        };
    }

    /// <summary>
    /// Returns the score of a simulated player, or 0 if he does not take part. Some dozens of them do in each
    /// tournament. His skill does not matter, because whoever is in a league is good enough for it.
    /// </summary>
    long SimulatedScoreOf(SimulatedPlayer rival, TournamentSlot slot, string board)
    {
        if (rival.Chance(board) > SimulatedCount / (double)simulatedPlayers.All.Count)
            return 0;
        double best = MaxSimulatedWaves * (0.1 + 0.9 * rival.Chance(board, 100));
        // PointsAt scales with the square of the skill, which must not count here.
        long maxPoints = (long)(best / Math.Pow(rival.Skill, 2));
        int wave = (int)rival.PointsAt(clock.UtcNow, slot.Start, slot.Reward, maxPoints, board);
        if (wave == 0)
            return 0;
        double secondsPerWave = 22 + 12 * rival.Chance(board, 101);
        return ScoreOf(wave, (int)(wave * secondsPerWave));
    }

    /// <summary>Adds the points for the player's place in a finished tournament, once.</summary>
    public UpdateTopAllTournamentResponse AddPoints(Call call, UpdateTopAllTournamentRequest request)
    {
        TournamentSlot slot = request.date == "" ? TournamentSchedule.Current(clock.UtcNow) : Find(request).Slot;
        if (clock.UtcNow <= slot.Reward)
            return new();
        for (int league = 1; league <= TournamentSchedule.Leagues; league++)
        {
            string board = BoardOf(slot, league);
            if (store.Find<Entry>(KeyOf(board, call.Id)) is not { HasPoints: false } entry)
                continue;
            int place = standings.PlaceOf(board, call.Id, rival => SimulatedScoreOf(rival, slot, board));
            int points = TournamentSchedule.PointsOf(place);
            if (points == 0)
                continue;
            entry.HasPoints = true;
            store.Put(KeyOf(board, call.Id), entry);
            store.Put(
                call.Id,
                new Champion
                {
                    Name = entry.Name,
                    Country = entry.Country,
                    Avatar = entry.Avatar,
                }
            );
            store.SetScore(AllTimeBoard, call.Id, (store.ScoreOf(AllTimeBoard, call.Id) ?? 0) + points);
        }
        return new();
    }

    public ReadTopAllTournamentResponse All(Call call, ReadTopAllTournamentRequest request) =>
        new()
        {
            records =
            [
                .. standings.Top(AllTimeBoard, Math.Clamp(request.size, 0, MaxRows), PointsOf).Select(AllTimeRowOf),
            ],
            rank = standings.PlaceOf(AllTimeBoard, call.Id, PointsOf) is > 0 and var rank
                ? rank.ToString(CultureInfo.InvariantCulture)
                : "",
        };

    TournamentAllScore AllTimeRowOf(Place place)
    {
        Champion champion = simulatedPlayers.Find(place.Id) is { } rival
            ? new()
            {
                Name = rival.Name,
                Country = rival.Card.idCountry,
                Avatar = rival.Card.offlineAvatar,
            }
            : store.Get<Champion>(place.Id);
        return new()
        {
            id = place.Id,
            userId = place.Id,
            nickname = champion.Name,
            countryCode = champion.Country,
            ava = champion.Avatar,
            score = (int)place.Score,
        };
    }

    /// <summary>Returns the all-time points of a simulated player, who collects a few every day.</summary>
    long PointsOf(SimulatedPlayer rival) =>
        (long)(
            (clock.UtcNow - new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc)).TotalDays
            * 12
            * Math.Pow(rival.Skill, 3)
            * (0.5 + rival.Chance(AllTimeBoard))
        );
}
