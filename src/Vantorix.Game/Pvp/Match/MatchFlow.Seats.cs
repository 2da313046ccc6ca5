using System.Text.Json;

namespace Vantorix.Game;

/// <summary>A player who has a seat in the match, or had one when it began.</summary>
/// <param name="Side">The same for players of one team.</param>
/// <param name="Exit">Why the player is out before all ships are lost; null otherwise.</param>
public sealed record MatchSeat(
    int Number,
    string Id,
    bool IsMe,
    bool IsHere,
    int Side,
    MatchCard Card,
    MatchRun Run,
    MatchExit? Exit,
    bool WantsAgain
)
{
    /// <summary>
    /// The ship as its own player sees it. Before the first report from the battle, it is the one on the player's card.
    /// </summary>
    public Sprite Ship
    {
        get
        {
            if (Run.ship == 0)
                return PictureOf(Card.ship, Costumes.PaletteOf(Card.costume, Card.skin));
            return PictureOf(Run.ship, Run.isGolden ? "golden" : Costumes.PaletteOf(Run.costume, Run.skin));
        }
    }

    static Sprite PictureOf(int ship, string? palette) =>
        Sprite.Load(ShipLooks.SpriteOf(Math.Clamp(ship, 1, GameNumbers.MAX_SHIP)), palette);
}

/// <summary>The players in the match, their progress and their ranking.</summary>
public sealed partial class MatchFlow
{
    static readonly MatchCard Nobody = new("", 1, "", 1, 0, 0, 1, 0);

    readonly Dictionary<int, MatchSeat> seats = [];

    /// <summary>During a match in the order of the ranking, otherwise in order of arrival.</summary>
    public IReadOnlyList<MatchSeat> Seats { get; private set; } = [];

    /// <summary>
    /// Seconds left to overtake a leader whose ships are all lost; null while the leader is still playing.
    /// </summary>
    public double? TimeToOvertake =>
        State.phase == MatchPhase.Flying && overtakeDeadline > 0
            ? Math.Max(0, Math.Min(overtakeDeadline, MatchRules.Length) - PhaseSeconds)
            : null;

    double overtakeDeadline;

    /// <summary>The only seat known until the server has answered.</summary>
    MatchSeat OwnSeat => new(0, "", true, true, 0, link.Card!, new(0, "", 1, 0, 0, 0), null, false);

    /// <summary>
    /// What the player can win or lose in this match. It changes when players join or leave, and is fixed once the
    /// match starts.
    /// </summary>
    public MatchWorth Worth
    {
        get
        {
            if (Me is not { } me)
                return MatchWorth.Nothing;
            MatchSeat[] mates = [.. seats.Values.Where(seat => seat != me && SideOf(seat) == SideOf(me))];
            return MatchWorth.Of(Terms, me, mates, Rivals);
        }
    }

    /// <summary>
    /// Returns the side of a player; it is the same for the whole team. Until the server has set the sides, they are
    /// derived from the players in the room.
    /// </summary>
    public int SideOf(MatchSeat seat) => seat.Side >= 0 ? seat.Side : DeriveSideOf(seat.Number);

    int DeriveSideOf(int number)
    {
        int[][] sides = MatchSides.Of(
            Terms,
            [
                .. link.Players.Select(static player =>
                    (player.number, (IReadOnlyDictionary<string, JsonElement>)player.values)
                ),
            ]
        );
        return Array.FindIndex(sides, side => side.Contains(number));
    }

    /// <summary>Whether the player may change teams. Friends can do so while they wait.</summary>
    public bool MayChangeSide =>
        Terms is { code: not "", Form.Team: > 1 } && State.phase == MatchPhase.Gathering && Me != null;

    public void ChangeSide()
    {
        if (MayChangeSide)
            link.ChangeSelf(MatchSides.Key, 1 - SideOf(Me!));
    }

    MatchSeat? Teammate =>
        Me is { } me ? seats.Values.FirstOrDefault(seat => seat != me && SideOf(seat) == SideOf(me)) : null;

    MatchSeat[] Rivals => Me is { } me ? [.. seats.Values.Where(seat => SideOf(seat) != SideOf(me))] : [];

    /// <summary>
    /// The number of this player's seat. It is kept after a removal from the match, so that the player can still see
    /// how it ends.
    /// </summary>
    int own;

    public MatchSeat? Me => seats.GetValueOrDefault(own);

    void UpdateSeats()
    {
        own = link.Room!.you;
        bool isFlight = State.phase is MatchPhase.Flying or MatchPhase.Over;
        // Players who leave during a match keep their entry.
        int[] outdated = [.. seats.Keys.Where(number => !isFlight || !TakesPart(number))];
        foreach (int number in outdated)
            seats.Remove(number);
        foreach ((int number, MatchSeat seat) in seats)
            seats[number] = seat with { IsHere = false, Exit = ExitOf(number) };
        foreach (RoomPlayer player in link.Players)
            UpdateSeat(player);
        if (!isFlight)
        {
            Seats = [.. link.Players.Select(player => seats[player.number])];
            overtakeDeadline = 0;
            return;
        }
        Rank();
    }

    /// <summary>Whether the player with this number was in the match when it began.</summary>
    bool TakesPart(int number) => Array.Exists(State.sides, side => side.Contains(number));

    /// <summary>
    /// Players report their progress many times a second. Nothing else in the room has changed then, so only the
    /// ranking is updated.
    /// </summary>
    void UpdateProgress(RoomPlayer player)
    {
        UpdateSeat(player);
        Rank();
        Changed.Raise();
    }

    void UpdateSeat(RoomPlayer player)
    {
        MatchSeat seat = ReadSeat(player);
        if (seat is { IsMe: false, WantsAgain: true } && seats.GetValueOrDefault(seat.Number) is { WantsAgain: false })
            AnalyticsManager.Instance.RegisterReplayInGame(2);
        seats[seat.Number] = seat;
    }

    void Rank()
    {
        MatchVerdict verdict = MatchRules.Judge(
            [.. seats.Values.Select(static seat => new MatchRacer(seat.Number, seat.Side, seat.Run, seat.Exit))],
            PhaseSeconds
        );
        overtakeDeadline = verdict.Until;
        // The server sends the order when the match is over.
        int[] order = State.order.Length > 0 ? State.order : verdict.Order;
        Seats = [.. order.Where(seats.ContainsKey).Select(number => seats[number])];
    }

    MatchExit? ExitOf(int number) => State.exits.TryGetValue(number, out MatchExit exit) ? exit : null;

    MatchSeat ReadSeat(RoomPlayer player)
    {
        MatchRun? run = Read<MatchRun>(player.values, MatchRun.Key);
        return new(
            player.number,
            player.id,
            player.number == link.Room!.you,
            player.isHere,
            Array.FindIndex(State.sides, side => side.Contains(player.number)),
            CardOf(player),
            run?.match == State.id ? run : new(0, State.id, 1, 0, 0, Terms.Form.Lives),
            ExitOf(player.number),
            HasConfirmed(player, MatchWords.Again)
        );
    }

    /// <summary>Returns the player's card, which changes only between two matches.</summary>
    MatchCard CardOf(RoomPlayer player)
    {
        if (
            State.phase == MatchPhase.Flying
            && seats.TryGetValue(player.number, out MatchSeat? known)
            && known.Card != Nobody
        )
            return known.Card;
        return Read<MatchCard>(player.values, MatchCard.Key) ?? Nobody;
    }

    bool HasConfirmed(RoomPlayer player, string word) =>
        player.values.TryGetValue(word, out JsonElement match)
        && match.ValueKind == JsonValueKind.String
        && match.GetString() == State.id;
}
