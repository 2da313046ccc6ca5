namespace Vantorix.Server;

/// <summary>A simulated player with a seat in a match.</summary>
sealed record Pilot(Room.Seat Seat, SimulatedPlayer Rival)
{
    const int MostMatches = 3;

    int matchCount;

    /// <summary>The recorded flight that he replays in this match.</summary>
    public Flight? Flight { get; set; }

    /// <summary>New for each match, like the flight.</summary>
    public PilotAttacks Attacks { get; set; } = new(Rival);

    public PilotTalk Talk { get; } = new(Rival);

    /// <summary>When he asks for a rematch, if he wants one.</summary>
    public long AnswersAt { get; private set; }
    public bool WantsRematch { get; private set; }

    public void DecideOnRematch(long now) =>
        (AnswersAt, WantsRematch) = (
            now + Random.Shared.Next(1000, 6000),
            ++matchCount < MostMatches && Random.Shared.Next(3) > 0
        );
}

/// <summary>Chooses simulated opponents for a waiting player, and how well they fly.</summary>
sealed class SimulatedOpponents(SimulatedPlayers rivals, MatchResults book)
{
    const int Nearest = 40;

    /// <summary>
    /// One opponent in this many is someone the player has met lately, for a rematch. All others are new, because
    /// matches against the same opponent bring fewer and fewer points.
    /// </summary>
    const int OldOpponentOdds = 8;

    /// <summary>Returns the milliseconds until the first simulated player joins, or between one and the next.</summary>
    public static long NextArrival(bool isFirst) =>
        isFirst ? Random.Shared.Next(2000, 4000) : Random.Shared.Next(500, 1500);

    static Room.Seat? Waiting(Room room) => room.Seats.Find(static seat => !seat.IsSimulated);

    /// <summary>
    /// Adds a simulated player who has about the same power as the waiting player. The same one never sits in a room
    /// twice.
    /// </summary>
    /// <param name="wanted">Id of the only simulated player who may join, if one is expected.</param>
    public Pilot AddToRoom(Room room, string wanted = "")
    {
        MatchCard? host = Waiting(room) is { } waiting ? Match.Read<MatchCard>(waiting.Values, MatchCard.Key) : null;
        string[] met = Waiting(room) is { } known ? book.OpponentsOf(known.Id) : [];
        SimulatedPlayer[] near =
        [
            .. rivals
                .All.Where(rival => room.SeatOf(rival.Id) == null)
                .OrderBy(rival => Math.Abs(rival.Card.e - (host?.power ?? 0)))
                .Take(Nearest),
        ];
        bool isOldRival = Random.Shared.Next(OldOpponentOdds) == 0;
        SimulatedPlayer[] due = [.. near.Where(rival => met.Contains(rival.Id) == isOldRival)];
        SimulatedPlayer rival = rivals.Find(wanted) ?? Random.Shared.GetItems(due.Length > 0 ? due : near, 1)[0];
        UserScore card = rival.Card;
        int ship = Math.Max(1, card.fvShip);
        return new(
            room.AddSimulated(
                rival.Id,
                new(
                    card.n,
                    card.offlineAvatar,
                    card.idCountry,
                    card.c,
                    card.e,
                    card.pvpPoint,
                    ship,
                    0,
                    card.userLv,
                    (int)card.winRate,
                    host?.winPoint ?? 0,
                    card.clanName,
                    card.vip,
                    card.pu,
                    card.lastSeasonTitle,
                    Random.Shared.Next(ArenaRules.Hearts) + 1,
                    strength: host?.strength ?? 100,
                    evolve: card.listEvolve[ship - 1],
                    emblem: card.clanAvatar
                )
            ),
            rival
        );
    }

    /// <summary>Chooses another flight for each match, about as good as his opponent's latest matches.</summary>
    public void Prepare(Pilot pilot, Room room, int ships)
    {
        if (
            room.Match?.Terms.kind == PVPType.PvP1vs1
            && Waiting(room) is { } newcomer
            && book.Read(newcomer.Id).Count == 0
        )
        {
            pilot.Attacks = new(pilot.Rival);
            pilot.Flight = Flight.FirstOpponent;
        }
        else
            Choose(pilot, room, ships);
    }

    void Choose(Pilot pilot, Room room, int ships) =>
        (pilot.Attacks, pilot.Flight) = (
            new(pilot.Rival),
            Flight.PickByRank(
                ArenaDifficulty.RankFor(
                    Waiting(room) is { } waiting ? book.FormOf(waiting.Id) : 0.5,
                    room.Match?.Terms.wins ?? 0
                ),
                pilot.Rival.Card.c,
                ships
            )
        );
}
