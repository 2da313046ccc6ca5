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

    double SecondsFlown => (room.Now - state.PhaseStart) / (double)Second;

    /// <summary>
    /// Milliseconds of silence after which a player is out. However fast the match runs, a busy machine may delay a
    /// game for some seconds of real time.
    /// </summary>
    long MaxSilence => Math.Max(SilenceTimeout, room.FromRealTime(MinSilenceTimeout));

    /// <summary>Whether a game may set these values for its own player.</summary>
    public bool TryAccept(Room.Seat seat, Dictionary<string, JsonElement> values)
    {
        seat.LastHeardTime = room.Now;
        room.SetSilent(seat, isSilent: false);
        if (values.ContainsKey(MatchCard.Key))
        {
            // For a rematch, a game sends a new card that includes the result of this match.
            if (state.Phase >= MatchPhase.Flying)
            {
                foreach ((string key, JsonElement card) in InitialValues(values))
                    room.SetSeatValue(seat, key, card);
            }
            return false;
        }
        if (values.ContainsKey(MatchEmote.Key))
            return TryAcceptEmote(seat, values);
        if (!values.ContainsKey(MatchProgress.Key))
            return true;
        if (
            state.Phase != MatchPhase.Flying
            || Read<MatchProgress>(values, MatchProgress.Key) is not { } run
            || !progressBySeat.TryGetValue(seat.Number, out MatchProgress? last)
            || !CanFollow(last, run)
        )
            return false;
        if (run.ShipsLeft < last.ShipsLeft)
            ReactToLoss(seat.Number);
        progressBySeat[seat.Number] = run;
        return true;
    }

    /// <summary>Whether a player's progress can have changed from his last report to this one.</summary>
    bool CanFollow(MatchProgress last, MatchProgress run) =>
        run.MatchId == state.Id
        && run.SequenceNumber > last.SequenceNumber
        && last.ShipsLeft > 0
        && run.ShipsLeft <= last.ShipsLeft
        && run.Wave >= last.Wave
        && run.Wave <= 2 + SecondsFlown / MinSecondsPerWave
        && run.SecondsFlown >= last.SecondsFlown
        && run.SecondsFlown <= SecondsFlown + MaxLeadSeconds
        && run.SecondsInWave >= 0
        && run.SecondsInWave <= run.SecondsFlown;

    /// <summary>
    /// Whether a game may change these room values. Games provide only the level, once per match, and it does not
    /// matter whose level comes first. Everything else is set by the server.
    /// </summary>
    public bool TryAcceptLevel(RoomRequest wish)
    {
        if (
            wish is not { IsOpen: null, Filters: null, ChangedValues.Count: 1 }
            || levelMatchId == state.Id
            || Read<MatchWaves>(wish.ChangedValues, MatchWaves.Key) is not { } level
            || level.MatchId != state.Id
            || !MatchWave.AreValid(level.Waves)
        )
            return false;
        levelMatchId = state.Id;
        return true;
    }

    void RecordExit(int number, MatchExit reason)
    {
        if (!state.Exits.ContainsKey(number))
            Publish(state with { Exits = new(state.Exits) { [number] = reason } });
    }

    MatchExit? ExitOf(int number) => state.Exits.TryGetValue(number, out MatchExit reason) ? reason : null;

    MatchVerdict Verdict
    {
        get
        {
            List<MatchRacer> racers = [];
            for (int side = 0; side < state.Teams.Length; side++)
            {
                foreach (int number in state.Teams[side])
                    racers.Add(new(number, side, progressBySeat[number], ExitOf(number)));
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
        if (state.Phase != MatchPhase.Flying)
            return;
        MatchVerdict verdict = Verdict;
        foreach (int number in verdict.BeatenPlayers)
            RecordExit(number, MatchExit.TooFarBehind);
        if (verdict.End != MatchEnd.None)
            End(verdict);
    }

    void FlySimulated(Pilot pilot)
    {
        MatchProgress last = progressBySeat[pilot.Seat.Number];
        // Every player begins with the first ship, unless the match draws the ships at random.
        int firstShip = terms.HasRandomShips ? Math.Max(1, pilot.Player.Card.FavouriteShip) : 1;
        MatchProgress before = last.Ship == 0 ? last with { Ship = firstShip } : last;
        MatchProgress run = pilot.Flight!.ProgressAt(SecondsFlown, terms.Format.ShipsPerPlayer, before);
        if (terms.HasRandomShips)
            run = run with { Ship = firstShip };
        // Without a new wave or a lost ship, report once a second, as a real game does.
        bool hasNews = run.Wave != last.Wave || run.ShipsLeft != last.ShipsLeft;
        bool isDue = hasNews || run.SecondsFlown - last.SecondsFlown >= 0.9;
        if (last.ShipsLeft <= 0 || !isDue)
            return;
        if (run.ShipsLeft < last.ShipsLeft)
            ReactToLoss(pilot.Seat.Number);
        run = pilot.Attacks.AddAttacks(run, terms);
        progressBySeat[pilot.Seat.Number] = run;
        room.SetSeatValue(pilot.Seat, MatchProgress.Key, run);
    }

    void WatchSilence()
    {
        List<Room.Seat> real = room.Seats.FindAll(IsReal);
        double threshold = Math.Max(SilenceThreshold, Second * room.ClockSpeed);
        foreach (Room.Seat seat in real)
            room.SetSilent(seat, seat.Connection == null || room.Now - seat.LastHeardTime > threshold);
        bool IsLost(Room.Seat seat) => room.Now - seat.LastHeardTime > MaxSilence;
        if (!IsDeserted)
        {
            foreach (Room.Seat seat in real.Where(IsLost))
                RecordExit(seat.Number, MatchExit.ConnectionLost);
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
            if (state.Phase != MatchPhase.Flying)
                return false;
            List<Room.Seat> real = room.Seats.FindAll(IsReal);
            if (!real.TrueForAll(static seat => seat.Connection == null || seat.IsSilent))
                return false;
            List<Room.Seat> remaining = real.FindAll(seat => ExitOf(seat.Number) == null);
            return remaining.Count > 1 && remaining.Exists(HasShips) && !IsSimulatedSideAhead;
        }
    }

    bool HasShips(Room.Seat seat) => progressBySeat[seat.Number].ShipsLeft > 0;

    bool IsSimulatedSideAhead
    {
        get
        {
            if (simulatedPilots.Count == 0)
                return false;
            int first = Verdict.Ranking[0];
            int[] leadingSide = Array.Find(state.Teams, side => side.Contains(first))!;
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
        MatchHistoryEntry RecordFor(Room.Seat seat) =>
            CreateHistoryEntry(OutcomeOf(seat.Number, verdict), verdict.Ranking, verdict.Winners);
        foreach (Room.Seat seat in room.Seats.Where(IsReal))
            results.Write(seat.PlayerId, RecordFor(seat), RankOf(seat));
        foreach (Pilot pilot in simulatedPilots)
        {
            if (verdict.End != MatchEnd.CalledOff)
                results.Write(pilot.Player.Id, RecordFor(pilot.Seat));
            pilot.DecideOnRematch(room.Now);
            pilot.Emotes.End(room.Now, verdict.Winners.Contains(pilot.Seat.Number));
        }
        state = state with { Ranking = verdict.Ranking, Winners = verdict.Winners, EndReason = verdict.End };
        long resultTime = IsFoundBySearch ? ResultTime : FriendsResultTime;
        EnterPhase(MatchPhase.Over, Math.Max(resultTime, room.FromRealTime(MinResultTime)));
    }

    /// <summary>Returns the entry for the match history, which includes players who have left.</summary>
    MatchHistoryEntry CreateHistoryEntry(MatchOutcome outcome, int[] order, int[] winners) =>
        new()
        {
            MatchId = state.Id,
            Kind = terms.Kind,
            Stake = terms.Stake,
            StakeCurrency = terms.Currency,
            PlayedSeconds = (int)SecondsFlown,
            Outcome = outcome,
            ArenaWins = terms.ArenaWins + (terms.Kind == MatchKind.PVPArena && outcome == MatchOutcome.Won ? 1 : 0),
            Participants =
            [
                .. order
                    .Where(participants.ContainsKey)
                    .Select(number => CreateParticipant(number, winners.Contains(number))),
            ],
        };

    MatchParticipant CreateParticipant(int number, bool hasWon)
    {
        MatchCard? card = Read<MatchCard>(participants[number].Values, MatchCard.Key);
        return new()
        {
            PlayerId = participants[number].PlayerId,
            Name = card?.Name ?? "",
            Avatar = card?.Avatar ?? 1,
            Country = card?.Country ?? "",
            PlayerLevel = card?.PlayerLevel ?? 1,
            CombatPower = card?.CombatPower ?? 0,
            Ship = progressBySeat[number].Ship,
            Skin = progressBySeat[number].Skin,
            Team = Array.FindIndex(state.Teams, side => side.Contains(number)),
            LastWave = progressBySeat[number].Wave,
            SecondsInLastWave = (int)progressBySeat[number].SecondsInWave,
            HasWon = hasWon,
        };
    }

    /// <summary>
    /// Returns how well a player has flown, or null if he left early. A player who fell too far behind counts as having
    /// finished.
    /// </summary>
    double? RankOf(Room.Seat seat)
    {
        bool hasFinished = ExitOf(seat.Number) is null or MatchExit.TooFarBehind;
        if (!hasFinished || !progressBySeat.TryGetValue(seat.Number, out MatchProgress? run) || run.SequenceNumber <= 0)
            return null;
        int level = Read<MatchCard>(seat.Values, MatchCard.Key)?.CampaignLevel ?? 1;
        return RecordedFlight.RankOf(run, terms.Format.ShipsPerPlayer, level);
    }

    /// <summary>
    /// A player who was out before the end has already been told that he lost, so this holds even if the match is
    /// called off.
    /// </summary>
    MatchOutcome OutcomeOf(int number, MatchVerdict verdict)
    {
        if (state.Exits.ContainsKey(number))
            return MatchOutcome.Lost;
        if (verdict.End == MatchEnd.CalledOff)
            return MatchOutcome.CalledOff;
        return verdict.Winners.Contains(number) ? MatchOutcome.Won : MatchOutcome.Lost;
    }

    /// <summary>Whether the player took part in the last match of this room.</summary>
    public bool HasParticipated(string player) => participants.Values.Any(seat => seat.PlayerId == player);

    /// <summary>Whether this match is loading or running, and the player has a seat in it.</summary>
    public bool IsPlayedBy(string player, string match) =>
        state.Id == match && state.Phase is MatchPhase.Loading or MatchPhase.Flying && room.SeatOf(player) != null;
}
