using System.Text.Json;

namespace Vantorix.Game;

/// <summary>A player who has a seat in the match, or had one when it began.</summary>
/// <param name="Number">The player's number in the room.</param>
/// <param name="Team">
/// Number of the player's team, from 0; negative until the server has formed the teams. Without teams, every player is
/// a team of one.
/// </param>
/// <param name="Exit">Why the player is out before all ships are lost; null otherwise.</param>
public sealed record MatchSeat(
    int Number,
    string Id,
    bool IsMe,
    bool IsConnected,
    int Team,
    MatchCard Card,
    MatchProgress Progress,
    MatchExit? Exit,
    bool WantsRematch
)
{
    /// <summary>
    /// The ship as its own player sees it. Before the first report from the battle, it is the one on the player's card.
    /// </summary>
    public Sprite ShipSprite
    {
        get
        {
            if (Progress.Ship == 0)
                return PictureOf(Card.Ship, Costumes.PaletteOf(Card.Costume, Card.Skin));
            return PictureOf(
                Progress.Ship,
                Progress.IsGoldenGaugeFull ? "golden" : Costumes.PaletteOf(Progress.Costume, Progress.Skin)
            );
        }
    }

    static Sprite PictureOf(int ship, string? palette) =>
        Sprite.Load(ShipLooks.SpriteOf(Math.Clamp(ship, 1, GameNumbers.ShipCount)), palette);
}

/// <summary>The players in the match, their progress and their ranking.</summary>
public sealed partial class MatchFlow
{
    /// <summary>Stands for the card of a player who has not sent one yet.</summary>
    static readonly MatchCard UnknownCard = new(
        Name: "",
        Avatar: 1,
        CountryCode: "",
        CampaignLevel: 1,
        CombatPower: 0,
        MatchPoints: 0,
        Ship: 1,
        Skin: 0
    );

    readonly Dictionary<int, MatchSeat> seats = [];

    /// <summary>During a match in the order of the ranking, otherwise in order of arrival.</summary>
    public IReadOnlyList<MatchSeat> Seats { get; private set; } = [];

    /// <summary>
    /// Seconds left to overtake a leader whose ships are all lost; null while the leader is still playing.
    /// </summary>
    public double? TimeToOvertake =>
        State.Phase == MatchPhase.Flying && overtakeDeadline > 0
            ? Math.Max(0, Math.Min(overtakeDeadline, MatchRules.MaxSeconds) - PhaseSeconds)
            : null;

    double overtakeDeadline;

    /// <summary>The only seat known until the server has answered.</summary>
    MatchSeat OwnSeat =>
        new(
            Number: 0,
            Id: "",
            IsMe: true,
            IsConnected: true,
            Team: 0,
            Card: link.OwnCard!,
            Progress: InitialProgress with
            {
                ShipsLeft = 0,
            },
            Exit: null,
            WantsRematch: false
        );

    /// <summary>A player's progress before the first report.</summary>
    MatchProgress InitialProgress =>
        new(
            SequenceNumber: 0,
            MatchId: State.Id,
            Wave: 1,
            SecondsInWave: 0,
            SecondsFlown: 0,
            ShipsLeft: Terms.Format.ShipsPerPlayer
        );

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
            MatchSeat[] teammates = [.. seats.Values.Where(seat => seat != me && TeamOf(seat) == TeamOf(me))];
            return MatchWorth.Of(Terms, me, teammates, Opponents);
        }
    }

    /// <summary>
    /// Returns the number of the player's team. Until the server has formed the teams, this client divides the players
    /// in the room by the same rules.
    /// </summary>
    public int TeamOf(MatchSeat seat) => seat.Team >= 0 ? seat.Team : DeriveTeamOf(seat.Number);

    int DeriveTeamOf(int number)
    {
        int[][] teams = MatchTeams.Divide(
            Terms,
            [
                .. link.Players.Select(static player =>
                    (player.Number, (IReadOnlyDictionary<string, JsonElement>)player.Values)
                ),
            ]
        );
        return Array.FindIndex(teams, team => team.Contains(number));
    }

    /// <summary>Whether the player may change teams. Friends can do so while they wait.</summary>
    public bool CanChangeTeam =>
        Terms is { RoomCode: not "", Format.PlayersPerTeam: > 1 } && State.Phase == MatchPhase.Gathering && Me != null;

    public void ChangeTeam()
    {
        if (CanChangeTeam)
            link.ChangeSelf(MatchTeams.Key, 1 - TeamOf(Me!));
    }

    MatchSeat? Teammate =>
        Me is { } me ? seats.Values.FirstOrDefault(seat => seat != me && TeamOf(seat) == TeamOf(me)) : null;

    MatchSeat[] Opponents => Me is { } me ? [.. seats.Values.Where(seat => TeamOf(seat) != TeamOf(me))] : [];

    /// <summary>
    /// The number of this player's seat. It is kept after a removal from the match, so that the player can still see
    /// how it ends.
    /// </summary>
    int ownSeatNumber;

    public MatchSeat? Me => seats.GetValueOrDefault(ownSeatNumber);

    void UpdateSeats()
    {
        ownSeatNumber = link.Room!.OwnNumber;
        bool hasStarted = State.Phase is MatchPhase.Flying or MatchPhase.Over;
        // Players who leave during a match keep their seat in the ranking.
        int[] outdated = [.. seats.Keys.Where(number => !hasStarted || !WasPresentAtStart(number))];
        foreach (int number in outdated)
            seats.Remove(number);
        foreach ((int number, MatchSeat seat) in seats)
            seats[number] = seat with { IsConnected = false, Exit = ExitOf(number) };
        foreach (RoomPlayer player in link.Players)
            UpdateSeat(player);
        if (!hasStarted)
        {
            Seats = [.. link.Players.Select(player => seats[player.Number])];
            overtakeDeadline = 0;
            return;
        }
        UpdateRanking();
    }

    /// <summary>Whether the player with this number was in the match when it began.</summary>
    bool WasPresentAtStart(int number) => Array.Exists(State.Teams, team => team.Contains(number));

    /// <summary>
    /// Updates a player's seat after a progress report, and the ranking. There are several reports a second, and none
    /// of them changes anything else in the room.
    /// </summary>
    void UpdateProgress(RoomPlayer player)
    {
        UpdateSeat(player);
        UpdateRanking();
        Changed.Raise();
    }

    void UpdateSeat(RoomPlayer player)
    {
        MatchSeat seat = CreateSeat(player);
        MatchSeat? previous = seats.GetValueOrDefault(seat.Number);
        if (seat is { IsMe: false, WantsRematch: true } && previous is { WantsRematch: false })
            AnalyticsManager.Instance.ReportRematch(isAskedByOpponent: true);
        seats[seat.Number] = seat;
    }

    void UpdateRanking()
    {
        MatchVerdict verdict = MatchRules.Judge(
            [.. seats.Values.Select(static seat => new MatchRacer(seat.Number, seat.Team, seat.Progress, seat.Exit))],
            PhaseSeconds
        );
        overtakeDeadline = verdict.OvertakeDeadline;
        // The server sends the final ranking when the match is over.
        int[] order = State.Ranking.Length > 0 ? State.Ranking : verdict.Ranking;
        Seats = [.. order.Where(seats.ContainsKey).Select(number => seats[number])];
    }

    MatchExit? ExitOf(int number) => State.Exits.TryGetValue(number, out MatchExit exit) ? exit : null;

    MatchSeat CreateSeat(RoomPlayer player)
    {
        MatchProgress? run = ReadValue<MatchProgress>(player.Values, MatchProgress.Key);
        return new(
            Number: player.Number,
            Id: player.PlayerId,
            IsMe: player.Number == link.Room!.OwnNumber,
            IsConnected: player.IsConnected,
            Team: Array.FindIndex(State.Teams, team => team.Contains(player.Number)),
            Card: CardOf(player),
            Progress: run?.MatchId == State.Id ? run : InitialProgress,
            Exit: ExitOf(player.Number),
            WantsRematch: HasConfirmed(player, MatchValueKeys.Rematch)
        );
    }

    /// <summary>Returns the player's card, which changes only between two matches.</summary>
    MatchCard CardOf(RoomPlayer player)
    {
        if (
            State.Phase == MatchPhase.Flying
            && seats.TryGetValue(player.Number, out MatchSeat? known)
            && known.Card != UnknownCard
        )
            return known.Card;
        return ReadValue<MatchCard>(player.Values, MatchCard.Key) ?? UnknownCard;
    }

    /// <summary>Whether a player has confirmed something for the current match, such as being ready.</summary>
    /// <param name="key">One of <see cref="MatchValueKeys"/>.</param>
    bool HasConfirmed(RoomPlayer player, string key) =>
        player.Values.TryGetValue(key, out JsonElement matchId)
        && matchId.ValueKind == JsonValueKind.String
        && matchId.GetString() == State.Id;
}
