namespace Vantorix.Server;

/// <summary>A simulated player with a seat in a match.</summary>
sealed record Pilot(Room.Seat Seat, SimulatedPlayer Rival)
{
    const int MaxMatches = 3;

    int matchCount;

    /// <summary>The recorded flight that he replays in this match.</summary>
    public Flight? Flight { get; set; }

    /// <summary>New for each match, like the flight.</summary>
    public PilotAttacks Attacks { get; set; } = new(Rival);

    public PilotTalk Talk { get; } = new(Rival);

    /// <summary>When he asks for a rematch, if he wants one.</summary>
    public long AnswersAt { get; private set; }
    public bool WantsRematch { get; private set; }

    public void DecideOnRematch(long now)
    {
        AnswersAt = now + Random.Shared.Next(1000, 6000);
        matchCount++;
        WantsRematch = matchCount < MaxMatches && Random.Shared.Next(3) > 0;
    }
}

/// <summary>Chooses simulated opponents for a waiting player, and how well they fly.</summary>
sealed class SimulatedOpponents(SimulatedPlayers simulatedPlayers, MatchResults results)
{
    const int CandidateCount = 40;

    /// <summary>
    /// One opponent in this many is someone the player has met lately, for a rematch. All others are new, because
    /// matches against the same opponent bring fewer and fewer points.
    /// </summary>
    const int OldOpponentOdds = 8;

    /// <summary>Returns the milliseconds until the first simulated player joins, or between one and the next.</summary>
    public static long RollArrivalDelay(bool isFirst) =>
        isFirst ? Random.Shared.Next(2000, 4000) : Random.Shared.Next(500, 1500);

    static Room.Seat? Waiting(Room room) => room.Seats.Find(static seat => !seat.IsSimulated);

    /// <summary>
    /// Adds a simulated player who has about the same power as the waiting player. The same one never sits in a room
    /// twice.
    /// </summary>
    /// <param name="expectedId">Id of the only simulated player who may join, if one is expected.</param>
    public Pilot AddToRoom(Room room, string expectedId = "")
    {
        Room.Seat? waiting = Waiting(room);
        MatchCard? host = waiting == null ? null : Match.Read<MatchCard>(waiting.Values, MatchCard.Key);
        string[] recentOpponents = waiting == null ? [] : results.OpponentsOf(waiting.Id);
        SimulatedPlayer[] nearest =
        [
            .. simulatedPlayers
                .All.Where(player => room.SeatOf(player.Id) == null)
                .OrderBy(player => Math.Abs(player.Card.e - (host?.power ?? 0)))
                .Take(CandidateCount),
        ];
        bool isOldOpponent = Random.Shared.Next(OldOpponentOdds) == 0;
        SimulatedPlayer[] candidates =
        [
            .. nearest.Where(player => recentOpponents.Contains(player.Id) == isOldOpponent),
        ];
        if (candidates.Length == 0)
            candidates = nearest;
        SimulatedPlayer player = simulatedPlayers.Find(expectedId) ?? Random.Shared.GetItems(candidates, 1)[0];
        UserScore card = player.Card;
        int ship = Math.Max(1, card.fvShip);
        MatchCard matchCard = new(
            name: card.n,
            face: card.offlineAvatar,
            country: card.idCountry,
            level: card.c,
            power: card.e,
            points: card.pvpPoint,
            ship: ship,
            skin: 0,
            userLevel: card.userLv,
            wins: (int)card.winRate,
            winPoint: host?.winPoint ?? 0,
            clan: card.clanName,
            vip: card.vip,
            pilot: card.pu,
            title: card.lastSeasonTitle,
            hearts: Random.Shared.Next(ArenaRules.Hearts) + 1,
            strength: host?.strength ?? 100,
            evolve: card.listEvolve[ship - 1],
            emblem: card.clanAvatar
        );
        return new(room.AddSimulated(player.Id, matchCard), player);
    }

    /// <summary>Chooses new attacks and another flight for each match.</summary>
    public void Prepare(Pilot pilot, Room room, int ships)
    {
        pilot.Attacks = new(pilot.Rival);
        pilot.Flight = ChooseFlight(pilot, room, ships);
    }

    /// <summary>
    /// Returns a flight that is about as good as the opponent's latest matches. A new player's first opponent is easy.
    /// </summary>
    Flight ChooseFlight(Pilot pilot, Room room, int ships)
    {
        const double NormalForm = 0.5;
        Room.Seat? opponent = Waiting(room);
        if (opponent != null && room.Match?.Terms.kind == PVPType.PvP1vs1 && results.Read(opponent.Id).Count == 0)
            return Flight.FirstOpponent;
        double form = opponent == null ? NormalForm : results.FormOf(opponent.Id);
        double rank = ArenaDifficulty.RankFor(form, room.Match?.Terms.wins ?? 0);
        return Flight.PickByRank(rank, pilot.Rival.Card.c, ships);
    }
}
