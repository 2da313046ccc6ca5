namespace Vantorix.Game;

/// <summary>
/// Controls a match from the search until the player leaves: the seat in the room, the stake, and the change from
/// screen to screen. Screens only read its state. The object is destroyed with the match.
/// </summary>
public sealed partial class MatchFlow : Component
{
    /// <summary>The scene in which players wait for the others.</summary>
    public const string RoomScene = "MatchRoom";

    /// <summary>Seconds of silence, in real time, after which the connection counts as lost.</summary>
    internal static double SilenceTimeout = 4;

    static MatchFlow? current;

    /// <summary>The player's current match, or null.</summary>
    public static MatchFlow? Current => current.Exists() ? current : null;

    /// <summary>Raised when anything has changed that a screen may show.</summary>
    public readonly Signal Changed = new();

    public MatchFlow()
    {
        Players = new MatchPlayers(this);
        Battle = new MatchBattle(this);
        Emotes = new MatchEmotes(this);
    }

    public MatchPlayers Players { get; }
    public MatchBattle Battle { get; }
    public AttackReport AttackReport { get; private set; } = null!;
    public MatchEmotes Emotes { get; }

    /// <summary>The connection to the room.</summary>
    internal RoomLink Link { get; private set; } = null!;

    /// <summary>This player's seat; null until the server has answered.</summary>
    public MatchSeat? Me => Players.Me;

    public MatchTerms Terms { get; private set; } = null!;
    public MatchState State { get; private set; } = MatchState.None;

    /// <summary>Whether the match was arranged by an invitation and has not started yet.</summary>
    public bool IsInvited { private get; set; }

    /// <summary>Result of the last match for this player; null while a match is running.</summary>
    public MatchOutcome? Outcome { get; private set; }

    /// <summary>
    /// Whether the player has lost because the server received nothing from this client for too long.
    /// </summary>
    public bool HasLostByTimeout =>
        Outcome == MatchOutcome.Lost && (hasLostSeat || Me?.Exit == MatchExit.ConnectionLost);

    /// <summary>Whether the match ended after the server had given the player's seat away.</summary>
    bool hasLostSeat;

    /// <summary>Why the match started without this player; empty if it did not.</summary>
    public string MissedStartReason { get; private set; } = "";

    /// <summary>
    /// Whether the connection or the server is gone. During a match there are always messages, so silence is enough to
    /// tell.
    /// </summary>
    public bool IsConnectionLost =>
        State.Phase == MatchPhase.Flying && Outcome == null && Link.Clock.SecondsSinceLastMessage > SilenceTimeout;

    /// <summary>What the last match has changed, such as the player's points; null if it was called off.</summary>
    public MatchGain? Gain { get; private set; }

    /// <summary>Seconds left in the current phase.</summary>
    public double SecondsLeft => Math.Max(0, State.PhaseEnd - Link.Clock.NowMilliseconds) / 1000;

    /// <summary>Seconds since the current phase began.</summary>
    public double PhaseSeconds => (Link.Clock.NowMilliseconds - State.PhaseStart) / 1000;

    /// <summary>Searches for opponents who want a match on the same terms.</summary>
    public static void SearchOpponents(MatchTerms terms) =>
        EnterWaitingRoom(terms).Link.Search([(int)terms.Kind], terms.Format.PlayerCount, terms);

    /// <summary>Opens a room that others can find only by its code.</summary>
    public static void OpenRoom(MatchTerms terms) =>
        EnterWaitingRoom(terms).Link.Create(terms.RoomCode, terms.Format.PlayerCount, terms);

    /// <summary>Joins a room by its code, on the terms of the player who opened it.</summary>
    public static void JoinRoom(string code, MatchKind kind = MatchKind.PvP1vs1) =>
        EnterWaitingRoom(new(kind, RoomCode: code)).Link.Join(code);

    static MatchFlow EnterWaitingRoom(MatchTerms terms)
    {
        Current?.GameObject.DestroyNow();
        SpecialMatchRules.SelectShip(terms);
        GameObject owner = new("Match");
        owner.KeepAcrossScenes();
        current = owner.Add<MatchFlow>();
        current.Terms = terms;
        current.Players.ShowOwnSeat();
        ClosePopupsAndLoad(RoomScene);
        return current;
    }

    protected override void Wake()
    {
        AttackReport = GameObject.Add<AttackReport>();
        Link = new() { OwnCard = OwnCard };
        Link.Entered.Add(UpdateFromRoom);
        Link.PlayersChanged.Add(UpdateFromRoom);
        Link.ValuesChanged.Add(change => HandleNewValues(change.Player));
        Link.ConnectionLost.Add(() => CallLater(nameof(Reconnect), RetrySeconds, unscaled: true));
        Link.Refused.Add(RetryOrLeave);
        Link.Left.Add(HandleClosedRoom);
        Link.Settled.Add(result =>
        {
            hasLostSeat = true;
            EndMatch(result.Outcome);
        });
        World.MustWait = IsAheadOfRoom;
        Scenes.Loaded += OnSceneLoaded;
    }

    /// <param name="player">The player who has sent the values; null if they are the room's own.</param>
    void HandleNewValues(RoomPlayer? player)
    {
        if (player != null && State.Phase == MatchPhase.Flying && Players.Contains(player.Number))
        {
            Players.UpdateProgress(player);
            Changed.Raise();
        }
        else
            UpdateFromRoom();
    }

    void HandleClosedRoom()
    {
        bool wasWaiting = State.Phase == MatchPhase.Gathering && State.PhaseEnd > 0;
        // A clan match waits for one particular opponent, and not as long as others.
        bool hasNobodyJoined = wasWaiting && (SecondsLeft <= 0 || Terms.Kind == MatchKind.PvP1vs1Clan);
        // After such a long wait the player may be looking elsewhere, so show a dialog that stays open.
        if (hasNobodyJoined)
            ConfirmPopup.Instance.Show(Localize("room_nobody"), onNo: Leave);
        else
            HandleLostSeat();
    }

    /// <summary>
    /// Whether the next frame has to wait for the room's clock, or for the next attempt to join (see <see
    /// cref="World.MustWait"/>).
    /// </summary>
    bool IsAheadOfRoom() => Link.Room != null ? Link.Clock.IsGameAhead : Time.SecondsSinceLaunch < nextJoinAttempt;

    protected override void Update()
    {
        CheckConnection();
        if (State.Phase == MatchPhase.Flying && Outcome == null && LevelManager.HasInstance)
            Battle.ReportProgress();
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= OnSceneLoaded;
        if (World.MustWait == IsAheadOfRoom)
            World.MustWait = null;
        if (current == this)
            SpecialMatchRules.Reset();
        MatchBattle.ResetDifficulty();
        Link.Dispose();
    }

    static MatchCard OwnCard =>
        new(
            Name: ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)),
            Avatar: Avatars.ChosenAvatar,
            CountryCode: PlayerSession.OwnProfile.CountryCode ?? "",
            CampaignLevel: ProtectedData.Get(SaveKeys.CampaignLevel),
            CombatPower: PlayerSession.CombatPower,
            MatchPoints: ProtectedData.Get(SaveKeys.PvpPoints),
            Ship: SpecialMatchRules.ShownShip.Ship,
            Skin: SpecialMatchRules.ShownShip.Skin,
            PlayerLevel: Inventory.GetProfileLevel(),
            WinPercent: MatchRecords.GetSeasonWinPercent(),
            RecentWinPoints: WinnerHandicap.WinPoints,
            ClanName: OwnClan.Name,
            VipLevel: ProtectedData.Get(SaveKeys.VipLevel),
            Captain: PilotManager.GetCaptain(),
            LastSeasonTitle: MatchRecords.GetLastSeasonTitle(),
            ArenaHearts: ArenaRun.Hearts,
            StrengthPercent: SpecialMatchRules.StartFirepower,
            Costume: Costumes.GetEquippedCostume(SpecialMatchRules.ShownShip.Ship),
            EvolveLevel: PlayerHangar.GetEvolveStage(SpecialMatchRules.ShownShip.Ship),
            ClanEmblem: OwnClan.Emblem
        );

    /// <summary>Whether the stake has been taken and the match is not decided yet.</summary>
    bool HasOpenStake => State.Phase is MatchPhase.Loading or MatchPhase.Flying;

    /// <summary>
    /// Updates everything from the state of the room. Receiving the same message twice changes nothing.
    /// </summary>
    void UpdateFromRoom()
    {
        if (Link.Room is not { } room)
            return;
        MatchState previous = State;
        MatchState received = RoomLink.ReadValue<MatchState>(room.Values, MatchState.Key) ?? State;
        if (HasOpenStake && received.Id != State.Id)
        {
            // The server has restarted, and a friend has opened the room again. Leave it, because nobody may get into
            // another match without asking for one.
            Link.Leave();
            return;
        }
        State = received;
        Terms = RoomLink.ReadValue<MatchTerms>(room.Values, MatchTerms.Key) ?? Terms;
        CurrentBattle.IsSuperLeagueMatch = Terms.HasFullStrengthShips;
        UpdatePlayers(isWaiting: previous.Phase < MatchPhase.Loading && State.Phase < MatchPhase.Loading);
        Battle.CreateLevelIfChosen(room);
        if (State.Phase == MatchPhase.Loading)
            Battle.Load(room);
        if (HasBattleStarted && !Battle.IsLoadedOrLoading)
        {
            // The match began before this game was restarted. OpenMatches will request its result.
            Leave(isOnPurpose: false);
            return;
        }
        // Exits count only from the start of the battle. Before that, an older server still sends those from the last
        // match.
        if (State.Phase >= MatchPhase.Flying && Me?.Exit != null)
            EndMatch(MatchOutcome.Lost);
        if (previous.Id != State.Id || previous.Phase != State.Phase)
            OnPhaseChanged();
        Changed.Raise();
    }

    /// <summary>Whether the battle has started. It may be over by now.</summary>
    bool HasBattleStarted =>
        State.Phase == MatchPhase.Flying || State is { Phase: MatchPhase.Over, EndReason: not MatchEnd.CalledOff };

    /// <summary>
    /// Updates the seats, and tells the player if his friend has left a room for two. Nothing is announced in rooms for
    /// four, because simulated players leave them to make room for friends.
    /// </summary>
    /// <param name="isWaiting">Whether the players are still waiting for the match.</param>
    void UpdatePlayers(bool isWaiting)
    {
        bool isRoomForTwo = HasRoomCode && Terms.Format.PlayerCount == 2;
        MatchSeat? friend = isWaiting && isRoomForTwo ? Players.Seats.FirstOrDefault(static seat => !seat.IsMe) : null;
        Players.Update();
        if (friend != null && friend.Card.Name != "" && !Players.Contains(friend.Number))
            ToastManager.Instance.ShowInTurn(Localize("duel_Gone", Text.Escape(friend.Card.Name)));
    }

    void OnPhaseChanged()
    {
        switch (State.Phase)
        {
            case MatchPhase.Gathering or MatchPhase.CountingDown when Scenes.ActiveName != RoomScene && Outcome != null:
                // A rematch follows, so return from the result to the waiting room.
                Outcome = null;
                hasLostSeat = false;
                ClosePopupsAndLoad(RoomScene);
                break;
            case MatchPhase.Flying:
                if (IsInvited)
                    AnalyticsManager.Instance.ReportMatchJoinedFromChat(Terms.Stake);
                IsInvited = false;
                Battle.Start();
                break;
            case MatchPhase.Over:
                EndMatch(OwnOutcome);
                break;
        }
    }

    /// <summary>Result of a match that is over, as decided by the server.</summary>
    MatchOutcome OwnOutcome
    {
        get
        {
            if (State.EndReason == MatchEnd.CalledOff)
                return MatchOutcome.CalledOff;
            return State.Winners.Contains(Link.Room!.OwnNumber) ? MatchOutcome.Won : MatchOutcome.Lost;
        }
    }

    void EndMatch(MatchOutcome outcome)
    {
        if (Outcome != null)
            return;
        Outcome = outcome;
        bool hasMissedStart =
            outcome == MatchOutcome.CalledOff && State.Phase == MatchPhase.Loading && SecondsLeft <= 0;
        MissedStartReason = "";
        // If the server does not know the room, the server itself was away.
        if (hasMissedStart && Link.Refusal != RoomRefusal.NotFound)
            MissedStartReason = Localize(Battle.IsSlowToLoad ? "msg_load_game_timeout" : "match_was_away");
        MatchBattle.ResetDifficulty();
        Settle(outcome);
        // Close the question whether to leave, which no longer applies.
        if (ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.Hide();
        if (Battle.IsLoadedOrLoading)
            MatchBattle.End(outcome);
        else
            ShowEndDialog();
        Changed.Raise();
    }

    /// <summary>
    /// Settles the match and stores what the player has gained. In a team of strangers, a win with a weak teammate is
    /// worth more.
    /// </summary>
    void Settle(MatchOutcome outcome)
    {
        bool isTeamOfStrangers = Terms is { RoomCode: "", Format.PlayersPerTeam: > 1 };
        if (outcome == MatchOutcome.Won && isTeamOfStrangers && Players.Teammate is { } teammate)
            OpenMatches.RaiseWorth(
                State.Id,
                Me!.Progress.Wave,
                teammate.Progress.Wave,
                Players.Seats.Select(static seat => seat.Progress.Wave)
            );
        Gain = OpenMatches.Settle(State.Id, outcome, Me?.Progress.Wave ?? 0);
    }

    /// <summary>Reports the end in a dialog, because there is no battle yet that could show a result.</summary>
    void ShowEndDialog()
    {
        LoadingOverlay.Close();
        ConfirmPopup.Instance.Show(
            MatchResultExplanation.GetText(this, MatchOutcome.CalledOff),
            onNo: Leave,
            title: Localize("match_called_off")
        );
    }

    /// <summary>Loads a scene. Open popups are closed first, because they would cover it.</summary>
    internal static void ClosePopupsAndLoad(string scene)
    {
        PopupManager.Instance.HideAllPopups();
        LoadingOverlay.LoadScene(scene);
    }

    /// <summary>Leaves the match. While it is running, this counts as a defeat, so the player is asked first.</summary>
    public void AskToLeave()
    {
        if (State.Phase == MatchPhase.Flying && Outcome == null)
            ConfirmPopup.Instance.Show(Localize("match_leave_ask"), Leave);
        else
            Leave();
    }

    internal void Leave() => Leave(isOnPurpose: true);

    /// <param name="isOnPurpose">Whether the player chose to leave. Otherwise, the result is shown later.</param>
    void Leave(bool isOnPurpose)
    {
        LeaveRoom(isOnPurpose);
        MatchHub.ShouldOpenChat = Terms.Kind == MatchKind.PvP1vs1Chat && ServerLink.MayAnswer;
        LoadingOverlay.LoadScene(ExitScene);
    }

    void LeaveRoom(bool isOnPurpose)
    {
        string abandonedMatchId = isOnPurpose ? State.Id : "";
        Scenes.Loaded -= OnSceneLoaded;
        MatchBattleEnd.GrantExperienceAfterLeaving();
        Link.Leave();
        // The match does not run on this client any more, so its stake counts as open from here on.
        State = MatchState.None;
        GameObject.Destroy();
        OpenMatches.AbandonMatch(abandonedMatchId);
    }

    /// <summary>
    /// Leaves the match when a player card or the chat has led to a scene outside it. Otherwise, the match would later
    /// pull the player out of another battle, or pause that battle.
    /// </summary>
    void OnSceneLoaded(string scene)
    {
        if (
            LoadingOverlay.NextScene != RoomScene
            && BattleMode.FindByLoadingScene(LoadingOverlay.NextScene) is not MatchMode
        )
            LeaveRoom(isOnPurpose: true);
    }

    string ExitScene =>
        Terms.Kind switch
        {
            MatchKind.Arena => ArenaScreen.Scene,
            MatchKind.PvP1vs1Clan => ClanBattleScreen.SceneName,
            MatchKind.PvP1vs1ClanTour => ClanTourScreen.SceneName,
            _ => MatchHub.Scene,
        };
}
