namespace Vantorix.Game;

/// <summary>The waiting room of a match, shown until all seats are taken. Leaving it costs nothing.</summary>
public sealed class MatchRoomScreen : Component, IBackStep
{
    static readonly Vector2 CardSizeForTwo = new(336, 520);
    static readonly Vector2 CardSizeForFour = new(336, 372);

    /// <summary>How much higher the sign between two single players is than that between two teams.</summary>
    const float VersusOffset = 0.1f;

    /// <summary>Seconds before the start at which the drawn ships are revealed.</summary>
    const double RevealSeconds = 2.2;

    public GridLayout CardGrid = null!;
    public MatchCardView[] Cards = [];
    public StakeCoins StakeCoins = null!;
    public GameObject VersusSign = null!;
    public GameObject LeaveButton = null!;
    public GameObject ChangeTeamButton = null!;

    /// <summary>Visible if a purchased boost doubles the points of a win.</summary>
    public GameObject WinBoostBadge = null!;

    /// <summary>Visible if a purchased boost protects the player's points in a defeat.</summary>
    public GameObject DefeatBoostBadge = null!;
    public Text StatusText = null!;
    public Text CountdownText = null!;
    public Text WinPointsText = null!;
    public Text DefeatPointsText = null!;
    public Text KindText = null!;
    public Text OpponentScoreText = null!;

    MatchFlow match = null!;
    Vector2 versusPosition;
    bool wasFull;

    protected override void Start()
    {
        if (MatchFlow.Current is not { } current)
        {
            LoadingOverlay.LoadScene(MatchHub.Scene);
            return;
        }
        match = current;
        if (match.Terms.Kind != MatchKind.Arena)
            SoundManager.Instance.PlayMenuMusic();
        else if (Audio.MusicName != Sounds.ArenaMusic)
            SoundManager.Instance.PlayMusic(Sounds.ArenaMusic, true);
        match.Changed.Add(Show);
        versusPosition = VersusSign.Transform.LocalPosition;
        Show();
    }

    protected override void OnDestroy()
    {
        if (match.Exists())
            match.Changed.Remove(Show);
    }

    /// <summary>
    /// Returns the seats in the order of the grid, which has two columns, row by row. The player comes first. With
    /// teams, the own team takes the places 0 and 2, and the opponents 1 and 3, so that each has its own column.
    /// Without teams, the opponents take all places from 1 on.
    /// </summary>
    MatchSeat?[] ArrangeSeats()
    {
        const int Columns = 2;
        MatchFormat format = match.Terms.Format;
        MatchSeat?[] places = new MatchSeat?[format.PlayerCount];
        MatchSeat? me = match.Players.Seats.FirstOrDefault(static seat => seat.IsMe);
        int ownTeam = me != null ? match.Players.GetTeam(me) : 0;
        bool hasTeams = format.PlayersPerTeam > 1;
        int opponentStep = hasTeams ? Columns : 1;
        int nextTeamPlace = 0;
        int nextOpponentPlace = 1;
        foreach (MatchSeat seat in match.Players.Seats.OrderByDescending(static seat => seat.IsMe))
        {
            bool isOnOwnTeam = match.Players.GetTeam(seat) == ownTeam;
            int place = isOnOwnTeam ? nextTeamPlace : nextOpponentPlace;
            if (place < places.Length)
                places[place] = seat;
            if (isOnOwnTeam)
                nextTeamPlace += Columns;
            else
                nextOpponentPlace += opponentStep;
        }
        return places;
    }

    void Show()
    {
        ShowCards();
        bool isFull = match.Players.Seats.Count == match.Terms.Format.PlayerCount;
        if (isFull && !wasFull)
            CelebrateFullRoom();
        wasFull = isFull;
        KindText.Value = SpecialMatchRules.GetName(match.Terms);
        StatusText.Value = GetStatus(isFull);
        PointsAtStake points = isFull ? match.Players.CalculatePointsAtStake() : PointsAtStake.Nothing;
        ShowPoints(points.ChangesPoints ? points : PointsAtStake.Nothing);
        ShowOpponentScore(points.OpponentIds);
        ChangeTeamButton.SetActive(match.Players.CanChangeTeam);
        LeaveButton.SetActive(
            match.State.Phase is MatchPhase.Gathering or MatchPhase.CountingDown || match.Outcome != null
        );
    }

    /// <summary>Plays a sound, and lets the stakes of all players fly together.</summary>
    void CelebrateFullRoom()
    {
        SoundManager.Instance.PlayInterfaceSound("match-full", isOneShot: true);
        StakeCoins.FlyToPrize(
            StakeWinnings.GetTermsForPlayer(match.Terms),
            Cards.Where(static card => card.GameObject.IsActiveSelf).Select(static card => card.Transform)
        );
    }

    string GetStatus(bool isFull)
    {
        if (isFull)
            return Localize("match_all_here");
        // A room with a code shows its own instructions next to the code.
        bool hasCode = RoomCodes.Normalise(match.Terms.RoomCode) != null;
        return hasCode ? "" : Localize("match_waiting_for_opponent");
    }

    /// <summary>Shows the player's earlier wins and defeats against a single opponent.</summary>
    void ShowOpponentScore(IReadOnlyList<string> opponentIds)
    {
        (int wins, int losses) = opponentIds.Count == 1 ? MatchOpponents.GetScore(opponentIds[0]) : (0, 0);
        OpponentScoreText.Value = wins + losses > 0 ? $"{wins} : {losses}" : "";
    }

    /// <summary>
    /// Arranges the cards and shows the players on them. A player who joins by code learns the kind of match only in
    /// the room, so the arrangement may change.
    /// </summary>
    void ShowCards()
    {
        MatchFormat format = match.Terms.Format;
        bool hasTeams = format.PlayersPerTeam > 1;
        CardGrid.CellSize = format.PlayerCount > 2 ? CardSizeForFour : CardSizeForTwo;
        VersusSign.SetActive(format.PlayerCount == 2 || hasTeams);
        VersusSign.Transform.LocalPosition = versusPosition + new Vector2(0, hasTeams ? 0 : VersusOffset);
        MatchSeat?[] places = ArrangeSeats();
        for (int i = 0; i < Cards.Length; i++)
        {
            Cards[i].GameObject.SetActive(i < format.PlayerCount);
            bool isLeftColumn = i % 2 == 0;
            if (i < format.PlayerCount)
                Cards[i].Show(places[i], isFriend: hasTeams && isLeftColumn);
        }
    }

    /// <summary>
    /// Shows the points for a win and a defeat. The bonus for combat power and win streak follows in brackets.
    /// </summary>
    void ShowPoints(PointsAtStake points)
    {
        bool isProtected = !points.HasRoomCode && MatchBoosts.HasLossProtection;
        string bonus = points.IncludedWinBonus > 0 ? $" (+{FormatNumber(points.IncludedWinBonus)})" : "";
        int winWithoutBonus = Math.Max(0, points.PointsForWin - points.IncludedWinBonus);
        WinPointsText.Value =
            points.PointsForWin > 0 ? Localize("match_worth_win", FormatNumber(winWithoutBonus)) + bonus : "";
        int loss = Math.Min(points.PointsForDefeat, ProtectedData.Get(SaveKeys.PvpPoints));
        DefeatPointsText.Value = loss > 0 || isProtected ? Localize("match_worth_lose", FormatNumber(loss)) : "";
        WinBoostBadge.SetActive(points.PointsForWin > 0 && MatchBoosts.HasDoubleWinPoints);
        DefeatBoostBadge.SetActive(isProtected);
    }

    /// <summary>Shows the countdown, with a sound for each number.</summary>
    protected override void Update()
    {
        if (match.Exists() && match.Terms.HasRandomShips)
            UpdateShipFlicker();
        bool isCounting = match.Exists() && match.State.Phase == MatchPhase.CountingDown && match.SecondsLeft > 0;
        string secondsLeft = isCounting ? FormatNumber(Math.Ceiling(match.SecondsLeft)) : "";
        if (secondsLeft == CountdownText.Value)
            return;
        CountdownText.Value = secondsLeft;
        if (secondsLeft == "")
            return;
        SoundManager.Instance.PlayInterfaceSound("count", isOneShot: true);
        CountdownText.Transform.LocalScale = new Vector2(1.7f);
        CountdownText.Transform.TweenScale(1, 0.35f).Ease(Ease.OutBack).RunWhilePaused();
    }

    /// <summary>Hides the drawn ships until shortly before the start. In a rematch, players keep their ships.</summary>
    void UpdateShipFlicker()
    {
        bool isBeforeReveal =
            match.State.Phase == MatchPhase.Gathering
            || (match.State.Phase == MatchPhase.CountingDown && match.SecondsLeft > RevealSeconds);
        foreach (MatchCardView card in Cards)
            card.SetShipFlicker(isBeforeReveal && !match.Battle.HasHadBattle);
    }

    public void ClickLeave() => match.AskToLeave();

    public void ClickChangeTeam()
    {
        SoundManager.PlayClick();
        match.Players.ChangeTeam();
    }

    bool IBackStep.GoBack()
    {
        if (!PopupManager.Instance.TryHideTopPopup() && match.Exists() && LeaveButton.IsActiveSelf)
            ClickLeave();
        return true;
    }
}
