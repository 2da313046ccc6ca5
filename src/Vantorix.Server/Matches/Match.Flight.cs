using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The match while it is being flown: the players' progress, silent games, and the result.</summary>
sealed partial class Match
{
    /// <summary>Shortest time in which a wave can be passed, in seconds.</summary>
    const double MinSecondsPerWave = 3;

    /// <summary>
    /// Seconds by which a game's clock may be ahead of the server's. Between two messages, each of them runs on by
    /// itself.
    /// </summary>
    const double MaxLeadSeconds = 2;

    /// <summary>Seconds between two reports of a simulated player who has no news.</summary>
    const double SimulatedReportInterval = 0.9;

    /// <summary>Real time for which the result is shown at least.</summary>
    const long MinResultTime = 6 * Second;

    // How long a game may be silent, in room time. However fast the match runs, a busy machine may delay a game, so
    // each of these is at least some seconds of real time.

    /// <summary>After this time without a message, the other players see that a game is silent.</summary>
    long SilenceUntilShown => Math.Max(3 * Second, room.ToRoomTime(1 * Second));

    /// <summary>After this time without a message, a player is out.</summary>
    long SilenceUntilExit => Math.Max(30 * Second, room.ToRoomTimeLimit(3 * Second));

    double SecondsFlown => (room.Now - state.PhaseStart) / (double)Second;

    /// <summary>
    /// Handles values that a game wants to set for its own player. Returns whether the room may pass them on as they
    /// are.
    /// </summary>
    public bool TryAcceptSeatValues(Room.Seat seat, Dictionary<string, JsonElement> values)
    {
        seat.LastHeardTime = room.Now;
        room.SetSilent(seat, isSilent: false);
        if (values.ContainsKey(MatchCard.Key))
        {
            // The others receive a checked copy of the card instead.
            ReplaceCard(seat, values);
            return false;
        }
        if (values.ContainsKey(MatchEmote.Key))
            return TryAcceptEmote(seat, values);
        if (values.ContainsKey(MatchProgress.Key))
            return TryAcceptProgress(seat, values);
        return true;
    }

    /// <summary>For a rematch, a game sends a new card that includes the result of this match.</summary>
    void ReplaceCard(Room.Seat seat, Dictionary<string, JsonElement> values)
    {
        if (state.Phase < MatchPhase.Flying)
            return;
        foreach ((string key, JsonElement card) in SanitiseInitialValues(values))
            room.SetSeatValue(seat, key, card);
    }

    bool TryAcceptProgress(Room.Seat seat, Dictionary<string, JsonElement> values)
    {
        if (
            state.Phase != MatchPhase.Flying
            || ReadValue<MatchProgress>(values, MatchProgress.Key) is not { } progress
            || !progressBySeat.TryGetValue(seat.Number, out MatchProgress? last)
            || !CanFollow(last, progress)
        )
            return false;
        if (progress.ShipsLeft < last.ShipsLeft)
            ReactToLostShip(seat.Number);
        progressBySeat[seat.Number] = progress;
        return true;
    }

    /// <summary>Whether a player can really have come from his last report to this one.</summary>
    bool CanFollow(MatchProgress last, MatchProgress next)
    {
        double highestPossibleWave = 2 + SecondsFlown / MinSecondsPerWave;
        return next.MatchId == state.Id
            && next.SequenceNumber > last.SequenceNumber
            && last.ShipsLeft > 0
            && next.ShipsLeft <= last.ShipsLeft
            && next.Wave >= last.Wave
            && next.Wave <= highestPossibleWave
            && next.SecondsFlown >= last.SecondsFlown
            && next.SecondsFlown <= SecondsFlown + MaxLeadSeconds
            && next.SecondsInWave >= 0
            && next.SecondsInWave <= next.SecondsFlown;
    }

    /// <summary>
    /// Handles values that a game wants to set for the whole room. Returns whether it may. Games provide only the level
    /// of each match, and the first one that arrives counts. Everything else is set by the server.
    /// </summary>
    public bool TryAcceptLevel(RoomRequest request)
    {
        if (
            request is not { IsOpen: null, Filters: null, ChangedValues.Count: 1 }
            || levelMatchId == state.Id
            || ReadValue<MatchWaves>(request.ChangedValues, MatchWaves.Key) is not { } level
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

    /// <summary>Returns why a player is out, or null if he is not.</summary>
    MatchExit? FindExit(int number) => state.Exits.TryGetValue(number, out MatchExit reason) ? reason : null;

    /// <summary>Returns the ranking at this moment, and whether it decides the match.</summary>
    MatchVerdict Judge()
    {
        List<RankedPlayer> players = [];
        for (int team = 0; team < state.Teams.Length; team++)
        {
            foreach (int number in state.Teams[team])
                players.Add(new(number, team, progressBySeat[number], FindExit(number)));
        }
        return MatchRules.Judge(players, SecondsFlown);
    }

    void UpdateFlight()
    {
        // Simulated players pause while no real player can be reached, so that they do not leave him behind.
        if (!IsDeserted)
            simulatedOpponents.ForEach(AdvanceSimulatedPlayer);
        DetectSilentGames();
        if (state.Phase != MatchPhase.Flying)
            return;
        MatchVerdict verdict = Judge();
        foreach (int number in verdict.BeatenPlayers)
            RecordExit(number, MatchExit.TooFarBehind);
        if (verdict.End != MatchEnd.None)
            End(verdict);
    }

    /// <summary>Reports how far a simulated player is, just as a real player's game would.</summary>
    void AdvanceSimulatedPlayer(SimulatedOpponent simulated)
    {
        MatchProgress last = progressBySeat[simulated.Seat.Number];
        if (last.ShipsLeft <= 0)
            return;
        MatchProgress progress = GetSimulatedProgress(simulated, last);
        // Report a new wave or a lost ship at once, and everything else about once a second, as a real game does.
        bool hasNews = progress.Wave != last.Wave || progress.ShipsLeft != last.ShipsLeft;
        if (!hasNews && progress.SecondsFlown - last.SecondsFlown < SimulatedReportInterval)
            return;
        if (progress.ShipsLeft < last.ShipsLeft)
            ReactToLostShip(simulated.Seat.Number);
        progress = simulated.Attacks.AddAttacks(progress, terms);
        progressBySeat[simulated.Seat.Number] = progress;
        room.SetSeatValue(simulated.Seat, MatchProgress.Key, progress);
    }

    /// <summary>Returns how far a simulated player is now in the flight that he replays.</summary>
    /// <param name="last">His last report.</param>
    MatchProgress GetSimulatedProgress(SimulatedOpponent simulated, MatchProgress last)
    {
        // Every player begins with the first ship, unless the match draws the ships at random.
        int firstShip = terms.HasRandomShips ? Math.Max(1, simulated.Player.Card.FavouriteShip) : 1;
        MatchProgress before = last.Ship == 0 ? last with { Ship = firstShip } : last;
        MatchProgress progress = simulated.Flight!.GetProgress(SecondsFlown, terms.Format.ShipsPerPlayer, before);
        // A drawn ship is kept for the whole match, even if the player of the recorded flight changed his.
        return terms.HasRandomShips ? progress with { Ship = firstShip } : progress;
    }

    /// <summary>
    /// Notices which games have stopped sending. Their players are out after a while, unless no game can be reached at
    /// all.
    /// </summary>
    void DetectSilentGames()
    {
        List<Room.Seat> realSeats = room.Seats.FindAll(IsReal);
        foreach (Room.Seat seat in realSeats)
            room.SetSilent(seat, seat.Connection == null || room.Now - seat.LastHeardTime > SilenceUntilShown);
        bool IsLost(Room.Seat seat) => room.Now - seat.LastHeardTime > SilenceUntilExit;
        if (!IsDeserted)
        {
            foreach (Room.Seat seat in realSeats.Where(IsLost))
                RecordExit(seat.Number, MatchExit.ConnectionLost);
        }
        else if (realSeats.TrueForAll(IsLost))
        {
            CallOff();
        }
    }

    void CallOff() => End(new(MatchEnd.CalledOff, Ranking: [], Winners: [], BeatenPlayers: [], OvertakeDeadline: 0));

    /// <summary>
    /// Whether several real players could still win, but none of their games is sending, for example because the
    /// server's own connection is down. The first player to return then wins, and if nobody returns, nobody loses.
    /// </summary>
    public bool IsDeserted
    {
        get
        {
            bool isAnybodyHeard = room.Seats.Exists(static seat =>
                IsReal(seat) && seat.Connection != null && !seat.IsSilent
            );
            if (state.Phase != MatchPhase.Flying || isAnybodyHeard)
                return false;
            List<Room.Seat> remaining = room.Seats.FindAll(seat => IsReal(seat) && FindExit(seat.Number) == null);
            // Friends who are about to lose to simulated players must not avoid it by leaving together.
            return remaining.Count > 1 && remaining.Exists(HasShips) && !IsSimulatedSideAhead;
        }
    }

    bool HasShips(Room.Seat seat) => progressBySeat[seat.Number].ShipsLeft > 0;

    bool IsSimulatedSideAhead
    {
        get
        {
            if (simulatedOpponents.Count == 0)
                return false;
            int leader = Judge().Ranking[0];
            int[] leadingTeam = Array.Find(state.Teams, team => team.Contains(leader))!;
            return leadingTeam.All(number => simulatedOpponents.Exists(simulated => simulated.Seat.Number == number));
        }
    }

    /// <summary>
    /// Called when a player gives the match up, because his game has restarted. If no other player can be reached
    /// either, the match is called off, so that he does not lose.
    /// </summary>
    public void CallOffIfDeserted()
    {
        if (IsDeserted)
            CallOff();
    }

    /// <summary>Stores the result for all players, and shows it until they have decided on a rematch.</summary>
    void End(MatchVerdict verdict)
    {
        MatchHistoryEntry CreateEntry(Room.Seat seat) =>
            CreateHistoryEntry(GetOutcome(seat.Number, verdict), verdict.Ranking, verdict.Winners);
        foreach (Room.Seat seat in room.Seats.Where(IsReal))
            results.StoreResult(seat.PlayerId, CreateEntry(seat), GetFlightQuality(seat));
        foreach (SimulatedOpponent simulated in simulatedOpponents)
        {
            if (verdict.End != MatchEnd.CalledOff)
                results.StoreResult(simulated.Player.Id, CreateEntry(simulated.Seat));
            simulated.DecideOnRematch(room.Now);
            simulated.Emotes.OnMatchEnded(room.Now, verdict.Winners.Contains(simulated.Seat.Number));
        }
        state = state with { Ranking = verdict.Ranking, Winners = verdict.Winners, EndReason = verdict.End };
        long resultTime = IsFoundBySearch ? ResultTime : FriendsResultTime;
        EnterPhase(MatchPhase.Over, Math.Max(resultTime, room.ToRoomTimeLimit(MinResultTime)));
    }

    /// <summary>Returns the entry for a player's match history. It also lists the players who have left.</summary>
    MatchHistoryEntry CreateHistoryEntry(MatchOutcome outcome, int[] ranking, int[] winners)
    {
        bool isArenaWin = terms.Kind == MatchKind.Arena && outcome == MatchOutcome.Won;
        return new()
        {
            MatchId = state.Id,
            Kind = terms.Kind,
            Stake = terms.Stake,
            StakeCurrency = terms.Currency,
            PlayedSeconds = (int)SecondsFlown,
            Outcome = outcome,
            ArenaWins = terms.ArenaWins + (isArenaWin ? 1 : 0),
            Participants =
            [
                .. ranking
                    .Where(participants.ContainsKey)
                    .Select(number => CreateParticipant(number, winners.Contains(number))),
            ],
        };
    }

    MatchParticipant CreateParticipant(int number, bool hasWon)
    {
        MatchCard? card = ReadValue<MatchCard>(participants[number].Values, MatchCard.Key);
        MatchProgress progress = progressBySeat[number];
        return new()
        {
            PlayerId = participants[number].PlayerId,
            Name = card?.Name ?? "",
            Avatar = card?.Avatar ?? 1,
            CountryCode = card?.CountryCode ?? "",
            PlayerLevel = card?.PlayerLevel ?? 1,
            CombatPower = card?.CombatPower ?? 0,
            Ship = progress.Ship,
            Skin = progress.Skin,
            Team = Array.FindIndex(state.Teams, team => team.Contains(number)),
            LastWave = progress.Wave,
            SecondsInLastWave = (int)progress.SecondsInWave,
            HasWon = hasWon,
        };
    }

    /// <summary>
    /// Returns how well a player has flown, or null if he left early. A player who fell too far behind did not leave
    /// early. See <see cref="RecordedFlight.CalculateQuality"/>.
    /// </summary>
    double? GetFlightQuality(Room.Seat seat)
    {
        bool hasFinished = FindExit(seat.Number) is null or MatchExit.TooFarBehind;
        if (!hasFinished || !progressBySeat.TryGetValue(seat.Number, out MatchProgress? progress))
            return null;
        bool hasReported = progress.SequenceNumber > 0;
        if (!hasReported)
            return null;
        int level = ReadValue<MatchCard>(seat.Values, MatchCard.Key)?.CampaignLevel ?? 1;
        return RecordedFlight.CalculateQuality(progress, terms.Format.ShipsPerPlayer, level);
    }

    /// <summary>
    /// Returns how the match ends for one player. If he was out before the end, he was told then that he has lost. This
    /// stays so even if the match is called off later.
    /// </summary>
    MatchOutcome GetOutcome(int number, MatchVerdict verdict)
    {
        if (state.Exits.ContainsKey(number))
            return MatchOutcome.Lost;
        if (verdict.End == MatchEnd.CalledOff)
            return MatchOutcome.CalledOff;
        return verdict.Winners.Contains(number) ? MatchOutcome.Won : MatchOutcome.Lost;
    }

    /// <summary>Whether the player took part in the last match of this room.</summary>
    public bool HasParticipated(string playerId) => participants.Values.Any(seat => seat.PlayerId == playerId);

    /// <summary>Whether this match is loading or running, and the player has a seat in it.</summary>
    public bool IsPlayedBy(string playerId, string matchId)
    {
        bool isRunning = state.Phase is MatchPhase.Loading or MatchPhase.Flying;
        return isRunning && state.Id == matchId && room.FindSeat(playerId) != null;
    }
}
