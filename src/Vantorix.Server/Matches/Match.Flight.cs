using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The match while it is being flown: the players' progress, silent games, and the result.</summary>
sealed partial class Match
{
    /// <summary>Shortest time in which a wave can be passed, in seconds.</summary>
    const double MinSecondsPerWave = 3;

    /// <summary>
    /// Seconds by which a game may be ahead of the server, because it counts on by itself between two messages.
    /// </summary>
    const double MaxLeadSeconds = 2;

    const long SilenceThreshold = 3 * Second;
    const long SilenceTimeout = 30 * Second;
    const long MinSilenceTimeout = 3 * Second;
    const long MinResultTime = 6 * Second;

    double SecondsFlown => (room.Now - state.since) / (double)Second;

    /// <summary>
    /// Milliseconds of silence after which a player is out. However fast the match runs, a busy machine may delay a
    /// game for some seconds of real time.
    /// </summary>
    long MaxSilence => Math.Max(SilenceTimeout, room.FromRealTime(MinSilenceTimeout));

    /// <summary>Whether a game may set these values for its own player.</summary>
    public bool TryAccept(Room.Seat seat, Dictionary<string, JsonElement> values)
    {
        seat.HeardAt = room.Now;
        room.SetSilent(seat, isSilent: false);
        if (values.ContainsKey(MatchCard.Key))
        {
            // For a rematch, a game sends a new card that includes the result of this match.
            if (state.phase >= MatchPhase.Flying)
            {
                foreach ((string key, JsonElement card) in InitialValues(values))
                    room.SetSeatValue(seat, key, card);
            }
            return false;
        }
        if (values.ContainsKey(MatchTalk.Key))
            return MaySay(seat, values);
        if (!values.ContainsKey(MatchRun.Key))
            return true;
        if (
            state.phase != MatchPhase.Flying
            || Read<MatchRun>(values, MatchRun.Key) is not { } run
            || !runs.TryGetValue(seat.Number, out MatchRun? last)
            || !CanFollow(last, run)
        )
            return false;
        if (run.lives < last.lives)
            ReactToLoss(seat.Number);
        runs[seat.Number] = run;
        return true;
    }

    /// <summary>Whether a player's progress can have changed from his last report to this one.</summary>
    bool CanFollow(MatchRun last, MatchRun run) =>
        run.match == state.id
        && run.n > last.n
        && last.lives > 0
        && run.lives <= last.lives
        && run.wave >= last.wave
        && run.wave <= 2 + SecondsFlown / MinSecondsPerWave
        && run.flown >= last.flown
        && run.flown <= SecondsFlown + MaxLeadSeconds
        && run.second >= 0
        && run.second <= run.flown;

    /// <summary>
    /// Whether a game may change these room values. Games provide only the level, once per match, and it does not
    /// matter whose level comes first. Everything else is set by the server.
    /// </summary>
    public bool TryAcceptLevel(RoomWish wish)
    {
        if (
            wish is not { isOpen: null, filters: null, values.Count: 1 }
            || levelMatchId == state.id
            || Read<MatchLevel>(wish.values, MatchLevel.Key) is not { } level
            || level.match != state.id
            || !PvPLevelData.AreSound(level.waves)
        )
            return false;
        levelMatchId = state.id;
        return true;
    }

    void Exit(int number, MatchExit reason)
    {
        if (!state.exits.ContainsKey(number))
            Publish(state with { exits = new(state.exits) { [number] = reason } });
    }

    MatchExit? ExitOf(int number) => state.exits.TryGetValue(number, out MatchExit reason) ? reason : null;

    MatchVerdict Verdict
    {
        get
        {
            List<MatchRacer> racers = [];
            for (int side = 0; side < state.sides.Length; side++)
            {
                foreach (int number in state.sides[side])
                    racers.Add(new(number, side, runs[number], ExitOf(number)));
            }
            return MatchRules.Judge(racers, SecondsFlown);
        }
    }

    void UpdateFlight()
    {
        // Simulated players pause while no real player can be reached, so that they do not leave him behind.
        if (!IsDeserted)
            simulatedPilots.ForEach(FlySimulated);
        WatchSilence();
        if (state.phase != MatchPhase.Flying)
            return;
        MatchVerdict verdict = Verdict;
        foreach (int number in verdict.Behind)
            Exit(number, MatchExit.Behind);
        if (verdict.End != MatchEnd.None)
            End(verdict);
    }

    void FlySimulated(Pilot pilot)
    {
        MatchRun last = runs[pilot.Seat.Number];
        // Every player begins with the first ship, unless the match draws the ships at random.
        int firstShip = terms.IsDrawn ? Math.Max(1, pilot.Rival.Card.fvShip) : 1;
        MatchRun before = last.ship == 0 ? last with { ship = firstShip } : last;
        MatchRun run = pilot.Flight!.At(SecondsFlown, terms.Form.Lives, before);
        if (terms.IsDrawn)
            run = run with { ship = firstShip };
        // Without a new wave or a lost ship, report once a second, as a real game does.
        bool hasNews = run.wave != last.wave || run.lives != last.lives;
        bool isDue = hasNews || run.flown - last.flown >= 0.9;
        if (last.lives <= 0 || !isDue)
            return;
        if (run.lives < last.lives)
            ReactToLoss(pilot.Seat.Number);
        run = pilot.Attacks.AddAttacks(run, terms);
        runs[pilot.Seat.Number] = run;
        room.SetSeatValue(pilot.Seat, MatchRun.Key, run);
    }

    void WatchSilence()
    {
        List<Room.Seat> real = room.Seats.FindAll(IsReal);
        double threshold = Math.Max(SilenceThreshold, Second * room.Pace);
        foreach (Room.Seat seat in real)
            room.SetSilent(seat, seat.Visitor == null || room.Now - seat.HeardAt > threshold);
        bool IsLost(Room.Seat seat) => room.Now - seat.HeardAt > MaxSilence;
        if (!IsDeserted)
        {
            foreach (Room.Seat seat in real.Where(IsLost))
                Exit(seat.Number, MatchExit.Silent);
        }
        else if (real.TrueForAll(IsLost))
        {
            CallOff();
        }
    }

    void CallOff() => End(new(MatchEnd.CalledOff, [], [], [], 0));

    /// <summary>
    /// Whether no player's game is sending, for example because the server's own connection is down. The first player
    /// to return then wins, and if nobody returns, nobody loses. Friends who are about to lose to simulated players
    /// cannot avoid it by leaving together.
    /// </summary>
    public bool IsDeserted
    {
        get
        {
            if (state.phase != MatchPhase.Flying)
                return false;
            List<Room.Seat> real = room.Seats.FindAll(IsReal);
            if (!real.TrueForAll(static seat => seat.Visitor == null || seat.IsSilent))
                return false;
            List<Room.Seat> remaining = real.FindAll(seat => ExitOf(seat.Number) == null);
            return remaining.Count > 1 && remaining.Exists(HasShips) && !IsSimulatedSideAhead;
        }
    }

    bool HasShips(Room.Seat seat) => runs[seat.Number].lives > 0;

    bool IsSimulatedSideAhead
    {
        get
        {
            if (simulatedPilots.Count == 0)
                return false;
            int first = Verdict.Order[0];
            int[] leadingSide = Array.Find(state.sides, side => side.Contains(first))!;
            return leadingSide.All(number => simulatedPilots.Exists(pilot => pilot.Seat.Number == number));
        }
    }

    /// <summary>
    /// Called when a player's game has restarted. If no other player can be reached either, the match is called off, so
    /// that he does not lose.
    /// </summary>
    public void CallOffIfDeserted()
    {
        if (IsDeserted)
            CallOff();
    }

    void End(MatchVerdict verdict)
    {
        PvPUserHistory RecordFor(Room.Seat seat) =>
            Record(OutcomeOf(seat.Number, verdict), verdict.Order, verdict.Winners);
        foreach (Room.Seat seat in room.Seats.Where(IsReal))
            results.Write(seat.Id, RecordFor(seat), RankOf(seat));
        foreach (Pilot pilot in simulatedPilots)
        {
            if (verdict.End != MatchEnd.CalledOff)
                results.Write(pilot.Rival.Id, RecordFor(pilot.Seat));
            pilot.DecideOnRematch(room.Now);
            pilot.Talk.End(room.Now, verdict.Winners.Contains(pilot.Seat.Number));
        }
        state = state with { order = verdict.Order, winners = verdict.Winners, end = verdict.End };
        long resultTime = IsFoundBySearch ? ResultTime : FriendsResultTime;
        EnterPhase(MatchPhase.Over, Math.Max(resultTime, room.FromRealTime(MinResultTime)));
    }

    /// <summary>Returns the entry for the match history, which includes players who have left.</summary>
    PvPUserHistory Record(MatchOutcome outcome, int[] order, int[] winners) =>
        new()
        {
            pvpId = state.id,
            pvpType = terms.kind,
            bet = terms.bet,
            betType = terms.currency,
            playTime = (int)SecondsFlown,
            outcome = outcome,
            wins = terms.wins + (terms.kind == PVPType.PVPArena && outcome == MatchOutcome.Won ? 1 : 0),
            flyers =
            [
                .. order.Where(flyers.ContainsKey).Select(number => CreateFlyer(number, winners.Contains(number))),
            ],
        };

    MatchFlyer CreateFlyer(int number, bool hasWon)
    {
        MatchCard? card = Read<MatchCard>(flyers[number].Values, MatchCard.Key);
        return new()
        {
            id = flyers[number].Id,
            name = card?.name ?? "",
            face = card?.face ?? 1,
            country = card?.country ?? "",
            userLevel = card?.userLevel ?? 1,
            power = card?.power ?? 0,
            ship = runs[number].ship,
            skin = runs[number].skin,
            side = Array.FindIndex(state.sides, side => side.Contains(number)),
            wave = runs[number].wave,
            second = (int)runs[number].second,
            hasWon = hasWon,
        };
    }

    /// <summary>
    /// Returns how well a player has flown, or null if he left early. A player who fell too far behind counts as having
    /// finished.
    /// </summary>
    double? RankOf(Room.Seat seat)
    {
        bool hasFinished = ExitOf(seat.Number) is null or MatchExit.Behind;
        if (!hasFinished || !runs.TryGetValue(seat.Number, out MatchRun? run) || run.n <= 0)
            return null;
        int level = Read<MatchCard>(seat.Values, MatchCard.Key)?.level ?? 1;
        return Flight.RankOf(run, terms.Form.Lives, level);
    }

    /// <summary>
    /// A player who was out before the end has already been told that he lost, so this holds even if the match is
    /// called off.
    /// </summary>
    MatchOutcome OutcomeOf(int number, MatchVerdict verdict)
    {
        if (state.exits.ContainsKey(number))
            return MatchOutcome.Lost;
        if (verdict.End == MatchEnd.CalledOff)
            return MatchOutcome.CalledOff;
        return verdict.Winners.Contains(number) ? MatchOutcome.Won : MatchOutcome.Lost;
    }

    /// <summary>Whether the player took part in the last match of this room.</summary>
    public bool HasFlown(string player) => flyers.Values.Any(seat => seat.Id == player);

    /// <summary>Whether this match is loading or running, and the player has a seat in it.</summary>
    public bool IsFlownBy(string player, string match) =>
        state.id == match && state.phase is MatchPhase.Loading or MatchPhase.Flying && room.SeatOf(player) != null;
}
