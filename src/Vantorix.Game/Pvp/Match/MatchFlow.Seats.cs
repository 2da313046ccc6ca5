using System.Text.Json;

namespace Vantorix.Game;

/// <summary>One who has a seat in the match, or had one when it began.</summary>
/// <param name="Side">Who flies together has the same.</param>
/// <param name="Exit">Why he is out before his ships are lost; none while he is in.</param>
public sealed record MatchSeat(int Number, string Id, bool IsMe, bool IsHere, int Side, MatchCard Card, MatchRun Run, MatchExit? Exit, bool WantsAgain)
{
    /// <summary>As it looks to him who flies it. Before his first word of the flight it is the one on his card.</summary>
    public Sprite Ship => Run.ship == 0 ? PictureOf(Card.ship, Costumes.PaletteOf(Card.costume, Card.skin)) : PictureOf(Run.ship, Run.isGolden ? "golden" : Costumes.PaletteOf(Run.costume, Run.skin));

    static Sprite PictureOf(int ship, string? palette) => Sprite.Load(ShipLooks.SpriteOf(Math.Clamp(ship, 1, GameNumbers.MAX_SHIP)), palette);
}

/// <summary>Who is in the match, how far everybody is and who leads.</summary>
public sealed partial class MatchFlow
{
    static readonly MatchCard Nobody = new("", 1, "", 1, 0, 0, 1, 0);

    readonly Dictionary<int, MatchSeat> seats = [];

    /// <summary>In a flight the best first, otherwise as they came.</summary>
    public IReadOnlyList<MatchSeat> Seats { get; private set; } = [];

    /// <summary>Seconds in which a fallen leader can still be overtaken; none while he flies.</summary>
    public double? TimeToOvertake => State.phase == MatchPhase.Flying && until > 0 ? Math.Max(0, Math.Min(until, MatchRules.Length) - Passed) : null;

    double until;

    /// <summary>Before the room has answered.</summary>
    MatchSeat Alone => new(0, "", true, true, 0, link.Card!, new(0, "", 1, 0, 0, 0), null, false);

    /// <summary>What this match is about. It changes with whoever comes and goes, and holds from the moment that all take off.</summary>
    public MatchWorth Worth
    {
        get
        {
            if (Me is not { } me)
                return MatchWorth.Nothing;
            return MatchWorth.Of(Terms, me, [.. seats.Values.Where(seat => seat != me && SideOf(seat) == SideOf(me))], Rivals);
        }
    }

    /// <summary>Who flies together has the same. Before the sides are drawn they stand as they came.</summary>
    public int SideOf(MatchSeat seat) => seat.Side >= 0 ? seat.Side
        : Array.FindIndex(MatchSides.Of(Terms, [.. link.Players.Select(static player => (player.number, (IReadOnlyDictionary<string, JsonElement>)player.values))]), side => side.Contains(seat.Number));

    /// <summary>Friends agree on who flies with whom while they wait.</summary>
    public bool MayChangeSide => Terms is { code: not "", Form.Team: > 1 } && State.phase == MatchPhase.Gathering && Me != null;

    public void ChangeSide()
    {
        if (MayChangeSide)
            link.ChangeSelf(MatchSides.Key, 1 - SideOf(Me!));
    }

    MatchSeat? Mate => Me is { } me ? seats.Values.FirstOrDefault(seat => seat != me && SideOf(seat) == SideOf(me)) : null;

    MatchSeat[] Rivals => Me is { } me ? [.. seats.Values.Where(seat => SideOf(seat) != SideOf(me))] : [];

    /// <summary>The number of the own seat. Who has been sent out still sees how it went.</summary>
    int own;

    public MatchSeat? Me => seats.GetValueOrDefault(own);

    void SeeSeats()
    {
        own = link.Room!.you;
        bool isFlight = State.phase is MatchPhase.Flying or MatchPhase.Over;
        // Who has left a flight keeps his line.
        foreach (int number in seats.Keys.Where(number => !isFlight || Array.TrueForAll(State.sides, side => !side.Contains(number))).ToArray())
            seats.Remove(number);
        foreach ((int number, MatchSeat seat) in seats)
            seats[number] = seat with { IsHere = false, Exit = ExitOf(number) };
        foreach (RoomPlayer player in link.Players)
            See(player);
        if (!isFlight)
        {
            (Seats, until) = ([.. link.Players.Select(player => seats[player.number])], 0);
            return;
        }
        Rank();
    }

    /// <summary>In a flight somebody tells his run many times a second. Nothing else in the room has changed then.</summary>
    void SeeRun(RoomPlayer player)
    {
        See(player);
        Rank();
        Changed.Raise();
    }

    void See(RoomPlayer player)
    {
        MatchSeat seat = Seen(player);
        if (seat is { IsMe: false, WantsAgain: true } && seats.GetValueOrDefault(seat.Number) is { WantsAgain: false })
            AnalyticsManager.Instance.RegisterReplayInGame(2);
        seats[seat.Number] = seat;
    }

    void Rank()
    {
        MatchVerdict verdict = MatchRules.Judge([.. seats.Values.Select(static seat => new MatchRacer(seat.Number, seat.Side, seat.Run, seat.Exit))], Passed);
        until = verdict.Until;
        Seats = [.. (State.order.Length > 0 ? State.order : verdict.Order).Where(seats.ContainsKey).Select(number => seats[number])];
    }

    MatchExit? ExitOf(int number) => State.exits.TryGetValue(number, out MatchExit exit) ? exit : null;

    MatchSeat Seen(RoomPlayer player)
    {
        MatchRun? run = Read<MatchRun>(player.values, MatchRun.Key);
        return new(player.number, player.id, player.number == link.Room!.you, player.isHere, Array.FindIndex(State.sides, side => side.Contains(player.number)),
            CardOf(player), run?.match == State.id ? run : new(0, State.id, 1, 0, 0, Terms.Form.Lives), ExitOf(player.number), Says(player, MatchWords.Again));
    }

    /// <summary>It changes between two flights only.</summary>
    MatchCard CardOf(RoomPlayer player) => State.phase == MatchPhase.Flying && seats.TryGetValue(player.number, out MatchSeat? known) && known.Card != Nobody ? known.Card
        : Read<MatchCard>(player.values, MatchCard.Key) ?? Nobody;

    bool Says(RoomPlayer player, string word) => player.values.TryGetValue(word, out JsonElement match) && match.ValueKind == JsonValueKind.String && match.GetString() == State.id;
}
