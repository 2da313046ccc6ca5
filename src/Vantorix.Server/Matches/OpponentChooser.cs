namespace Vantorix.Server;

/// <summary>A simulated player with a seat in a match.</summary>
sealed record SimulatedOpponent(Room.Seat Seat, SimulatedPlayer Player)
{
    const int MaxMatches = 3;

    int matchCount;

    /// <summary>The recorded flight that he replays in this match.</summary>
    public RecordedFlight? Flight { get; set; }

    /// <summary>New for each match, like the flight.</summary>
    public SimulatedAttacks Attacks { get; set; } = new(Player);

    public SimulatedEmotes Emotes { get; } = new(Player);

    public bool WantsRematch { get; private set; }

    /// <summary>When he asks for a rematch, if he wants one.</summary>
    public long RematchAnswerTime { get; private set; }

    public void DecideOnRematch(long now)
    {
        RematchAnswerTime = now + Machine.Random.Next(1000, 6000);
        matchCount++;
        // He agrees two times out of three.
        WantsRematch = matchCount < MaxMatches && Machine.Random.Next(3) > 0;
    }
}

/// <summary>Chooses simulated opponents for a waiting player, and how well they fly.</summary>
sealed class OpponentChooser(SimulatedPlayers simulatedPlayers, MatchResults results)
{
    const int CandidateCount = 40;

    /// <summary>
    /// The player has met one of eight opponents lately. All others are new to him, because matches against the same
    /// opponent bring fewer and fewer points.
    /// </summary>
    const int OpponentsPerRecentOne = 8;

    /// <summary>Returns the milliseconds until the next simulated player joins. The first one takes longer.</summary>
    public static long RollArrivalDelay(bool isFirst) =>
        isFirst ? Machine.Random.Next(2000, 4000) : Machine.Random.Next(500, 1500);

    static Room.Seat? FindRealPlayer(Room room) => room.Seats.Find(static seat => !seat.IsSimulated);

    /// <summary>
    /// Adds a simulated player who has about the same power as the waiting player. The same one never sits in a room
    /// twice.
    /// </summary>
    /// <param name="expectedId">Id of the only simulated player who may join, if one is expected.</param>
    public SimulatedOpponent AddToRoom(Room room, string expectedId = "")
    {
        Room.Seat? waitingSeat = FindRealPlayer(room);
        MatchCard? waitingCard =
            waitingSeat == null ? null : Match.ReadValue<MatchCard>(waitingSeat.Values, MatchCard.Key);
        SimulatedPlayer player =
            simulatedPlayers.Find(expectedId) ?? PickPlayer(room, waitingSeat?.PlayerId, waitingCard?.CombatPower ?? 0);
        return new(room.AddSimulatedPlayer(player.Id, CreateCard(player.Card, waitingCard)), player);
    }

    /// <param name="waitingId">Id of the real player who waits for an opponent, if there is one.</param>
    SimulatedPlayer PickPlayer(Room room, string? waitingId, int wantedPower)
    {
        string[] recentIds = waitingId == null ? [] : results.GetRecentOpponents(waitingId);
        SimulatedPlayer[] nearestPlayers =
        [
            .. simulatedPlayers
                .All.Where(player => room.FindSeat(player.Id) == null)
                .OrderBy(player => Math.Abs(player.Card.CombatPower - wantedPower))
                .Take(CandidateCount),
        ];
        bool picksRecentOne = Machine.Random.Next(OpponentsPerRecentOne) == 0;
        SimulatedPlayer[] candidates =
        [
            .. nearestPlayers.Where(player => recentIds.Contains(player.Id) == picksRecentOne),
        ];
        if (candidates.Length == 0)
            candidates = nearestPlayers;
        return Machine.Random.GetItems(candidates, 1)[0];
    }

    /// <summary>
    /// Returns the card that other players see. What a simulated player does not have is copied from the waiting one,
    /// so that both look equally strong.
    /// </summary>
    static MatchCard CreateCard(PlayerCard card, MatchCard? waitingCard)
    {
        int ship = Math.Max(1, card.FavouriteShip);
        return new(
            Name: card.Name,
            Avatar: card.Avatar,
            CountryCode: card.CountryCode,
            CampaignLevel: card.CampaignLevel,
            CombatPower: card.CombatPower,
            MatchPoints: card.MatchPoints,
            Ship: ship,
            Skin: 0,
            PlayerLevel: card.PlayerLevel,
            WinPercent: (int)card.WinPercent,
            RecentWinPoints: waitingCard?.RecentWinPoints ?? 0,
            ClanName: card.ClanName,
            VipLevel: card.VipLevel,
            Captain: card.Captain,
            LastSeasonTitle: card.LastSeasonTitle,
            ArenaHearts: Machine.Random.Next(ArenaRules.HeartCount) + 1,
            StrengthPercent: waitingCard?.StrengthPercent ?? 100,
            EvolveLevel: card.EvolveLevels[ship - 1],
            ClanEmblem: card.ClanEmblem
        );
    }

    /// <summary>Chooses new attacks and another flight for each match.</summary>
    /// <param name="shipsPerPlayer">Number of ships that each player can lose in this match.</param>
    public void Prepare(SimulatedOpponent simulated, Room room, int shipsPerPlayer)
    {
        simulated.Attacks = new(simulated.Player);
        simulated.Flight = ChooseFlight(simulated, room, shipsPerPlayer);
    }

    /// <summary>
    /// Returns a flight that is about as good as the real player's latest matches. A new player's first opponent is
    /// easy.
    /// </summary>
    RecordedFlight ChooseFlight(SimulatedOpponent simulated, Room room, int shipsPerPlayer)
    {
        const double NormalForm = 0.5;
        Room.Seat? realPlayer = FindRealPlayer(room);
        bool isFirstMatch =
            realPlayer != null
            && room.Match?.Terms.Kind == MatchKind.PvP1vs1
            && results.GetHistory(realPlayer.PlayerId).Count == 0;
        if (isFirstMatch)
            return RecordedFlight.FirstOpponent;
        double form = realPlayer == null ? NormalForm : results.GetRecentForm(realPlayer.PlayerId);
        double quality = ArenaDifficulty.GetOpponentQuality(form, room.Match?.Terms.ArenaWins ?? 0);
        return RecordedFlight.PickByQuality(quality, simulated.Player.Card.CampaignLevel, shipsPerPlayer);
    }
}
