using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The players in the match, their progress and their ranking.</summary>
public sealed class MatchPlayers(MatchFlow match)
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

    /// <summary>The same seats as in <see cref="Seats"/>, by the number of the player.</summary>
    readonly Dictionary<int, MatchSeat> seatsByNumber = [];
    double overtakeDeadline;

    /// <summary>
    /// The number of this player's seat. It is kept after a removal from the match, so that the player can still see
    /// how it ends.
    /// </summary>
    int ownSeatNumber;

    /// <summary>During a match in the order of the ranking, otherwise in order of arrival.</summary>
    public IReadOnlyList<MatchSeat> Seats { get; private set; } = [];

    /// <summary>The player who is ahead. Only valid during a match.</summary>
    public MatchSeat Leader => Seats[0];

    public MatchSeat? Me => seatsByNumber.GetValueOrDefault(ownSeatNumber);

    /// <summary>The other players of the own team.</summary>
    internal MatchSeat[] Teammates =>
        Me is { } me ? [.. seatsByNumber.Values.Where(seat => seat != me && GetTeam(seat) == GetTeam(me))] : [];

    internal MatchSeat[] Opponents =>
        Me is { } me ? [.. seatsByNumber.Values.Where(seat => GetTeam(seat) != GetTeam(me))] : [];

    /// <summary>Whether the player with this number has a seat.</summary>
    internal bool Contains(int number) => seatsByNumber.ContainsKey(number);

    /// <summary>
    /// Seconds left to overtake a leader whose ships are all lost; null while the leader is still playing.
    /// </summary>
    public double? TimeToOvertake =>
        match.State.Phase == MatchPhase.Flying && overtakeDeadline > 0
            ? Math.Max(0, Math.Min(overtakeDeadline, MatchRules.MaxSeconds) - match.PhaseSeconds)
            : null;

    /// <summary>
    /// Returns the points that the player can win or lose in this match. They change when players join or leave, and
    /// are fixed once the match starts.
    /// </summary>
    public PointsAtStake CalculatePointsAtStake() =>
        Me is { } me ? PointsAtStake.Calculate(match.Terms, me, Teammates, Opponents) : PointsAtStake.Nothing;

    /// <summary>
    /// Returns the number of the player's team. Until the server has formed the teams, this client divides the players
    /// in the room by the same rules.
    /// </summary>
    public int GetTeam(MatchSeat seat) => seat.Team >= 0 ? seat.Team : DeriveTeam(seat.Number);

    int DeriveTeam(int number)
    {
        int[][] teams = MatchTeams.Divide(
            match.Terms,
            [.. match.Link.Players.Select(static player => new TeamCandidate(player.Number, player.Values))]
        );
        return Array.FindIndex(teams, team => team.Contains(number));
    }

    /// <summary>Whether the player may change teams. Friends can do so while they wait.</summary>
    public bool CanChangeTeam =>
        match.Terms is { RoomCode: not "", Format.PlayersPerTeam: > 1 }
        && match.State.Phase == MatchPhase.Gathering
        && Me != null;

    public void ChangeTeam()
    {
        if (CanChangeTeam)
            match.Link.SetOwnValue(MatchTeams.TeamKey, 1 - GetTeam(Me!));
    }

    /// <summary>Shows only the player, until the server has answered.</summary>
    internal void ShowOwnSeat() =>
        Seats = [
            new(
                Number: 0,
                Id: "",
                IsMe: true,
                IsConnected: true,
                Team: 0,
                Card: match.Link.OwnCard!,
                Progress: InitialProgress with
                {
                    ShipsLeft = 0,
                },
                Exit: null,
                WantsRematch: false
            ),
        ];

    /// <summary>Updates everything from the state of the room, after players have come or gone.</summary>
    internal void UpdateSeats()
    {
        ownSeatNumber = match.Link.Room!.OwnNumber;
        bool hasStarted = match.State.Phase is MatchPhase.Flying or MatchPhase.Over;
        // Players who leave during a match keep their seat in the ranking.
        int[] outdated = [.. seatsByNumber.Keys.Where(number => !hasStarted || !WasPresentAtStart(number))];
        foreach (int number in outdated)
            seatsByNumber.Remove(number);
        foreach ((int number, MatchSeat seat) in seatsByNumber)
            seatsByNumber[number] = seat with { IsConnected = false, Exit = FindExit(number) };
        foreach (RoomPlayer player in match.Link.Players)
            ReplaceSeat(player);
        if (hasStarted)
        {
            SortByRanking();
            return;
        }
        Seats = [.. match.Link.Players.Select(player => seatsByNumber[player.Number])];
        overtakeDeadline = 0;
    }

    /// <summary>Whether the player with this number was in the match when it began.</summary>
    bool WasPresentAtStart(int number) => Array.Exists(match.State.Teams, team => team.Contains(number));

    /// <summary>
    /// Updates only one player and the ranking, after a progress report. There are several reports a second, and none
    /// of them changes anything else in the room.
    /// </summary>
    internal void UpdateProgress(RoomPlayer player)
    {
        ReplaceSeat(player);
        SortByRanking();
    }

    void SortByRanking()
    {
        RankedPlayer[] players =
        [
            .. seatsByNumber.Values.Select(static seat => new RankedPlayer(
                seat.Number,
                seat.Team,
                seat.Progress,
                seat.Exit
            )),
        ];
        MatchVerdict verdict = MatchRules.Judge(players, match.PhaseSeconds);
        overtakeDeadline = verdict.OvertakeDeadline;
        // The server sends the final ranking when the match is over.
        int[] order = match.State.Ranking.Length > 0 ? match.State.Ranking : verdict.Ranking;
        Seats = [.. order.Where(seatsByNumber.ContainsKey).Select(number => seatsByNumber[number])];
    }

    /// <summary>Replaces a player's seat by one with the values that the player has sent last.</summary>
    void ReplaceSeat(RoomPlayer player)
    {
        MatchSeat seat = CreateSeat(player);
        MatchSeat? previous = seatsByNumber.GetValueOrDefault(seat.Number);
        if (seat is { IsMe: false, WantsRematch: true } && previous is { WantsRematch: false })
            AnalyticsManager.Instance.ReportRematch(isAskedByOpponent: true);
        seatsByNumber[seat.Number] = seat;
    }

    MatchSeat CreateSeat(RoomPlayer player)
    {
        MatchProgress? progress = RoomLink.ReadValue<MatchProgress>(player.Values, MatchProgress.Key);
        return new(
            Number: player.Number,
            Id: player.PlayerId,
            IsMe: player.Number == match.Link.Room!.OwnNumber,
            IsConnected: player.IsConnected,
            Team: Array.FindIndex(match.State.Teams, team => team.Contains(player.Number)),
            Card: GetCard(player),
            Progress: progress?.MatchId == match.State.Id ? progress : InitialProgress,
            Exit: FindExit(player.Number),
            WantsRematch: HasConfirmed(player, MatchValueKeys.Rematch)
        );
    }

    /// <summary>Returns the player's card, which changes only between two matches.</summary>
    MatchCard GetCard(RoomPlayer player)
    {
        if (
            match.State.Phase == MatchPhase.Flying
            && seatsByNumber.TryGetValue(player.Number, out MatchSeat? known)
            && known.Card != UnknownCard
        )
            return known.Card;
        return RoomLink.ReadValue<MatchCard>(player.Values, MatchCard.Key) ?? UnknownCard;
    }

    /// <summary>A player's progress before the first report.</summary>
    internal MatchProgress InitialProgress =>
        new(
            SequenceNumber: 0,
            MatchId: match.State.Id,
            Wave: 1,
            SecondsInWave: 0,
            SecondsFlown: 0,
            ShipsLeft: match.Terms.Format.ShipsPerPlayer
        );

    MatchExit? FindExit(int number) => match.State.Exits.TryGetValue(number, out MatchExit exit) ? exit : null;

    /// <summary>Whether a player has confirmed something for the current match, such as being ready.</summary>
    /// <param name="key">One of <see cref="MatchValueKeys"/>.</param>
    internal bool HasConfirmed(RoomPlayer player, string key) =>
        player.Values.TryGetValue(key, out JsonElement matchId)
        && matchId.ValueKind == JsonValueKind.String
        && matchId.GetString() == match.State.Id;
}
