using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The flight itself: how far everybody is, who has gone silent, and how it ends.</summary>
sealed partial class Match
{
    /// <summary>Nobody passes a wave sooner.</summary>
    const double FastestWave = 3;

    /// <summary>A game counts on by itself between two messages.</summary>
    const double LongestLead = 2;

    const long Silence = 3 * Second, Patience = 30 * Second, ShortestPatience = 3 * Second, ShortestResult = 6 * Second;

    double Flown => (room.Now - state.since) / (double)Second;

    /// <summary>A busy machine may hold a game up for a while, whatever the pace.</summary>
    long LongestSilence => Math.Max(Patience, room.Real(ShortestPatience));

    /// <summary>Whether a game may say that about its own player.</summary>
    public bool Accepts(Room.Seat seat, Dictionary<string, JsonElement> values)
    {
        seat.HeardAt = room.Now;
        room.Notice(seat, isSilent: false);
        if (values.ContainsKey(MatchCard.Key))
        {
            // Who wants another match shows what this one has made of him.
            foreach ((string key, JsonElement card) in state.phase >= MatchPhase.Flying ? FirstValues(values) : [])
                room.SetSelf(seat, key, card);
            return false;
        }
        if (values.ContainsKey(MatchTalk.Key))
            return MaySay(seat, values);
        if (!values.ContainsKey(MatchRun.Key))
            return true;
        if (state.phase != MatchPhase.Flying || Read<MatchRun>(values, MatchRun.Key) is not { } run || !runs.TryGetValue(seat.Number, out MatchRun? known)
            || run.match != state.id || run.n <= known.n || known.lives <= 0 || run.lives > known.lives || run.wave < known.wave || run.wave > 2 + Flown / FastestWave
            || run.flown < known.flown || run.flown > Flown + LongestLead || run.second < 0 || run.second > run.flown)
            return false;
        if (run.lives < known.lives)
            Lament(seat.Number);
        runs[seat.Number] = run;
        return true;
    }

    /// <summary>Games bring the level, once for each match; all else in the room is the server's. One who is late with it is as good as the next one.</summary>
    public bool MayChange(RoomWish wish)
    {
        if (wish is not { isOpen: null, filters: null, values.Count: 1 } || levelOf == state.id || Read<MatchLevel>(wish.values, MatchLevel.Key) is not { } level
            || level.match != state.id || !PvPLevelData.AreSound(level.waves))
            return false;
        levelOf = state.id;
        return true;
    }

    void Exit(int number, MatchExit why)
    {
        if (!state.exits.ContainsKey(number))
            Publish(state with { exits = new(state.exits) { [number] = why } });
    }

    MatchExit? ExitOf(int number) => state.exits.TryGetValue(number, out MatchExit why) ? why : null;

    MatchVerdict Verdict => MatchRules.Judge([.. state.sides.SelectMany((side, i) => side.Select(n => new MatchRacer(n, i, runs[n], ExitOf(n))))], Flown);

    void Judge()
    {
        // They do not leave behind whom nothing reaches.
        if (!IsDeserted)
            company.ForEach(Fly);
        WatchSilence();
        if (state.phase != MatchPhase.Flying)
            return;
        MatchVerdict verdict = Verdict;
        foreach (int number in verdict.Behind)
            Exit(number, MatchExit.Behind);
        if (verdict.End != MatchEnd.None)
            End(verdict);
    }

    void Fly(Pilot pilot)
    {
        MatchRun known = runs[pilot.Seat.Number];
        // Like everybody he begins with the first ship, unless his was drawn.
        int ship = terms.IsDrawn ? Math.Max(1, pilot.Rival.Card.fvShip) : 1;
        MatchRun run = pilot.Flight!.At(Flown, terms.Form.Lives, known with { ship = known.ship == 0 ? ship : known.ship });
        if (terms.IsDrawn)
            run = run with { ship = ship };
        // A real game tells his run once a second too.
        if (known.lives <= 0 || (run.wave == known.wave && run.lives == known.lives && run.flown - known.flown < 0.9))
            return;
        if (run.lives < known.lives)
            Lament(pilot.Seat.Number);
        runs[pilot.Seat.Number] = run = pilot.Arms.Bring(run, terms);
        room.SetSelf(pilot.Seat, MatchRun.Key, run);
    }

    void WatchSilence()
    {
        List<Room.Seat> real = room.Seats.FindAll(IsReal);
        foreach (Room.Seat seat in real)
            room.Notice(seat, seat.Visitor == null || room.Now - seat.HeardAt > Math.Max(Silence, Second * room.Pace));
        bool IsLost(Room.Seat seat) => room.Now - seat.HeardAt > LongestSilence;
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
    /// No player's game speaks, as when the server's own line is broken. Who is back first has won, and if nobody is, it was nobody's defeat.
    /// Friends who are about to lose against company do not get out of it by going together.
    /// </summary>
    public bool IsDeserted => state.phase == MatchPhase.Flying && room.Seats.FindAll(IsReal) is var real && real.TrueForAll(static seat => seat.Visitor == null || seat.IsSilent)
        && real.FindAll(seat => ExitOf(seat.Number) == null) is { Count: > 1 } rivals && rivals.Exists(HasShips) && !IsCompanyAhead;

    bool HasShips(Room.Seat seat) => runs[seat.Number].lives > 0;

    bool IsCompanyAhead => company.Count > 0 && Verdict.Order[0] is var first && Array.Find(state.sides, side => side.Contains(first))!.All(number => company.Exists(pilot => pilot.Seat.Number == number));

    /// <summary>The game of somebody who flies here has begun anew. Where no other one flies on either, he loses to nobody.</summary>
    public void GiveUp()
    {
        if (IsDeserted)
            CallOff();
    }

    void End(MatchVerdict verdict)
    {
        foreach (Room.Seat seat in room.Seats.Where(IsReal))
            book.Write(seat.Id, Record(OutcomeOf(seat.Number, verdict), verdict.Order, verdict.Winners), RankOf(seat));
        foreach (Pilot pilot in company)
        {
            if (verdict.End != MatchEnd.CalledOff)
                book.Write(pilot.Rival.Id, Record(OutcomeOf(pilot.Seat.Number, verdict), verdict.Order, verdict.Winners));
            pilot.ThinkOfAnother(room.Now);
            pilot.Talk.End(room.Now, verdict.Winners.Contains(pilot.Seat.Number));
        }
        state = state with { order = verdict.Order, winners = verdict.Winners, end = verdict.End };
        To(MatchPhase.Over, Math.Max(IsSearched ? Result : ResultOfFriends, room.Real(ShortestResult)));
    }

    /// <summary>As it is told afterwards. Who has left meanwhile is in it too.</summary>
    PvPUserHistory Record(MatchOutcome outcome, int[] order, int[] winners) => new()
    {
        pvpId = state.id,
        pvpType = terms.kind,
        bet = terms.bet,
        betType = terms.currency,
        playTime = (int)Flown,
        outcome = outcome,
        wins = terms.wins + (terms.kind == PVPType.PVPArena && outcome == MatchOutcome.Won ? 1 : 0),
        flyers = [.. order.Where(flyers.ContainsKey).Select(number => Flyer(number, winners.Contains(number)))],
    };

    MatchFlyer Flyer(int number, bool hasWon)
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

    /// <summary>Who stayed behind has flown as well; who broke off tells nothing of how he flies.</summary>
    double? RankOf(Room.Seat seat) => runs.TryGetValue(seat.Number, out MatchRun? run) && run.n > 0 && ExitOf(seat.Number) is null or MatchExit.Behind
        ? Flight.RankOf(run, terms.Form.Lives, Read<MatchCard>(seat.Values, MatchCard.Key)?.level ?? 1) : null;

    /// <summary>Who was out before the end has heard that he has lost, whatever became of the others.</summary>
    MatchOutcome OutcomeOf(int number, MatchVerdict verdict) => state.exits.ContainsKey(number) ? MatchOutcome.Lost
        : verdict.End == MatchEnd.CalledOff ? MatchOutcome.CalledOff
        : verdict.Winners.Contains(number) ? MatchOutcome.Won : MatchOutcome.Lost;

    /// <summary>He was there when the last match of this room took off.</summary>
    public bool HasFlown(string player) => flyers.Values.Any(seat => seat.Id == player);

    /// <summary>The game of somebody who flies here has begun anew: his flight is gone, and so is his seat.</summary>
    public bool IsFlownBy(string player, string match) => state.id == match && state.phase is MatchPhase.Loading or MatchPhase.Flying && room.SeatOf(player) != null;
}
