using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// Requests for tournaments. Players pay an entry fee, and then fly as far as they can. Each league has a leaderboard
/// of its own. Good places also bring points for the all-time leaderboard.
/// </summary>
public sealed class TournamentRequests(
    ServerClock clock,
    Store store,
    Standings standings,
    SimulatedPlayers simulatedPlayers
) : RequestGroup
{
    const int MaxRows = 100;
    const int MaxNameLength = 30;
    const int MaxAvatar = 99;
    const int MaxWaves = 500;

    /// <summary>Shortest time in which a wave can be passed.</summary>
    const int MinSecondsPerWave = 3;

    const int MaxSimulatedWaves = 26;

    /// <summary>About how many simulated players take part in a tournament.</summary>
    const int SimulatedCount = 60;

    const string AllTimeBoard = "tournaments";

    /// <summary>A player's entry in one tournament, with the result of his best battle.</summary>
    sealed class Entry
    {
        public string Name = "";

        [JsonPropertyName("Country")]
        public string CountryCode = "";

        /// <summary>How long that battle lasted, in minutes and seconds.</summary>
        [JsonPropertyName("Time")]
        public string DurationText = "00:00";
        public int Avatar;
        public int Wave;

        /// <summary>How often he has paid the entry fee.</summary>
        [JsonPropertyName("Paid")]
        public int PaymentCount;

        /// <summary>Whether he has received the all-time points for his place.</summary>
        public bool HasPoints;
    }

    /// <summary>How many real players take part in a tournament, and how much gold they have paid in fees.</summary>
    sealed class Pool
    {
        [JsonPropertyName("Players")]
        public int PlayerCount;

        [JsonPropertyName("Gold")]
        public int TotalFees;
    }

    /// <summary>A player on the all-time leaderboard.</summary>
    [StoredAs("Champion")]
    sealed class AllTimePlayer
    {
        public string Name = "";

        [JsonPropertyName("Country")]
        public string CountryCode = "";
        public int Avatar;
    }

    /// <summary>Returns the schedule, fees and prizes of the tournaments on this day.</summary>
    public ReadTournamentDayResponse ReadDay(Sender sender, ReadTournamentDayRequest request)
    {
        int league = Math.Clamp(request.League, 1, TournamentSchedule.LeagueCount);
        bool showsOwnLeague = request.ShownLeague == -1;
        int shownLeague = showsOwnLeague ? league : Math.Clamp(request.ShownLeague, 1, TournamentSchedule.LeagueCount);
        return new()
        {
            Day = TournamentSchedule.CreateDay(clock.UtcNow, shownLeague),
            ServerTime = clock.UtcMilliseconds,
            League = league,
            PrizesByPlace = TournamentSchedule.PrizesByPlace,
        };
    }

    /// <summary>Returns the name of a league's leaderboard in one tournament.</summary>
    static string GetBoardName(TournamentSlot slot, int league) =>
        string.Create(CultureInfo.InvariantCulture, $"tour{slot.Start:yyyyMMddHHmm}/{league}");

    /// <summary>Returns the key under which a player's <see cref="Entry"/> is stored.</summary>
    static string GetKey(string board, string playerId) => board + "/" + playerId;

    /// <summary>Returns the tournament that a request is about, and the leaderboard of its league.</summary>
    static (TournamentSlot Slot, string Board) FindTournament(TournamentRequest request)
    {
        bool isLeagueValid = request.League is >= 1 and <= TournamentSchedule.LeagueCount;
        if (!isLeagueValid || TournamentSchedule.Find(request.Date, request.StartTime) is not { } slot)
            throw new Refusal(ReplyStatus.Refused);
        return (slot, GetBoardName(slot, request.League));
    }

    /// <summary>Lets a player join a tournament. His game takes the fee from him only if this succeeds.</summary>
    public EnterTournamentResponse EnterTournament(Sender sender, EnterTournamentRequest request)
    {
        (TournamentSlot slot, string board) = FindTournament(request);
        if (!slot.IsOpenAt(clock.UtcNow))
            throw new Refusal(ReplyStatus.Refused);
        Entry entry = store.Get<Entry>(GetKey(board, sender.PlayerId));
        Pool pool = store.Get<Pool>(board);
        if (entry.PaymentCount == 0)
            pool.PlayerCount++;
        pool.TotalFees += TournamentSchedule.GetFee(request.League);
        entry.PaymentCount++;
        store.Put(GetKey(board, sender.PlayerId), entry);
        store.Put(board, pool);
        return new() { PlayerCount = pool.PlayerCount, TotalFees = pool.TotalFees };
    }

    /// <summary>
    /// Stores the result of a battle if it is the player's best one. Results of players who have not paid are refused,
    /// and nobody can have got further than is possible in that time.
    /// </summary>
    public ReportTournamentScoreResponse ReportScore(Sender sender, ReportTournamentScoreRequest request)
    {
        (TournamentSlot slot, string board) = FindTournament(request);
        Entry? entry = store.Find<Entry>(GetKey(board, sender.PlayerId));
        int seconds = ParseDuration(request.Score.DurationText);
        int highestPossibleWave = Math.Min(MaxWaves, 1 + seconds / MinSecondsPerWave);
        int wave = Math.Clamp(request.Score.Wave, 0, highestPossibleWave);
        int maxSeconds = 60 * (TournamentSchedule.PlayMinutes + 1);
        if (entry == null || !slot.AcceptsScoresAt(clock.UtcNow) || seconds > maxSeconds)
            throw new Refusal(ReplyStatus.Refused);
        long score = CombineScore(wave, seconds);
        if (score > (store.FindScore(board, sender.PlayerId) ?? -1))
        {
            entry.Name = PlayerCards.CleanName(request.Score.Name, MaxNameLength);
            entry.CountryCode = request.Score.CountryCode.Length == 2 ? request.Score.CountryCode : "";
            entry.Avatar = Math.Clamp(request.Score.Avatar, 0, MaxAvatar);
            entry.Wave = wave;
            entry.DurationText = FormatDuration(seconds);
            store.Put(GetKey(board, sender.PlayerId), entry);
            store.SetScore(board, sender.PlayerId, score);
        }
        return new() { Standing = CreateStanding(slot, board, request.League, request.RowCount) };
    }

    const int ScorePerWave = 86_400;

    /// <summary>
    /// Combines the result of a battle into the number by which the leaderboard is sorted. One more wave counts more
    /// than any number of seconds.
    /// </summary>
    static long CombineScore(int wave, int seconds) => (long)wave * ScorePerWave + seconds;

    static (int Wave, int Seconds) SplitScore(long score) => ((int)(score / ScorePerWave), (int)(score % ScorePerWave));

    /// <summary>Parses minutes and seconds, such as "04:30". Returns 0 for anything else.</summary>
    static int ParseDuration(string time)
    {
        if (time.Split(':') is not [string minutesText, string secondsText])
            return 0;
        if (
            !int.TryParse(minutesText, CultureInfo.InvariantCulture, out int minutes)
            || !int.TryParse(secondsText, CultureInfo.InvariantCulture, out int seconds)
        )
            return 0;
        bool isPossible = minutes is >= 0 and < 600 && seconds is >= 0 and < 60;
        return isPossible ? 60 * minutes + seconds : 0;
    }

    static string FormatDuration(int seconds) =>
        string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}");

    public ReadTournamentStandingResponse ReadStanding(Sender sender, ReadTournamentStandingRequest request)
    {
        (TournamentSlot slot, string board) = FindTournament(request);
        return new() { Standing = CreateStanding(slot, board, request.League, request.RowCount) };
    }

    TournamentStanding CreateStanding(TournamentSlot slot, string board, int league, int rowCount)
    {
        Pool pool = store.Get<Pool>(board);
        int simulatedCount = simulatedPlayers.All.Count(simulated =>
            CalculateSimulatedScore(simulated, slot, board) > 0
        );
        return new()
        {
            PlayerCount = pool.PlayerCount + simulatedCount,
            TotalFees = pool.TotalFees + simulatedCount * TournamentSchedule.GetFee(league),
            Rows =
            [
                .. standings
                    .GetTopPlaces(
                        board,
                        Math.Clamp(rowCount, 0, MaxRows),
                        simulated => CalculateSimulatedScore(simulated, slot, board)
                    )
                    .Select(place => CreateRow(place, board)),
            ],
        };
    }

    TournamentScore CreateRow(Place place, string board)
    {
        if (simulatedPlayers.Find(place.Id) is { } simulated)
        {
            (int wave, int seconds) = SplitScore(place.Score);
            return new()
            {
                PlayerId = place.Id,
                Name = simulated.Name,
                CountryCode = simulated.Card.CountryCode,
                Avatar = simulated.Card.Avatar,
                Wave = wave,
                DurationText = FormatDuration(seconds),
            };
        }
        Entry entry = store.Get<Entry>(GetKey(board, place.Id));
        return new()
        {
            PlayerId = place.Id,
            Name = entry.Name,
            CountryCode = entry.CountryCode,
            Avatar = entry.Avatar,
            Wave = entry.Wave,
            DurationText = entry.DurationText,
        };
    }

    /// <summary>
    /// Returns the score of a simulated player, or 0 if he does not take part. Some dozens of them do in each
    /// tournament. His skill does not matter, because whoever is in a league is good enough for it.
    /// </summary>
    long CalculateSimulatedScore(SimulatedPlayer simulated, TournamentSlot slot, string board)
    {
        // Turns for GetStableRandom, each of which gives another number. CalculatePoints uses those up to 24.
        const int MaxWaveTurn = 100;
        const int SecondsPerWaveTurn = 101;
        double chance = SimulatedCount / (double)simulatedPlayers.All.Count;
        if (simulated.GetStableRandom(board) > chance)
            return 0;
        double maxWave = MaxSimulatedWaves * (0.1 + 0.9 * simulated.GetStableRandom(board, MaxWaveTurn));
        int wave = (int)simulated.CalculatePointsAmongEquals(clock.UtcNow, slot.Start, slot.PlayEnd, maxWave, board);
        if (wave == 0)
            return 0;
        double secondsPerWave = 22 + 12 * simulated.GetStableRandom(board, SecondsPerWaveTurn);
        return CombineScore(wave, (int)(wave * secondsPerWave));
    }

    /// <summary>
    /// Adds the all-time points for a player's place in a finished tournament. Each place counts once.
    /// </summary>
    public AddTournamentPointsResponse AddPoints(Sender sender, AddTournamentPointsRequest request)
    {
        TournamentSlot slot =
            request.Date == "" ? TournamentSchedule.GetCurrentSlot(clock.UtcNow) : FindTournament(request).Slot;
        if (clock.UtcNow <= slot.PlayEnd)
            return new();
        for (int league = 1; league <= TournamentSchedule.LeagueCount; league++)
        {
            string board = GetBoardName(slot, league);
            if (store.Find<Entry>(GetKey(board, sender.PlayerId)) is not { HasPoints: false } entry)
                continue;
            int place = standings.GetPlace(
                board,
                sender.PlayerId,
                simulated => CalculateSimulatedScore(simulated, slot, board)
            );
            int points = TournamentSchedule.GetPoints(place);
            if (points == 0)
                continue;
            entry.HasPoints = true;
            store.Put(GetKey(board, sender.PlayerId), entry);
            AddToAllTimeBoard(sender.PlayerId, entry, points);
        }
        return new();
    }

    void AddToAllTimeBoard(string playerId, Entry entry, int points)
    {
        AllTimePlayer allTimePlayer = new()
        {
            Name = entry.Name,
            CountryCode = entry.CountryCode,
            Avatar = entry.Avatar,
        };
        store.Put(playerId, allTimePlayer);
        long oldPoints = store.FindScore(AllTimeBoard, playerId) ?? 0;
        store.SetScore(AllTimeBoard, playerId, oldPoints + points);
    }

    /// <summary>Returns the all-time leaderboard.</summary>
    public ReadTournamentTotalsResponse ReadTotals(Sender sender, ReadTournamentTotalsRequest request)
    {
        int rowCount = Math.Clamp(request.RowCount, 0, MaxRows);
        int place = standings.GetPlace(AllTimeBoard, sender.PlayerId, CalculateAllTimePoints);
        return new()
        {
            Rows = [.. standings.GetTopPlaces(AllTimeBoard, rowCount, CalculateAllTimePoints).Select(CreateAllTimeRow)],
            OwnPlace = place == 0 ? "" : place.ToString(CultureInfo.InvariantCulture),
        };
    }

    PointTotal CreateAllTimeRow(Place place)
    {
        AllTimePlayer allTimePlayer = simulatedPlayers.Find(place.Id) is { } simulated
            ? new()
            {
                Name = simulated.Name,
                CountryCode = simulated.Card.CountryCode,
                Avatar = simulated.Card.Avatar,
            }
            : store.Get<AllTimePlayer>(place.Id);
        return new()
        {
            Id = place.Id,
            PlayerId = place.Id,
            Name = allTimePlayer.Name,
            CountryCode = allTimePlayer.CountryCode,
            Avatar = allTimePlayer.Avatar,
            Score = (int)place.Score,
        };
    }

    /// <summary>Returns the all-time points of a simulated player, who collects a few every day.</summary>
    long CalculateAllTimePoints(SimulatedPlayer simulated)
    {
        // What the strongest player gets on average.
        const int PointsPerDay = 12;
        DateTime firstDay = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        double days = (clock.UtcNow - firstDay).TotalDays;
        double luck = 0.5 + simulated.GetStableRandom(AllTimeBoard);
        return (long)(days * PointsPerDay * Math.Pow(simulated.Skill, 3) * luck);
    }
}
